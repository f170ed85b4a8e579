#pragma once

#include <string>
#include <string_view>

#include "fondation/valeurs/ensemble_de.h"

class TBaseXiCX;

// How calendars name subjects, people, classes and rooms: the caller chooses the elements, their order is always the
// same. What an article lacks leaves no trace, unless told otherwise.

enum class TypeGenreLibelle : std::uint8_t {
  GenreLibelle_Matiere,
  GenreLibelle_Professeur,
  GenreLibelle_Promotion,  // a class, a TD or an option
  GenreLibelle_Eleve,
  GenreLibelle_Regroupement,
  GenreLibelle_Salle,
};

enum class TypeElementLibelle : std::uint8_t {
  ElementLibelle_Civilite = 1,
  ElementLibelle_Code,
  ElementLibelle_LibelleLong,
  ElementLibelle_Libelle,  // the name, of those who have one
  ElementLibelle_Prenom,
  ElementLibelle_Site,
  // Of a TD or an option.
  ElementLibelle_Partition,
  ElementLibelle_ClasseDePartie,  // its class stands in front: "<Première A> gr1"
  ElementLibelle_CodePartie,
  ElementLibelle_NomPartie,
  ElementLibelle_LibelleLongPartie,
  // Of a class, the first two also in front of its TDs and options.
  ElementLibelle_CodeClasse,
  ElementLibelle_NomClasse,
  ElementLibelle_LibelleLongClasse,
  // How they are written.
  ElementLibelle_InitialesPrenom,
  ElementLibelle_NomMajuscules = 17,
  ElementLibelle_GroupeDeSalles,  // the group of a room stands in front: "<Bâtiment A>B12"
  ElementLibelle_SansCrochets,    // no "[]" around a group, no "<>" where the class of a part is left out
};
using TypeElementsLibelle = EnsembleDe<TypeElementLibelle>;

// Empty without article. Rooms always have " - " between their elements.
std::string StrLibelleElement(const TBaseXiCX& base, const TypeElementsLibelle& elements, TypeGenreLibelle genre,
                              Cardinal numero, std::string_view separateur = " - ");

std::string StrInitialesPrenom(std::string_view prenom);  // "Jean-Pierre Marie": "J.-P."
