#pragma once

#include <deque>

// Objects handed out by the thousand and given back together: their memory serves again. They do not move.
template <typename T>
class TAllocateurRawObjects {
 public:
  // As newly made.
  T& AllouerObjet() {
    if (FNombre == FObjets.size()) return FObjets.emplace_back(), FObjets[FNombre++];
    return FObjets[FNombre++] = T();
  }
  void Clear() { FNombre = 0; }  // every object is free again; what they hold stays until they are handed out

 private:
  std::deque<T> FObjets;
  std::size_t FNombre = 0;  // in use: the first ones
};
