#include "types/semaines/association_domaine.h"

TypeDomaine TAssociationCardinalDomaine::AjouterDomaine(Cardinal cle, TypeDomaine domaine) {
  SetValeur(cle, GetValeur(cle) | domaine);
  return GetValeur(cle);
}

TypeDomaine TAssociationCardinalDomaine::EnleverDomaine(Cardinal cle, TypeDomaine domaine) {
  SetValeur(cle, GetValeur(cle) - domaine);
  return GetValeur(cle);
}

void TAssociationCardinalDomaine::EnleverDomainePartout(TypeDomaine domaine) {
  for (Couple& couple : Changer()) couple.Valeur -= domaine;
  EnleverSi([](Cardinal, TypeDomaine reste) { return reste.EstVide(); });
}

TypeNumerosEtDomaines TAssociationCardinalDomaine::GetListe(TypeDomaine filtre) const {
  TypeNumerosEtDomaines liste;
  for (const auto& [cle, domaine] : *this) {
    if (const TypeDomaine retenu = domaine & filtre; !retenu.EstVide()) liste.push_back({cle, retenu});
  }
  return liste;
}
