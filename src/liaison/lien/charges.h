#pragma once

#include <bit>

#include "application/version.h"
#include "liaison/lien/echange.h"
#include "types/cryptage/login_crypte.h"
#include "utilisateurs/connexion.h"

// The payloads of the link's orders: each record is the very bytes that travel. Whatever a peer sends is a value of its
// fields' types, so that flags are bytes and enumerations may hold numbers without a name.

// A field at whatever place the one before it ends.
template <typename T>
class NonAligne {
 public:
  NonAligne() = default;
  NonAligne(const T& valeur) : FOctets(std::bit_cast<decltype(FOctets)>(valeur)) {}
  operator T() const { return std::bit_cast<T>(FOctets); }
  T operator*() const { return *this; }

 private:
  std::array<char, sizeof(T)> FOctets{};
};
template <std::size_t N>
using Reserve = std::array<char, N>;
using Drapeau = std::uint8_t;  // 0 or not

struct SansCharge {};
template <typename Charge>
inline constexpr Cardinal kTailleCharge = std::is_empty_v<Charge> ? 0 : sizeof(Charge);

template <typename Charge>
std::string_view OctetsDe(const Charge& charge) {
  return {reinterpret_cast<const char*>(&charge), kTailleCharge<Charge>};
}
template <typename Charge>
Charge ChargeDe(std::string_view octets) {  // what is missing is zero
  std::array<char, sizeof(Charge)> copie{};
  octets.copy(copie.data(), copie.size());
  return std::bit_cast<Charge>(copie);
}

enum TypeModeDeconnexionApplicatif : std::uint8_t {
  MDA_Aucun,
  MDA_Silencieux,
  MDA_DeconnexionParAdministrateur,
  MDA_LocationExpiree,
  MDA_ArretFonctionServeur,
  MDA_VersionsIncompatibles,
  MDA_AdresseIpInterdite,
  MDA_AdresseIpInterditeACeTypeDeClient,
  MDA_AdresseIpBlacklistee
};
struct TypeDeconnexion {
  TypeModeDeconnexionApplicatif Cause;
  Reserve<7> Bourrage{};
  TDateTime Param;
};

// Who is there.
struct TypeDemandePresence {
  TypeGenreProcess Genre;
  ChaineCourteAnsi<10> NomApplication;
};
struct TypeEnvoiHostClient {
  TypeGenreProcess Genre;
  ChaineCourteAnsi<31> Host;
  NonAligne<TypeVersion> Version;
};
struct TypeEnvoiHostServeur {
  ChaineCourteAnsi<50> NomFichier;
  ChaineCourteAnsi<31> Host;
  NonAligne<std::uint16_t> PortTCP;
  NonAligne<TypeVersion> VersionBase;
  NonAligne<Cardinal> IdentProfilServeur;
};
// Older servers describe themselves in 108, 109 or 360 bytes. Nothing for a size that none of them has.
std::optional<TypeEnvoiHostServeur> ConvertirHostServeur(std::string_view octets);
struct TypeIdentConnexion {
  Integer IdentLocal, IdentConnexion;
};

// The login.
struct TypeReponseIdentification {  // then the enciphered challenge
  std::uint8_t GenreUtilisateur = 0;
  Reserve<3> Bourrage{};
  NonAligne<Cardinal> IdentUtilisateur;
  TypeLoginCrypte Login;
  NonAligne<Cardinal> IdentEtendu;
  TypeResultatReponseLogin Statut;
  Reserve<1> Fin{};
};
struct TypeReponseAuthentification {  // then the enciphered key of the session
  TypeResultatReponseLogin Statut;
  Reserve<155> Bourrage{};
  Integer TailleClef = 0;
};
struct TypeDemandeLogin {
  Cardinal IdentProfilServeur;
  TypeStatutConnection Statut;
  Reserve<3> Bourrage{};
};
struct TypeReponseLogin {
  TypeStatutConnection Statut;
  TypeResultatReponseLogin Resultat;
};

// Streams.
enum TypeGenreStream : std::uint8_t { StreamBase, StreamInfosUtilisateur };
struct TypeInfosStream {
  TypeGenreStream StreamDemande;
  Reserve<3> Bourrage{};
  Integer TailleStream = 0;  // compressed
};
struct TypeDemandeStreamSuivant {
  TypeGenreStream StreamDemande;
  Reserve<3> Bourrage{};
  Cardinal PositionStream, Longueur;
};
struct TypeEnvoiStream {  // then the bytes, and one that means nothing
  TypeGenreStream StreamDemande;
  NonAligne<Cardinal> Longueur;
};

// One client works alone on the base, or keeps the server busy.
enum TypeActionExclusive : std::uint8_t {};  // the programs that ask agree on its values
struct TypeLiberationModeExclusif {
  Drapeau Valider;
  TypeActionExclusive Action;
};
struct TypeChangementModeExclusif {
  TypeGenreProcess Genre;  // whose mode it is: the server's or this client's
  Drapeau ModeExclusif, Valider;
  TypeActionExclusive Action;
  Integer IdentDemandeur;
};
struct TypeChangementVerrouModeExclusif {
  TypeGenreProcess Genre;
  Drapeau Verrou;
};
struct TypeEtatTraitementLong {
  Drapeau Active;
  NonAligne<ChaineCourte<200>> InfosDemandeur;
};

// Requests and network orders; their data follow.
struct TypeEnteteRequete {
  Reserve<2> Bourrage{};
  NonAligne<Cardinal> Requete;
  TypeInfosEchange Echange;
  NonAligne<Cardinal> Valeur, Taille;
};
struct TypeEnteteOrdreReseau {
  Reserve<2> Bourrage{};
  TypeInfosEchange Echange;
  NonAligne<ChaineCourte<128>> NomOrdre;
  NonAligne<Integer> Autorisations;
  NonAligne<Cardinal> Taille;
};
struct TypeEnteteReponseOrdreReseau {
  NonAligne<ChaineCourte<128>> NomOrdre;
  NonAligne<Cardinal> Taille;
};
struct TypeReponseOrdreUtilisateur {
  Drapeau Resultat;
  NonAligne<Cardinal> Ident;
};

enum TypeGenreMessage : std::uint8_t { GM_Libre, GM_PerteCnxControleur, GM_RetablissementCnxControleur };
struct TypeMessageStr {
  TypeGenreMessage Genre = GM_Libre;
  Reserve<3> Bourrage{};
  Integer Emetteur = 0, Destinataire = 0;
  TypeLoginCrypte UtilisateurEmet, UtilisateurDest;
  Reserve<4> Milieu{};
  TDateTime Heure;
  ChaineCourteAnsi<255> Msg;
  Cardinal PrmCard1 = 0;
  Reserve<4> Fin{};
};
