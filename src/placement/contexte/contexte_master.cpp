/*
 * Describes what an evaluation assumes: its weeks, its allowed starts, and a layer of trial moves
 * kept over a base that stays unchanged. Deposer and Placer write that layer course by course, and
 * GetPlacements merges it with the place held in the base. To move a course, call Deposer first:
 * it clears its weeks from every trial place, so a later call would erase the new one.
 */
#include "placement/contexte/contexte_master.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/parametres/temps.h"

TContexteMaster::TContexteMaster(const TBaseXiCX& base, TypeDomaine domaine, CoursEstProtege estProtege)
    : FBase(&base),
      FDomaineEvaluation(domaine),
      FEstProtege(std::move(estProtege)),
      FGrilleMaster(GrilleTaille(static_cast<Integer>(base.ParametresTemps->JoursOuvres.Count()),
                                 static_cast<Integer>(base.ParametresTemps->PlacesParJour))),
      FGrilleUser(FGrilleMaster) {}

TypeGrille TContexteMaster::GrilleDesDebuts(Cardinal duree) const {
  if (duree == 0 || duree > static_cast<Cardinal>(NbHoraires())) return {};
  // With 10 places a day and a duration of 3, starts run from 0 to 7.
  const TypeGrille debuts =
      FGrilleUser & GrilleTaille(FGrilleMaster.NbJours(), NbHoraires() - static_cast<Integer>(duree) + 1);
  // An empty intersection may end well before it begins. The default grid gives the iota ranges of
  // TContexteEval equal bounds, where reversed ones would be invalid.
  return GrilleEstVide(debuts) ? TypeGrille() : debuts;
}

void TContexteMaster::ActiverValeursPlaces(const TypePonderationsCalculateur& ponderations) {
  FPonderations = ponderations;
  FEvaluerValeursPlaces = true;
}

void TContexteMaster::Deposer(const TCardinalDynArray& cours, TypeDomaine domaine) {
  if (domaine.EstVide()) return;
  for (const Cardinal numero : cours) {
    PlacementsTemporaires& placements = FPlacementsTmp[numero];
    placements.Places.EnleverDomainePartout(domaine);
    placements.Depose |= domaine;
  }
}

void TContexteMaster::Placer(Cardinal cours, Cardinal place, TypeDomaine domaine) {
  PlacementsTemporaires& placements = FPlacementsTmp[cours];
  placements.Places.AjouterDomaine(place, domaine);
  placements.Depose -= domaine;
}

PlacementsDuCours TContexteMaster::GetPlacements(Cardinal numero, TypeDomaine domaine) const {
  PlacementsDuCours placements;
  if (const auto temporaires = FPlacementsTmp.find(numero); temporaires != FPlacementsTmp.end()) {
    placements = {temporaires->second.Places.GetListe(), temporaires->second.Depose & domaine};
  }
  const TypeCours& cours = FBase->Cours.Get(numero);
  if (!cours.EstPlace()) return {std::move(placements.Places), cours.DomainePotentiel & domaine};

  // The base place keeps what no trial claims: placed in weeks 1 to 10, removed from 3 and 4, put
  // elsewhere in 3, the course stays there in 1, 2 and 5 to 10.
  TypeDomaine enPlace = (cours.DomaineCours & domaine) - placements.NonPlace;
  for (const TypeNumeroEtDomaine& place : placements.Places) enPlace -= place.Domaine;
  if (!enPlace.EstVide()) placements.Places.push_back({cours.Place, enPlace});
  return placements;
}
