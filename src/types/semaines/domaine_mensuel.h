#pragma once

#include "types/semaines/domaine.h"

// Months of the school year: 1 is the calendar month of its first date, 13 the same a year later. Bit n is month n.
class TypeDomaineMensuel {
 public:
  static constexpr Cardinal kDernierMois = 13;

  constexpr TypeDomaineMensuel() = default;
  static constexpr TypeDomaineMensuel Mois(Cardinal rang) {
    return DepuisBits(rang <= kDernierMois ? std::uint64_t{1} << rang : 0);
  }
  // Bit 0 is month 1.
  static constexpr TypeDomaineMensuel DepuisCardinal(Cardinal bits) { return DepuisBits(std::uint64_t{bits} << 1); }
  constexpr Cardinal EnCardinal() const { return FBits >> 1; }

  constexpr bool EstVide() const { return FBits == 0; }
  constexpr bool Contient(Cardinal rang) const { return (*this & Mois(rang)) != TypeDomaineMensuel(); }
  constexpr Cardinal NombreMois() const { return static_cast<Cardinal>(std::popcount(FBits)); }
  constexpr Cardinal PremierMois() const { return EstVide() ? 0 : *begin(); }  // 0 when empty
  constexpr Cardinal DernierMois() const { return EstVide() ? 0 : static_cast<Cardinal>(std::bit_width(FBits)) - 1; }

  friend constexpr TypeDomaineMensuel operator|(TypeDomaineMensuel a, TypeDomaineMensuel b) {
    return DepuisBits(a.FBits | b.FBits);
  }
  friend constexpr TypeDomaineMensuel operator&(TypeDomaineMensuel a, TypeDomaineMensuel b) {
    return DepuisBits(a.FBits & b.FBits);
  }
  constexpr TypeDomaineMensuel& operator|=(TypeDomaineMensuel autre) { return *this = *this | autre; }
  constexpr bool operator==(const TypeDomaineMensuel&) const = default;

  constexpr TypeDomaine::Iterateur begin() const { return TypeDomaine::Iterateur(FBits); }
  constexpr TypeDomaine::Iterateur end() const { return TypeDomaine::Iterateur(0); }

 private:
  static constexpr TypeDomaineMensuel DepuisBits(std::uint64_t bits) {
    TypeDomaineMensuel mois;
    mois.FBits = static_cast<std::uint16_t>(bits & 0x3FFE);
    return mois;
  }

  std::uint16_t FBits = 0;
};
