#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "application/journaux/traceur.h"
#include "fondation/resultats/resultat.h"
#include "plateforme/fichiers/archive.h"

// A language module is an archive: the texts are its entry "CHAINES", pictures and forms are others.

// Whoever shows texts or pictures of the current language.
class INotifiableChangementDeLangue {
 public:
  virtual ~INotifiableChangementDeLangue() = default;
  // Prepares itself for the module, or answers why it can't. Others may still refuse it.
  virtual IResultat ChangementDeLanguePossible(const Archive& module) = 0;
  virtual void EffectuerChangementDeLangue() = 0;
};

// What a file or, by means of the command `curl`, a web address holds; nothing when it can't be had.
std::optional<Octets> LireAdresse(const std::string& adresse);

// Chooses and loads the language module. "Config.lng", beside the program, names them by locale:
//
//   fr-FR=CxServeurHttp.fr.langue
//   Defaut=CxServeurHttp.fr.langue
//   CheminMiseAJour=https://exemple.fr/langues/
//   MenuChangementDeLangue=Visible
class TChangementDeLangue {
 public:
  using Telechargement = std::function<std::optional<Octets>(const std::string& adresse)>;

  explicit TChangementDeLangue(std::filesystem::path dossierProgramme, Telechargement telecharger = LireAdresse,
                               TCustomTraceur* traceur = nullptr);

  // They must outlive this object or leave before.
  bool EnregistrerNotifiable(INotifiableChangementDeLangue& notifiable);     // false when it was there already
  bool DesenregistrerNotifiable(INotifiableChangementDeLangue& notifiable);  // false when it was not there

  bool MenuChangementDeLangueAutorise() const;
  // For "fr-FR" or "fr"; empty: the user's own. The first line that fits wins, not the most exact one. With
  // `present`, lines whose file is missing are passed over, unless it can be downloaded.
  std::filesystem::path NomModulePourLaLocale(std::string_view locale, bool present) const;

  // On failure everything stays as it was.
  IResultat ChargerModulePourLaLocale(std::string_view locale);
  IResultat ChargerModuleDeRessources(const std::filesystem::path& module);
  // The pictures and forms of the current language; null before the first one.
  const std::shared_ptr<const Archive>& Module() const { return FModule; }

 private:
  std::string CheminMiseAJour() const;
  void MettreAJour(const std::filesystem::path& module) const;
  void Tracer(std::string_view ligne) const;

  std::filesystem::path FDossier;
  std::string FConfiguration;  // "Config.lng", read once
  Telechargement FTelecharger;
  TCustomTraceur* FTraceur;
  std::vector<INotifiableChangementDeLangue*> FNotifiables;
  std::shared_ptr<const Archive> FModule;
};
