#pragma once

#include "domaine/table.h"

// Courses held together under one name.
struct TypeRegroupementCours {
  static constexpr std::size_t kCapaciteNom = 8;

  Cardinal Ident = 0;
  std::string Nom;
};

class TXiRegroupementCours : public TXiCX<TypeRegroupementCours> {
 public:
  explicit TXiRegroupementCours(TBaseXiCX& base);

  Cardinal NumeroArticleDeNom(std::string_view nom) const { return FIndexParNom.Trouver(nom); }
  Cardinal NumeroRegroupementCoursDeNom(std::string_view nom) const;  // a longer name stands for its beginning

  IndexUnique<&R::Nom> FIndexParNom{*this};
};
