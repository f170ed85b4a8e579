#pragma once

#include <initializer_list>
#include <vector>

#include "moteur/tables/declaration.h"

// Stored items that several older layouts of a record R have in common.
template <typename R>
using ElementsDe = std::vector<typename Declare<R>::Item>;

// A layout out of such pieces: .avant({7, 0, 99}, Suite<R>({{"Ident"}, noms, {"Couleur"}}))
template <typename R>
ElementsDe<R> Suite(std::initializer_list<ElementsDe<R>> parties) {
  ElementsDe<R> suite;
  for (const ElementsDe<R>& partie : parties) suite.insert(suite.end(), partie.begin(), partie.end());
  return suite;
}
