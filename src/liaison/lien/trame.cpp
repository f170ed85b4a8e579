/*
 * Packs an order into a compressed envelope, enciphers it if needed, and cuts received bytes back
 * into orders. On the way out ComposerEnveloppe gives a clear envelope that AppliquerModeFlux can
 * wrap in a second one; LireTrame undoes this, and Ouvrir inflates what is left. LecteurTrames
 * keeps received bytes in FRecus and moves FPosition past a frame once it is whole; Ajouter and
 * Vider alter that buffer, so views into it do not outlast them.
 */
#include "liaison/lien/trame.h"

#include "liaison/lien/charges.h"

namespace {

constexpr std::uint8_t kFormatEnveloppe = 1, kModeCompresse = 1, kModeChiffre = 2;

struct EnteteEnveloppe {
  std::uint8_t format = kFormatEnveloppe, mode;
  NonAligne<Cardinal> longueur;
};
struct EnteteTrame {
  std::uint8_t version = 1, zero = 0;
  NonAligne<Cardinal> ordreId;
  TypeInfosEchange echange;
  NonAligne<Cardinal> longueur;
};
// These structures are copied to and from the wire as raw bytes, so padding would shift the
// fields: 1 + 1 + 4 is 6.
static_assert(sizeof(EnteteEnveloppe) == 6 && sizeof(EnteteTrame) == 15);

EnteteEnveloppe Envelopper(std::uint8_t mode, std::size_t longueur) {
  return {.mode = mode, .longueur = static_cast<Cardinal>(longueur)};
}

// What an envelope of 200 MB has made the buffer hold is given back.
constexpr std::size_t kTamponGarde = 1 << 20;
constexpr std::size_t kTailleGrande = 1 << 20;
// The last piece of a frame brings the beginning of the next: it must not make the buffer grow.
constexpr std::size_t kSuiteRecue = 128 << 10;

}  // namespace

Octets ComposerEnveloppe(Cardinal ordreId, TypeInfosEchange echange, std::string_view tete, std::string_view suite,
                         EffortZlib effort) {
  const auto longueur = static_cast<Cardinal>(tete.size() + suite.size());
  Octets trame, enveloppe;
  trame.reserve(sizeof(EnteteTrame) + longueur);
  trame.append(OctetsDe(EnteteTrame{.ordreId = ordreId, .echange = echange, .longueur = longueur}));
  trame.append(tete).append(suite);
  if (effort == EffortZlib::Aucun) enveloppe.reserve(trame.size() + trame.size() / 4096 + 32);  // with block headers
  enveloppe.resize(sizeof(EnteteEnveloppe));
  AjouterFluxZlib(enveloppe, trame, effort);
  OctetsDe(Envelopper(kModeCompresse, enveloppe.size() - sizeof(EnteteEnveloppe)))
      .copy(enveloppe.data(), sizeof(EnteteEnveloppe));
  return enveloppe;
}

void AppliquerModeFlux(std::string_view enveloppe, const TClassCryptageClientServeur* crypteur, Octets& sortie) {
  if (!crypteur) {
    sortie += enveloppe;
    return;
  }
  // The length is announced before enciphering, so it must equal what Chiffrer adds, or the reader
  // loses the start of the next frame.
  sortie += OctetsDe(Envelopper(kModeChiffre, crypteur->DimensionDuFluxResultat(enveloppe.size())));
  crypteur->Chiffrer(enveloppe, sortie);
}

void LecteurTrames::Ajouter(std::string_view octets) {
  // Frames already read are erased here in one go, so several frames from one receipt cost one
  // move of the rest.
  FRecus.erase(0, std::exchange(FPosition, 0));
  if (FRecus.empty() && FRecus.capacity() > kTamponGarde) FRecus.shrink_to_fit();
  FRecus += octets;
}

void LecteurTrames::Vider() {
  Octets().swap(FRecus);
  FPosition = 0;
}

LecteurTrames::Lecture LecteurTrames::ToutRejeter() {
  Vider();
  return Lecture::Rejetee;
}

LecteurTrames::Lecture LecteurTrames::LireTrame(Trame& trame, const TClassCryptageClientServeur* crypteur) {
  const std::string_view reste = std::string_view(FRecus).substr(FPosition);
  if (reste.empty()) return Lecture::Incomplete;
  const auto entete = ChargeDe<EnteteEnveloppe>(reste);
  if (entete.format != kFormatEnveloppe || entete.mode > kModeChiffre) return ToutRejeter();
  if (reste.size() < sizeof(entete)) return Lecture::Incomplete;
  // Checked before the reserve below, so an announced length above TailleMax claims no memory.
  if (*entete.longueur > TailleMax) return ToutRejeter();
  const std::string_view corps = reste.substr(sizeof(entete), entete.longueur);
  if (corps.size() < *entete.longueur) {
    FRecus.reserve(FPosition + sizeof(entete) + entete.longueur + kSuiteRecue);
    return Lecture::Incomplete;
  }
  // Moved on before deciphering: a frame that fails there is lost alone, and the next call starts
  // behind it.
  FPosition += sizeof(entete) + corps.size();

  trame.Chiffree = entete.mode == kModeChiffre;
  if (!trame.Chiffree) return Ouvrir(corps, trame);
  const auto clair = crypteur ? crypteur->Dechiffrer(corps) : std::nullopt;
  if (!clair || clair->size() < sizeof(entete)) return Lecture::Rejetee;
  // The deciphered text may be longer than the envelope inside it; the inner length says where the
  // zlib stream ends.
  const Cardinal longueur = ChargeDe<EnteteEnveloppe>(*clair).longueur;
  if (longueur > clair->size() - sizeof(entete)) return Lecture::Rejetee;
  return Ouvrir(std::string_view(*clair).substr(sizeof(entete), longueur), trame);
}

std::shared_ptr<LecteurTrames> LecteurTrames::DetacherGrande() {
  const std::string_view reste = std::string_view(FRecus).substr(FPosition);
  if (reste.size() <= kTailleGrande) return nullptr;
  const std::size_t taille = sizeof(EnteteEnveloppe) + ChargeDe<EnteteEnveloppe>(reste).longueur;
  if (taille <= kTailleGrande || taille > reste.size()) return nullptr;
  auto lecteur = std::make_shared<LecteurTrames>();
  lecteur->TailleMax = TailleMax;
  lecteur->FPosition = std::exchange(FPosition, 0);
  // The tail is copied out before the buffer changes owner, as reste views it. With 3,000,400
  // bytes left and a frame of 3,000,000, 400 are copied and the large block moves.
  lecteur->FRecus = std::exchange(FRecus, Octets(reste.substr(taille)));
  lecteur->FRecus.resize(lecteur->FPosition + taille);
  return lecteur;
}

LecteurTrames::Lecture LecteurTrames::Ouvrir(std::string_view zlib, Trame& trame) {
  Octets& octets = trame.Charge;
  octets.clear();
  octets.reserve(zlib.size());
  FDecompresseur.Recommencer();
  // The limit includes the frame header. On failure ToutRejeter frees the buffer that zlib may
  // view, so nothing may read that view afterwards.
  if (FDecompresseur.Ajouter(zlib, octets, TailleMax + sizeof(EnteteTrame)) != DecompresseurZlib::Etat::Fini) {
    return ToutRejeter();
  }
  const auto entete = ChargeDe<EnteteTrame>(octets);
  // The size test comes first, since the subtraction would wrap for a text shorter than 15 bytes.
  if (octets.size() < sizeof(entete) || *entete.longueur > octets.size() - sizeof(entete)) return Lecture::Rejetee;
  trame.OrdreID = entete.ordreId;
  trame.Echange = entete.echange;
  octets.erase(0, sizeof(entete)).resize(entete.longueur);
  return Lecture::Lue;
}
