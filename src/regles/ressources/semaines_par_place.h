#pragma once

#include <vector>

#include "types/semaines/domaine.h"

class TBaseXiCX;
struct TypeCours;
struct TypeParametresTemps;

// For each place of the week, the weeks in which something holds there. What lies outside the grid is passed over.
class SemainesParPlace {
 public:
  SemainesParPlace() = default;  // a grid without places
  explicit SemainesParPlace(const TypeParametresTemps& temps);

  void Ajouter(Cardinal premiere, Cardinal derniere, TypeDomaine semaines);
  void Ajouter(const TypeCours& cours, TypeDomaine semaines);
  TypeDomaine En(std::size_t place) const { return FPlaces.at(place); }
  bool Rencontre(const TypeCours& cours, TypeDomaine semaines) const;
  TypeDomaine Partout() const;

 private:
  std::vector<TypeDomaine> FPlaces;
};

SemainesParPlace SemainesRefusees(const TBaseXiCX& base, Cardinal ressource);  // where it is not available
