#include "http/fichiers/fichier_http.h"

#include "types/temps/dates.h"

using namespace std::chrono_literals;

namespace {

// Up to here a copy from memory is quicker than to let the system read the file.
constexpr std::uint64_t kTailleMaxEnMemoire = 32 << 10;
constexpr std::size_t kFichiersMax = 256;  // each may hold two descriptors

TDateTime DateEntete(std::chrono::nanoseconds modification) {
  const std::chrono::sys_seconds instant(std::chrono::floor<std::chrono::seconds>(modification));
  return UtcEnLocal(DepuisHorloge(instant));
}

// Two writes within one tick of the file system's clock leave the same dates. A date far ahead only tells that the
// clock was set back: a large file that is never kept would be hashed again and again, and never sent.
bool VientDeChanger(const EtatFichier& etat) {
  return std::chrono::abs(std::chrono::system_clock::now().time_since_epoch() - etat.changement) < 20ms;
}

}  // namespace

TFichierHttp::TFichierHttp(std::string nom, std::shared_ptr<std::uint64_t> place) : Nom(std::move(nom)) {
  Descripteur fichier = OuvrirEnLecture(Nom);
  Etat = ::Etat(fichier);
  Date = DateEntete(Etat.modification);
  if (Etat.taille > kTailleMaxEnMemoire) {
    Contenu = std::make_shared<TContenuHttp>(std::move(fichier), Etat.taille, std::move(place));
  } else {
    Octets octets(Etat.taille, '\0');
    octets.resize(LireMorceau(fichier, 0, octets.data(), octets.size()));
    Contenu = std::make_shared<TContenuHttp>(std::move(octets));
  }
}

std::shared_ptr<TFichierHttp> TCacheFichiersHttp::Lire(const std::string& nom, Boucle::Horloge::time_point tour) {
  const auto connu = FFichiers.find(nom);
  if (connu != FFichiers.end() && connu->second.tour == tour) return connu->second.fichier;
  const auto etat = TryEtat(nom);
  if (!etat) return {};
  if (connu != FFichiers.end() && connu->second.fichier->Etat == *etat) {
    connu->second.tour = tour;
    return connu->second.fichier;
  }
  auto fichier = std::make_shared<TFichierHttp>(nom, FPlace);
  if (VientDeChanger(fichier->Etat)) return fichier;
  FFichiers.insert_or_assign(nom, Entree{fichier, tour});
  while (FFichiers.size() > kFichiersMax && OublierLePlusAncien()) {
  }
  return fichier;
}

// False when all are on their way: who asked for them next would have them read and compressed again.
bool TCacheFichiersHttp::OublierLePlusAncien() {
  auto ancien = FFichiers.end();
  for (auto entree = FFichiers.begin(); entree != FFichiers.end(); ++entree) {
    const std::shared_ptr<TFichierHttp>& fichier = entree->second.fichier;
    if (fichier.use_count() > 1 || fichier->Contenu.use_count() > 1) continue;
    if (ancien == FFichiers.end() || entree->second.tour < ancien->second.tour) ancien = entree;
  }
  if (ancien == FFichiers.end()) return false;
  FFichiers.erase(ancien);
  return true;
}
