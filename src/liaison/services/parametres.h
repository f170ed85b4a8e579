#pragma once

#include <array>
#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

#include "plateforme/types.h"

// What the declaration of an operation may say of a parameter. Callers and bodies see the plain type.
//
//   T, const T&    sent              T&    sent and answered              Sortie<T>    answered
//
// T is a number, a date, a text, an enumeration, a set, a TypeDomaine, a std::vector or std::array of these, a record
// (see ChampTransmis), a std::shared_ptr to a TObjetSerialisable, or one of the marks below. An object that is not
// const comes back, into the very object that was sent.

template <typename T>
struct Sortie {};
// An article of that table, or 0: its number here, its Ident on the link.
template <typename Table>
struct Numero {};
template <typename Table>
using Numeros = std::vector<Numero<Table>>;
// An article whose table depends on an enumeration: parameter `Genre` of the same operation, counted from 0. The tables
// stand in the order of its values, void for a value that has none.
template <std::size_t Genre, typename... Tables>
struct NumeroSelon {};
// A whole record R of that table, in its stored form.
template <typename Table, typename R>
struct Article {};

// A record travels field by field, once this stands beside the declaration of its service:
//
//   constexpr auto ChampsTransmis(const TypeLogo*) {
//     return std::tuple(ChampTransmis("Largeur", &TypeLogo::Largeur), ChampTransmis("Hauteur", &TypeLogo::Hauteur));
//   }
template <typename R, typename V>
struct ChampTransmis {
  using Valeur = V;
  constexpr ChampTransmis(std::string_view nom, V R::*membre) : Nom(nom), Membre(membre) {}
  std::string_view Nom;
  V R::*Membre;
};

namespace parametres {

template <typename T>
struct SansMarque : std::type_identity<T> {};
template <typename Table>
struct SansMarque<Numero<Table>> : std::type_identity<Cardinal> {};
template <std::size_t Genre, typename... Tables>
struct SansMarque<NumeroSelon<Genre, Tables...>> : std::type_identity<Cardinal> {};
template <typename Table, typename R>
struct SansMarque<Article<Table, R>> : std::type_identity<R> {};
template <typename T>
struct SansMarque<std::vector<T>> : std::type_identity<std::vector<typename SansMarque<T>::type>> {};
template <typename T, std::size_t N>
struct SansMarque<std::array<T, N>> : std::type_identity<std::array<typename SansMarque<T>::type, N>> {};

enum class Passage { Valeur, Constante, Variable, Sortie };

template <typename T, Passage P>
struct Passe {
  using Declare = T;
  using Valeur = typename SansMarque<T>::type;
  using Argument = std::conditional_t<P == Passage::Variable || P == Passage::Sortie, Valeur&, const Valeur&>;
  static constexpr Passage kPassage = P;
};
template <typename T>
struct Parametre : Passe<T, Passage::Valeur> {};
template <typename T>
struct Parametre<const T&> : Passe<T, Passage::Constante> {};
template <typename T>
struct Parametre<T&> : Passe<T, Passage::Variable> {};
template <typename T>
struct Parametre<Sortie<T>> : Passe<T, Passage::Sortie> {};

template <typename P>
using Valeur = typename Parametre<P>::Valeur;
template <typename P>
using Argument = typename Parametre<P>::Argument;

}  // namespace parametres
