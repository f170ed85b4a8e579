#include "domaine/parametres/taches.h"

#include <atomic>

#include "application/langues/traductions.h"
#include "domaine/parametres/sauvegarde_en_minutes.h"
#include "plateforme/processus.h"
#include "types/temps/dates.h"
#include "types/textes/chaine.h"

namespace {

constexpr Texte EcrArchivageEtSauvegardeRepSauvegarde{"EcrArchivageEtSauvegardeRepSauvegarde", "Sauvegarde_"};
constexpr Texte EcrArchivageEtSauvegardeRepArchive{"EcrArchivageEtSauvegardeRepArchive", "Archive_"};

std::atomic<bool> sauvegardeEnMinutes = false;

// --- The values in the settings block

void PasserQuand(FluxParametres& flux, TParametresTacheAuto& tache) {
  flux(tache.Actif);
  flux.Comme<std::uint8_t>(tache.Frequence);
  flux(tache.Heure, tache.Intervalle);
}

void PasserDossier(FluxParametres& flux, std::string& dossier) {
  flux(dossier);
  if (flux.EnLecture()) TMethodesChaine::CompterEtEnleverLesBlancsAuDebutEtALaFin(dossier);
}

void PasserTache(FluxParametres& flux, TParametresExportAutoVespalis& tache) {
  if (flux.Avant({5, 0, 4})) return;
  flux(tache.Repertoire);
  PasserQuand(flux, tache);
  if (flux.Avant({6, 0, 5})) {
    tache.GestionGroupe = GGEP_ConservationDansListeGroupe;
  } else {
    flux.Comme<std::uint8_t>(tache.GestionGroupe);
  }
}

void PasserTache(FluxParametres& flux, TypeParametresSauvegarde& tache) {
  flux(tache.SauvegardeActive, tache.FrequenceSauvegarde);
  PasserDossier(flux, tache.RepertoireSauvegarde);
  flux(tache.DateProchaineSauvegarde);
  if (flux.EnLecture() && tache.FrequenceSauvegarde == 0) tache.FrequenceSauvegarde = 1;
}

void PasserTache(FluxParametres& flux, TypeParametresArchivage& tache) {
  flux(tache.ArchivageActif, tache.HeureArchivage, tache.NombreArchives);
  PasserDossier(flux, tache.RepertoireArchivage);
  flux(tache.DateProchainArchivage);
  if (flux.Avant({7, 0, 0})) {
    tache.AvecFichierExterne = false;
  } else {
    flux(tache.AvecFichierExterne);
  }
}

void PasserTache(FluxParametres& flux, TParametresExportAutoASCII& tache) {
  if (!flux.Avant({8, 0, 4})) flux(tache.NomFormat);
  flux(tache.Repertoire, tache.NomFichier, tache.Extension);
  PasserQuand(flux, tache);
}

void PasserTache(FluxParametres& flux, TParametresImportAutoASCII& tache) {
  if (!flux.Avant({8, 0, 4})) flux(tache.NomFormat);
  flux(tache.Repertoire);
  PasserQuand(flux, tache);
}

void PasserTache(FluxParametres& flux, TParametresExportAutoICAL& tache) {
  flux(tache.Repertoire, tache.NomFichier, tache.Extension);
  PasserQuand(flux, tache);
  flux(tache.NomFichierAvecUID, tache.NomFichierAvecCleUnique);
}

void PasserTache(FluxParametres& flux, TParametresExportAutoSQL& tache) {
  flux(tache.Repertoire);
  PasserQuand(flux, tache);
  flux.Comme<std::uint8_t>(tache.Format);
  flux(tache.NomFichier);
}

// --- The values in commands: `rang` follows the names of tasks that there are several of

void ReglerQuand(FluxReglages& flux, Integer methode, TParametresTacheAuto& tache, const std::string& rang = "") {
  flux(methode, "AC" + rang, tache.Actif);
  flux(methode, "REP" + rang, tache.Repertoire);
  flux(methode, "FR" + rang, tache.Frequence);
  flux(methode, "H" + rang, tache.Heure);
  flux(methode, "INT" + rang, tache.Intervalle);
}

void ReglerTache(FluxReglages& flux, TParametresExportAutoASCII& tache, const std::string& rang) {
  ReglerQuand(flux, 3, tache, rang);
  flux(3, "FMT" + rang, tache.NomFormat);
  flux(3, "NF" + rang, tache.NomFichier);
  flux(3, "EXT" + rang, tache.Extension);
}

void ReglerTache(FluxReglages& flux, TParametresImportAutoASCII& tache, const std::string& rang) {
  ReglerQuand(flux, 4, tache, rang);
  flux(4, "FMT" + rang, tache.NomFormat);
}

void ReglerTache(FluxReglages& flux, TParametresExportAutoICAL& tache, const std::string& rang) {
  ReglerQuand(flux, 6, tache, rang);
  flux(6, "NF" + rang, tache.NomFichier);
  flux(6, "EXT" + rang, tache.Extension);
  flux(6, "UID" + rang, tache.NomFichierAvecUID);
  flux(6, "CLE" + rang, tache.NomFichierAvecCleUnique);
}

template <typename Taches>
void ReglerTaches(FluxReglages& flux, Taches& taches) {
  for (std::size_t i = 0; i < taches.size(); ++i) ReglerTache(flux, taches[i], std::to_string(i));
}

}  // namespace

void SetSauvegardeEnMinutes(bool actif) { sauvegardeEnMinutes = actif; }

void TParametresParametresTaches::Initialiser() {
  FValeurs = {};
  for (std::size_t i = 0; i < FValeurs.ExportAutoASCII.size(); ++i) {
    FValeurs.ExportAutoASCII[i].NomFichier = std::string("EXPAUTO_") + kNomsCourtsAscii[i];
  }
  const std::string dossierICAL = CheminExecutable().replace_filename("ical").string();
  for (TParametresExportAutoICAL& tache : FValeurs.ExportAutoICAL) tache.Repertoire = dossierICAL;
  InitialiserSauvegardes(FPersistance ? FPersistance->GetNomFichier() : "");
}

void TParametresParametresTaches::InitialiserSauvegardes(const std::filesystem::path& nomBase) {
  constexpr double kHeure = 1.0 / 24;
  const TDateTime maintenant = Maintenant();
  const auto dossier = [&](const Texte& prefixe) {
    return (nomBase.parent_path() / (prefixe() + nomBase.stem().string())).string();
  };
  Modifier([&](TypeParametresParametresTaches& v) {
    v.SauvegardeServeur = {.RepertoireSauvegarde = dossier(EcrArchivageEtSauvegardeRepSauvegarde),
                           .DateProchaineSauvegarde = maintenant + 4 * kHeure};
    v.ArchivageServeur = {.RepertoireArchivage = dossier(EcrArchivageEtSauvegardeRepArchive)};
    TDateTime& prochain = v.ArchivageServeur.DateProchainArchivage;
    prochain = JourEntier(maintenant) + v.ArchivageServeur.HeureArchivage.jours;
    if (prochain <= maintenant) prochain = prochain + 1;
    v.SauvegardeAutomatique = {.Repertoire = (nomBase.parent_path() / "").string(),
                               .DateProchaine = maintenant + (sauvegardeEnMinutes ? kHeure / 60 : kHeure)};
  });
}

void TParametresParametresTaches::Reglages(FluxReglages& flux, TypeParametresParametresTaches& v) const {
  ReglerQuand(flux, 0, v.ExportationAutoVespalis);
  flux(0, "GG", v.ExportationAutoVespalis.GestionGroupe);
  flux(1, "AC", v.SauvegardeServeur.SauvegardeActive);
  flux(1, "FREQ", v.SauvegardeServeur.FrequenceSauvegarde);
  flux(1, "REP", v.SauvegardeServeur.RepertoireSauvegarde);
  flux(1, "DATE", v.SauvegardeServeur.DateProchaineSauvegarde);
  flux(2, "AC", v.ArchivageServeur.ArchivageActif);
  flux(2, "H", v.ArchivageServeur.HeureArchivage);
  flux(2, "NB", v.ArchivageServeur.NombreArchives);
  flux(2, "REP", v.ArchivageServeur.RepertoireArchivage);
  flux(2, "DATE", v.ArchivageServeur.DateProchainArchivage);
  flux(2, "Ext", v.ArchivageServeur.AvecFichierExterne);
  ReglerTaches(flux, v.ExportAutoASCII);
  ReglerTaches(flux, v.ImportAutoASCII);
  ReglerQuand(flux, 5, v.ExportAutoSQL);
  flux(5, "FO", v.ExportAutoSQL.Format);
  flux(5, "FI", v.ExportAutoSQL.NomFichier);
  ReglerTaches(flux, v.ExportAutoICAL);
}

void TParametresParametresTaches::Section(FluxParametres& flux, TypeParametresParametresTaches& v) const {
  PasserTache(flux, v.ExportationAutoVespalis);
  flux.Canary();
  PasserTache(flux, v.SauvegardeServeur);
  flux.Canary();
  PasserTache(flux, v.ArchivageServeur);
  flux.Canary();
  if (flux.Avant({8, 0, 4})) {
    PasserTache(flux, v.ExportAutoASCII[teaCours]);
    PasserTache(flux, v.ImportAutoASCII[tiaEnseignant]);
  } else {
    for (auto& tache : v.ExportAutoASCII) PasserTache(flux, tache);
    for (auto& tache : v.ImportAutoASCII) PasserTache(flux, tache);
    for (auto& tache : v.ExportAutoICAL) PasserTache(flux, tache);
  }
  if (flux.Avant({7, 0, 7})) return;
  TypeSauvegardeAutomatique& automatique = v.SauvegardeAutomatique;
  flux(automatique.Active, automatique.Repertoire, automatique.Frequence, automatique.DateProchaine);
  PasserTache(flux, v.ExportAutoSQL);
}

void TParametresParametresTaches::LireAnciennesSauvegardes(FluxParametres& flux) {
  Modifier([&](TypeParametresParametresTaches& v) {
    PasserTache(flux, v.SauvegardeServeur);
    PasserTache(flux, v.ArchivageServeur);
  });
}

void TParametresParametresTaches::LireAncienExport(FluxParametres& flux) {
  Modifier([&](TypeParametresParametresTaches& v) { PasserTache(flux, v.ExportationAutoVespalis); });
}
