#pragma once

#include <memory>

#include "liaison/ordres/ordre_reseau.h"

// Where an order runs. What an interlocutor cannot do is an error result.
class TInterlocuteur {
 public:
  TInterlocuteur(const Hote& programme, TComportementCS comportementParDefaut)
      : Programme(programme), ComportementParDefaut(comportementParDefaut) {}
  virtual ~TInterlocuteur() = default;

  virtual IResultat TraiterSynchrone(TOrdreReseau& ordre, Integer autorisations) = 0;
  virtual IResultat TraiterAsynchrone(TOrdreReseau& ordre, Integer autorisations) = 0;

  const Hote& Programme;  // for the orders that run here
  const TComportementCS ComportementParDefaut;
  TContexteSerialisation* ContexteSerialisation = nullptr;  // of the orders that it carries; lent
};

class TInterlocuteurLocal : public TInterlocuteur {
 public:
  explicit TInterlocuteurLocal(const Hote& programme) : TInterlocuteur(programme, TComportementLocal) {}
  IResultat TraiterSynchrone(TOrdreReseau& ordre, Integer autorisations) override;
  IResultat TraiterAsynchrone(TOrdreReseau& ordre, Integer autorisations) override;
};

// An order on its way out.
struct EnvoiOrdre {
  TypeInfosEchange Echange;
  TOrdreReseau& Ordre;
  Integer Autorisations;
  TContexteSerialisation* Contexte;
};

// An end of a link, as interlocutors see it.
class ICommuniquantReseau {
 public:
  virtual ~ICommuniquantReseau() = default;
  virtual IResultat EnvoyerOrdreReseauSynchrone(const EnvoiOrdre& envoi) = 0;
  virtual IResultat EnvoyerOrdreReseauAsynchrone(const EnvoiOrdre& envoi) = 0;
  virtual bool ActifTcp() const = 0;
  virtual bool ModeExclusif() const = 0;  // this program works alone on the base
};

// Those at the other end of a link whom `Echange` names.
class TInterlocuteurReseau : public TInterlocuteur {
 public:
  TInterlocuteurReseau(const Hote& programme, TComportementCS comportementParDefaut, ICommuniquantReseau& communiquant,
                       TypeInfosEchange echange)
      : TInterlocuteur(programme, comportementParDefaut), FEchange(echange), FCommuniquantReseau(communiquant) {}

  IResultat TraiterSynchrone(TOrdreReseau& ordre, Integer autorisations) override;
  IResultat TraiterAsynchrone(TOrdreReseau& ordre, Integer autorisations) override;
  bool Actif() const { return FCommuniquantReseau.ActifTcp(); }
  bool ModeExclusif() const { return FCommuniquantReseau.ModeExclusif(); }

 protected:
  TypeInfosEchange FEchange;

 private:
  ICommuniquantReseau& FCommuniquantReseau;
};

// The main server, for one of its clients.
class TInterlocuteurServeur : public TInterlocuteurReseau {
 public:
  TInterlocuteurServeur(const Hote& programme, ICommuniquantReseau& communiquant)
      : TInterlocuteurReseau(programme, TComportementSynchrone, communiquant, {0, GE_Unique}) {}
  void SetIdentConnexion(Integer ident) { FEchange.IdentConnexion = ident; }
};

// The interlocutors of one program, and what it lends to the orders.
class TGestionnaireInterlocuteurs {
 public:
  Hote Programme;

  TInterlocuteurLocal& GetInterlocuteurLocal() { return FLocal; }
  TInterlocuteurServeur* GetInterlocuteurServeur() { return FServeur; }                     // null without one
  void DefinirInterlocuteurServeur(TInterlocuteurServeur* serveur) { FServeur = serveur; }  // lent
  // The main server when there is one, else this program; by default this program in its exclusive mode too.
  TInterlocuteur& GetInterlocuteurServeurActif();
  TInterlocuteur& GetInterlocuteurParDefaut();

 private:
  TInterlocuteurLocal FLocal{Programme};
  TInterlocuteurServeur* FServeur = nullptr;
};
