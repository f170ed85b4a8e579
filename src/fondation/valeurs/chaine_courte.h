#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

#include "fondation/serialisation/formatter.h"
#include "fondation/valeurs/comparateurs.h"
#include "plateforme/textes.h"

// A stored short text says that it is longer than its place: the record is damaged or of another layout.
struct EExceptionChaineCourte : std::runtime_error {
  using std::runtime_error::runtime_error;
  enum class Genre { Unicode, Ansi };
  EExceptionChaineCourte(Genre genre, std::size_t longueur, std::size_t capacite);
};

// The text of such a block in code page 1252, whatever its size: one byte tells the length.
std::string LireChaineCourteAnsi(std::string_view octets);

// A text of at most N UTF-16 units inside a record that is written as one block: 2 + 2N bytes, zero after the text.
template <std::size_t N>
class ChaineCourte {
 public:
  ChaineCourte() = default;
  template <std::convertible_to<std::string_view> T>
  ChaineCourte(const T& texte) {  // cut to N units, never within a character
    FLongueur = static_cast<std::uint16_t>(EnUtf16(CouperUtf16(texte, N)).copy(FCaracteres, N));
  }

  std::string Texte() const { return DepuisUtf16(Unites()); }
  bool EstVide() const { return FLongueur == 0; }
  // Positions count from 1. Beyond the text there are zeros; writing there does not make it longer.
  char16_t Caractere(std::size_t position) const { return position - 1 < N ? FCaracteres[position - 1] : u'\0'; }
  void AffecterCaractere(std::size_t position, char16_t caractere) {
    if (position - 1 < N) FCaracteres[position - 1] = caractere;
  }

  // Exact: letter case counts.
  friend bool operator==(const ChaineCourte& a, const ChaineCourte& b) { return a.Unites() == b.Unites(); }
  template <std::convertible_to<std::string_view> T>
  friend bool operator==(const ChaineCourte& a, const T& b) {
    return a.Texte() == std::string_view(b);
  }

 private:
  std::u16string_view Unites() const {
    if (FLongueur > N) throw EExceptionChaineCourte(EExceptionChaineCourte::Genre::Unicode, FLongueur, N);
    return {FCaracteres, FLongueur};
  }

  std::uint16_t FLongueur = 0;
  char16_t FCaracteres[N]{};
};

// The same in bytes of code page 1252: 1 + N bytes.
template <std::size_t N>
class ChaineCourteAnsi {
  static_assert(N <= 255, "the length is one byte");

 public:
  ChaineCourteAnsi() = default;
  template <std::convertible_to<std::string_view> T>
  ChaineCourteAnsi(const T& texte) {  // cut to N bytes
    const std::string octets = EnCp1252(texte);
    FLongueur = static_cast<std::uint8_t>(std::min(N, octets.size()));
    std::copy_n(octets.begin(), FLongueur, FCaracteres);
  }

  std::string Texte() const { return DepuisCp1252(Octets()); }
  bool EstVide() const { return FLongueur == 0; }

  friend bool operator==(const ChaineCourteAnsi& a, const ChaineCourteAnsi& b) { return a.Octets() == b.Octets(); }
  template <std::convertible_to<std::string_view> T>
  friend bool operator==(const ChaineCourteAnsi& a, const T& b) {
    return a.Texte() == std::string_view(b);
  }

 private:
  std::string_view Octets() const {
    if (FLongueur > N) throw EExceptionChaineCourte(EExceptionChaineCourte::Genre::Ansi, FLongueur, N);
    return {FCaracteres, FLongueur};
  }

  std::uint8_t FLongueur = 0;
  char FCaracteres[N]{};
};

template <std::size_t N>
inline constexpr bool kStockeTelQuel<ChaineCourte<N>> = true;
template <std::size_t N>
inline constexpr bool kStockeTelQuel<ChaineCourteAnsi<N>> = true;

// Their place in indexes: French order, letter case ignored.
template <std::size_t N>
int ComparerValeurs(const ChaineCourte<N>& a, const ChaineCourte<N>& b) {
  return ComparerTextes(a.Texte(), b.Texte());
}
template <std::size_t N>
int ComparerValeurs(const ChaineCourteAnsi<N>& a, const ChaineCourteAnsi<N>& b) {
  return ComparerTextes(a.Texte(), b.Texte());
}

using TypeChaineCourte6 = ChaineCourte<6>;
using TypeChaineCourte30 = ChaineCourte<30>;
using TypeChaineCourte6Ansi = ChaineCourteAnsi<6>;
using TypeChaineCourte15Ansi = ChaineCourteAnsi<15>;
using TypeChaineCourte20Ansi = ChaineCourteAnsi<20>;
using TypeChaineCourte30Ansi = ChaineCourteAnsi<30>;
using TypeChaineCourte40Ansi = ChaineCourteAnsi<40>;
using TypeChaineCourte50Ansi = ChaineCourteAnsi<50>;
using TypeChaineCourte80Ansi = ChaineCourteAnsi<80>;
using TypeChaineCourte100Ansi = ChaineCourteAnsi<100>;
using TypeChaineCourte160Ansi = ChaineCourteAnsi<160>;
