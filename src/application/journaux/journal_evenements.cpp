#include "application/journaux/journal_evenements.h"

#include <fmt/ranges.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <vector>

#include "application/journaux/formateur_texte.h"
#include "application/journaux/journal_page.h"
#include "application/journaux/sortie_erreur.h"
#include "application/systeme/raccourcis.h"
#include "plateforme/fichiers/fichier_en_ajout.h"
#include "plateforme/processus.h"
#include "types/temps/dates.h"
#include "types/textes/retours_chariot.h"

namespace fs = std::filesystem;

namespace {

constexpr std::uint64_t kTailleMaxJournal = 1'000'000;
constexpr std::ptrdiff_t kMaxSauvegardes = 10;
constexpr std::string_view kPrefixeSauvegarde = "Backup";
constexpr std::string_view kCategorieInterne = "Interne";
constexpr std::string_view kDebutEvenement = "<SCRIPT>AjouterEvenement (";

// As a script reads it between double quotes. The page must not take "</SCRIPT>" in a text for its own.
std::string EnTexteDeScript(std::string_view texte) {
  std::string resultat = "\"";
  for (const char c : ConvertirRetoursChariot(texte, TypeRetourChariot::Lf)) {
    if (c == '\n') {
      resultat += "\\n";
    } else if (c == '<') {
      resultat += "\\x3C";
    } else {
      if (c == '\\' || c == '"' || c == '\'') resultat += '\\';
      resultat += c;
    }
  }
  return resultat += '"';
}

std::string LigneEvenement(std::string_view categorie, std::string_view priorite, std::string_view description,
                           std::string_view details) {
  const TDateTime maintenant = Maintenant();
  const std::vector<std::string> champs = {EnTexteDeScript(std::to_string(getpid())),
                                           EnTexteDeScript(categorie),
                                           EnTexteDeScript(priorite),
                                           EnTexteDeScript(description),
                                           EnTexteDeScript(details),
                                           EnTexteDeScript(DateEnChaine(maintenant)),
                                           EnTexteDeScript(FormaterDate("hh:nn:ss:z", maintenant))};
  return fmt::format("{}{});</SCRIPT>", kDebutEvenement, fmt::join(champs, ", "));
}

// Severities of syslog.
int Severite(std::string_view priorite) {
  if (priorite == RS_PrioriteInfo()) return 6;
  if (priorite == RS_PrioriteRemarque() || priorite == RS_PrioriteSuccesSecurite()) return 5;
  if (priorite == RS_PrioriteWarning() || priorite == RS_PrioriteEchecSecurite()) return 4;
  return 3;
}

}  // namespace

TJournalEvenementsHTML::TJournalEvenementsHTML(fs::path dossier, std::string nom)
    : FDossier(std::move(dossier)), FNomJournal(std::move(nom)) {
  AjoutCategorie(kCategorieInterne, {.nom = "Interne", .description = "Interne"});
}

void TJournalEvenementsHTML::AjoutCategorie(std::string_view ident, TCategorie categorie) {
  FCategories.insert_or_assign(std::string(ident), std::move(categorie));
}

void TJournalEvenementsHTML::NiveauActivationCategorie(std::string_view ident, Cardinal niveau) {
  const auto categorie = FCategories.find(ident);
  if (categorie != FCategories.end()) categorie->second.niveauActivation = niveau;
}

void TJournalEvenementsHTML::AjoutEvenement(std::string_view ident, std::string_view priorite,
                                            std::string_view description, std::string_view details, Cardinal niveau) {
  const auto categorie = FCategories.find(ident);
  if (categorie == FCategories.end() || niveau > categorie->second.niveauActivation) return;
  std::error_code erreur;
  const std::uintmax_t taille = fs::file_size(NomFichier(), erreur);
  if (!erreur && taille > kTailleMaxJournal) Sauvegarder();
  EcrireLigne(LigneEvenement(categorie->second.nom, priorite, description, details));
}

void TJournalEvenementsHTML::EcrireLigne(std::string_view ligne) const try {
  FichierEnAjout fichier(NomFichier());
  Octets texte;
  TFormateurTexte formateur(texte);
  if (fichier.Taille() == 0) formateur.Write(kPageJournalEvenements);
  formateur.Write(ligne);
  fichier.Ajouter(texte);
} catch (const EFichier&) {
  // Nobody can be told: the journal is where it would be written.
}

void TJournalEvenementsHTML::Sauvegarder() const {
  const std::string nom =
      fmt::format("{}_{}.log", kPrefixeSauvegarde, FormaterDate("dd_mm_yy__hh_nn_ss_zzz", Maintenant()));
  std::error_code erreur;
  fs::rename(NomFichier(), FDossier / nom, erreur);
  if (erreur) return;  // the file goes on growing, which is better than a lost event
  EcrireLigne(LigneEvenement(kCategorieInterne, RS_PrioriteInfo(), "Taille maximale atteinte",
                             "Sauvegarde dans le fichier : " + nom));
  EffacerSauvegardeEnTrop();
}

void TJournalEvenementsHTML::EffacerSauvegardeEnTrop() const {
  std::vector<fs::path> sauvegardes;
  std::error_code erreur;
  for (fs::directory_iterator i(FDossier, erreur), fin; i != fin; i.increment(erreur)) {
    const bool sauvegarde = i->path().filename().string().starts_with(kPrefixeSauvegarde) && i->is_regular_file(erreur);
    if (sauvegarde) sauvegardes.push_back(i->path());
  }
  if (std::ssize(sauvegardes) <= kMaxSauvegardes) return;
  const auto date = [](const fs::path& fichier) {
    std::error_code ignoree;
    return fs::last_write_time(fichier, ignoree);
  };
  fs::remove(*std::ranges::min_element(sauvegardes, {}, date), erreur);
}

void TJournalEvenementsHTML::AfficherJournal(const fs::path& dossierTemporaire) const {
  if (!fs::exists(NomFichier())) FichierEnAjout(NomFichier()).Ajouter(fmt::format("{}\r\n", kPageJournalEvenements));
  // The file may begin with the page of an older version.
  Octets journal = LireFichier(NomFichier());
  journal.replace(0, journal.find(kDebutEvenement), fmt::format("{}\r\n", kPageJournalEvenements));
  const fs::path copie = dossierTemporaire / (FNomJournal + ".html");
  RemplacerFichier(copie, journal);
  OuvrirSurLeBureau(copie);
}

void TJournalEvenementsSysteme::AjoutEvenement(std::string_view ident, std::string_view priorite,
                                               std::string_view description, std::string_view details, Cardinal) {
  std::string ligne = fmt::format("{}{}{}", ident, ident.empty() ? "" : " : ", description);
  if (!details.empty()) ligne += fmt::format(" ({})", details);
  // One event, one line: its text must not pass for another.
  std::ranges::replace_if(
      ligne, [](char c) { return static_cast<unsigned char>(c) < ' '; }, ' ');
  const std::string debut = std::getenv("JOURNAL_STREAM") ? fmt::format("<{}>", Severite(priorite)) : std::string();
  static SortieErreur sortie;
  sortie.EcrireLigne(debut + ligne);
}

void TJournaux::AjoutCategorie(std::string_view ident, TCategorie categorie) {
  FJournalHTML.AjoutCategorie(ident, std::move(categorie));
}

void TJournaux::AjoutEvenement(std::string_view ident, std::string_view priorite, std::string_view description,
                               std::string_view details, Cardinal niveau) {
  if (FAvecHTML) FJournalHTML.AjoutEvenement(ident, priorite, description, details, niveau);
  if (FAvecJEW) FJournalSysteme.AjoutEvenement(ident, priorite, description, details, niveau);
}
