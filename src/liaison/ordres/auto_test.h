#pragma once

#include "liaison/ordres/ordre_reseau.h"
#include "plateforme/boucle.h"

// Orders that do nothing but come back, late or with an exception: they show that a link keeps its answers in step.

// The course of one test. The program lends it to its orders while the test lasts.
class SuiviTestOrdres {
 public:
  void PreparerTest();
  void TracerEvenement(std::string_view message, int indentation);
  bool TestTermine() const { return EnCours == 0; }

  std::vector<std::string> Traces;
  int EnCours = 0;  // launched, and not back yet

 private:
  int FIndentation = 0;
};

struct ParametresTestOrdre {
  Cardinal Identificateur = 0;
  bool Synchrone = true;
  bool Exception = false;              // of a synchronous order only
  Cardinal TempsExecutionServeur = 0;  // milliseconds
  std::optional<std::chrono::milliseconds> Retard;
};

class TTestEnvoiOrdresReseauAsynchroneEtSynchrone : public TRequeteReseau {
 public:
  TProprietePubliee<Cardinal> Identificateur{*this, "Identificateur"};
  TProprietePubliee<bool> GenererException{*this, "GenererException"};
  TProprietePubliee<Cardinal> TempsExecutionServeur{*this, "TempsExecutionServeur"};

  // A delayed order is sent if it still lives then.
  void Lancer(const ParametresTestOrdre& parametres, TInterlocuteur& interlocuteur, Boucle& boucle);

  bool EstPermis(const Appelant& appelant) const override { return appelant.Logue; }
  IResultat TraiterReponseAsynchrone(const ContexteOrdre& contexte) override;

 protected:
  IResultat Traiter(const ContexteOrdre& contexte) override;
  bool EstParametreDeReponse(std::size_t numero) const override { return numero <= 1; }

 private:
  void Envoyer(TInterlocuteur& interlocuteur, bool synchrone);
  void Conclure(SuiviTestOrdres& suivi, std::string_view issue) const;

  Boucle::Abonnement FTimerRetardement;
};

struct TPremierOrdre : TTestEnvoiOrdresReseauAsynchroneEtSynchrone {
  std::string_view NomClasse() const override { return "TPremierOrdre"; }
};
struct TDeuxiemeOrdre : TTestEnvoiOrdresReseauAsynchroneEtSynchrone {
  std::string_view NomClasse() const override { return "TDeuxiemeOrdre"; }
};
struct TTroisiemeOrdre : TTestEnvoiOrdresReseauAsynchroneEtSynchrone {
  std::string_view NomClasse() const override { return "TTroisiemeOrdre"; }
};
