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
  // Throws EFichier. For `place` see TContenuHttp.
  explicit TFichierHttp(std::string nom, std::shared_ptr<std::uint64_t> place = {});

  std::string Nom;
  EtatFichier Etat;
  TDateTime Date;  // of the last write: local time in whole seconds, as headers tell it
  std::shared_ptr<TContenuHttp> Contenu;
  std::optional<std::string> Md5;  // once somebody has asked for it
};

// Opens files and keeps them for the next requests, those that were asked for last and those that are being sent. One
// that has changed on disk since is opened again.
class TCacheFichiersHttp {
 public:
  // Null when there is no such file. The disk is asked once for all requests of the same `tour` of the event loop.
  std::shared_ptr<TFichierHttp> Lire(const std::string& nom, Boucle::Horloge::time_point tour);

 private:
  static constexpr std::uint64_t kTailleMaxCopies = 128 << 20;  // that disk may be the machine's memory

  bool OublierLePlusAncien();

  struct Entree {
    std::shared_ptr<TFichierHttp> fichier;
    Boucle::Horloge::time_point tour;  // in which it was last compared with the disk
  };
  std::unordered_map<std::string, Entree> FFichiers;  // by name
  std::shared_ptr<std::uint64_t> FPlace = std::make_shared<std::uint64_t>(kTailleMaxCopies);
};
