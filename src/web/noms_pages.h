#pragma once

#include "web/pages/espaces.h"
#include "web/parametres_serveur_http.h"

// How the settings name the pages.
struct TypeNomEspace {
  TypeHttpEspace Espace;
  TypeDrapeau TypeParametresServeurHttp::*Preciser;
  std::string TypeParametresServeurHttp::*Nom;

  std::string NomSelon(const TypeParametresServeurHttp& parametres) const {
    return parametres.*Preciser ? parametres.*Nom : std::string(kUrlsEspaces[Espace]);
  }
};

inline constexpr TypeNomEspace kNomsPages[] = {
    {HttpEspace_Accueil, &TypeParametresServeurHttp::PreciserNomPageAccueil,
     &TypeParametresServeurHttp::NomPageAccueil},
    {HttpEspace_Enseignants, &TypeParametresServeurHttp::PreciserNomEspaceEnseignants,
     &TypeParametresServeurHttp::NomEspaceEnseignants},
    {HttpEspace_Administratifs, &TypeParametresServeurHttp::PreciserNomEspaceAdministratifs,
     &TypeParametresServeurHttp::NomEspaceAdministratifs},
    {HttpEspace_Etudiants, &TypeParametresServeurHttp::PreciserNomEspaceEtudiants,
     &TypeParametresServeurHttp::NomEspaceEtudiants},
    {HttpEspace_Invites, &TypeParametresServeurHttp::PreciserNomEspaceInvites,
     &TypeParametresServeurHttp::NomEspaceInvites},
};
