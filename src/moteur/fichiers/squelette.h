#pragma once

#include <optional>
#include <vector>

#include "application/version.h"

struct TypeEnteteNetFichier {
  std::uint16_t Signature = 0;
  std::uint8_t VersionFichier = 1;
  std::uint8_t SousVersionFichier = 0;
  TypeVersion VersionBase;
};

enum TypeGenreElementSquelette { GES_ParametresBase, GES_NetDonnee, GES_Commandes };

// One block of a base file, without what announces it. The view lies in the file's image.
struct TElementSquelette {
  TypeGenreElementSquelette FGenre;
  std::string FNom;  // of a data item; none in a file that holds one table
  std::string_view FContenu;
};

// Where the parts of a base file lie. Once it stands, every length of the file has been checked.
struct TSqueletteNetFichier {
  TypeEnteteNetFichier FEnteteNetFichier;
  std::optional<std::string> FIdentifiantBase;        // some files of a table say to which base they belong
  std::vector<TElementSquelette> FElementsSquelette;  // in file order: settings, data items, commands
  std::size_t FFin = 0;                               // a command that was cut short while written begins here
  bool FCommandesPerdues = false;                     // more than zeros stands there: it may as well be damaged
};
