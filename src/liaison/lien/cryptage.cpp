/*
 * Builds and opens envelopes made of a random 16-byte counter, the MD5 of the clear text, two
 * sizes, then the enciphered text and its padding. Both directions apply the same AES counter
 * stream, so deciphering is the same operation as enciphering. Dechiffrer adds the digest check to
 * the length checks of DechiffrerSansControle.
 */
#include "liaison/lien/cryptage.h"

#include "liaison/lien/charges.h"
#include "plateforme/aleatoire.h"
#include "plateforme/chiffres.h"
#include "plateforme/encodages.h"

namespace {

constexpr std::size_t kBloc = 16;
constexpr std::size_t kEnteteChiffre = 40;  // counter, digest, sizes

struct TaillesChiffre {
  Cardinal enveloppe, clair;
};

}  // namespace

// The MD5 of the text in UTF-16 gives the 16 bytes of the AES key, so both ends must start from
// exactly the same text.
TClassCryptageClientServeur::TClassCryptageClientServeur(std::string_view clef)
    : FAes(Md5().Ajouter(EncoderTexte(clef, TypeEncodage::Utf16)).Empreinte()) {}

void TClassCryptageClientServeur::Chiffrer(std::string_view clair, Octets& sortie) const {
  const std::size_t taille = DimensionDuFluxResultat(clair.size());
  sortie.reserve(sortie.size() + taille);
  const Octets hasard = OctetsAleatoires(2 * kBloc);
  const std::string_view compteur = std::string_view(hasard).substr(0, kBloc);
  sortie += compteur;
  sortie += Md5().Ajouter(clair).Empreinte();
  sortie += OctetsDe(TaillesChiffre{static_cast<Cardinal>(taille), static_cast<Cardinal>(clair.size())});
  const std::size_t debut = sortie.size();
  sortie += clair;
  // Appends the end of the random bytes from this offset, 16 to 1 of them. For 20 clear bytes the
  // offset is 20, which leaves 12: 40 + 20 + 12 = 72, as DimensionDuFluxResultat(20) gives.
  sortie.append(hasard, kBloc + clair.size() % kBloc);
  FAes.Appliquer(compteur, std::span(sortie).subspan(debut));
}

Octets TClassCryptageClientServeur::Chiffrer(std::string_view clair) const {
  Octets enveloppe;
  Chiffrer(clair, enveloppe);
  return enveloppe;
}

std::optional<Octets> TClassCryptageClientServeur::DechiffrerSansControle(std::string_view enveloppe) const {
  // At least 56 bytes are needed, so reading the sizes and subtracting the header below cannot run
  // past the envelope.
  if (enveloppe.size() < DimensionDuFluxResultat(0)) return {};
  const auto tailles = ChargeDe<TaillesChiffre>(enveloppe.substr(2 * kBloc));
  if (tailles.enveloppe != enveloppe.size() || tailles.clair > enveloppe.size() - kEnteteChiffre) return {};
  // The padding is left out: in counter mode the first bytes decipher without those that follow.
  Octets clair(enveloppe.substr(kEnteteChiffre, tailles.clair));
  FAes.Appliquer(enveloppe.substr(0, kBloc), clair);
  return clair;
}

std::optional<Octets> TClassCryptageClientServeur::Dechiffrer(std::string_view enveloppe) const {
  auto clair = DechiffrerSansControle(enveloppe);
  if (clair && Md5().Ajouter(*clair).Empreinte() != enveloppe.substr(kBloc, kBloc)) return {};
  return clair;
}
