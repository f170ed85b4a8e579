#include "application/systeme/controleur_activite.h"

#include "types/temps/dates.h"

TControleurActiviteUtilisateur::TControleurActiviteUtilisateur(Boucle& boucle, Tache surInactivite,
                                                               std::chrono::milliseconds delai)
    : FBoucle(boucle),
      FSurInactivite(std::move(surInactivite)),
      FDelai(delai.count() == 0 ? DelaiParDefaut : delai),
      FEcheance(Maintenant()) {}

void TControleurActiviteUtilisateur::Demarrer() {
  if (FDelai.count() == 0) return Arreter();
  if (EstActif() && FDelai == FDelaiEnCours) return;
  FDelaiEnCours = FDelai;
  Relancer();
}

void TControleurActiviteUtilisateur::Relancer() {
  FEcheance = Maintenant() + std::chrono::duration<double, std::ratio<86400>>(FDelaiEnCours).count();
  FMinuterie = FBoucle.Minuterie(FDelaiEnCours, false, [this] {
    FSurInactivite();
    Arreter();
  });
}

void TControleurActiviteUtilisateur::SignalerAction() {
  if (EstActif()) Relancer();
}

void TControleurActiviteUtilisateur::SignalerSouris(int x, int y, bool applicationActive) {
  if (!EstActif() || !applicationActive || FSouris == std::pair(x, y)) return;
  FSouris = {x, y};
  Relancer();
}
