#include "web/persistance_parametres_applicatif.h"

#include <sstream>
#include <stdexcept>

#include "application/langues/traductions.h"
#include "plateforme/fichiers/fichiers.h"
#include "types/temps/dates.h"

namespace {

constexpr const char* kRacine = "ROOT";

constexpr Texte RS_ParametresIllisibles{
    "PersistanceParametresApplicatif_RS_ParametresIllisibles",
    "Le fichier de paramètres \"%s\" est illisible (%s). Les paramètres reprennent leurs valeurs par défaut ; "
    "l'ancien fichier s'appelle maintenant \"%s\"."};
constexpr Texte RS_ParametresInterdits{
    "PersistanceParametresApplicatif_RS_ParametresInterdits",
    "Le programme ne démarre pas sans ses paramètres : le compte qui le lance doit pouvoir lire le fichier \"%s\" "
    "(commande chown)"};

}  // namespace

TPersistanceParametresApplicatif::TPersistanceParametresApplicatif(std::filesystem::path fichier, Signaler signaler)
    : FNomFichier(std::move(fichier)), FSignaler(std::move(signaler)) {
  // Those of before were open to all, and it holds the key of the portal. What a link names may be anything.
  std::error_code sansEffet;
  if (!is_symlink(FNomFichier, sansEffet)) {
    permissions(FNomFichier, std::filesystem::perms::group_all | std::filesystem::perms::others_all,
                std::filesystem::perm_options::remove, sansEffet);
  }
  const std::optional<Octets> contenu = LireFichier();
  try {
    if (contenu) Analyser(*contenu);
  } catch (const std::exception& erreur) {
    const std::filesystem::path cote = MettreDeCote();
    FSignaler(RS_ParametresIllisibles(FNomFichier.native(), erreur.what(), cote.native()));
    FDocument.reset();
  }
  if (!GetNodeRoot()) FDocument.append_child(kRacine);
}

std::optional<Octets> TPersistanceParametresApplicatif::LireFichier() const try {
  return TryLireFichier(FNomFichier);
} catch (const EFichier& erreur) {
  throw EFichier(RS_ParametresInterdits(FNomFichier.native()), erreur.code());
}

void TPersistanceParametresApplicatif::Analyser(std::string_view contenu) {
  const auto lecture =
      FDocument.load_buffer(contenu.data(), contenu.size(), pugi::parse_default | pugi::parse_comments);
  if (!lecture) throw std::runtime_error(std::string("Erreur Lecture Fichier XML : ") + lecture.description());
  if (std::string_view(GetNodeRoot().name()) != kRacine) throw std::runtime_error("root invalide");
}

std::filesystem::path TPersistanceParametresApplicatif::MettreDeCote() const {
  std::filesystem::path cote = FNomFichier.native() + FormaterDate("'.'yyyy-mm-dd'_'hh-nn-ss", Maintenant());
  std::error_code erreur;
  std::filesystem::rename(FNomFichier, cote, erreur);
  return erreur ? FNomFichier : cote;
}

bool TPersistanceParametresApplicatif::EcrireFichier() const try {
  std::ostringstream texte;
  texte << "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n";
  FDocument.save(texte, "  ", pugi::format_default | pugi::format_no_declaration);
  RemplacerFichier(FNomFichier, texte.str(), Lecteurs::Proprietaire);
  return true;
} catch (const EFichier& erreur) {
  FSignaler(erreur.what());
  return false;
}
