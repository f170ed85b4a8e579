#pragma once

#include <bitset>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "plateforme/types.h"

// The folders in which published files are looked for; the first one that has the file counts.
class TListeChemins {
 public:
  void Ajouter(std::string dossier) { FDossiers.push_back(std::move(dossier)); }
  void DepuisChaine(std::string_view dossiers);  // separated by ";"
  std::string EnChaine() const;

  std::string TrouverFichier(std::string_view nomRelatif) const;  // full name; empty when no folder has it
  const std::vector<std::string>& Dossiers() const { return FDossiers; }

 private:
  std::vector<std::string> FDossiers;
};

enum class TypeVerificationFichier { Conforme, Absent, Modifie };

// A file that the server gives out, under which address and with which content.
class TInfosPublicationFichierServeurHttp {
 public:
  // Separators of both names may be "\". Without `url` the address is the file's name.
  TInfosPublicationFichierServeurHttp(std::string_view nomFichier, std::string_view url, Integer taille,
                                      std::string checksum);
  virtual ~TInfosPublicationFichierServeurHttp() = default;

  std::string NomFichier;        // within a folder: "/css/Accueil.css", in the letter case of the disk
  std::string ExtensionFichier;  // ".css", in lower case
  std::string Url;               // "css/accueil.css"
  Integer Taille;                // as declared
  std::string Checksum;          // MD5 in hexadecimal; empty: any content will do

  std::string Cle() const;  // Url with "/" in front
  bool EstConforme(std::string_view md5) const;
  TypeVerificationFichier VerifierMd5(const TListeChemins& chemins) const;
};

// A file of the web client, loaded by the pages of some spaces, which are numbers here.
class TInfosPublicationFichierEspaces : public TInfosPublicationFichierServeurHttp {
 public:
  using TInfosPublicationFichierServeurHttp::TInfosPublicationFichierServeurHttp;

  Cardinal Rang = 0;        // pages list the files in this order
  std::string Media;        // of a style sheet
  std::string Progression;  // "false": loading it does not advance the progress bar
  std::bitset<256> GenresEspace;

  bool EstUnFichierJsCssDeLEspace(std::uint8_t espace) const;
};

// A file kept beside the timetable base.
class TInfosPublicationFichierExterne : public TInfosPublicationFichierServeurHttp {
 public:
  using TInfosPublicationFichierServeurHttp::TInfosPublicationFichierServeurHttp;
  Cardinal NumeroFichierExterne = 0;
};

// What may be asked for, by address. A record must not be kept while files are added or taken away.
class TGestionnaireFichiersPubliesServeurHttp {
 public:
  TListeChemins Chemins;

  // False when the address is taken: its first file stays.
  bool AjouterFichier(std::shared_ptr<const TInfosPublicationFichierServeurHttp> infos);
  void EnleverFichier(std::string_view cle);
  const TInfosPublicationFichierServeurHttp* GetInfosFichier(std::string_view cheminRequete) const;  // null: none

  // By rank: all files declared for the web client, those of them that pages of a space load.
  std::vector<const TInfosPublicationFichierEspaces*> GetFichiersWwwroot() const;
  std::vector<const TInfosPublicationFichierEspaces*> GetFichiersCssEtScript(std::uint8_t espace) const;

 private:
  std::unordered_map<std::string, std::shared_ptr<const TInfosPublicationFichierServeurHttp>> FFichiers;  // by key
};

// Also publishes the external files of the base while one is open.
class TGestionnaireFichiersPubliesRirazOve : public TGestionnaireFichiersPubliesServeurHttp {
 public:
  struct FichierExterne {
    std::string cheminRelatif;  // with the folder of its kind
    Integer taille;
    std::string checksum;
  };
  using LireFichierExterne = std::function<FichierExterne(Cardinal numero)>;

  // Publishes `numeros`. Whoever calls it then passes on the changes of the table: to remove before a modification or
  // a deletion, to add after a modification or a creation.
  void DemarrerSynchronisation(LireFichierExterne lire, const std::vector<Cardinal>& numeros);
  void StopperSynchronisation();
  void AjouterFichierExterne(Cardinal numero);
  void EnleverFichierExterne(Cardinal numero);

  const TInfosPublicationFichierExterne* GetInfosPublicationFichierExterne(Cardinal numero) const;  // null: none

 private:
  LireFichierExterne FLire;
  std::unordered_map<Cardinal, std::shared_ptr<const TInfosPublicationFichierExterne>> FExternes;
};
