/*
 * Recognises the separate files of older bases by their first bytes and wraps each image in a
 * skeleton. The image is not split: it becomes one element, either settings or a table, and FFin
 * is its size, so no commands are looked for behind it. Elements are views into the image, which
 * must outlive the skeleton.
 */
#include "moteur/fichiers/formats_anciens.h"

#include <fmt/format.h>

#include "moteur/netbase/exceptions_net.h"

namespace {

// Reaches just past the last number read, which takes bytes 22 and 23.
constexpr std::size_t kEnteteParametres = 24;

// substr throws std::out_of_range for a position behind the end, so callers check the size first.
std::uint16_t MotA(std::string_view octets, std::size_t position) {
  return Lecteur(octets.substr(position)).Read<std::uint16_t>();
}

TSqueletteNetFichier SqueletteDeTable(std::string_view image) {
  TSqueletteNetFichier squelette;
  // The name stays empty because the file does not hold it; the reader then takes the table from
  // the file's own list.
  squelette.FElementsSquelette = {{GES_NetDonnee, "", image}};
  squelette.FFin = image.size();
  return squelette;
}

}  // namespace

bool TSupFormatterSMPMultiFichier::EstConcerneEnLecture(std::string_view debut, std::string_view) const {
  // Without a signature, the ranges of four numbers decide. A file that begins with 0xABBD fails
  // at once, since 43965 is above 7.
  return debut.size() >= kEnteteParametres && MotA(debut, 0) <= 7 && MotA(debut, 2) <= 1 && MotA(debut, 4) < 100 &&
         MotA(debut, 22) < 100;
}

int TSupFormatterSMPMultiFichier::InfosVersionFichier(std::string_view debut, TypeVersion& version) const {
  if (debut.size() < kEnteteParametres) return -1;
  version = {"", MotA(debut, 0), MotA(debut, 2), MotA(debut, 4), 0};
  // Below 3.1.1 the number at 22 is not used and NoSousRelease stays 0.
  if (!VersionInferieureATableau(version, {3, 1, 1})) version.NoSousRelease = MotA(debut, 22);
  return 1;
}

TSqueletteNetFichier TSupFormatterSMPMultiFichier::ConstruireSquelette(std::string_view image,
                                                                       const std::string&) const {
  TSqueletteNetFichier squelette;
  InfosVersionFichier(image, squelette.FEnteteNetFichier.VersionBase);
  squelette.FElementsSquelette = {{GES_ParametresBase, "", image}};
  squelette.FFin = image.size();
  return squelette;
}

bool TNetXiMultiFichierSansEnteteFormatter::EstConcerneEnLecture(std::string_view debut, std::string_view) const {
  return debut.starts_with("\xFF\xFF\xFF\xFF");
}

TSqueletteNetFichier TNetXiMultiFichierSansEnteteFormatter::ConstruireSquelette(std::string_view image,
                                                                                const std::string&) const {
  return SqueletteDeTable(image);
}

bool TSupXiFormatterCompteur::EstConcerneEnLecture(std::string_view debut, std::string_view) const {
  return debut.size() >= 2 && MotA(debut, 0) == 0xABBD;
}

TSqueletteNetFichier TSupXiFormatterCompteur::ConstruireSquelette(std::string_view image,
                                                                  const std::string& nomFichier) const {
  constexpr std::size_t kPlaceIdentifiant = 276;
  if (image.size() < GetTailleEnteteFichier()) {
    Lever<EExceptionLectureStream>(fmt::format("LireEnteteFichier {} : Erreur chargement", nomFichier));
  }
  TSqueletteNetFichier squelette = SqueletteDeTable(image);
  // 316 - 276 leaves 40 bytes: one for the length, 39 for the text.
  const std::string_view identifiant = image.substr(0, GetTailleEnteteFichier()).substr(kPlaceIdentifiant);
  // The cast keeps a length above 127 from turning negative where char is signed. A length of 200
  // still yields 39 characters, as substr stops at the end of the header.
  squelette.FIdentifiantBase.emplace(identifiant.substr(1, static_cast<std::uint8_t>(identifiant.front())));
  return squelette;
}
