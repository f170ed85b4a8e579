#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

#include "http/contenu.h"
#include "plateforme/boucle.h"
#include "plateforme/fichiers/fichiers.h"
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
  // Null when there is no such file. The disk is asked once for all requests of the same `tour` of the event loop.
  std::shared_ptr<TFichierHttp> Lire(const std::string& nom, Boucle::Horloge::time_point tour);

 private:
  struct Entree {
    std::shared_ptr<TFichierHttp> fichier;
    Boucle::Horloge::time_point tour;  // in which it was last compared with the disk
  };
  std::unordered_map<std::string, Entree> FFichiers;  // by name
};
