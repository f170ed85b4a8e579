#pragma once

#include "publication/appel.h"

// How a teacher signs in without sending his password. The server sends a challenge, coded with it; who can read it
// sends it back, coded again, and gets the key of the session. Instead of the password the portal of the school may
// use a key of its own, and who comes with a connection token the second text of the token.
struct TypeIdentification {
  bool ModeJeton = false;
  Cardinal Jeton = 0;                  // its number
  TypeIdent IdentCas;                  // the teacher for whom the portal asked for the challenge
  std::string Challenge, Remplissage;  // the last one that was sent; the same with the characters that completed it
};

void IdentificationSecurisee(Appel& a);     // FonctionIdentificationSecurise: who could it be?
void ConfirmationIdentification(Appel& a);  // FonctionConfirmationIdentification: it is this one
void AuthentificationSecurisee(Appel& a);   // FonctionAuthentificationSecurise: he answers the challenge
