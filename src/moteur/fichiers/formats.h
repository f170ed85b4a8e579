#pragma once

#include <filesystem>

#include "moteur/fichiers/net_database_formatter.h"

// The formats that the files of a base may have: one that is written, and those that are read, in the order in which
// they are asked.
class TListeNetFormatterClass {
 public:
  using Lecture = std::vector<std::shared_ptr<const TNetFormatter>>;
  TListeNetFormatterClass(std::shared_ptr<const TNetDatabaseFormatter> ecriture, Lecture lecture)
      : FEcriture(std::move(ecriture)), FLecture(std::move(lecture)) {}

  const TNetDatabaseFormatter& GetNetFormatterEcriture() const { return *FEcriture; }
  // By the first bytes of a file and its extension; null when no format knows it.
  const TNetFormatter* ChercherClasseLecture(std::string_view debut, std::string_view suffixe) const;

  // Without reading the whole file: 1 read, -1 unreadable, -2 the system refuses it, -3 there is none, -4 files of this
  // format hold no version.
  struct Infos {
    int resultat;
    const TNetFormatter* format = nullptr;
    TypeVersion version = {};
    std::error_code refus = {};
  };
  Infos LireInfosVersionFichier(const std::filesystem::path& fichier) const;

 private:
  std::shared_ptr<const TNetDatabaseFormatter> FEcriture;
  Lecture FLecture;
};

// Those of the timetable bases.
const TListeNetFormatterClass& ListeNetFormatterClassCX();
