// Only the product's other programs use it.
#pragma once

#include <deque>
#include <vector>

// Objects handed out by the thousand and given back together: their memory serves again. They do not move.
template <typename T>
class TAllocateurRawObjects {
 public:
  // As newly made.
  T& AllouerObjet() {
    if (!FRendus.empty()) {
      T& rendu = *FRendus.back();
      FRendus.pop_back();
      return rendu;
    }
    if (FNombre == FObjets.size()) return FObjets.emplace_back(), FObjets[FNombre++];
    return FObjets[FNombre++] = T();
  }
  void DetruireObjet(T& objet) { FRendus.push_back(&(objet = T())); }  // it is the next one to serve
  // Every object is free again; what they hold stays until they are handed out.
  void Clear() {
    FNombre = 0;
    FRendus.clear();
  }

 private:
  std::deque<T> FObjets;
  std::size_t FNombre = 0;  // handed out: the first ones
  std::vector<T*> FRendus;
};
