#pragma once

#include <algorithm>
#include <cassert>

#include "types/collections/collection.h"

// A light set of numbers, ascending, that queries and rules fill as they go. Positions count from 1.
using TypeTableauIndices = TCardinalDynArray;

// Where the value stands, or would be inserted.
inline bool TableIndChercher(Cardinal valeur, const TypeTableauIndices& t, Cardinal& position) {
  assert(std::ranges::is_sorted(t));
  const auto place = std::lower_bound(t.begin(), t.end(), valeur);
  position = static_cast<Cardinal>(place - t.begin()) + 1;
  return place != t.end() && *place == valeur;
}
inline bool TableIndContient(const TypeTableauIndices& t, Cardinal valeur) {
  assert(std::ranges::is_sorted(t));
  return std::binary_search(t.begin(), t.end(), valeur);
}
inline Cardinal TableIndElement(const TypeTableauIndices& t, Cardinal position) { return t.at(position - 1); }

// False when it is there already.
inline bool TableIndAjouter(Cardinal valeur, TypeTableauIndices& t) {
  const auto place = std::lower_bound(t.begin(), t.end(), valeur);
  if (place != t.end() && *place == valeur) return false;
  t.insert(place, valeur);
  return true;
}
// Without order: TableIndTrier comes before any search.
inline void TableIndAjouterEnFin(Cardinal valeur, TypeTableauIndices& t) { t.push_back(valeur); }
inline void TableIndTrier(TypeTableauIndices& t) { std::sort(t.begin(), t.end()); }

// False when it is not there.
inline bool TableIndSupprimer(Cardinal valeur, TypeTableauIndices& t) {
  const auto [debut, fin] = std::equal_range(t.begin(), t.end(), valeur);
  if (debut == fin) return false;
  t.erase(debut);
  return true;
}
inline void TableIndSupprimerPosition(Cardinal position, TypeTableauIndices& t) {
  if (position >= 1 && position <= t.size()) t.erase(t.begin() + static_cast<std::ptrdiff_t>(position) - 1);
}

// Keeps what the other one holds too; false when nothing is left.
inline bool TableIndIntersection(TypeTableauIndices& t, const TypeTableauIndices& autre) {
  std::erase_if(t, [&](Cardinal valeur) { return !TableIndContient(autre, valeur); });
  return !t.empty();
}
// The shorter one first, then by the first value that differs.
inline int TableIndComparer(const TypeTableauIndices& a, const TypeTableauIndices& b) {
  if (a.size() != b.size()) return a.size() < b.size() ? -1 : 1;
  return a < b ? -1 : b < a ? 1 : 0;
}
