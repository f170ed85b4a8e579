#pragma once

#include <unordered_map>

#include "moteur/tables/client_serveur.h"

// Bases before 6.0.99 refer to an article by its place in the file of its table. While such a base is read, this finds
// the article that was created from it.
class TGestionnaireCleEtrangereALaPosition : public ITraducteurPositions {
 public:
  void NotifierCreationArticle(const TXiClientServeur_& table, Cardinal numero, Integer position) {
    FNumeros[&table][position] = numero;
  }
  Cardinal NumeroDeLaPosition(const TXiClientServeur_& table, Integer position) const override {
    const auto numeros = FNumeros.find(&table);
    if (numeros == FNumeros.end()) return 0;
    const auto numero = numeros->second.find(position);
    return numero == numeros->second.end() ? 0 : numero->second;
  }

 private:
  std::unordered_map<const TXiClientServeur_*, std::unordered_map<Integer, Cardinal>> FNumeros;
};
