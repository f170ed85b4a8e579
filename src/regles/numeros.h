/*
 * Joins, searches, sorts and filters lists of article numbers. The functions that return a list
 * take theirs by value, so the caller's stays as it was unless he moves it in; Prolonger changes
 * its first argument in place.
 */
#pragma once

#include <algorithm>
#include <utility>

#include "types/collections/collection.h"

// The small steps from which the rules make their lists of article numbers.

inline void Prolonger(TCardinalDynArray& liste, const TCardinalDynArray& suite) {
  liste.insert(liste.end(), suite.begin(), suite.end());
}

inline bool FigureDans(const TCardinalDynArray& liste, Cardinal numero) {
  return std::ranges::find(liste, numero) != liste.end();
}

inline TCardinalDynArray TriesSansDoublon(TCardinalDynArray numeros) {
  std::ranges::sort(numeros);
  // unique drops only equal neighbours, hence the sort before it: 5, 2, 5 becomes 2, 5, 5, then 2,
  // 5.
  numeros.erase(std::unique(numeros.begin(), numeros.end()), numeros.end());
  return numeros;
}

// Both keep the order.
template <typename Condition>
TCardinalDynArray Retenus(TCardinalDynArray numeros, Condition condition) {
  std::erase_if(numeros, [&](Cardinal numero) { return !condition(numero); });
  return numeros;
}

template <typename Conversion>
TCardinalDynArray Convertis(TCardinalDynArray numeros, Conversion conversion) {
  for (Cardinal& numero : numeros) numero = conversion(numero);
  return numeros;
}
