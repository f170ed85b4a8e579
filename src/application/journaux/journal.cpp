#include "application/journaux/journal.h"

#include <algorithm>

#include "fondation/langue/texte.h"
#include "plateforme/fichiers/disque.h"
#include "types/temps/dates.h"

namespace fs = std::filesystem;

namespace {

constexpr Texte RS_LignesOmises{"Journal_RS_LignesOmises", "Il manque ici %d lignes, faute de place."};

constexpr std::size_t kTamponJournal = 64 * 1024;
constexpr std::chrono::milliseconds kDureeTampon{50};
constexpr std::uint64_t kCreditMax = 1 << 20;  // others fill the disk too

std::time_t MinuitApres(std::time_t instant, int jours) {
  std::tm date{};
  localtime_r(&instant, &date);
  date.tm_mday += jours;
  date.tm_hour = date.tm_min = date.tm_sec = 0;
  date.tm_isdst = -1;
  return std::mktime(&date);
}

// What stands before and after the day in the names of daily files. The name ".log" is all extension here.
std::pair<std::string, std::string> AutourDuJour(const fs::path& fichier) {
  const std::string nom = fichier.filename();
  const std::size_t point = std::min(nom.rfind('.'), nom.size());
  return {nom.substr(0, point), nom.substr(point)};
}

std::uint64_t Reste(std::uint64_t total, std::uint64_t pris) { return total > pris ? total - pris : 0; }

}  // namespace

TJournalFichiers::~TJournalFichiers() {
  const std::lock_guard verrou(FVerrou);
  CloreLeFichier();
}

void TJournalFichiers::EcrireLigne(std::string_view ligne) {
  const std::lock_guard verrou(FVerrou);
  const std::time_t maintenant = std::time(nullptr);
  if (FOptions.journalier && (maintenant < FDebutDuJour || maintenant >= FFinDuJour)) {
    CloreLeFichier();
    FDebutDuJour = MinuitApres(maintenant, 0);
    FFinDuJour = MinuitApres(maintenant, 1);
  }
  const bool premiere = FTampon.empty();
  FTampon.append(ligne).append("\r\n");
  ++FLignesDuTampon;
  if (FOptions.boucle == nullptr || FTampon.size() > kTamponJournal) return ViderSousVerrou();
  if (!premiere) return;
  FOptions.boucle->Poster([this, vivant = std::weak_ptr(FVivant)] {
    if (!vivant.expired()) FVidange = FOptions.boucle->Minuterie(kDureeTampon, false, [this] { Vider(); });
  });
}

void TJournalFichiers::Vider() {
  const std::lock_guard verrou(FVerrou);
  ViderSousVerrou();
}

void TJournalFichiers::ViderSousVerrou() {
  if (FTampon.empty()) return;
  try {
    if (!FFichier || FFichier->EstSupprime()) OuvrirFichier();
    if (APlacePour(FTampon.size())) {
      DireLesOmissions();
      FFichier->Ajouter(FTampon);
      FLignesDuTampon = 0;
    }
  } catch (const fs::filesystem_error&) {
    FFichier.reset();  // perhaps the next line has more luck
  }
  FLignesOmises += std::exchange(FLignesDuTampon, 0);
  FTampon.clear();
}

void TJournalFichiers::CloreLeFichier() {
  ViderSousVerrou();
  try {
    if (FFichier) DireLesOmissions();
  } catch (const fs::filesystem_error&) {  // the next file will say it
  }
  FFichier.reset();
}

void TJournalFichiers::DireLesOmissions() {
  if (FLignesOmises == 0) return;
  FFichier->Ajouter(RS_LignesOmises(FLignesOmises) + "\r\n");
  FLignesOmises = 0;
}

void TJournalFichiers::OuvrirFichier() {
  const fs::path fichier = GetNomFichierCourant();
  if (!fs::exists(fichier)) PurgerFichiers();
  FFichier.emplace(fichier, Lecteurs::Proprietaire);  // it tells who asked for what
  FCredit = 0;
  if (FFichier->Taille() == 0) FFichier->Ajouter(FOptions.entete);
}

bool TJournalFichiers::APlacePour(std::size_t octets) {
  if (octets > FCredit) {
    const std::uint64_t disque = PlaceLibre(GetNomFichierCourant().parent_path(), FOptions.placeLaissee);
    const std::uint64_t jour = FOptions.journalier ? Reste(FOptions.tailleMaximaleJour, FFichier->Taille()) : disque;
    FCredit = std::min({disque, jour, std::max<std::uint64_t>(kCreditMax, octets)});
  }
  if (octets > FCredit) return false;
  FCredit -= octets;
  return true;
}

void TJournalFichiers::PurgerFichiers() const {
  if (FOptions.tailleMaximaleMo == 0) return;
  const std::uint64_t limite = std::uint64_t{FOptions.tailleMaximaleMo} << 20;
  const fs::path dossier = FOptions.fichier.parent_path();
  const std::vector<std::string> fichiers = GetFichiers();
  const auto taille = [&](const std::string& nom) {
    std::error_code erreur;
    const std::uintmax_t octets = fs::file_size(dossier / nom, erreur);
    return erreur ? 0 : octets;
  };
  std::uint64_t total = 0;
  for (const std::string& nom : fichiers) total += taille(nom);
  for (auto nom = fichiers.begin(); nom != fichiers.end() && total > limite; ++nom) {
    const std::uint64_t octets = taille(*nom);
    std::error_code erreur;
    if (fs::remove(dossier / *nom, erreur)) total -= octets;
  }
}

std::vector<std::string> TJournalFichiers::GetFichiers() const {
  const auto [debut, extension] = AutourDuJour(FOptions.fichier);
  std::vector<std::string> noms;
  std::error_code erreur;
  for (fs::directory_iterator i(FOptions.fichier.parent_path(), erreur), fin; i != fin; i.increment(erreur)) {
    const std::string nom = i->path().filename();
    if (nom.starts_with(debut) && nom.ends_with(extension) && i->is_regular_file(erreur)) noms.push_back(nom);
  }
  std::sort(noms.begin(), noms.end());
  return noms;
}

fs::path TJournalFichiers::GetNomFichier(std::string_view jour) const {
  const auto [debut, extension] = AutourDuJour(FOptions.fichier);
  return FOptions.fichier.parent_path() / (debut + std::string(jour) + extension);
}

fs::path TJournalFichiers::GetNomFichierCourant() const {
  return FOptions.journalier ? GetNomFichier(FormaterDate("yyyy-mm-dd", Maintenant())) : FOptions.fichier;
}

void TJournalFichiers::EffacerFichier(std::string_view jour) {
  Vider();  // or the latest lines would outlive it
  std::error_code erreur;
  fs::remove(GetNomFichier(jour), erreur);
}

void TJournalFichiers::SetTailleMaximal(std::uint32_t tailleMo) {
  const std::lock_guard verrou(FVerrou);
  FOptions.tailleMaximaleMo = tailleMo;
}
