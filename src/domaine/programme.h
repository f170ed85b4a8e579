#pragma once

#include "domaine/table.h"

// What a resource, in practice a teacher, plans to teach.
struct TypeProgramme {
  Cardinal Ident = 0;
  std::string Nom;
  Cardinal NoRessource = 0;
  bool EstDeploye = false;
};

class TXiProgramme : public TXiCX<TypeProgramme> {
 public:
  explicit TXiProgramme(TBaseXiCX& base);

  Cardinal NumeroArticleDeRessourceEtNom(Cardinal ressource, std::string_view nom) const {
    return Trouver(2, ressource, nom);
  }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const { return Lister(2, ressource); }
};
