#pragma once

#include <cstddef>
#include <functional>
#include <iterator>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "fondation/valeurs/comparateurs.h"
#include "plateforme/types.h"
#include "types/erreurs.h"

using TCardinalDynArray = std::vector<Cardinal>;

// The order in which collections keep their items: numbers by value, texts by their UTF-16 units, letter case counting.
template <typename T>
struct Ordre : std::less<T> {};
template <>
struct Ordre<std::string> : OrdreOrdinal {};

// What lists and sets have in common. Copies share their items until one of them is written: a copy costs nothing, and
// a loop walks the items as they were when it began, whatever happens to the collection meanwhile.
//
// A negative index counts from the end. References to items last until the next change.
template <typename T>
class TCollection {
 public:
  class Iterateur {
   public:
    using iterator_category = std::bidirectional_iterator_tag;
    using value_type = T;
    using difference_type = std::ptrdiff_t;
    using pointer = const T*;
    using reference = const T&;

    Iterateur() = default;
    reference operator*() const { return *FCourant; }
    pointer operator->() const { return FCourant; }
    Iterateur& operator++() { return ++FCourant, *this; }
    Iterateur& operator--() { return --FCourant, *this; }
    Iterateur operator++(int) { return {FItems, FCourant++}; }
    Iterateur operator--(int) { return {FItems, FCourant--}; }
    bool operator==(const Iterateur& autre) const { return FCourant == autre.FCourant; }

   private:
    friend class TCollection;
    Iterateur(std::shared_ptr<const std::vector<T>> items, const T* courant)
        : FItems(std::move(items)), FCourant(courant) {}
    std::shared_ptr<const std::vector<T>> FItems;  // keeps them alive
    const T* FCourant = nullptr;
  };

  Iterateur begin() const { return {FItems, Items().data()}; }
  Iterateur end() const { return {FItems, Items().data() + Items().size()}; }

  Integer Count() const { return static_cast<Integer>(Items().size()); }
  const T& GetItem(Integer index) const { return Items()[Position(index)]; }  // ERangeError outside
  std::vector<T> ToArray() const { return {Items().begin(), Items().end()}; }

  // Removes the item and answers it.
  T Extract(Integer index) {
    const std::size_t position = Position(index);
    std::vector<T>& items = Ecrire();
    T item = std::move(items[position]);
    items.erase(items.begin() + static_cast<std::ptrdiff_t>(position));
    return item;
  }
  void Clear() {  // keeps the memory for what comes next
    if (FItems.use_count() == 1) return FItems->clear();
    FItems.reset();
  }
  void ClearAndRelease() { FItems.reset(); }

 protected:
  TCollection() = default;
  explicit TCollection(std::vector<T> items) : FItems(std::make_shared<std::vector<T>>(std::move(items))) {}

  std::span<const T> Items() const { return FItems ? std::span<const T>(*FItems) : std::span<const T>(); }
  std::vector<T>& Ecrire() {
    if (!FItems) {
      FItems = std::make_shared<std::vector<T>>();
    } else if (FItems.use_count() > 1) {
      FItems = std::make_shared<std::vector<T>>(*FItems);
    }
    return *FItems;
  }
  std::size_t Position(Integer index) const {
    const Integer position = index < 0 ? index + Count() : index;
    if (position < 0 || position >= Count()) throw ERangeError();
    return static_cast<std::size_t>(position);
  }
  Integer Absent() const { return -(Count() + 1); }  // what a search in vain answers

 private:
  std::shared_ptr<std::vector<T>> FItems;
};
