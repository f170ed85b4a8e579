/*
 * Keeps values in one sorted vector, where two values are equal when TOrdre places neither before
 * the other. Constructors sort through Assign and drop repeats in AssignSorted. Lookups are binary
 * searches through Find, while unions, intersections and subset tests walk both sorted sequences
 * once, so they all depend on that order being kept.
 */
#pragma once

#include <algorithm>
#include <initializer_list>

#include "types/collections/collection.h"

// Distinct values in ascending order.
template <typename T, typename TOrdre = Ordre<T>>
class TEnsemble : public TCollection<T> {
 public:
  TEnsemble() = default;
  TEnsemble(std::initializer_list<T> valeurs) { Assign(valeurs); }
  explicit TEnsemble(std::vector<T> valeurs) { Assign(std::move(valeurs)); }

  bool Add(T valeur) {  // false when present already
    Integer index;
    if (Find(valeur, index)) return false;
    // Find gave an index, not an iterator, so it stays right when Ecrire replaces shared storage
    // with a copy.
    std::vector<T>& items = this->Ecrire();
    items.insert(items.begin() + index, std::move(valeur));
    return true;
  }
  // Sorts the new values alone, then merges once instead of shifting items for each value.
  void AddArray(std::vector<T> valeurs) { UnionWith(TEnsemble(std::move(valeurs))); }
  void Assign(std::vector<T> valeurs) {  // in any order
    std::ranges::sort(valeurs, TOrdre());
    AssignSorted(std::move(valeurs));
  }
  // In ascending order, repeats allowed; else ERangeError and an empty set.
  void AssignSorted(std::vector<T> valeurs) {
    // Clearing before the check is what leaves the set empty when the exception is thrown.
    this->Clear();
    if (!std::ranges::is_sorted(valeurs, TOrdre())) {
      throw ERangeError("Liste non triée en argument de TEMPLATE_ENSEMBLE.AssignSorted");
    }
    // Among sorted neighbours a never comes after b, so "not before" means equal: 2, 2, 5 becomes
    // 2, 5.
    const auto egaux = std::ranges::unique(valeurs, [](const T& a, const T& b) { return !TOrdre()(a, b); });
    valeurs.erase(egaux.begin(), egaux.end());
    this->Ecrire() = std::move(valeurs);
  }
  bool Remove(const T& valeur) {  // false when absent
    const Integer index = IndexOf(valeur);
    if (index >= 0) this->Extract(index);
    return index >= 0;
  }

  // Looks from `depuis` on; `index` is where the value stands or would be inserted.
  bool Find(const T& valeur, Integer& index, Integer depuis = 0) const {
    const auto items = this->Items();
    // `depuis` must lie between 0 and Count(). In {10, 20, 30}, searching 20 from 0 finds index 1;
    // from 2 it answers false with index 2.
    const auto place = std::lower_bound(items.begin() + depuis, items.end(), valeur, TOrdre());
    index = static_cast<Integer>(place - items.begin());
    return place != items.end() && !TOrdre()(valeur, *place);
  }
  Integer IndexOf(const T& valeur) const {  // -(Count() + 1) when absent
    Integer index;
    // The negative answer depends on the count alone, so it does not tell the insertion place;
    // Find does.
    return Find(valeur, index) ? index : this->Absent();
  }
  bool Contains(const T& valeur) const { return IndexOf(valeur) >= 0; }

  bool IsEqual(std::span<const T> valeurs) const {
    // Compares position by position, so the same values in another order are not equal.
    return std::ranges::equal(this->Items(), valeurs,
                              [](const T& a, const T& b) { return !TOrdre()(a, b) && !TOrdre()(b, a); });
  }
  bool IsSubsetOf(const TEnsemble& autre) const {
    return std::ranges::includes(autre.Items(), this->Items(), TOrdre());
  }
  friend bool operator==(const TEnsemble& a, const TEnsemble& b) { return a.IsEqual(b.Items()); }

  TEnsemble Union(const TEnsemble& autre) const {
    TEnsemble resultat;
    std::ranges::set_union(this->Items(), autre.Items(), std::back_inserter(resultat.Ecrire()), TOrdre());
    return resultat;
  }
  TEnsemble Intersection(const TEnsemble& autre) const {
    TEnsemble resultat;
    std::ranges::set_intersection(this->Items(), autre.Items(), std::back_inserter(resultat.Ecrire()), TOrdre());
    return resultat;
  }
  Integer UnionWith(const TEnsemble& autre) {  // how many values are new
    // A union loses nothing, so the growth is the number of new values: {1, 3} with {3, 4} answers
    // 1.
    const Integer avant = this->Count();
    *this = Union(autre);
    return this->Count() - avant;
  }
  void IntersectWith(const TEnsemble& autre) { *this = Intersection(autre); }
};

using EnsembleCardinal = TEnsemble<Cardinal>;
using EnsembleInteger = TEnsemble<Integer>;
using EnsembleString = TEnsemble<std::string>;
