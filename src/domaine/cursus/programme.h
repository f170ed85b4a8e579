#pragma once

#include <unordered_map>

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
    return FIndexParRessourceEtNom.Trouver(ressource, nom);
  }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {
    return FIndexParRessourceEtNom.Lister(ressource);
  }

  void Vider() override;

  // The subject of each programme in a base below 8.0.4. Later ones have it in the relations, which are read after it.
  std::unordered_map<Cardinal, Cardinal> LDictionnaireConversionProgrammme8040;

  IndexUnique<&R::NoRessource, &R::Nom> FIndexParRessourceEtNom{*this};

 protected:
  void ApresChargement(Cardinal numero, ContexteLecture& contexte) override;

 private:
  Cardinal FSauvNumeroMatiere = 0;  // of the programme being read
};
