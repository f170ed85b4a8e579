#pragma once

#include "domaine/table.h"

struct TypeProvince {
  Cardinal Ident = 0;
  std::string Nom;
};

class TXiProvince : public TXiCX<TypeProvince> {
 public:
  explicit TXiProvince(TBaseXiCX& base);

  Cardinal NumeroArticleDeNom(std::string_view nom) const { return FIndexParNom.Trouver(nom); }

  // A list to choose from, each text with its number: an empty one that stands for no province, then all by name.
  std::vector<std::pair<std::string, Cardinal>> RemplirProvinces() const;

  IndexUnique<&R::Nom> FIndexParNom{*this};
};
