#pragma once

#include <QStackedWidget>

#include "application/systeme/controleur_activite.h"
#include "fenetres/connexion/identification.h"
#include "fenetres/principale/groupe_de_travail.h"

// The inside of the main window: the tabs, or in their place the panel of patience, the identification or the lock. It
// follows the states of the connection, and decides what comes after a failure.
class TEcranClientNouveau : public QStackedWidget, public IPiloteFenetres {
 public:
  explicit TEcranClientNouveau(Poste& poste);

  TGroupeDeTravailCX* const Travail = new TGroupeDeTravailCX("TRAVAIL");
  TControleurActiviteUtilisateur Activite;  // locks it

  bool GetVerrouillageActif() const { return FVerrouille; }
  void SetVerrouillageActif(bool actif);  // the site goes on
  bool Deverrouiller();                   // asks who it is; true when it is no longer locked
  void SortirDesFichesEtDesSaisies();
  void Deconnecter();  // asks first when that stops the site

  void ReglerFenetre(const ReglageFenetre& reglage) override;
  void ActualiserSelonEtat(IMachineEtatClient& machine) override;
  void AfficherProfils() override;
  void ReglerIdentificationControleur(bool active) override;
  void FermerIdentificationControleur() override;
  bool MettreAJourMenu() override { return true; }  // the menus follow Poste::SurChangement
  IOngletsClient* Onglets() override { return Travail; }

 private:
  void CreerOnglets();
  void CreerPanneaux();
  QWidget* Panneau(const char* image, QLabel* titre, QWidget* detail, QWidget* commande);
  void Actualiser();
  void SurEchec(const std::string& message);
  void Reprendre(IMachineEtatClient& machine);
  void ValiderIdentification();
  void IdentifierAuControleur();
  void OublierLesSaisies();

  Poste& FPoste;
  ChampsIdentification* const FIdentification = new ChampsIdentification;
  QLabel* const FEtape = Note();
  QWidget *Patience = nullptr, *FPanneauIdentification = nullptr, *FPanneauVerrou = nullptr;
  ReglageFenetre FReglage;
  bool FVerrouille = false;
  TNotifyEvent FTexteEnSaisie;               // given back to him once it is no longer locked
  bool FRelie = false;                       // what is open may be about a link, and goes with it
  bool FIdentificationProposee = false;      // at this controller: who has declined is not asked again
  TEcranLicenceServeur* FLicence = nullptr;  // while it is shown
  std::optional<TPiloteSansFenetre> FReprises;
  std::vector<AbonnementEvenement> FAbonnements;
};

// What the program is doing, in a few words.
std::string TexteDeLEtat(const Poste& poste);
// Every other window of the program, as by Escape. True when there was one.
bool FermerFenetresProfilSurEcranClient(const QWidget& fenetre);
