#include "application/journaux/journal.h"

#include <algorithm>

#include "types/temps/dates.h"

namespace fs = std::filesystem;

namespace {

constexpr std::size_t kTamponJournal = 64 * 1024;

std::time_t ProchainMinuit() {
  const std::time_t maintenant = std::time(nullptr);
  std::tm date{};
  localtime_r(&maintenant, &date);
  ++date.tm_mday;
  date.tm_hour = date.tm_min = date.tm_sec = 0;
  date.tm_isdst = -1;
  return std::mktime(&date);
}

// The name ".log" is all extension here.
std::string ExtensionJournal(const fs::path& fichier) {
  const std::string nom = fichier.filename();
  const std::size_t point = nom.rfind('.');
  return point == std::string::npos ? "" : nom.substr(point);
}

fs::path DossierJournal(const fs::path& fichier) {
  const std::string nom = fichier.filename();
  return fichier.parent_path() / nom.substr(0, nom.rfind('.'));
}

}  // namespace

void TJournalFichiers::EcrireLigne(std::string_view ligne) {
  const std::lock_guard verrou(FVerrou);
  if (FOptions.journalier && std::time(nullptr) >= FFinDuJour) {
    ViderSousVerrou();
    FFichier.reset();
    FFinDuJour = ProchainMinuit();
  }
  const bool premiere = FTampon.empty();
  FTampon.append(ligne).append("\r\n");
  if (FOptions.boucle == nullptr || FTampon.size() > kTamponJournal) return ViderSousVerrou();
  if (!premiere) return;
  FOptions.boucle->Poster([this, vivant = std::weak_ptr(FVivant)] {
    if (!vivant.expired()) Vider();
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
    FFichier->Ajouter(FTampon);
  } catch (const fs::filesystem_error&) {
    FFichier.reset();  // perhaps the next line has more luck
  }
  FTampon.clear();
}

void TJournalFichiers::OuvrirFichier() {
  const fs::path fichier = GetNomFichierCourant();
  if (!fs::exists(fichier)) PurgerFichiers();
  FFichier.emplace(fichier);
  if (FFichier->Taille() == 0) FFichier->Ajouter(FOptions.entete);
}

void TJournalFichiers::PurgerFichiers() const {
  if (FOptions.tailleMaximaleMo == 0) return;
  const std::uint64_t limite = std::uint64_t{FOptions.tailleMaximaleMo} << 20;
  const fs::path dossier = DossierJournal(FOptions.fichier);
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
  const std::string extension = ExtensionJournal(FOptions.fichier);
  std::vector<std::string> noms;
  std::error_code erreur;
  for (fs::directory_iterator i(DossierJournal(FOptions.fichier), erreur), fin; i != fin; i.increment(erreur)) {
    const std::string nom = i->path().filename();
    if (nom.ends_with(extension) && i->is_regular_file(erreur)) noms.push_back(nom);
  }
  std::sort(noms.begin(), noms.end());
  return noms;
}

fs::path TJournalFichiers::GetNomFichier(std::string_view jour) const {
  return DossierJournal(FOptions.fichier) / (std::string(jour) + ExtensionJournal(FOptions.fichier));
}

fs::path TJournalFichiers::GetNomFichierCourant() const {
  return FOptions.journalier ? GetNomFichier(FormaterDate("yyyy-mm-dd", Maintenant())) : FOptions.fichier;
}

void TJournalFichiers::EffacerFichier(std::string_view jour) {
  std::error_code erreur;
  fs::remove(GetNomFichier(jour), erreur);
}

void TJournalFichiers::SetTailleMaximal(std::uint32_t tailleMo) {
  const std::lock_guard verrou(FVerrou);
  FOptions.tailleMaximaleMo = tailleMo;
}
