#pragma once

#include <unordered_map>
#include <vector>

#include "plateforme/types.h"

// From the Ident of an article to its number. Idents come from a counter, so an array holds most of them; one that is
// far above the number of articles goes to a hash table: a damaged file must not reserve gigabytes.
class NumerosParIdent {
 public:
  Cardinal Numero(Cardinal ident) const {  // 0 when unknown
    if (ident < FProches.size() && FProches[ident] != 0) return FProches[ident];
    return FLointains.empty() ? 0 : NumeroLointain(ident);
  }
  void Ajouter(Cardinal ident, Cardinal numero) {
    ++FNombre;
    if (ident >= FProches.size() && ident / 8 <= FNombre + 1024) FProches.resize(ident + 1);
    (ident < FProches.size() ? FProches[ident] : FLointains[ident]) = numero;
  }
  void Retirer(Cardinal ident) {
    --FNombre;
    if (FLointains.erase(ident) == 0) FProches[ident] = 0;
  }
  void Vider() { *this = {}; }

 private:
  Cardinal NumeroLointain(Cardinal ident) const {
    const auto trouve = FLointains.find(ident);
    return trouve == FLointains.end() ? 0 : trouve->second;
  }

  std::vector<Cardinal> FProches;
  std::unordered_map<Cardinal, Cardinal> FLointains;
  Cardinal FNombre = 0;
};
