#pragma once

#include <cstddef>
#include <vector>

// A hint for memory that is about to be filled: the system then hands it out in pages of 2 MB, where it can.
void DemanderGrandesPages(void* debut, std::size_t taille);

// Room for an array of many megabytes. In small pages, touching it for the first time costs more than sorting it.
template <typename T>
std::vector<T> GrandTableau(std::size_t capacite) {
  std::vector<T> tableau;
  tableau.reserve(capacite);
  DemanderGrandesPages(tableau.data(), capacite * sizeof(T));
  return tableau;
}
