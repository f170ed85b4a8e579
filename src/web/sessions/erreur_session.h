#pragma once

#include <string>
#include <string_view>

#include "plateforme/types.h"

// Why a browser's call is not answered: it reads these numbers.
enum TypeHttpErreurRequete : std::uint8_t {
  HttpErreurRequete_AccesRefuse = 4,
  HttpErreurRequete_ToutesLesSessionsOccupees,
  HttpErreurRequete_AccesProxy,
  HttpErreurRequete_BlackList,
  HttpErreurRequete_PageExpiree_1 = 10,  // its session was never opened
  HttpErreurRequete_PageExpiree_2,       // or is over, or the call does not follow the ones before
  HttpErreurRequete_PageExpiree_3,       // the parameters cannot be read with the key of the session
};

// Answers to calls, ready to be sent.
std::string RenvoyerErreur(TypeHttpErreurRequete erreur);
std::string RenvoyerErreur(std::string_view titre, std::string_view message);
std::string RenvoyerPageCommune();  // the empty page that every space may ask for, without a session
