#pragma once

#include <cstdint>

// Both travel on the link as one byte.

// The access that an account asks for, or was granted.
enum TypeStatutConnection : std::uint8_t {
  AutoriseModif,
  AutoriseModifRestreinte,
  AutoriseConsult,
  DemandeModif,
  DemandeModifRestreinte,
  DemandeConsult,
  NonAutorise,
  DemandeInvite,
  DemandeAdmin,
  DemandeAutomatique
};

enum TypeResultatReponseLogin : std::uint8_t {
  LoginOk = 0,
  UtilisateurDejaLogue = 1,
  LoginDejaConnecte = 2,
  MotDePasseIncorrect = 3,
  LoginInconnu = 4,
  GroupeInconnu = 5,
  ConnexionInternetInterdite = 7,
  ConnexionRefusee = 8,
  ConnexionRirazOveRefusee = 9
};
