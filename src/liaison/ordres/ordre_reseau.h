#pragma once

#include <optional>

#include "fondation/serialisation/octets_partages.h"
#include "fondation/serialisation/proprietes_publiees.h"
#include "liaison/ordres/contexte_ordre.h"

class TInterlocuteur;
class TNetBase;

// How an order runs: sent and waited for, sent and answered later, or here.
enum TComportementCS : std::uint8_t { TComportementSynchrone, TComportementAsynchrone, TComportementLocal };

// An object that one program sends and another executes. To add one: derive from TRequeteReseau or TCommandeReseau,
// declare its fields as TProprietePubliee (or override the four functions that write and read it, the base's first),
// write Traiter, say in EstPermis whom the main server obeys, and name the class in DeclarerClassesLiaison.
//
//   TOrdreSalle ordre;
//   ordre.NumeroSalle = 12;
//   if (const IResultat erreur = ordre.Executer(interlocuteur)) ...   // else its answer's fields are filled
class TOrdreReseau : public TSerializable {
 public:
  TProprietePubliee<IResultat> ResultatTraiter{*this, "ResultatTraiter"};

  // What fails, here or over there, is a result; only a local treatment throws. Without a behaviour: the
  // interlocutor's.
  IResultat Executer(TInterlocuteur& interlocuteur, Integer autorisations = 0,
                     std::optional<TComportementCS> comportement = {});
  IResultat TraiterLocalement(const ContexteOrdre& contexte);
  bool ReponseAttendue() const { return FReponseAttendue; }  // by this sending

  // Whether the main server executes it for this client. Asked once the request has been read.
  virtual bool EstPermis(const Appelant&) const { return false; }
  // Such an order waits while the updates of the timetable are locked, and goes only to clients that have asked for it.
  virtual bool EstOrdreModificationBase() const { return false; }
  // On a new object, made from the answer to an asynchronous sending.
  virtual IResultat TraiterReponseAsynchrone(const ContexteOrdre&) { return nullptr; }

  virtual void SerialiserRequete(IFormatter& formatter) const;
  virtual void DeserialiserRequete(Lecteur& lecteur);
  virtual void SerialiserReponse(IFormatter& formatter) const;
  virtual void DeserialiserReponse(Lecteur& lecteur);
  // The end of the request, behind what SerialiserRequete writes. Sending moves it: it may hold documents.
  OctetsPartages Suite;
  // As an object among others, an order is its request.
  void SerialiserTout(IFormatter& formatter, FormatSerialisation) const final {
    SerialiserRequete(formatter);
    formatter.WriteOctets(Suite.Reunir());
  }
  void DeserialiserTout(Lecteur& lecteur, FormatSerialisation) final { DeserialiserRequete(lecteur); }

 protected:
  explicit TOrdreReseau(bool avecReponse) : FAvecReponse(avecReponse) {}

  // The work, on the executing side. What it throws goes back to a sender that waits.
  virtual IResultat Traiter(const ContexteOrdre& contexte) = 0;
  virtual void FaireAvantTraitementLocal() {}
  virtual void FaireApresTraitementLocal() {}
  virtual bool EstParametreDeRequete(std::size_t numero) const { return numero != 0; }
  virtual bool EstParametreDeReponse(std::size_t numero) const { return numero == 0; }
  virtual TComportementCS ComportementParDefaut(const TInterlocuteur& interlocuteur) const;

 private:
  const bool FAvecReponse;
  bool FReponseAttendue = false;
};

// Is answered, however it is sent.
class TRequeteReseau : public TOrdreReseau {
 protected:
  TRequeteReseau() : TOrdreReseau(true) {}
  // The base that it works on: while that one is in a trial, the request runs here.
  virtual const TNetBase* GetNetBase() const { return nullptr; }
  TComportementCS ComportementParDefaut(const TInterlocuteur& interlocuteur) const override;
};

// Is answered only when the sender waits, unless it says otherwise.
class TCommandeReseau : public TOrdreReseau {
 protected:
  explicit TCommandeReseau(bool avecReponse = false) : TOrdreReseau(avecReponse) {}
};
using TNotificationReseau = TCommandeReseau;
using TCommandeReseauBaseUtilisateurs = TCommandeReseau;  // sent to GetInterlocuteurServeurActif

// Stands for the answer of an order that threw.
class TOrdreDeclencherException : public TCommandeReseau {
 public:
  TOrdreDeclencherException() = default;
  explicit TOrdreDeclencherException(const std::exception& exception);  // lent
  std::string_view NomClasse() const override { return "TOrdreDeclencherException"; }

  TProprietePubliee<IResultat> ErreurPourException{*this, "ErreurPourException"};  // "Class : message"
  TProprietePubliee<std::shared_ptr<EExceptionSerialisable>> ExceptionSerialisable{*this, "ExceptionSerialisable"};

  IResultat ResultatPourException() const;  // never null
  IResultat TraiterReponseAsynchrone(const ContexteOrdre& contexte) override { return Traiter(contexte); }

 protected:
  IResultat Traiter(const ContexteOrdre&) override { DeclencherException(ResultatPourException()); }
  bool EstParametreDeReponse(std::size_t) const override { return true; }
};
