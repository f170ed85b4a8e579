#pragma once

#include <cstdint>

// What the pages of schools are made of. These numbers stand in the publication settings of every base and travel to
// the browsers: keep them.

enum TypeHttpVariable : std::uint8_t {
  TypeHttpCategorie,  // holds other settings
  TypeHttpCardinal,
  TypeHttpBoolean,
  TypeHttpString,
  TypeHttpColor,
  TypeHttpAlignment,
  TypeHttpFontStyles,
  TypeHttpDateTime,
  TypeHttpDomaine,
  TypeHttpTraduction,  // the key of a text
  TypeHttpNote,
  TypeHttpChampsDeBits,
  TypeHttpLongNote,
  TypeHttpDouble,
  TypeHttpArrondi,
  TypeHttpEnsemble
};

enum TypeHttpEspace : std::uint8_t {
  HttpEspace_Enseignants,
  HttpEspace_Etudiants,
  HttpEspace_Invites,
  HttpEspace_Accueil,
  HttpEspace_KRT,  // timetables shown within the pages of others
  HttpMobile_Enseignants,
  HttpMobile_Etudiants,
  HttpEspace_Administratifs
};

// For phones: their visitors are those of a space for larger screens.
constexpr bool EstUnEspaceMobile(TypeHttpEspace espace) {
  return espace == HttpMobile_Enseignants || espace == HttpMobile_Etudiants;
}

// Tabs of the spaces, and tabs within them.
enum TypeHttpOngletInternet : std::uint8_t {
  OngletInternetMesDonnees,
  OngletInternetCompte,
  OngletInternetEnseignants,
  OngletInternetDiplomes,
  OngletInternetEtudiants,
  OngletInternetSalles,
  OngletInternetSaisieIndisponibilites,
  OngletInternetMesDemandes,
  OngletInternetSaisieReserverSalle,
  OngletInternetDemandesEnCours,
  OngletInternetSaisieProgramme,
  OngletInternetDebutDesCours,
  OngletInternetSallesLibres,
  OngletInternetSaisieAbsence,
  OngletInternetReleveAbsence,
  OngletInternetAucun
};

enum TypeHttpRessourceInternet : std::uint8_t {
  RessourceInternetEnseignants,
  RessourceInternetDiplomes,
  RessourceInternetEtudiants,
  RessourceInternetSalles,
  RessourceInternetTD,
  RessourceInternetOption
};
