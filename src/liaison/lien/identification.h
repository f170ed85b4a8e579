#pragma once

#include "fondation/valeurs/chaine_courte.h"
#include "liaison/lien/cryptage.h"

// How a client proves its account without sending it. Both ends derive two keys: one from the logins, under which the
// client sends a mask, and one from logins and passwords, under which the server sends a challenge, gets it back at the
// places of the mask, and sends the key of the session.

// In the clear, in upper case as the user base keeps them.
struct CompteLien {
  std::string Login, MotDePasse, LoginEtendu, MotDePasseEtendu;
};
TClassCryptageClientServeur CrypteurIdentification(std::string_view login, std::string_view loginEtendu);
TClassCryptageClientServeur CrypteurAuthentification(const CompteLien& compte);

using TypeMasqueCryptage = std::array<std::uint8_t, 16>;
using TypeChallenge = std::array<std::uint8_t, 16>;
using TypeReponseChallenge = std::array<std::uint8_t, 32>;
struct TypeDemandeAuthentification {
  TypeReponseChallenge Reponse;
  TypeChallenge ChallengeClient;
};
using TypeClefSession = ChaineCourte<60>;

TypeMasqueCryptage TirerMasque();  // its low five bits are 16 different places
TypeChallenge TirerChallenge();
TypeClefSession TirerClefSession();
TypeReponseChallenge AppliquerMasque(const TypeMasqueCryptage& masque, const TypeChallenge& challenge);
bool RepondAuChallenge(const TypeReponseChallenge& reponse, const TypeMasqueCryptage& masque,
                       const TypeChallenge& challenge);
