#pragma once

#include <bit>
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "plateforme/types.h"

// The weeks, 1 to 52 of the school year, in which something happens. Stored as 8 bytes: bit n is week n.
// Every operation keeps to weeks 1 to 52; only DepuisInt64 takes the bits as they come.
class TypeDomaine {
 public:
  static constexpr Cardinal kDerniereSemaine = 52;

  constexpr TypeDomaine() = default;
  static constexpr TypeDomaine Semaine(Cardinal semaine) { return Intervalle(semaine, semaine); }
  static constexpr TypeDomaine Intervalle(Cardinal debut, Cardinal fin);  // empty when fin < debut
  static constexpr TypeDomaine Complet() { return TypeDomaine(kMasque); }
  static constexpr TypeDomaine DepuisInt64(std::int64_t bits) { return TypeDomaine(static_cast<std::uint64_t>(bits)); }
  constexpr std::int64_t EnInt64() const { return static_cast<std::int64_t>(FBits); }

  constexpr bool EstVide() const { return (FBits & kMasque) == 0; }
  constexpr bool Contient(Cardinal semaine) const { return !(*this & Semaine(semaine)).EstVide(); }
  constexpr bool Contient(TypeDomaine autre) const { return (autre - *this).EstVide(); }
  constexpr Cardinal NombreSemaines() const { return static_cast<Cardinal>(std::popcount(FBits & kMasque)); }
  constexpr Cardinal PremiereSemaine() const;  // 0 when empty
  constexpr Cardinal DerniereSemaine() const;  // 0 when empty
  // The last week of the unbroken run that begins with `semaine`, which must be in the set.
  constexpr Cardinal FinDeSuite(Cardinal semaine) const;
  constexpr void InclureSemaine(Cardinal semaine) { *this |= Semaine(semaine); }
  constexpr void InclureIntervalle(Cardinal debut, Cardinal fin) { *this |= Intervalle(debut, fin); }

  friend constexpr TypeDomaine operator|(TypeDomaine a, TypeDomaine b) { return Masquer(a.FBits | b.FBits); }
  friend constexpr TypeDomaine operator&(TypeDomaine a, TypeDomaine b) { return Masquer(a.FBits & b.FBits); }
  friend constexpr TypeDomaine operator^(TypeDomaine a, TypeDomaine b) { return Masquer(a.FBits ^ b.FBits); }
  friend constexpr TypeDomaine operator-(TypeDomaine a, TypeDomaine b) { return Masquer(a.FBits & ~b.FBits); }
  friend constexpr TypeDomaine operator~(TypeDomaine a) { return Masquer(~a.FBits); }
  constexpr TypeDomaine& operator|=(TypeDomaine autre) { return *this = *this | autre; }
  constexpr TypeDomaine& operator&=(TypeDomaine autre) { return *this = *this & autre; }
  constexpr TypeDomaine& operator-=(TypeDomaine autre) { return *this = *this - autre; }

  // As numbers: a set with a later week is greater. The order of indexes.
  friend constexpr bool operator==(TypeDomaine a, TypeDomaine b) { return ((a.FBits ^ b.FBits) & kMasque) == 0; }
  friend constexpr auto operator<=>(TypeDomaine a, TypeDomaine b) {
    return (a.FBits & kMasque) <=> (b.FBits & kMasque);
  }

  // for (const Cardinal semaine : domaine)
  class Iterateur {
   public:
    constexpr explicit Iterateur(std::uint64_t reste) : FReste(reste) {}
    constexpr Cardinal operator*() const { return static_cast<Cardinal>(std::countr_zero(FReste)); }
    constexpr Iterateur& operator++() {
      FReste &= FReste - 1;
      return *this;
    }
    constexpr bool operator!=(const Iterateur& autre) const { return FReste != autre.FReste; }

   private:
    std::uint64_t FReste;
  };
  constexpr Iterateur begin() const { return Iterateur(FBits & kMasque); }
  constexpr Iterateur end() const { return Iterateur(0); }

  std::string EnChaine() const;                     // "[1..5,7]"
  bool DepuisChaine(std::string_view intervalles);  // false at the first wrong item: what stands before it is kept

 private:
  static constexpr std::uint64_t kMasque = 0x001FFFFFFFFFFFFE;
  constexpr explicit TypeDomaine(std::uint64_t bits) : FBits(bits) {}
  static constexpr TypeDomaine Masquer(std::uint64_t bits) { return TypeDomaine(bits & kMasque); }

  std::uint64_t FBits = 0;
};

constexpr TypeDomaine TypeDomaine::Intervalle(Cardinal debut, Cardinal fin) {
  if (fin < debut || debut > kDerniereSemaine) return {};
  const std::uint64_t jusquaFin = fin >= kDerniereSemaine ? ~std::uint64_t{0} : (std::uint64_t{2} << fin) - 1;
  return Masquer(jusquaFin & ~((std::uint64_t{1} << debut) - 1));
}

constexpr Cardinal TypeDomaine::PremiereSemaine() const { return EstVide() ? 0 : *begin(); }

constexpr Cardinal TypeDomaine::DerniereSemaine() const {
  return EstVide() ? 0 : static_cast<Cardinal>(std::bit_width(FBits & kMasque) - 1);
}

constexpr Cardinal TypeDomaine::FinDeSuite(Cardinal semaine) const {
  return semaine + static_cast<Cardinal>(std::countr_one((FBits & kMasque) >> semaine)) - 1;
}

// Orders of week sets, each answering -1, 0 or 1. By number: a later week is greater.
constexpr int ComparerDomaines(TypeDomaine a, TypeDomaine b) { return (a > b) - (a < b); }
// The set that holds the lowest week in which they differ comes first.
constexpr int ComparerDomainesCompat(TypeDomaine a, TypeDomaine b) {
  if (a == b) return 0;
  return a.Contient((a ^ b).PremiereSemaine()) ? -1 : 1;
}
