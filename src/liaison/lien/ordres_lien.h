/*
 * Declares the table of orders as constants: number, name, payload type and accepted sizes. The
 * macro ORDRE_LIEN turns a line into an OrdreLien<Charge>, whose template argument gives the
 * payload type at compile time, while its base TypeOrdreReseau lets code treat orders alike
 * without it. Sizes come from the payload type unless a line gives its own, which orders with a
 * variable tail must do.
 */
#pragma once

#include "liaison/lien/charges.h"
#include "liaison/lien/trame.h"

// Every order of the link, once: both ends send by these lines and register their handlers against them.

struct TypeOrdreReseau {
  // Both ends must agree on it: an order whose number changes no longer matches a peer built with
  // the old one.
  Cardinal OrdreID;
  std::string_view Nom;
  Cardinal TailleMin, TailleMax;  // a payload of another size is ignored
};

// Its payload begins with a `Charge`; within wider bounds, bytes follow.
template <typename Charge = SansCharge>
struct OrdreLien : TypeOrdreReseau {
  // With max left at 0 the size is exact: a min of 104 accepts 104 alone. A given max is cut to
  // kTailleMaxTrame, the largest body that a reader takes by default.
  constexpr OrdreLien(Cardinal id, std::string_view nom, Cardinal min = kTailleCharge<Charge>, Cardinal max = 0)
      : TypeOrdreReseau{id, nom, min, max == 0 ? min : std::min(max, kTailleMaxTrame)} {}
};

// The text of the name is the constant's own, so renaming one changes Nom too. __VA_OPT__ adds the
// comma only when sizes follow; otherwise the defaults of the constructor stay in force.
#define ORDRE_LIEN(nom, Charge, id, ...) \
  inline constexpr OrdreLien<Charge> nom { id, #nom __VA_OPT__(, ) __VA_ARGS__ }

ORDRE_LIEN(CM_NUL, SansCharge, 0);  // keeps the link alive
ORDRE_LIEN(CM_DEMANDER_PRESENCE, TypeDemandePresence, 0x1);
ORDRE_LIEN(CM_SIGNALER_PRESENCE, SansCharge, 0x2);
ORDRE_LIEN(CM_DEMANDER_HOST, SansCharge, 0x3);
ORDRE_LIEN(CM_ENVOYER_HOST, SansCharge, 0x6, 33, 10240);  // a client's description or a server's
ORDRE_LIEN(CM_ENVOYER_MESSAGE, TypeMessageStr, 0x12);
ORDRE_LIEN(CM_ENVOYER_INFO_CLIENT, ChaineCourteAnsi<100>, 0x10006);

ORDRE_LIEN(CM_DEMANDER_LOGIN, TypeDemandeLogin, 0x40001);
ORDRE_LIEN(CM_ANNULER_LOGIN, SansCharge, 0x40002);
ORDRE_LIEN(CM_REPONDRE_LOGIN, TypeReponseLogin, 0x40003);
ORDRE_LIEN(CM_DEMANDER_IDENTIFICATION, SansCharge, 0x40101, 56, 72);
// A minimum and up to 500 bytes more: 82 to 582 here, 162 to 662 for CM_REPONDRE_AUTHENTIFICATION.
ORDRE_LIEN(CM_REPONDRE_IDENTIFICATION, TypeReponseIdentification, 0x40102, 82, 582);
ORDRE_LIEN(CM_DEMANDER_AUTHENTIFICATION, SansCharge, 0x40103, 104);
ORDRE_LIEN(CM_REPONDRE_AUTHENTIFICATION, TypeReponseAuthentification, 0x40104, 162, 662);

ORDRE_LIEN(CM_DEMANDER_STREAM, TypeGenreStream, 0x50001);
ORDRE_LIEN(CM_STREAM_PRET, TypeInfosStream, 0x50002);
ORDRE_LIEN(CM_STREAM_REFUSE, TypeInfosStream, 0x50003);
ORDRE_LIEN(CM_DEMANDER_STREAM_SUIVANT, TypeDemandeStreamSuivant, 0x50004);
ORDRE_LIEN(CM_ENVOYER_STREAM, TypeEnvoiStream, 0x50005, 7, kTailleMaxTrame);
ORDRE_LIEN(CM_STREAM_BIEN_RECU, TypeGenreStream, 0x50006);

ORDRE_LIEN(CM_DEMANDER_MODE_EXCLUSIF, TypeActionExclusive, 0x60001);
ORDRE_LIEN(CM_REPONDRE_DEM_MODE_EXCLUSIF, Drapeau, 0x60002);
ORDRE_LIEN(CM_LIBERER_MODE_EXCLUSIF, TypeLiberationModeExclusif, 0x60003);
ORDRE_LIEN(CM_REPONDRE_LIB_MODE_EXCLUSIF, Drapeau, 0x60004);
ORDRE_LIEN(CM_MODE_EXCLUSIF_MODIFIE, TypeChangementModeExclusif, 0x60005);
ORDRE_LIEN(CM_VERROU_MODE_EXCLUSIF_MODIFIE, TypeChangementVerrouModeExclusif, 0x60011);

// Sizes given here replace the one computed from the type: a change of TypeEnteteRequete does not
// move the 19.
ORDRE_LIEN(CM_ENVOYER_REQUETE, TypeEnteteRequete, 0x70001, 19, kTailleMaxTrame);
ORDRE_LIEN(CM_REPONDRE_REQUETE, SansCharge, 0x70002, 0, kTailleMaxTrame);  // a flag, then bytes
ORDRE_LIEN(CM_ENVOYER_OrdreReseau, TypeEnteteOrdreReseau, 0x70003, 273, kTailleMaxTrame);
ORDRE_LIEN(CM_REPONDRE_OrdreReseau, TypeEnteteReponseOrdreReseau, 0x70004, 262, kTailleMaxTrame);
ORDRE_LIEN(CM_DEBUT_REQUETE, SansCharge, 0x70010);
ORDRE_LIEN(CM_FIN_REQUETE, SansCharge, 0x70011);

ORDRE_LIEN(CM_SAUVER_STREAM, TypeGenreStream, 0x80001);
// A minimum of 0 admits an empty payload, so a handler cannot count on a first byte.
ORDRE_LIEN(CM_ENVOYER_ORDRE_MODIF, SansCharge, 0x90001, 0, kTailleMaxTrame);
ORDRE_LIEN(CM_ENVOYER_ORDRES_MODIFS, SansCharge, 0x90002, 0, kTailleMaxTrame);
ORDRE_LIEN(CM_REPONDRE_ORDRE_UTIL, TypeReponseOrdreUtilisateur, 0x90004);
ORDRE_LIEN(CM_DECONNEXION, TypeDeconnexion, 0xA0001);
ORDRE_LIEN(CM_RECONNEXION, SansCharge, 0xA0002);

ORDRE_LIEN(CM_DEMANDER_TRAITEMENT_LONG, TypeEtatTraitementLong, 0xC0001);
ORDRE_LIEN(CM_REPONDRE_TRAITEMENT_LONG, Drapeau, 0xC0002);
ORDRE_LIEN(CM_TRAITEMENT_LONG_MODIFIE, TypeEtatTraitementLong, 0xC0003);

ORDRE_LIEN(CM_DEMANDER_INFOS_VERSION, SansCharge, 0x100001);
ORDRE_LIEN(CM_ENVOYER_INFOS_VERSION, TypeVersion, 0x100002);
ORDRE_LIEN(CM_DEMANDER_IDENT_CONNEXION, Integer, 0x110001);
ORDRE_LIEN(CM_ENVOYER_IDENT_CONNEXION, TypeIdentConnexion, 0x110002);
ORDRE_LIEN(CM_REPONSE_HTTP_VIDE, SansCharge, 0x120002);

#undef ORDRE_LIEN
