#include "application/systeme/raccourcis.h"

#include <fmt/format.h>

#include <cstdlib>
#include <stdexcept>

#include "application/langues/traductions.h"
#include "plateforme/fichiers/fichiers.h"
#include "plateforme/processus.h"

namespace fs = std::filesystem;

namespace {

constexpr Texte RS_SansNavigateur{
    "Raccourcis_RS_SansNavigateur",
    "La commande xdg-open manque sur cette machine : ouvrez vous-même %s dans un navigateur."};

fs::path DossierDeVariable(const char* nom) {
  const char* valeur = std::getenv(nom);
  return valeur != nullptr ? valeur : "";
}

fs::path DossierBureau() {
  const fs::path dossier = DossierDeVariable("XDG_DESKTOP_DIR");
  if (!dossier.empty()) return dossier;
  std::string reponse = ExecuterCommande({"xdg-user-dir", "DESKTOP"}).sortie;
  if (reponse.ends_with('\n')) reponse.pop_back();
  return reponse;
}

fs::path DossierMenu() {
  const fs::path donnees = DossierDeVariable("XDG_DATA_HOME");
  if (!donnees.empty()) return donnees / "applications";
  const fs::path personnel = DossierDeVariable("HOME");
  return personnel.empty() ? fs::path() : personnel / ".local/share/applications";
}

fs::path DossierEmplacement(TypeEmplacementRaccourci emplacement) {
  if (emplacement == TypeEmplacementRaccourci::ER_Bureau) return DossierBureau();
  if (emplacement == TypeEmplacementRaccourci::ER_MenuDemarrer) return DossierMenu();
  return {};
}

// Any value of a desktop entry.
std::string EnValeurDEntree(std::string_view texte) {
  std::string valeur;
  for (const char c : texte) {
    if (c == '\\') {
      valeur += "\\\\";
    } else if (c == '\n') {
      valeur += "\\n";
    } else if (c == '\r') {
      valeur += "\\r";
    } else {
      valeur += c;
    }
  }
  return valeur;
}

// An argument of "Exec", before it becomes a value.
std::string CiterArgument(std::string_view argument) {
  std::string citation = "\"";
  for (const char c : argument) {
    if (c == '"' || c == '`' || c == '$' || c == '\\') citation += '\\';
    if (c == '%') citation += '%';
    citation += c;
  }
  return citation += '"';
}

std::string EntreeDeBureau(const TypeRaccourci& raccourci, const std::string& nom) {
  std::string commande = CiterArgument(raccourci.cible.string());
  for (const std::string& argument : raccourci.arguments) commande += " " + CiterArgument(argument);
  std::string entree = "[Desktop Entry]\nType=Application\n";
  for (const auto& [cle, valeur] : {std::pair<const char*, const std::string&>("Name", nom),
                                    {"Comment", raccourci.description},
                                    {"Exec", commande},
                                    {"Icon", raccourci.icone},
                                    {"Path", raccourci.repertoireTravail}}) {
    if (!valeur.empty()) entree += fmt::format("{}={}\n", cle, EnValeurDEntree(valeur));
  }
  return entree;
}

}  // namespace

void OuvrirSurLeBureau(const std::string& adresse) {
  const char* const ordre = R"(command -v xdg-open || exit 1; xdg-open "$1" >/dev/null &)";
  if (ExecuterCommande({"/bin/sh", "-c", ordre, "sh", adresse}).code != 0)
    throw std::runtime_error(RS_SansNavigateur(adresse));
}

TypeRetourCreationRaccourci CreerRaccourci(const TypeRaccourci& raccourci, TypeEmplacementRaccourci emplacement,
                                           const fs::path& sousDossier) try {
  using enum TypeRetourCreationRaccourci;
  const fs::path dossier = DossierEmplacement(emplacement);
  if (dossier.empty()) return ECR_EchecCreation;
  const std::string nom = fs::path(raccourci.nom).filename();
  const fs::path fichier = dossier / sousDossier / (nom + ".desktop");
  if (fs::exists(fichier)) return ECR_RaccourciDejaExistant;
  fs::create_directories(fichier.parent_path());
  RemplacerFichier(fichier, EntreeDeBureau(raccourci, nom));
  fs::permissions(fichier, fs::perms::owner_exec, fs::perm_options::add);  // desktops open no other
  return ECR_OK;
} catch (const std::exception&) {
  return TypeRetourCreationRaccourci::ECR_ErreurSysteme;
}
