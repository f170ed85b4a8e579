#pragma once

#include <string_view>

#include "domaine/referentiel/famille.h"

// Families group subjects, resources and others; their names last as long as the articles stay as they are.

TCardinalDynArray ListeFamillesDuGenre(const TBaseXiCX& base, TypeGenreFamilles genre);
TCardinalDynArray ParcourirFamillesDuGenre(const TBaseXiCX& base, TypeGenreFamilles genre);  // by name
Cardinal NombreFamillesDuGenre(const TBaseXiCX& base, TypeGenreFamilles genre);
bool NiemeFamilleDuGenreNommee(const TBaseXiCX& base, Cardinal rang, TypeGenreFamilles genre);        // by name, from 1
Cardinal FamilleDuGenreParNom(const TBaseXiCX& base, std::string_view nom, TypeGenreFamilles genre);  // in any case
Cardinal FamilleDeSousFamille(const TBaseXiCX& base, Cardinal sousFamille);
Cardinal NumeroRelationFamille(const TBaseXiCX& base, Cardinal sousFamille, Cardinal element, TypeGenreFamilles genre);
std::string_view NomFamille(const TBaseXiCX& base, Cardinal famille);
std::string_view NomSousFamille(const TBaseXiCX& base, Cardinal sousFamille);
