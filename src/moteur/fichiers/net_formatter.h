#pragma once

#include "moteur/fichiers/squelette.h"
#include "moteur/modifications/commandes.h"

enum TypeProduitOrsolen : std::uint8_t {
  PQO_NONASSIGNE,
  PQO_BRENTIX,
  PQO_KRT,
  PQO_VESPALIS,
  PQO_CX,
  PQO_BASEUTILISATEUR,
  PQO_TEST,
  PQO_OUTIL
};

// A format of base files: tells its files from others and finds the parts in them. It keeps no state of its own.
class TNetFormatter {
 public:
  explicit TNetFormatter(std::string_view nomClasse, Lecteur::Encodage encodage)
      : FNomClasse(nomClasse), FEncodage(encodage) {}
  virtual ~TNetFormatter() = default;

  std::string_view NomClasse() const { return FNomClasse; }
  Lecteur::Encodage GetEncodage() const { return FEncodage; }
  virtual FormeCommande GetFormatCommandes() const { return FormeCommande::Fichier; }
  virtual TypeProduitOrsolen GetProduitOrsolen() const { return PQO_CX; }
  virtual std::size_t GetTailleEnteteFichier() const { return 0; }  // of a file that holds one table

  // From the first bytes of a file and its extension.
  virtual bool EstConcerneEnLecture(std::string_view debut, std::string_view suffixe) const = 0;
  // 1 when the version was read, -1 when it cannot be, -4 when files of this format hold none.
  virtual int InfosVersionFichier(std::string_view debut, TypeVersion& version) const = 0;
  // Throws EExceptionLectureStream, which names the file, when its parts do not fit together.
  virtual TSqueletteNetFichier ConstruireSquelette(std::string_view image, const std::string& nomFichier) const = 0;
  // Today's name of a data item in a file of that version.
  virtual std::string TraduireNomNetDonnee(const std::string& nom, const TypeVersion&) const { return nom; }

 private:
  std::string_view FNomClasse;
  Lecteur::Encodage FEncodage;
};
