#pragma once

#include "moteur/tables/declaration.h"

class TBaseXiCX;

// A user or a group of users, as the holder of a right or the one to whom something is addressed. Numbers are those of
// their copies in the timetable base.
enum class TypeGenreAdministre : std::uint8_t { Grp, User };

struct TypeAdministre {
  TypeGenreAdministre Genre = TypeGenreAdministre::Grp;
  Cardinal NumeroAdministre = 0;
  auto operator<=>(const TypeAdministre&) const = default;
};

// Said of one who is written as nobody.
inline constexpr std::string_view kAdministreInvalide = "Numero d'administré invalide !";

// For the records that hold one: .groupe("Administre", &R::Administre, DeclareAdministre()). Stored in 5 bytes.
Declare<TypeAdministre> DeclareAdministre();

// Bases below 7.0.99 name the holder: one byte tells the kind, then comes the name in 33 bytes; or in 36 bytes the name
// of a group or the scrambled login of a user. Finds the copy that the name belongs to, or creates it.
TypeAdministre AdministreDeNetAdministreAncien(TBaseXiCX& base, std::string_view octets, IResultat& erreurs);
// These bytes in an older layout: {37, AncienAdministre(base, &R::Administre)}, or 34.
template <typename T>
auto AncienAdministre(TBaseXiCX& base, TypeAdministre T::*champ) {
  return [&base, champ](T& article, std::string_view octets, ContexteLecture& contexte) {
    article.*champ = AdministreDeNetAdministreAncien(base, octets, contexte.erreurs);
  };
}
