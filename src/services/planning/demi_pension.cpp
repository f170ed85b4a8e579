/*
 * Edits the half-board settings held in DemiPension. Values counted in places are checked against
 * the length of the day before they are stored. Changes to a pause go through one helper, which
 * checks the number of the pause.
 */
#include "domaine/parametres/demi_pension.h"

#include "services/interfaces/planning/temps.h"
#include "services/planning/journee.h"

namespace {

// A place of the day, or a number of them.
auto ReglageEnPlaces(TBaseXiCX& base, Cardinal TypeParametresDemiPension::*champ) {
  return [&base, regler = Reglage(base.DemiPension, champ)](Cardinal places) {
    // Accepts 0 up to and including PlacesParJour, as it stands at the time of the call.
    VerifierDansLaJournee(base, places);
    regler(places);
  };
}

void ModifierPauseDeLaJournee(TBaseXiCX& base, Cardinal pause, auto changer) {
  // Pauses are numbered from 1, so pause 1 is Pauses[0], and 0 is refused before the subtraction
  // could wrap.
  VerifierContexte(pause >= 1 && pause <= base.DemiPension->Pauses.size());
  base.DemiPension.Modifier([&](TypeParametresDemiPension& v) { changer(v.Pauses[pause - 1]); });
}

}  // namespace

void Definir(IServiceDemiPension& s, TServiceCX& c) {
  using R = TypeParametresDemiPension;
  TBaseXiCX& base = c.Base;

  s.ModifierActivation = Reglage(base.DemiPension, &R::Activation);
  s.ModifierDebut = ReglageEnPlaces(base, &R::Debut);
  s.ModifierFin = ReglageEnPlaces(base, &R::Fin);
  s.ModifierDureeService = ReglageEnPlaces(base, &R::Duree);
  s.ModifierGenresRessources = [&base](const TypeGenresRessourcesEx& genres) {
    base.DemiPension.Modifier([&](R& v) {
      v.GenresRessources = genres;
      // An empty set switches the activation off and any other switches it on, whatever
      // ModifierActivation had set.
      v.Activation = !genres.EstVide();
    });
  };
  s.ModifierRegroupementAutourDP = Reglage(base.DemiPension, &R::RegroupementAutourDP);
  s.ModifierEspacementMinimumClasse = ReglageEnPlaces(base, &R::EspacementMinimumClasse);
  s.ModifierEspacementMinimumProfesseur = ReglageEnPlaces(base, &R::EspacementMinimumProfesseur);
  s.ModifierPlaceDemiJournee = ReglageEnPlaces(base, &R::PlaceDemiJournee);
  s.ModifierPauseActive = [&base](Cardinal pause, bool active) {
    ModifierPauseDeLaJournee(base, pause, [&](R::TypePause& p) { p.Active = active; });
  };
  s.ModifierPausePlace = [&base](Cardinal pause, Cardinal place) {
    // Comes before the cast, which keeps only the low eight bits of a larger number.
    VerifierDansLaJournee(base, place);
    ModifierPauseDeLaJournee(base, pause, [&](R::TypePause& p) { p.Place = static_cast<std::uint8_t>(place); });
  };
}
