#pragma once

#include <charconv>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Orders of texts. Each answers -1, 0 or 1.

// French order, letter case ignored, accents kept: keys, indexes, lists shown to users.
int ComparerTextes(std::string_view a, std::string_view b);
// French order, letter case decides between equal texts.
int ComparerChaines(std::string_view a, std::string_view b);
// Order of the UTF-16 code units.
int ComparerOrdinal(std::string_view a, std::string_view b);

// First eight bytes of the key by which ComparerTextes orders: a < b when its prefix is lower, undecided when equal.
std::uint64_t PrefixeDeTri(std::string_view texte);

std::string Majuscules(std::string_view texte);
std::string Minuscules(std::string_view texte);
// Letters a to z only: names of classes, keys of formats.
std::string MajusculesAscii(std::string_view texte);
std::string MinusculesAscii(std::string_view texte);
bool EgauxSansCasseAscii(std::string_view a, std::string_view b);

bool EstAscii(std::string_view texte);
bool EstUtf8(std::string_view texte);

// A lone half of a surrogate pair and an invalid byte become U+FFFD.
std::u16string EnUtf16(std::string_view texte);
std::string DepuisUtf16(std::u16string_view texte);
std::size_t LongueurUtf16(std::string_view texte);
// The longest beginning that takes at most so many units: never half a character.
std::string_view CouperUtf16(std::string_view texte, std::size_t unites);

// Where the character of this rank begins, counted from 0; the end of the text when it has fewer.
std::size_t PositionCaractere(std::string_view texte, std::size_t rang);

// Code page 1252; a character it lacks becomes "?".
std::string EnCp1252(std::string_view texte);
std::string DepuisCp1252(std::string_view octets);

// The number that the whole text is, in base 10 unless told otherwise. Nothing when it is empty, has blanks or a "+",
// or does not fit into the type.
template <typename Nombre>
std::optional<Nombre> EnNombre(std::string_view texte, auto... base) {
  Nombre nombre{};
  const char* fin = texte.data() + texte.size();
  const auto [arret, erreur] = std::from_chars(texte.data(), fin, nombre, base...);
  return erreur == std::errc() && arret == fin ? std::optional(nombre) : std::nullopt;
}
