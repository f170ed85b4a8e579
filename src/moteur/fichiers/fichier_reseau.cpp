#include "moteur/fichiers/fichier_reseau.h"

#include <cerrno>
#include <chrono>
#include <thread>

namespace {

// From this size on, making the frame for the copies takes longer than setting the disk to work.
constexpr std::size_t kAjoutDevance = 4096;

std::optional<VerrouFichier> VerrouillerBase(const std::filesystem::path& chemin, TypeModeOuvertureFichier mode) {
  switch (mode) {
    case GOF_LectureSeule:
      return VerrouFichier::Prendre(chemin, Prise::Partagee, Prise::Aucune);
    case GOF_LectureEcriture:
      return VerrouFichier::Prendre(chemin, Prise::Partagee, Prise::Exclusive);
    case GOF_LectureEcritureExclusive:
      return VerrouFichier::Prendre(chemin, Prise::Exclusive, Prise::Exclusive);
    default:
      return VerrouFichier::Prendre(chemin, Prise::Partagee, Prise::Partagee);
  }
}

}  // namespace

TFichierReseau::TFichierReseau(std::filesystem::path chemin, TypeModeOuvertureFichier mode, bool attendreOuverture)
    : FChemin(std::move(chemin)),
      FEnEcriture(mode == GOF_LectureEcriture || mode == GOF_LectureEcritureExclusive),
      FVerrou(VerrouillerBase(FChemin, mode)) {
  using namespace std::chrono_literals;
  for (int essai = 0; attendreOuverture && !FVerrou && essai < 300; ++essai) {
    std::this_thread::sleep_for(100ms);
    FVerrou = VerrouillerBase(FChemin, mode);
  }
  if (!FVerrou) throw EFichier("opening", FChemin, std::make_error_code(std::errc::text_file_busy));
}

Octets TFichierReseau::Lire() {
  FTenu = TryOuvrir(FChemin);
  return FTenu ? LireFichier(FTenu) : Octets();
}

void TFichierReseau::ExigerEcriture() const {
  if (!FEnEcriture)
    throw EFichier("opened for reading only", FChemin, std::make_error_code(std::errc::permission_denied));
}

bool TFichierReseau::Contient(std::string_view image) {
  const std::optional<EtatFichier> etat = TryEtat(FChemin);
  if (!etat || etat->taille != image.size()) return false;
  Descripteur present = TryOuvrir(FChemin);
  if (!present || LireFichier(present) != image) return false;
  FTenu = std::move(present);
  return true;
}

void TFichierReseau::Remplacer(std::string_view image) {
  ExigerEcriture();
  if (Contient(image)) {
    SynchroniserFichier(FTenu);
  } else {
    FTenu = RemplacerFichier(FChemin, image, Lecteurs::Proprietaire);
  }
  FFin = image.size();
  FRestePossible = false;
}

// The lock binds our programs only: somebody may have put a backup in the place of the file, or into it.
void TFichierReseau::PreparerAjout() {
  const std::optional<EtatFichier> present = TryEtat(FChemin);
  if (!present) throw EFichier("writing", FChemin, std::make_error_code(std::errc::no_such_file_or_directory));
  const bool allonge = present->taille > FFin.value();
  if (!Etat(FTenu).EstLeMeme(*present) || present->taille < *FFin || (allonge && !FRestePossible))
    throw EFichier("adding to", FChemin, std::error_code(ESTALE, std::generic_category()));
  if (allonge) CouperFichier(FTenu, *FFin);
}

// Readers take a zero for the end of the commands. The first byte is written once all the others are there, so that a
// program that is killed, or a disk that is full, leaves no part of a transaction.
void TFichierReseau::Ajouter(std::string_view octets) {
  ExigerEcriture();
  if (octets.empty()) return;
  PreparerAjout();
  FRestePossible = true;
  try {
    EcrireMorceau(FTenu, *FFin + 1, octets.substr(1));
    EcrireMorceau(FTenu, *FFin, octets.substr(0, 1));
  } catch (const EFichier&) {
    CouperFichier(FTenu, *FFin);
    throw;
  }
  if (octets.size() >= kAjoutDevance) DevancerSynchronisation(FTenu, *FFin);
  *FFin += octets.size();
  FRestePossible = false;
}

void TFichierReseau::Flush() const {
  if (FTenu) SynchroniserFichier(FTenu);
}
