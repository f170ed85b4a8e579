#pragma once

#include "application/etatclient.h"
#include "application/pilote.h"
#include "application/traces.h"

// Leads the program from "not connected" to "published", one state at each call of FaireSelonEtat.
class TImplMachineEtatServeurHttp : public IMachineEtatClient {
 public:
  TImplMachineEtatServeurHttp(IPiloteClient& pilote, TTraceSimple& trace);

  TypeEtatClient GetEtatCourant() const override { return FEtatCourant; }
  void DemanderPassageEtat(TypeEtatClient etat) override;
  void ForcerChangementEtatClient() override;

  // Enters the next state asked for and does what belongs to it. False: call again at once.
  bool FaireSelonEtat();

  // The next login is sent without asking the user: after a first login, and always without windows.
  bool LoginAutomatique = false;

 private:
  bool PasserEtatSuivant();
  void TracerEtatsEnAttente();
  void Agir();
  void ChoisirConnexion();
  void ChoisirProfil();
  void DemanderLogin();
  void DemanderInfosProfilsServeurs();
  void AjusterOnglets();

  IPiloteClient& FPilote;
  TTraceSimple& FTraceChangementsDEtat;
  TypeEtatClient FEtatCourant = TypeEtatClient::EHC_SuspendreRechercheControleur;
  TypeSuiteEtatsClient FEtatsEnAttente;  // oldest first
  bool FAttend = false;                  // an order to the controller waits for its answer
};
