#include "moteur/fichiers/fichier_reseau.h"

#include <chrono>
#include <thread>

namespace {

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
}

void TFichierReseau::Ajouter(std::string_view octets) {
  ExigerEcriture();
  EcrireALaFin(FChemin, FFin.value(), octets);
  *FFin += octets.size();
}

void TFichierReseau::Flush() const { SynchroniserFichier(FChemin); }
