/*
 * Declares the table of subject pairs to keep apart and lists the subjects that a given one
 * excludes.
 */
#include "domaine/cours/relation_matieres.h"

#include "domaine/base_xi.h"
#include "domaine/cours/matiere.h"

TXiRelationMatieres::TXiRelationMatieres(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationMatieres", "RELATIONMATIERE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroMatiere1", &R::NumeroMatiere1, "TXiMatiere", Nul::Interdit)
                      .ref("NumeroMatiere2", &R::NumeroMatiere2, "TXiMatiere", Nul::Interdit)
                      .fichier(".RLM")
                      .avant({6, 0, 99}, {{"NumeroMatiere1", kParPosition}, {"NumeroMatiere2", kParPosition}})) {}

TCardinalDynArray TXiRelationMatieres::MatieresIncompatibles(Cardinal matiere) const {
  const TypeMatiere* present = FBase.Matiere.TryGet(matiere);
  if (!present) return {};
  TCardinalDynArray incompatibles = NumerosMatiere2sDeMatiere1Numero(matiere);
  // A daily limit replaces the pair of a subject with itself. With pairs (5, 5) and (5, 8),
  // subject 5 excludes 5 and 8 when its limit is 0, but only 8 when it is 2.
  if (present->MaxHeuresJour != 0) std::erase(incompatibles, matiere);
  return incompatibles;
}
