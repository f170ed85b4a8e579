/*
 * Keeps the settings of the lunch break consistent with the time grid. CorrigerDemiPension is the
 * shared core: Initialiser and InitialiserAvecCorrection call it, and Section runs it on whatever
 * was read. It needs ParametresTemps to be set up already, and the place of the afternoon also
 * depends on the hour labels.
 */
#include "domaine/parametres/demi_pension.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/parametres/libelle_heure.h"
#include "domaine/parametres/temps.h"

namespace {

void CorrigerDemiPension(TypeParametresDemiPension& v, const TypeParametresTemps& grille, bool uniquementSiIncoherent) {
  const Cardinal places = grille.PlacesParJour, heure = grille.PlacesParHeure, milieu = places / 2;
  // Zeros count as unset, so the tests below then compute all three values. With 20 places, 2 an
  // hour, Debut becomes 8, Fin 12 and Duree 2.
  if (!uniquementSiIncoherent) {
    using enum TypeGenreRessourceEx;
    v.Activation = false;
    v.GenresRessources = {ProfesseurEx, GroupeEx, ClasseEx, PartieEx, EleveEx};
    v.Debut = v.Fin = v.Duree = 0;
  }
  // Debut is compared alone first because Debut + 2 would wrap around for a huge value. The
  // subtraction is guarded for the same reason, as places are unsigned.
  if (v.Debut == 0 || v.Debut > places || v.Debut + 2 > places) v.Debut = milieu > heure ? milieu - heure : milieu;
  if (v.Debut >= v.Fin || v.Fin >= places) {
    v.Fin = milieu + heure;
    // A late start needs an end of its own: from 14, in that same grid, 12 is too early and Fin
    // becomes 16.
    if (v.Debut >= v.Fin) v.Fin = v.Debut + heure;
    // On a short day one place is left: 4 places, 4 an hour, give Debut 2 and Fin 3. Duree is then
    // 1, which the max below keeps from being 0.
    if (v.Fin >= places) v.Fin = v.Debut + 1;
  }
  const Cardinal plage = v.Fin - v.Debut;
  if (v.Duree == 0 || v.Duree > plage) v.Duree = plage >= heure ? heure : std::max(1u, plage / 2);
  if (v.PlaceDemiJournee > places) v.PlaceDemiJournee = milieu;
}

// Bases before 8.0.2 know the kinds of the resource table alone.
TypeGenresRessourcesEx LireAnciensGenres(FluxParametres& flux) {
  Cardinal bits = 0;
  flux(bits);
  using enum TypeGenreRessourceEx;
  auto genres = ListeGenreRessourceEnGenresRessourcesEx(TypeListeGenreRessource(bits));
  if (genres.Contient(ClasseEx)) genres |= {GroupeEx, EleveEx};
  return genres;
}

}  // namespace

void TParametresDemiPension::Initialiser() {
  FValeurs = {};
  CorrigerDemiPension(FValeurs, *FBase.ParametresTemps, false);
  // Replaces the value from the correction, and reads the labels, which must therefore be filled
  // before this set.
  FValeurs.PlaceDemiJournee = CalculerPositionPlaceDemiJournee();
}

void TParametresDemiPension::InitialiserAvecCorrection(bool uniquementSiIncoherent) {
  Modifier([&](auto& v) { CorrigerDemiPension(v, *FBase.ParametresTemps, uniquementSiIncoherent); });
}

Cardinal TParametresDemiPension::CalculerPositionPlaceDemiJournee() const {
  const Cardinal places = FBase.ParametresTemps->PlacesParJour;
  for (Cardinal place = 0; place < places; ++place) {
    if (FBase.LibelleHeure->Heure(H_Debut, place).StrHeure.starts_with("12")) return place;
  }
  return places / 2;
}

void TParametresDemiPension::Reglages(FluxReglages& flux, TypeParametresDemiPension& v) const {
  flux(0, v.Activation);
  flux(1, v.Debut);
  flux(2, v.Fin);
  flux(3, v.Duree);
  flux.Comme<Cardinal>(4, "", v.GenresRessources);
  flux(5, v.RegroupementAutourDP);
  flux(6, v.EspacementMinimumClasse);
  flux(7, v.EspacementMinimumProfesseur);
  flux(8, v.PlaceDemiJournee);
  for (Cardinal pause = 0; pause < v.Pauses.size(); ++pause) {
    const TypeIndicesReglage indices = {{"APause", pause + 1}};
    flux(9, "AActive", v.Pauses[pause].Active, indices);
    flux(10, "APlace", v.Pauses[pause].Place, indices);
  }
}

void TParametresDemiPension::Section(FluxParametres& flux, TypeParametresDemiPension& v) const {
  flux(v.Activation, v.Debut, v.Fin, v.Duree);
  if (flux.Avant({8, 0, 2})) {
    v.GenresRessources = LireAnciensGenres(flux);
  } else {
    flux.Comme<Cardinal>(v.GenresRessources);
  }
  // The teachers' spacing comes before that of the classes here, the reverse of Reglages. Both
  // have the same type, so a swap would go unnoticed.
  flux(v.RegroupementAutourDP, v.EspacementMinimumProfesseur, v.EspacementMinimumClasse, v.PlaceDemiJournee);
  for (TypeParametresDemiPension::TypePause& pause : v.Pauses) flux(pause.Active, pause.Place);
  if (!flux.EnLecture()) return;
  // Rescaling comes before the correction, which measures against the new grid: place 8 at 2 an
  // hour becomes 16 at 4 an hour.
  if (FBase.ConversionGrille) {
    v.ConvertirGrilleHoraire(FBase.ParametresTemps->PlacesParHeure, FBase.ConversionGrille->Ancienne().PlacesParHeure);
  }
  CorrigerDemiPension(v, *FBase.ParametresTemps, true);
}
