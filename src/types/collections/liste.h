#pragma once

#include <algorithm>
#include <concepts>
#include <initializer_list>

#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

enum class TypeSensRecherche { DepuisLeDebut, DepuisLaFin };

// Items in the order in which they were added, repeats included.
template <typename T>
class TListe : public TCollection<T> {
 public:
  TListe() = default;
  TListe(std::initializer_list<T> items) : TCollection<T>(std::vector<T>(items)) {}
  explicit TListe(std::vector<T> items) : TCollection<T>(std::move(items)) {}

  void Add(T item) { this->Ecrire().push_back(std::move(item)); }
  void AddArray(std::span<const T> items) { this->Ecrire().insert(this->Ecrire().end(), items.begin(), items.end()); }
  void AddList(TListe autre) { AddArray(autre.Items()); }
  void SetItem(Integer index, T item) {
    const std::size_t position = this->Position(index);
    this->Ecrire()[position] = std::move(item);
  }

  // First position from `depuis` on; -(Count() + 1) when there is none.
  Integer IndexOf(const T& item, Integer depuis = 0) const {
    const auto items = this->Items();
    const auto trouve = std::find(items.begin() + Borner(depuis), items.end(), item);
    return trouve == items.end() ? this->Absent() : static_cast<Integer>(trouve - items.begin());
  }
  // Last position before `avant`, where 0 stands for the end.
  Integer LastIndexOf(const T& item, Integer avant = 0) const {
    const auto items = this->Items();
    for (Integer i = Borner(avant == 0 ? this->Count() : avant) - 1; i >= 0; --i) {
      if (items[static_cast<std::size_t>(i)] == item) return i;
    }
    return this->Absent();
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }

  // Removes one equal item; answers where it was, negative when absent.
  Integer Remove(const T& item, TypeSensRecherche sens = TypeSensRecherche::DepuisLeDebut) {
    const Integer index = sens == TypeSensRecherche::DepuisLeDebut ? IndexOf(item) : LastIndexOf(item);
    if (index >= 0) this->Extract(index);
    return index;
  }
  Integer RemoveAll(T item) { return static_cast<Integer>(std::erase(this->Ecrire(), item)); }  // how many

  void Sort() { std::stable_sort(this->Ecrire().begin(), this->Ecrire().end(), Ordre<T>()); }
  // By a comparison that answers a negative number, 0 or a positive one.
  template <typename Comparaison>
  void Sort(Comparaison comparer) {
    std::stable_sort(this->Ecrire().begin(), this->Ecrire().end(),
                     [&](const T& a, const T& b) { return comparer(a, b) < 0; });
  }

  // Empty texts at the beginning leave no separator.
  std::string Join(std::string_view separateur) const requires std::same_as<T, std::string> {
    std::string resultat;
    for (const std::string& item : this->Items()) {
      if (!resultat.empty()) resultat += separateur;
      resultat += item;
    }
    return resultat;
  }
  std::string JoinWithCommas() const requires std::same_as<T, std::string> { return Join(", "); }

  friend bool operator==(const TListe& a, const TListe& b) { return std::ranges::equal(a.Items(), b.Items()); }
  // Shorter lists first, then item by item.
  friend bool operator<(const TListe& a, const TListe& b) {
    return a.Count() != b.Count() ? a.Count() < b.Count()
                                  : std::ranges::lexicographical_compare(a.Items(), b.Items(), Ordre<T>());
  }

 private:
  Integer Borner(Integer index) const {
    return std::clamp(index < 0 ? index + this->Count() : index, 0, this->Count());
  }
};

using ListeString = TListe<std::string>;
using ListeCardinal = TListe<Cardinal>;
using ListeInteger = TListe<Integer>;
using ListeDomaine = TListe<TypeDomaine>;

// The first layer holds the weeks that at least one domain holds, the second those that at least two hold, and so on.
ListeDomaine RepartirEnCouches(const ListeDomaine& domaines);
