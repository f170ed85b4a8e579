/*
 * Turns the C++ type of a record's member into TInfoChamp entries, with the choices made at
 * compile time. DecrireChamp calls itself for each element of an array and otherwise builds one
 * entry, whose kind comes from GenreDe and whose enumeration name comes from NomDeType. Entries go
 * to the end of the caller's vector, the only state that calls share.
 */
#pragma once

#include <array>

#include "fondation/valeurs/ensemble_de.h"
#include "moteur/tables/champ.h"

// From the C++ type of a field to what the engine needs to know of it.

namespace interne_moteur {

template <typename T>
constexpr std::string_view NomDeType() {
  // GCC writes "[with T = Genre; ...]" and Clang "[T = Genre]", so the name runs from after "T = "
  // to the first ';' or ']'.
  constexpr std::string_view signature = __PRETTY_FUNCTION__;
  constexpr std::size_t debut = signature.find("T = ") + 4;
  return signature.substr(debut, signature.find_first_of(";]", debut) - debut);
}

template <typename T>
inline constexpr bool kEstTableauDeChamps = false;
template <typename T, std::size_t N>
inline constexpr bool kEstTableauDeChamps<std::array<T, N>> = sizeof(T) > 1;  // arrays of bytes are one field

template <typename T>
constexpr GenreChamp GenreDe() {
  if constexpr (std::same_as<T, std::string>) {
    return GenreChamp::Texte;
  } else if constexpr (std::same_as<T, TypeDomaine>) {
    return GenreChamp::Domaine;
  } else if constexpr (std::same_as<T, double> || std::same_as<T, TDateTime>) {
    return GenreChamp::Reel;
  } else if constexpr (std::integral<T> && sizeof(T) == 4) {
    // Signed and unsigned share this kind, and estSigne tells them apart.
    return GenreChamp::Entier;
  } else {
    static_assert(std::is_trivially_copyable_v<T>, "a field is a plain value, a std::string or a std::array of them");
    static_assert(!std::is_enum_v<T> || sizeof(T) == 1, "enumerations of records are based on std::uint8_t");
    return sizeof(T) == 1 ? GenreChamp::Octet : GenreChamp::Brut;
  }
}

}  // namespace interne_moteur

// Adds the field, or those of an array: "Nom[0]", "Nom[1]"...
template <typename T>
void DecrireChamp(std::vector<TInfoChamp>& champs, const std::string& nom, std::size_t position) {
  using namespace interne_moteur;
  if constexpr (kEstTableauDeChamps<T>) {
    using ElementStocke = typename T::value_type;
    for (std::size_t i = 0; i < std::tuple_size_v<T>; ++i) {
      // With 4-byte elements at position 16, "Nom[2]" lands at 16 + 2 * 4 = 24. Arrays of arrays
      // give "Nom[2][0]".
      DecrireChamp<ElementStocke>(champs, nom + '[' + std::to_string(i) + ']', position + i * sizeof(ElementStocke));
    }
  } else {
    TInfoChamp champ{nom, static_cast<Cardinal>(position), sizeof(T), GenreDe<T>()};
    if constexpr (std::same_as<T, bool>) champ.derniereValeur = 1;
    if constexpr (std::is_enum_v<T>) {
      champ.estEnumeration = true;
      champ.derniereValeur = kNombreValeurs<T> - 1;
      champ.nomType = NomDeType<T>();
    }
    // A type without such an overload still compiles and gets no enTexte. The pointer given to it
    // must be to the field's value, not to the article.
    if constexpr (requires(const T& valeur) { ValeurEnumereeEnTexte(valeur); }) {
      champ.enTexte = [](const void* valeur) { return ValeurEnumereeEnTexte(*static_cast<const T*>(valeur)); };
    }
    champ.estDate = std::same_as<T, TDateTime>;
    champ.estSigne = std::is_signed_v<T>;
    champs.push_back(std::move(champ));
  }
}
