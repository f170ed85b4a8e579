#pragma once

#include <string_view>

#include "domaine/referentiel/famille.h"

// Families group subjects, resources and others; their names last as long as the articles stay as they are.

TCardinalDynArray ListeFamillesDuGenre(const TBaseXiCX& base, TypeGenreFamilles genre);
Cardinal FamilleDeSousFamille(const TBaseXiCX& base, Cardinal sousFamille);
std::string_view NomFamille(const TBaseXiCX& base, Cardinal famille);
std::string_view NomSousFamille(const TBaseXiCX& base, Cardinal sousFamille);
