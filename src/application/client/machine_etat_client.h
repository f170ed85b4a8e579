#pragma once

#include "application/client/etat_client.h"
#include "application/client/pilote.h"
#include "application/journaux/traces.h"

// Leads the program from "not connected" to "published", one state at each call of FaireSelonEtat.
class TImplMachineEtatServeurHttp : public IMachineEtatClient {
 public:
  TImplMachineEtatServeurHttp(Boucle& boucle, TTraceSimple& trace) : FBoucle(boucle), FTraceChangementsDEtat(trace) {}

  // Begins to connect. Requests made before are kept.
  void Demarrer(IPiloteLiaison& liaison, IPiloteFenetres& fenetres, bool loginAutomatique);
  void Arreter() { FLiaison = nullptr; }

  TypeEtatClient GetEtatCourant() const override { return FEtatCourant; }
  void DemanderPassageEtat(TypeEtatClient etat) override;
  void Interrompre(TypeEtatClient etat) override;
  void ForcerChangementEtatClient() override;

  // Enters the next state asked for and does what belongs to it. False: call again at once. Before Demarrer it does
  // nothing.
  bool FaireSelonEtat();

  // The next login is sent without asking the user: after a first login, and always without windows.
  bool LoginAutomatique = false;

 private:
  void Ajouter(TypeEtatClient etat);
  void Prevoir();
  bool PasserEtatSuivant();
  void TracerEtatsEnAttente();
  void Agir();
  void ChoisirConnexion();
  void ChoisirProfil();
  void DemanderLogin();
  void DemanderInfosProfilsServeurs();
  void AjusterOnglets();

  Boucle& FBoucle;
  std::shared_ptr<bool> FPassagePrevu;  // lives until the loop comes for the next state
  IPiloteLiaison* FLiaison = nullptr;
  IPiloteFenetres* FFenetres = nullptr;
  TTraceSimple& FTraceChangementsDEtat;
  TypeEtatClient FEtatCourant = TypeEtatClient::EHC_SuspendreRechercheControleur;
  TypeSuiteEtatsClient FEtatsEnAttente;  // oldest first
  bool FAttend = false;                  // an order to the controller waits for its answer
};
