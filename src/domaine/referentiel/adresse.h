#pragma once

#include "moteur/tables/declaration.h"

// How teachers, students and guardians are reached.

struct TypeAdresse {
  std::string Adresse1, Adresse2, Adresse3, Adresse4;
  std::string CodePostal;
  Cardinal Ville = 0, NumeroPays = 0, NumeroProvince = 0;
};
Declare<TypeAdresse> DeclareAdresse();

struct TypeTelephonePortable {
  std::string Indicatif, Numero;  // "33", "612345678"
};
Declare<TypeTelephonePortable> DeclareTelephonePortable();

// A dialling code without the "+" before it.
std::string IndicatifSansPlus(std::string_view indicatif);
