#include "web/categoriepublication.h"

namespace {
constexpr Cardinal kIdentAbsent = 0xFFFFFFFF;
}

TCategoriePublication TCategoriePublication::Categorie(std::string_view nom, Cardinal indice) const {
  return {FReglages, FCategorie ? FCategorie->Ident : kIdentAbsent, nom, indice};
}

std::string TCategoriePublication::Valeur(std::string_view nom) const {
  const TCategoriePublication reglage = Categorie(nom);
  return reglage.FCategorie ? reglage.FCategorie->Valeur : std::string();
}
