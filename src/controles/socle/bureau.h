#pragma once

#include <QApplication>
#include <QSocketNotifier>
#include <QTimer>
#include <exception>
#include <functional>
#include <optional>

#include "plateforme/boucle.h"
#include "plateforme/processus.h"

class TControleurActiviteUtilisateur;

// What must be there before Qt starts its threads.
class PreparatifsDuBureau {
 protected:
  PreparatifsDuBureau();

  Boucle FBouclePropre;
  Signaux FSignaux;
  int FNombreArguments = 1;  // the others are the program's: Qt must not read them
  std::string FProgramme;
  char* FArguments[2];
};

// The desktop: Qt, served in turns by the program's loop. Nobody may start a loop of Qt's own (the `exec` of an
// application, a dialog, a menu or a drag, nor a ready-made box): the site and the signals would be dead behind it.
class Bureau : private PreparatifsDuBureau, public QApplication {
 public:
  Bureau();
  static Bureau& Courant() { return *static_cast<Bureau*>(instance()); }
  static bool AUnEcran();  // false when no display answered: nobody would see a window

  // It has a loop of its own for the questions that come before the application's loop exists, or after.
  void Rejoindre(Boucle& boucle);
  void Quitter() { Rejoindre(FBouclePropre); }  // before the loop that it joined goes
  Boucle& GetBoucle() { return *FBoucle; }

  // Until the window is hidden. False when the program ends instead; it is hidden then too.
  bool AttendreFermeture(QWidget& fenetre);
  bool AfficherModale(QWidget& fenetre);  // shows it first; the other windows take no input meanwhile
  // For a long treatment that does not return to the loop: a modal window, painted before the call returns, and then
  // now and again one turn that does not sleep.
  void AfficherPendantTraitement(QWidget& fenetre);
  void TraiterMessages();

  // Receives what a handler of a window threw; without it, and from a paint, that goes to the journal.
  std::function<void(const std::exception&)> SurErreur;
  int NombreErreurs() const { return FNombreErreurs; }  // of those, since the start
  TControleurActiviteUtilisateur* Activite = nullptr;   // is told what the user does

  bool notify(QObject* destinataire, QEvent* evenement) override;

 private:
  void Tour(int delai, bool retenirSaisie);
  void SignalerActivite(const QEvent& evenement);

  Boucle* FBoucle = nullptr;
  // These two have no handler: they only end Qt's sleep.
  std::optional<QSocketNotifier> FReveil;
  QTimer FEcheance;
  bool FSaisieRetenue = false;
  int FNombreErreurs = 0;
};
