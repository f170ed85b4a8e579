#include "types/semaines/array_of_domaine.h"

void TArrayOfDomaine::DecouperDomaineEnTableauDomaines(TypeDomaine domaine) {
  TypeDomaine suite;
  for (const Cardinal semaine : domaine) {
    suite |= TypeDomaine::Semaine(semaine);
    if (!domaine.Contient(semaine + 1)) AjouterElement(std::exchange(suite, {}));
  }
}

void TArrayOfDomaine::AjouterIntervallesVidesAuTableauDomaines(TypeDomaine domaineActif) {
  for (const TypeDomaine element : *this) domaineActif = domaineActif - element;
  if (domaineActif.EstVide()) return;
  TArrayOfDomaine vides, tous;
  vides.DecouperDomaineEnTableauDomaines(domaineActif);
  auto vide = vides.begin();
  for (const TypeDomaine element : *this) {
    if (vide != vides.end() && vide->PremiereSemaine() < element.PremiereSemaine()) tous.AjouterElement(*vide++);
    tous.AjouterElement(element);
  }
  while (vide != vides.end()) tous.AjouterElement(*vide++);
  Assign(tous);
}
