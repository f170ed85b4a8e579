#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <string_view>
#include <type_traits>
#include <utility>

template <typename E>
concept Enumere = std::is_enum_v<E>;

// What the compiler knows of an enumeration, so that nobody writes its names twice. Its values lie within 0 to 254;
// without "class" it needs an explicit underlying type.
namespace enumerations {

inline constexpr std::size_t kNombreMaximal = 255;

// "... Valeurs = {Couleur::Rouge, Couleur::Vert, (Couleur)2, ...}"
template <typename E, E... Valeurs>
consteval std::string_view Signature() {
  return __PRETTY_FUNCTION__;
}

// By value; a number that is none of the enumeration's has an empty name.
template <Enumere E>
consteval std::array<std::string_view, kNombreMaximal> LireNoms() {
  std::string_view reste = []<std::size_t... I>(std::index_sequence<I...>) {
    return Signature<E, static_cast<E>(I)...>();
  }
  (std::make_index_sequence<kNombreMaximal + 1>());
  reste.remove_prefix(reste.find("Valeurs = ") + 11);
  std::array<std::string_view, kNombreMaximal> noms;
  for (std::string_view& nom : noms) {
    const std::size_t fin = reste.find(',');
    const std::string_view valeur = reste.substr(0, fin);
    nom = valeur.substr(valeur.rfind(':') + 1);
    if (nom.find(')') != std::string_view::npos) nom = {};
    reste.remove_prefix(fin + 2);
  }
  return noms;
}

template <Enumere E>
consteval std::size_t Compter() {
  const auto noms = LireNoms<E>();
  std::size_t nombre = noms.size();
  while (nombre > 0 && noms[nombre - 1].empty()) --nombre;
  return nombre;
}

template <Enumere E>
inline constexpr auto kNoms = [] {
  std::array<std::string_view, Compter<E>()> noms;
  std::copy_n(LireNoms<E>().begin(), noms.size(), noms.begin());
  return noms;
}();

template <Enumere E>
consteval std::string_view LireNomType() {  // "... E = espace::Couleur; ..." or "... E = espace::Couleur, ..."
  std::string_view nom = Signature<E, E{}>();
  nom.remove_prefix(nom.find("E = ") + 4);
  nom = nom.substr(0, nom.find_first_of(";,"));
  return nom.substr(nom.rfind(':') + 1);
}

}  // namespace enumerations

template <Enumere E>
inline constexpr std::string_view kNomEnumeration = enumerations::LireNomType<E>();

// One more than the highest value.
template <Enumere E>
inline constexpr std::size_t kNombreValeurs = enumerations::kNoms<E>.size();

// As declared; empty for a number that is no value.
template <Enumere E>
constexpr std::string_view NomValeur(E valeur) {
  const auto rang = static_cast<std::size_t>(valeur);
  return rang < kNombreValeurs<E> ? enumerations::kNoms<E>[rang] : std::string_view();
}
