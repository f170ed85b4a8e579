/*
 * Each call counts one more attempt and shortens the original name, never what is added, to stay
 * within the size in UTF-16 units.
 */
#include "regles/affichage/nom_copie.h"

#include <utility>

#include "application/langues/textes_communs.h"
#include "plateforme/textes.h"
#include "types/textes/chaine.h"

TNomCopie::TNomCopie(std::string nomOrigine, Integer tailleMaxi, Integer nombreMaxEssai, ChaineCopie chaine)
    : FNomOrigine(std::move(nomOrigine)),
      FChaineCopie(chaine == ChaineCopie::Avec ? " - " + SupConstCopieDe() + ' ' : ""),
      FTailleMaxi(tailleMaxi),
      FNombreMaxEssai(nombreMaxEssai) {}

std::string TNomCopie::NomSuivant() {
  ++FEssai;
  const std::string numerote = FChaineCopie + " (" + std::to_string(FEssai) + ')';
  // The longer numbered form is measured even on the first try, so the subtraction below cannot go
  // under zero.
  if (FNomOrigine.empty() || std::cmp_less(FTailleMaxi, LongueurUtf16(numerote))) return {};
  const std::string& ajout = FEssai == 1 && !FChaineCopie.empty() ? FChaineCopie : numerote;
  // With a limit of 10, " (1)" leaves 6 units of the name.
  const std::string origine(CouperUtf16(FNomOrigine, static_cast<std::size_t>(FTailleMaxi) - LongueurUtf16(ajout)));
  return std::string(SansBlancsAutour(origine + ajout));
}
