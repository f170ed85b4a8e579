#pragma once

#include <bitset>

#include "application/version.h"
#include "fondation/resultats/resultat.h"

class TCommandeModification;

// What a base is going through. Several at once.
enum TypeEtatBase : std::uint8_t {
  ebEnChargement,
  enEnEcriture,
  ebEnCreation,
  ebEnConversion,
  ebIgnorerParametresUtilisateurs,
  ebEnConversionGrilleHoraire,
  ebEnFusion,
  ebEnEnvoiPartiel,
  ebCopieNonProprietaire,
  ebCopiePourEnregistrerSous,
  ebEnChargementDepuisStream,
  ebIdentifiantBaseNul,
  ebEcritureDansFichierBase,
  ebBaseChargee,
  ebEnEnregistrerSous
};
using TypeEtatsBase = std::bitset<16>;

// What a data item asks of its base.
class IInfosNetBase {
 public:
  virtual ~IInfosNetBase() = default;
  virtual const TypeVersion& GetVersionLue() const = 0;  // of the file or stream that was read
  virtual const TypeVersion& GetVersion() const = 0;     // of the layout being read or written
  virtual const TypeVersion& GetVersionEcriture() const = 0;
  virtual TypeEtatsBase GetEtatsBase() const = 0;
  virtual Integer GetRangBase() const = 0;  // 0 for the real base
};

// A part of a base with a name of its own in files and commands: a table, or the settings.
class TCustomNetDonnee {
 public:
  explicit TCustomNetDonnee(std::string nomDonnee) : FNomDonnee(std::move(nomDonnee)) {}
  virtual ~TCustomNetDonnee() = default;
  TCustomNetDonnee(const TCustomNetDonnee&) = delete;
  TCustomNetDonnee& operator=(const TCustomNetDonnee&) = delete;

  const std::string& NomDonnee() const { return FNomDonnee; }
  virtual std::string_view NomClasse() const = 0;  // stands in files for information

  // The whole content. What fails for one article is answered, the others follow; what puts reader and bytes out of
  // step throws.
  virtual IResultat Ecrire(IFormatter& formatter) = 0;
  virtual IResultat Lire(Lecteur& lecteur) = 0;
  // One change from elsewhere; an error when it cannot be taken.
  virtual IResultat TraiterCommandeModification(const TCommandeModification& commande) = 0;

  virtual void SetEnvoiPartiel(bool) {}

 private:
  std::string FNomDonnee;
};
