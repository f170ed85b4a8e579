#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "fondation/valeurs/chaine_courte.h"

using TypeNomApplication = ChaineCourteAnsi<255>;

// Which program and which version wrote a base or speaks at the other end of a link. Files and messages hold these very
// 272 bytes.
struct TypeVersion {
  TypeNomApplication NomApplication;
  Cardinal NoVersion = 0;
  Cardinal NoSousVersion = 0;
  Cardinal NoRelease = 0;
  Cardinal NoSousRelease = 0;

  bool operator==(const TypeVersion&) const = default;
};
static_assert(sizeof(TypeVersion) == 272);
template <>
inline constexpr bool kStockeTelQuel<TypeVersion> = true;

// Comparisons look at the first `niveau` numbers, 1 to 4, never at the name. At level 0 all of them are false.
bool VersionInferieure(const TypeVersion& a, const TypeVersion& b, int niveau);
bool VersionInferieureOuEgale(const TypeVersion& a, const TypeVersion& b, int niveau);
bool VersionsEgales(const TypeVersion& a, const TypeVersion& b, int niveau);
// On as many numbers as are given.
bool VersionInferieureATableau(const TypeVersion& a, std::initializer_list<Cardinal> numeros);
bool VersionEgaleATableau(const TypeVersion& a, std::initializer_list<Cardinal> numeros);

// "8.0.6.7", or "CORMALEX version 8.0.6.7" with the name and the label "version".
std::string VersionEnChaine(const TypeVersion& version, bool avecNom, int niveau, std::string_view libelle = "");
