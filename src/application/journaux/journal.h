#pragma once

#include <cstdint>
#include <ctime>
#include <filesystem>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "plateforme/boucle.h"
#include "plateforme/fichiers/fichier_en_ajout.h"

class IActivationJournal {
 public:
  virtual ~IActivationJournal() = default;
  virtual bool GetActif() const = 0;
  virtual void SetActif(bool actif) = 0;
};

// What the list of journals of the administration page needs of each.
class IAdministrationJournal : public IActivationJournal {
 public:
  virtual std::string GetNom() const = 0;
  virtual std::string GetTypeMime() const = 0;
  virtual std::vector<std::string> GetFichiers() const = 0;  // their names, oldest day first
  virtual std::filesystem::path GetNomFichier(std::string_view jour) const = 0;
  virtual std::filesystem::path GetNomFichierCourant() const = 0;
  virtual void EffacerFichier(std::string_view jour) = 0;
  virtual void SetTailleMaximal(std::uint32_t tailleMo) = 0;
};

struct OptionsJournal {
  // "Prog.traces". Of a daily journal what stands around the day: "Saisie/.log" writes "Saisie/2011-02-23.log".
  std::filesystem::path fichier;
  bool journalier = false;
  std::uint32_t tailleMaximaleMo = 0;                   // of all daily files together, the oldest leave; 0: no limit
  std::uint64_t tailleMaximaleJour = 256 << 20;         // of a daily file, in bytes
  std::uint64_t placeLaissee = std::uint64_t{1} << 29;  // on the disk, in bytes: others need it more
  std::string entete;                                   // begins every file
  Boucle* boucle = nullptr;  // it writes the lines of a short while together; without it, one by one
};

// A journal in text files that grow line by line. It never throws: a line that cannot be written is lost, and where
// lines are missing the file says how many.
// Lines may come from any thread, the rest belongs to that of the loop.
class TJournalFichiers : public IAdministrationJournal {
 public:
  explicit TJournalFichiers(OptionsJournal options) : FOptions(std::move(options)) {}
  ~TJournalFichiers() override;
  TJournalFichiers(const TJournalFichiers&) = delete;
  TJournalFichiers& operator=(const TJournalFichiers&) = delete;

  void EcrireLigne(std::string_view ligne);
  void Vider();  // what still waits to be written

  std::vector<std::string> GetFichiers() const override;
  std::filesystem::path GetNomFichier(std::string_view jour) const override;
  std::filesystem::path GetNomFichierCourant() const override;
  void EffacerFichier(std::string_view jour) override;
  void SetTailleMaximal(std::uint32_t tailleMo) override;

 private:
  void ViderSousVerrou();
  void CloreLeFichier();
  void OuvrirFichier();
  void DireLesOmissions();
  bool APlacePour(std::size_t octets);
  void PurgerFichiers() const;

  OptionsJournal FOptions;
  std::mutex FVerrou;
  std::string FTampon;
  std::size_t FLignesDuTampon = 0, FLignesOmises = 0;
  std::optional<FichierEnAjout> FFichier;
  std::uint64_t FCredit = 0;                     // bytes to write before the room is measured again
  std::time_t FDebutDuJour = 0, FFinDuJour = 0;  // of the open file; the clock may be put back
  Boucle::Abonnement FVidange;
  std::shared_ptr<const bool> FVivant = std::make_shared<bool>();  // a posted task may outlive the journal
};
