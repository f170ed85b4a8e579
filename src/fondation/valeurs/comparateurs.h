#pragma once

#include <concepts>
#include <string_view>

#include "plateforme/textes.h"
#include "plateforme/types.h"

class TObjetSerialisable;

// Orders of values. Each answers -1, 0 or 1.

// Numbers within 1e-12 of each other are equal, and also within 1e-12 times the smaller one: sums of durations keep
// their place although their last bits differ. NaN comes last.
int ComparerReal(double a, double b);
int ComparerMois(TDateTime a, TDateTime b);  // by year and month, whatever the day

// The usual order of a type, the one of indexes and sorted arrays: integers each by its own width and sign, texts in
// French order without regard to letter case. A type of another room gives its own beside its declaration.
template <typename T>
int ComparerValeurs(const T& a, const T& b) {
  if constexpr (std::floating_point<T>) {
    return ComparerReal(a, b);
  } else if constexpr (std::same_as<T, TDateTime>) {
    return ComparerReal(a.jours, b.jours);
  } else if constexpr (std::convertible_to<T, std::string_view>) {
    return ComparerTextes(a, b);
  } else {
    return b < a ? 1 : a < b ? -1 : 0;
  }
}

// The order that a comparison mode asks for: 1 is the reverse, everything else the usual one.
constexpr int kModeInverse = 1;
constexpr int AppliquerMode(int comparaison, int mode) { return mode == kModeInverse ? -comparaison : comparaison; }

// Orders keys by their UTF-16 code units: std::map<std::string, X, OrdreOrdinal>.
struct OrdreOrdinal {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const { return ComparerOrdinal(a, b) < 0; }
};

// An object that knows its place among others.
class IComparable {
 public:
  virtual ~IComparable() = default;
  virtual int ComparerAvec(const TObjetSerialisable* autre, int mode) const = 0;
};

// By the first of the two that is comparable, else by address.
int ComparerInstances(const TObjetSerialisable* a, const TObjetSerialisable* b, int mode = 0);
