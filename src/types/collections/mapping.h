// Only the product's other programs use it.
#pragma once

#include "types/collections/association.h"
#include "types/collections/ensemble.h"
#include "types/collections/liste.h"

// Sorted pairs, copied like a number. An absent key reads as an empty value; setting an empty value keeps the key.
template <typename K, typename V, typename TOrdreCle = Ordre<K>>
class TMapping : public TTableCouples<K, V, TOrdreCle> {
 public:
  Integer NombreAssocs() const { return this->Count(); }
  void SetValeur(K cle, V valeur) { this->ValeurModifiable(std::move(cle)) = std::move(valeur); }

  // Adds to the list or the set of the key.
  template <typename T>
  void AjouterValeur(K cle, T item) requires requires(V valeur) {
    valeur.Add(item);
  }
  { this->ValeurModifiable(std::move(cle)).Add(std::move(item)); }
};

using MappingCardinalBoolean = TMapping<Cardinal, bool>;
using MappingCardinalCardinal = TMapping<Cardinal, Cardinal>;
using MappingCardinalDomaine = TMapping<Cardinal, TypeDomaine>;
using MappingIntegerInteger = TMapping<Integer, Integer>;
using MappingCardinalListeCardinal = TMapping<Cardinal, ListeCardinal>;
using MappingCardinalEnsembleCardinal = TMapping<Cardinal, EnsembleCardinal>;
