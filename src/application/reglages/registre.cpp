#include "application/reglages/registre.h"

#include <fmt/format.h>

#include <cstdlib>

#include "application/reglages/registre_texte.h"
#include "plateforme/fichiers/fichiers.h"

namespace fs = std::filesystem;

namespace {

fs::path FichierDeLEnvironnement(const char* variable, const fs::path& defaut) {
  const char* valeur = std::getenv(variable);
  return valeur != nullptr && *valeur != '\0' ? fs::path(valeur) : defaut;
}

std::string CleComplete(Branche branche, std::string_view cle) {
  return fmt::format("{}\\{}", branche == Branche::Machine ? "HKEY_LOCAL_MACHINE" : "HKEY_CURRENT_USER", cle);
}

Branche BrancheGagnante(TypeOrdreLectureClefs ordre) {
  return ordre == TypeOrdreLectureClefs::OLC_MachineUser ? Branche::Utilisateur : Branche::Machine;
}

Branche AutreBranche(Branche branche) { return branche == Branche::Machine ? Branche::Utilisateur : Branche::Machine; }

}  // namespace

FichiersRegistre FichiersRegistre::ParDefaut(const fs::path& dossierUtilisateur) {
  return {.machine = FichierDeLEnvironnement("ORSOLEN_REGISTRE_MACHINE", "/etc/orsolen/registre.reg"),
          .utilisateur = FichierDeLEnvironnement("ORSOLEN_REGISTRE_UTILISATEUR", dossierUtilisateur / "registre.reg")};
}

const fs::path& TRegistre::Fichier(Branche branche) const {
  return branche == Branche::Machine ? FFichiers.machine : FFichiers.utilisateur;
}

RegistreTexte TRegistre::Charger(Branche branche) const {
  try {
    return RegistreTexte(TryLireFichier(Fichier(branche)).value_or(""));
  } catch (const EFichier&) {
    return RegistreTexte("");  // a file we may not read holds nothing for us
  }
}

std::optional<std::string> TRegistre::LireClefStr(Branche branche, std::string_view cle, std::string_view nom) const {
  return Charger(branche).LireStr(CleComplete(branche, cle), nom);
}

std::optional<Integer> TRegistre::LireClefInt(Branche branche, std::string_view cle, std::string_view nom) const {
  return Charger(branche).LireInt(CleComplete(branche, cle), nom);
}

IResultat TRegistre::Modifier(Branche branche, std::string_view cle,
                              const std::function<void(RegistreTexte&)>& changer) {
  const fs::path& fichier = Fichier(branche);
  try {
    if (fichier.has_parent_path()) fs::create_directories(fichier.parent_path());
    const Descripteur verrou = VerrouillerFichier(fs::path(fichier) += ".verrou");
    RegistreTexte contenu(TryLireFichier(fichier).value_or(""));
    changer(contenu);
    RemplacerFichier(fichier, contenu.EnTexte());
    return {};
  } catch (const fs::filesystem_error& erreur) {
    return std::make_shared<TErreur>(fmt::format("CreateKey failed for path \"{}\" : {}", cle, erreur.what()));
  }
}

IResultat TRegistre::EcrireClef(Branche branche, std::string_view cle, const std::vector<ValeurRegistre>& valeurs) {
  return Modifier(branche, cle, [&](RegistreTexte& contenu) {
    for (const auto& [nom, valeur] : valeurs) contenu.Ecrire(CleComplete(branche, cle), nom, valeur);
  });
}

IResultat TRegistre::DetruireClef(Branche branche, std::string_view cle) {
  return Modifier(branche, cle, [&](RegistreTexte& contenu) { contenu.DetruireClef(CleComplete(branche, cle)); });
}

std::string TRegistre::LireClefsStr(std::string_view cle, std::string_view nom, std::string_view defaut,
                                    TypeOrdreLectureClefs ordre) const {
  const Branche gagnante = BrancheGagnante(ordre);
  if (auto valeur = LireClefStr(gagnante, cle, nom)) return *std::move(valeur);
  return LireClefStr(AutreBranche(gagnante), cle, nom).value_or(std::string(defaut));
}

Integer TRegistre::LireClefsInt(std::string_view cle, std::string_view nom, Integer defaut,
                                TypeOrdreLectureClefs ordre) const {
  const Branche gagnante = BrancheGagnante(ordre);
  if (const auto valeur = LireClefInt(gagnante, cle, nom)) return *valeur;
  return LireClefInt(AutreBranche(gagnante), cle, nom).value_or(defaut);
}

void TRegistre::EcrireClefs(std::string_view cle, const std::vector<ValeurRegistre>& valeurs) {
  for (const Branche branche : {Branche::Utilisateur, Branche::Machine}) EcrireClef(branche, cle, valeurs);
}

void TRegistre::DetruireClefs(std::string_view cle) {
  for (const Branche branche : {Branche::Utilisateur, Branche::Machine}) DetruireClef(branche, cle);
}
