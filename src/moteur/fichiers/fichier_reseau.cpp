#include "moteur/fichiers/fichier_reseau.h"

#include <chrono>
#include <thread>

#include "plateforme/fichiers/ecriture_en_place.h"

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

Octets TFichierReseau::Lire() const { return TryLireFichier(FChemin).value_or(Octets()); }

void TFichierReseau::ExigerEcriture() const {
  if (!FEnEcriture)
    throw EFichier("opened for reading only", FChemin, std::make_error_code(std::errc::permission_denied));
}

void TFichierReseau::Remplacer(std::string_view image) {
  ExigerEcriture();
  FFin.reset();  // a failure may leave either content
  RemplacerFichier(FChemin, image);
  FFin = image.size();
  FRestePossible = false;
}

// The lock binds our programs only: somebody may have put a backup in the place of the file.
void TFichierReseau::ExigerMemeFichier() const {
  std::error_code erreur;
  const std::uintmax_t taille = std::filesystem::file_size(FChemin, erreur);
  if (erreur) throw EFichier("writing", FChemin, erreur);
  if (taille < FFin.value() || (taille > *FFin && !FRestePossible))
    throw EFichier("changed by another program", FChemin, std::make_error_code(std::errc::operation_canceled));
}

// Readers take a zero for the end of the commands. It stands for the first byte until all the others are there, so that
// a program that is killed, or a disk that is full, leaves no part of a transaction.
void TFichierReseau::Ajouter(std::string_view octets) {
  ExigerEcriture();
  if (octets.empty()) return;
  ExigerMemeFichier();
  FRestePossible = true;
  Octets enAttente(octets);
  enAttente.front() = '\0';
  EcrireALaFin(FChemin, *FFin, enAttente);
  EcrireOctetEnPlace(FChemin, *FFin, octets.front());
  if (octets.size() >= kAjoutDevance) DevancerSynchronisation(FChemin, *FFin);
  *FFin += octets.size();
  FRestePossible = false;
}

void TFichierReseau::Flush() const { SynchroniserFichier(FChemin); }
