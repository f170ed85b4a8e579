#pragma once

#include <string>
#include <string_view>

#include "domaine/publicationsurinternet.h"

// A category of the settings of the published pages. One that the base lacks is not published and holds nothing.
class TCategoriePublication {
 public:
  // At the top.
  TCategoriePublication(const TXiPublicationSurInternet& reglages, std::string_view nom, Cardinal indice = 0)
      : TCategoriePublication(reglages, 0u, nom, indice) {}
  TCategoriePublication Categorie(std::string_view nom, Cardinal indice = 0) const;

  bool EstPubliee() const { return FCategorie && FCategorie->Publie; }
  std::string Valeur(std::string_view nom) const;  // as it is stored; empty when there is none
  bool EstVrai(std::string_view nom) const { return Valeur(nom) == "true"; }

 private:
  TCategoriePublication(const TXiPublicationSurInternet& reglages, Cardinal identPere, std::string_view nom,
                        Cardinal indice)
      : FReglages(reglages),
        FCategorie(reglages.TryGet(reglages.NumeroArticleDIdentPereNomEtIndice(identPere, nom, indice))) {}

  const TXiPublicationSurInternet& FReglages;
  const TypePublicationSurInternet* FCategorie;
};
