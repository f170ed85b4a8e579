#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "application/langues/traductions.h"
#include "plateforme/types.h"

inline constexpr Texte RS_PrioriteInfo{"I_JournalEvenements_RS_PrioriteInfo", "Informations"};
inline constexpr Texte RS_PrioriteRemarque{"I_JournalEvenements_RS_PrioriteRemarque", "Remarque"};  // as planned
inline constexpr Texte RS_PrioriteWarning{"I_JournalEvenements_RS_PrioriteWarning", "Avertissement"};
inline constexpr Texte RS_PrioriteErreur{"I_JournalEvenements_RS_PrioriteErreur", "Anomalie"};
inline constexpr Texte RS_PrioriteSuccesSecurite{"I_JournalEvenements_RS_PrioriteSuccesSecurite", "SuccesSecurite"};
inline constexpr Texte RS_PrioriteEchecSecurite{"I_JournalEvenements_RS_PrioriteEchecSecurite", "EchecSecurite"};

struct TCategorie {
  std::string nom;  // shown in the journal
  std::string description;
  bool obligatoire = true;
  Cardinal niveauActivationMax = 1;
  Cardinal niveauActivation = 1;  // events of a higher level are left out
};

// What the administrator should know of: backups, imports, errors of the base.
class IJournalEvenements {
 public:
  virtual ~IJournalEvenements() = default;
  virtual void AjoutCategorie(std::string_view ident, TCategorie categorie) = 0;  // again: replaces it
  // Never throws. `priorite` is one of the texts above.
  virtual void AjoutEvenement(std::string_view ident, std::string_view priorite, std::string_view description,
                              std::string_view details, Cardinal niveau = 1) = 0;
};

// A web page that shows the events it holds; each one is a line of script at its end. Beyond 1,000,000 bytes it
// becomes a backup, of which ten are kept.
class TJournalEvenementsHTML : public IJournalEvenements {
 public:
  explicit TJournalEvenementsHTML(std::filesystem::path dossier, std::string nom = "Journal");

  void AjoutCategorie(std::string_view ident, TCategorie categorie) override;
  void AjoutEvenement(std::string_view ident, std::string_view priorite, std::string_view description,
                      std::string_view details, Cardinal niveau = 1) override;
  void NiveauActivationCategorie(std::string_view ident, Cardinal niveau);  // an unknown category changes nothing
  const std::map<std::string, TCategorie, std::less<>>& Categories() const { return FCategories; }

  std::filesystem::path NomFichier() const { return FDossier / (FNomJournal + ".log"); }
  // Opens a copy in the user's browser, made in this folder.
  void AfficherJournal(const std::filesystem::path& dossierTemporaire) const;

 private:
  void EcrireLigne(std::string_view ligne) const;
  void Sauvegarder() const;
  void EffacerSauvegardeEnTrop() const;

  std::filesystem::path FDossier;
  std::string FNomJournal;
  std::map<std::string, TCategorie, std::less<>> FCategories;
};

// The log of the system: lines on the error output, which systemd keeps with their priority.
class TJournalEvenementsSysteme : public IJournalEvenements {
 public:
  void AjoutCategorie(std::string_view, TCategorie) override {}
  void AjoutEvenement(std::string_view ident, std::string_view priorite, std::string_view description,
                      std::string_view details, Cardinal niveau = 1) override;
};

// Both at once.
class TJournaux : public IJournalEvenements {
 public:
  explicit TJournaux(std::filesystem::path dossier) : FJournalHTML(std::move(dossier)) {}

  void AjoutCategorie(std::string_view ident, TCategorie categorie) override;
  void AjoutEvenement(std::string_view ident, std::string_view priorite, std::string_view description,
                      std::string_view details, Cardinal niveau = 1) override;
  void SetAvecHTML(bool avec) { FAvecHTML = avec; }
  void SetAvecJEW(bool avec) { FAvecJEW = avec; }
  TJournalEvenementsHTML& GetJournalHTML() { return FJournalHTML; }

 private:
  TJournalEvenementsHTML FJournalHTML;
  TJournalEvenementsSysteme FJournalSysteme;
  bool FAvecHTML = true;
  bool FAvecJEW = true;  // the log of the system
};
