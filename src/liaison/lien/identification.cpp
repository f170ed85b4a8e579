/*
 * Builds the two ciphers of the login exchange, draws its random values, and hides a 16-byte
 * challenge among 32 reply bytes. TirerMasque chooses the places, AppliquerMasque fills them and
 * RepondAuChallenge reads them back, so both ends must hold the same mask and reduce its bytes
 * alike.
 */
#include "liaison/lien/identification.h"

#include <fmt/format.h>

#include <numeric>

#include "liaison/lien/charges.h"
#include "plateforme/aleatoire.h"

namespace {

constexpr std::size_t kPlacesReponse = std::tuple_size_v<TypeReponseChallenge>;

template <typename T>
T TirerOctets() {
  return ChargeDe<T>(OctetsAleatoires(sizeof(T)));
}

}  // namespace

TClassCryptageClientServeur CrypteurIdentification(std::string_view login, std::string_view loginEtendu) {
  // The separator keeps the field boundaries: logins "ab" and "c" give another text than "a" and
  // "bc".
  return TClassCryptageClientServeur(fmt::format("cx.identification\x1F{}\x1F{}", login, loginEtendu));
}

TClassCryptageClientServeur CrypteurAuthentification(const CompteLien& compte) {
  return TClassCryptageClientServeur(fmt::format("cx.authentification\x1F{}\x1F{}\x1F{}\x1F{}", compte.Login,
                                                 compte.MotDePasse, compte.LoginEtendu, compte.MotDePasseEtendu));
}

TypeMasqueCryptage TirerMasque() {
  std::array<std::uint8_t, kPlacesReponse> places;
  std::iota(places.begin(), places.end(), std::uint8_t{0});
  auto masque = TirerOctets<TypeMasqueCryptage>();
  for (Cardinal i = 0; i < masque.size(); ++i) {
    // A partial shuffle: step i takes a place from those at i to 31, so none is drawn twice and no
    // challenge byte overwrites another.
    std::swap(places[i], places[i + NombreAleatoire(kPlacesReponse - i)]);
    // The three high bits stay random and % 32 drops them: 0xE5 and 0x05 both name place 5.
    masque[i] = (masque[i] & 0xE0) | places[i];
  }
  return masque;
}

TypeChallenge TirerChallenge() { return TirerOctets<TypeChallenge>(); }

TypeClefSession TirerClefSession() {
  return TexteAleatoire("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", 60);
}

TypeReponseChallenge AppliquerMasque(const TypeMasqueCryptage& masque, const TypeChallenge& challenge) {
  auto reponse = TirerOctets<TypeReponseChallenge>();
  for (std::size_t i = 0; i < masque.size(); ++i) reponse[masque[i] % kPlacesReponse] = challenge[i];
  return reponse;
}

bool RepondAuChallenge(const TypeReponseChallenge& reponse, const TypeMasqueCryptage& masque,
                       const TypeChallenge& challenge) {
  int ecart = 0;
  // Differences are gathered, not returned at the first, so the time taken does not tell which
  // byte was wrong.
  for (std::size_t i = 0; i < masque.size(); ++i) ecart |= reponse[masque[i] % kPlacesReponse] ^ challenge[i];
  return ecart == 0;
}
