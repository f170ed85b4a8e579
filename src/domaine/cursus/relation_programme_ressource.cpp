/*
 * Declares the table of relations between programmes, subjects and resources, and completes those
 * read from bases below 8.0.4, which lack the subject and IdentRPR.
 */
#include "domaine/cursus/relation_programme_ressource.h"

#include "domaine/base_xi.h"
#include "domaine/cursus/programme.h"

TXiRelationProgrammeRessource::TXiRelationProgrammeRessource(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationProgrammeRessource", "RELATIONPROGRAMMERESSOURCE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroProgramme", &R::NumeroProgramme, "TXiProgramme", Nul::Interdit)
                      .ref("NumeroMatiere", &R::NumeroMatiere, "TXiMatiere", Nul::Interdit, kOptionnelle)
                      .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                      .champ("IdentRPR", &R::IdentRPR)
                      .fichier(".RPR")
                      .existeDepuis({7, 0, 0})
                      .avant({8, 0, 4}, {"Ident", "NumeroProgramme", "NumeroRessource"})) {}

// The programmes must be loaded first, as their dictionary is the source of the missing subject.
void TXiRelationProgrammeRessource::ApresLecture(R& relation, ContexteLecture& contexte) const {
  if (contexte.version >= NumeroVersion{8, 0, 4}) return;
  const auto& matieres = FBase.Programme.LDictionnaireConversionProgrammme8040;
  const auto matiere = matieres.find(relation.NumeroProgramme);
  // A programme that is not in the dictionary gives subject 0.
  relation.NumeroMatiere = matiere == matieres.end() ? 0 : matiere->second;
  // An old programme had a single subject, so one number is enough for its relations.
  relation.IdentRPR = 1;
}
