#pragma once

#include "plateforme/types.h"

// Who speaks on a link, and to whom. The numbers travel.

enum TypeGenreProcess : std::uint8_t {
  GP_Inconnu,
  GP_Controleur,
  GP_Serveur,
  GP_Client,
  GP_ServeurHttp,
  GP_Relais,
  GP_ServiceWeb
};

enum TypeGenreEchange : std::uint8_t {
  GE_TousConnectes,
  GE_TousLogues,
  GE_Unique,
  GE_TousConnectesSauf,
  GE_TousLoguesSauf,
  GE_Diffusion
};

#pragma pack(push, 1)
struct TypeInfosEchange {
  Integer IdentConnexion = 0;
  TypeGenreEchange Genre = GE_TousConnectes;
};
#pragma pack(pop)
