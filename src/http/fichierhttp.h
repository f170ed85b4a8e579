#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

#include "http/contenu.h"
#include "plateforme/fichiers.h"
#include "plateforme/types.h"

// A file on disk as it was when it was opened.
struct TFichierHttp {
  explicit TFichierHttp(std::string nom);  // throws EFichier

  std::string Nom;
  EtatFichier Etat;
  TDateTime Date;  // of the last write: local time in whole seconds, as headers tell it
  std::shared_ptr<TContenuHttp> Contenu;
  std::optional<std::string> Md5;  // once somebody has asked for it
};

// Opens files and keeps them for the next requests. One that has changed on disk since is opened again.
class TCacheFichiersHttp {
 public:
  std::shared_ptr<TFichierHttp> Lire(const std::string& nom);  // null when there is no such file

 private:
  std::unordered_map<std::string, std::shared_ptr<TFichierHttp>> FFichiers;  // by name
};
