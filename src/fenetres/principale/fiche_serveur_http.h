#pragma once

#include "fenetres/outils/fiche_protocole.h"
#include "fenetres/principale/ecran_client_nouveau.h"

class QMenu;
class QMenuBar;

// The main window: menus, the screen of the client, a status line. Closing it ends the program.
class TFicheServeurHttp : public TQoSkinFormArrondie {
 public:
  explicit TFicheServeurHttp(Poste& poste);

  TEcranClientNouveau* const Ecran;

  void Montrer();  // where it was left
  void PasserDevant();
  void RetenirPosition();
  void Informer(std::string_view texte) { FInformation->setText(EnQt(texte)); }

 protected:
  void keyPressEvent(QKeyEvent* touche) override;

 private:
  struct Commande {
    QAction* Element;
    std::function<bool()> Permise;
  };

  QAction& Ajouter(QMenu& menu, const Texte& titre, TNotifyEvent executer, std::function<bool()> permise = {});
  void CreerMenuFichier();
  void CreerMenuAssistance();
  void CreerMenuDebug(QMenu& menu);
  QLayout* CreerLigneDEtat();
  void MettreAJourMenu();
  void MettreAJourLigneDEtat();

  void CreerRaccourci();
  void InstallerService();
  void DesinstallerService();
  bool QuitterLaSaisie();
  bool PeutFermer();

  Poste& FPoste;
  QMenuBar* const FMenus;
  std::vector<Commande> FCommandes;
  QAction *FVerrouillageAutomatique = nullptr, *FJournalCache = nullptr;
  QLabel *const FEtat = Etiquette(""), *const FInformation = Note(), *const FCompte = Etiquette("");
  std::optional<TFicheProtocole> FProtocole;
  AbonnementEvenement FAbonnement;
};
