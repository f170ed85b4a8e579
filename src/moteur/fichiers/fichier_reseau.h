#pragma once

#include "plateforme/fichiers/verrou.h"

// How a file is opened, and what others may do meanwhile. Stored nowhere, but callers list them as strategies.
enum TypeModeOuvertureFichier : std::uint8_t {
  GOF_Aucun,                     // read; others read
  GOF_LectureSeule,              // read; others read and write
  GOF_LectureEcriture,           // read and write; others read
  GOF_LectureEcritureExclusive,  // read and write; others nothing
  GOF_LectureSeuleExclusive      // read; others read
};

// The file of a base, kept from others as long as this lives. It is read whole and replaced whole; only commands are
// added at its end. A failed operation throws EFichier and leaves the old content or the new one, never a mixture.
class TFichierReseau {
 public:
  // The file may not exist yet: it appears when it is first written. When others hold it: throws, or waits for them
  // half a minute first.
  TFichierReseau(std::filesystem::path chemin, TypeModeOuvertureFichier mode, bool attendreOuverture);

  Octets Lire();                // empty when there is no file yet
  void ExigerEcriture() const;  // throws unless it was opened for writing, as every writing does
  // Nothing is written when the file holds that image already: a full disk does not matter then.
  void Remplacer(std::string_view image);

  // Commands are added from there on: what stands behind was cut short while it was written. Replacing the file sets
  // it, reading does not.
  void SetFin(std::uintmax_t fin) {
    FFin = fin;
    FRestePossible = true;
  }
  bool FinEstConnue() const { return FFin.has_value(); }
  void Ajouter(std::string_view octets);  // throws when the file is no longer the one that was read or written
  void Flush() const;

 private:
  bool Contient(std::string_view image);
  void PreparerAjout();

  std::filesystem::path FChemin;
  bool FEnEcriture;
  std::optional<VerrouFichier> FVerrou;
  Descripteur FTenu;  // what was read or written last: as long as it is open, no other file has its inode
  std::optional<std::uintmax_t> FFin;
  bool FRestePossible = false;  // behind FFin
};
