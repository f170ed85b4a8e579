#pragma once

#include <optional>
#include <string>
#include <string_view>

// Hour labels are texts: two digits, the separator of the language, two digits.

struct TypeHeureMinutes {
  int heures = 0;
  int minutes = 0;
  int EnMinutes() const { return heures * 60 + minutes; }
};

// "8h" is 8 hours; what is no number counts 0.
TypeHeureMinutes DecomposerHeure(std::string_view texte);
// Minutes below 0 and from 60 on carry over, once. `remplissage` stands before hours of one digit.
std::string ComposerHeure(int heures, int minutes, char remplissage, bool modulo24);
bool EstLibelleHeureValide(std::string_view texte);  // " 8h30" too
// The time that a label tells, if any. " 8h30" is valid but loses its blank when a base is read.
std::optional<TypeHeureMinutes> LireLibelleHeure(std::string_view texte);
