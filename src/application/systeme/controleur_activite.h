#pragma once

#include <chrono>

#include "plateforme/boucle.h"
#include "plateforme/types.h"

// Notices that nobody has touched the program's windows for a while. The windows tell it what the user does.
class TControleurActiviteUtilisateur {
 public:
  static constexpr std::chrono::seconds DelaiParDefaut{180};

  TControleurActiviteUtilisateur(Boucle& boucle, Tache surInactivite, std::chrono::milliseconds delai = DelaiParDefaut);

  // A delay of 0 stops it. After the notice it is stopped until the next start.
  void Demarrer();
  void Arreter() { FMinuterie.Annuler(); }
  bool EstActif() const { return static_cast<bool>(FMinuterie); }

  void SetDelaiInactivite(std::chrono::milliseconds delai) { FDelai = delai; }  // from the next start on
  std::chrono::milliseconds GetDelaiInactivite() const { return FDelai; }
  void InitialiserDelaiParDefaut() { FDelai = DelaiParDefaut; }
  TDateTime GetEcheance() const { return FEcheance; }  // when inactivity will be declared

  void SignalerAction();  // a key, a button of the mouse, its wheel
  // Windows receive moves of a mouse that lies still, and of one that passes over them on its way to other programs.
  void SignalerSouris(int x, int y, bool applicationActive);

 private:
  void Relancer();

  Boucle& FBoucle;
  Tache FSurInactivite;
  std::chrono::milliseconds FDelai;
  std::chrono::milliseconds FDelaiEnCours{0};  // of the countdown
  Boucle::Abonnement FMinuterie;
  TDateTime FEcheance;
  std::pair<int, int> FSouris;
};
