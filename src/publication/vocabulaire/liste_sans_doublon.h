#pragma once

#include <unordered_set>

#include "types/collections/collection.h"

// Numbers, each once, in the order in which they were found.
class ListeSansDoublon {
 public:
  void Ajouter(Cardinal numero) {
    if (FVus.insert(numero).second) FNumeros.push_back(numero);
  }
  TCardinalDynArray Prendre() { return std::move(FNumeros); }

 private:
  std::unordered_set<Cardinal> FVus;
  TCardinalDynArray FNumeros;
};

inline TCardinalDynArray SansDoublon(const TCardinalDynArray& numeros) {
  ListeSansDoublon liste;
  for (const Cardinal numero : numeros) liste.Ajouter(numero);
  return liste.Prendre();
}
