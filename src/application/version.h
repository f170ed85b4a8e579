#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "fondation/formatter.h"

// Which program and which version wrote a base or speaks at the other end of a link.
struct TypeVersion {
  std::string NomApplication;
  Cardinal NoVersion = 0;
  Cardinal NoSousVersion = 0;
  Cardinal NoRelease = 0;
  Cardinal NoSousRelease = 0;

  bool operator==(const TypeVersion&) const = default;
};

// Comparisons look at the first `niveau` numbers, 1 to 4, never at the name. At level 0 all of them are false.
bool VersionInferieure(const TypeVersion& a, const TypeVersion& b, int niveau);
bool VersionInferieureOuEgale(const TypeVersion& a, const TypeVersion& b, int niveau);
bool VersionsEgales(const TypeVersion& a, const TypeVersion& b, int niveau);
// On as many numbers as are given.
bool VersionInferieureATableau(const TypeVersion& a, std::initializer_list<Cardinal> numeros);
bool VersionEgaleATableau(const TypeVersion& a, std::initializer_list<Cardinal> numeros);

// "8.0.6.7", or "CORMALEX version 8.0.6.7" with the name and the label "version".
std::string VersionEnChaine(const TypeVersion& version, bool avecNom, int niveau, std::string_view libelle = "");

// As it stands in base files and messages: the name in 1 + 255 bytes, then the four numbers.
void EcrireVersion(IFormatter& formatter, const TypeVersion& version);
TypeVersion LireVersion(Lecteur& lecteur);
