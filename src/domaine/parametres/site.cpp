/*
 * Sets up and stores when people may change site: three pauses and a daily limit for teachers and
 * for pupils. Initialiser takes the length of the day from ParametresTemps, which must be ready
 * first.
 */
#include "domaine/parametres/site.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/parametres/temps.h"

void TParametresSite::Initialiser() {
  const Cardinal placesParJour = FBase.ParametresTemps->PlacesParJour;
  // A day of 20 places gives 1, 10 and 19. The minimum distances keep the three in rising order on
  // a short day: 4 places give 1, 3 and 5.
  const Cardinal matin = 1, midi = std::max(matin + 2, placesParJour / 2);
  FValeurs = {};
  FValeurs.Pauses = {{{false, matin}, {false, midi}, {false, std::max(midi + 3, placesParJour) - 1}}};
}

void TParametresSite::Reglages(FluxReglages& flux, TypeParametresSite& v) const {
  flux(0, v.Activation);
  for (Cardinal pause = 0; pause < v.Pauses.size(); ++pause) {
    const TypeIndicesReglage indices = {{"PAU", pause + 1}};
    flux(1, "ACT", v.Pauses[pause].Activation, indices);
    flux(2, "POS", v.Pauses[pause].Position, indices);
  }
  // Both limits share number 3 and are told apart by GRES alone.
  flux.Comme<Cardinal>(3, "MAX", v.MaxChangementProf, {{"GRES", 0}});
  flux.Comme<Cardinal>(3, "MAX", v.MaxChangementEleves, {{"GRES", 1}});
}

void TParametresSite::Section(FluxParametres& flux, TypeParametresSite& v) const {
  flux(v.Activation);
  for (TypeParametresSite::TypePause& pause : v.Pauses) {
    // Before 7.0.0 every value took 4 bytes.
    flux.Avant({7, 0, 0}) ? flux.Comme<Cardinal>(pause.Activation) : flux(pause.Activation);
    flux(pause.Position);
  }
  flux(v.MaxChangementProf, v.MaxChangementEleves);
}
