#pragma once

#include <functional>
#include <string>

#include "fondation/valeurs/parametres.h"
#include "moteur/modifications/publisher_base.h"
#include "moteur/tables/description.h"

class ColonnesSQL;
class FluxParametres;
struct TStructureTable;
class TParametresBase;

// What a settings set asks of the network base that keeps it.
class IPersistanceParametresBase {
 public:
  virtual ~IPersistanceParametresBase() = default;

  // The set is about to change: the open transactions keep its image.
  virtual void CheckInitTransaction(TParametresBase& ensemble) = 0;
  // The set has changed, and the change is to be told.
  virtual void NetModifier(TParametresBase& ensemble, Integer methode, const TDictionnaireParametres& parametres) = 0;
  // Changes stay here: NetModifier is not to be called.
  virtual bool GestionLocale() = 0;

  virtual Integer GetRangBase() const = 0;
  virtual std::string GetNomFichier() const = 0;
  virtual bool NetBaseEstChargee() const = 0;
};

// A named group of settings of a base: the time grid, the lunch break... Those of a base are replicas: changes arrive
// as "MP" commands and as whole sections of its settings block. TParametresDe builds one from a list of its settings.
class TParametresBase {
 public:
  explicit TParametresBase(std::string nom, NumeroVersion depuis = {}) : FNom(std::move(nom)), FDepuis(depuis) {}
  virtual ~TParametresBase() = default;
  TParametresBase(const TParametresBase&) = delete;
  TParametresBase& operator=(const TParametresBase&) = delete;

  const std::string& Nom() const { return FNom; }          // stored in every base file and command
  const NumeroVersion& Depuis() const { return FDepuis; }  // older bases do not have the set
  void SetPublisher(TPublisherBaseXi* publisher) { FPublisher = publisher; }
  // Null while no network base keeps the set: it then lives in memory alone.
  void SetPersistance(IPersistanceParametresBase* persistance) { FPersistance = persistance; }

  virtual void Initialiser() = 0;  // the default values
  // One received change. What the set does not know, or cannot take, changes nothing; an absent parameter throws
  // EExceptionLectureFichier, one of another class EInvalidCast.
  virtual void TraiterCommandeModification(Integer methode, const TDictionnaireParametres& parametres) = 0;
  // The section of the set in the settings block, its name first. A section that cannot be read throws
  // EExceptionLectureFichier and leaves the set as it was.
  virtual void Lire(FluxParametres& flux) = 0;
  virtual void Ecrire(FluxParametres& flux) const = 0;
  // Calling the answer brings back today's values.
  virtual std::function<void()> Image() = 0;

  // Another one after each change: tells whether what was drawn from the values still holds. Initialiser goes with the
  // emptying of the tables, which have their own.
  std::uint64_t Revision() const { return FRevision; }

  // The set as an SQL table: its name and columns, false when it has none; then the values of a record, from 1.
  bool GetInfosStructure(TStructureTable& infos) const;
  void GetValeursStructure(TStructureTable& infos, Cardinal enregistrement) const;
  virtual Cardinal NombreEnregistrements() const { return 1; }

 protected:
  // Lists the columns with the values of that record, and answers the name of the table.
  virtual std::string_view Colonnes(ColonnesSQL&, Cardinal /*enregistrement*/) const { return {}; }

  void CheckInitTransaction() {
    if (FPersistance) FPersistance->CheckInitTransaction(*this);
  }
  bool GestionLocale() const { return !FPersistance || FPersistance->GestionLocale(); }

  std::string FNom;
  NumeroVersion FDepuis;
  std::uint64_t FRevision = 0;
  IPersistanceParametresBase* FPersistance = nullptr;
  TPublisherBaseXi* FPublisher = nullptr;
};
