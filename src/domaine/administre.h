#pragma once

#include "moteur/declaration.h"

// A user or a group of users, as the holder of a right or the one to whom something is addressed. Numbers are those of
// their copies in the timetable base.
enum class TypeGenreAdministre : std::uint8_t { Grp, User };

struct TypeAdministre {
  TypeGenreAdministre Genre = TypeGenreAdministre::Grp;
  Cardinal NumeroAdministre = 0;
  auto operator<=>(const TypeAdministre&) const = default;
};

// For the records that hold one: .groupe("Administre", &R::Administre, DeclareAdministre()). Stored in 5 bytes.
Declare<TypeAdministre> DeclareAdministre();
