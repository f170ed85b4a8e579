/*
 * Cuts each day of a teacher's grid into morning, noon and afternoon, and keeps for each the weeks
 * in which it is closed throughout, closed in part, or taken by work. The constructor does it all:
 * it sets the bounds first, because both calculations cut the day along them, then reads the
 * refused places and the placed courses. Later changes to the base are not seen.
 */
#include "regles/occupation/demi_jours.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/parametres/demi_pension.h"
#include "domaine/parametres/temps.h"
#include "regles/cours/cours.h"
#include "regles/ressources/semaines_par_place.h"

DemiJoursProfesseur::DemiJoursProfesseur(const TBaseXiCX& base, Cardinal professeur)
    : FBase(base),
      FAvecMidi(base.DemiPension->Activation &&
                base.DemiPension->GenresRessources.Contient(TypeGenreRessourceEx::ProfesseurEx)),
      FJours(base.ParametresTemps->JoursOuvres.Count()) {
  const TypeParametresDemiPension& pause = *base.DemiPension;
  const Cardinal milieu = base.DemiPension.CalculerPositionPlaceDemiJournee();
  // Without a noon both middle bounds are the same place: with 10 places and the middle at 5, they
  // are 0, 5, 5, 10.
  Bords = {0, FAvecMidi ? pause.Debut : milieu, FAvecMidi ? pause.Fin : milieu, base.ParametresTemps->PlacesParJour};
  CalculerIndisponibilites(professeur);
  CalculerTravail(professeur);
}

void DemiJoursProfesseur::CalculerIndisponibilites(Cardinal professeur) {
  const std::size_t parJour = FBase.ParametresTemps->PlacesParJour;
  const SemainesParPlace fermees = SemainesRefusees(FBase, professeur);
  for (std::size_t jour = 0; jour < FJours.size(); ++jour) {
    for (std::size_t demiJour = DJ_Matin; demiJour <= DJ_ApresMidi; ++demiJour) {
      TypeDomaine toujours = TypeDomaine::Complet(), parfois;
      for (std::size_t place = Bords[demiJour]; place < Bords[demiJour + 1]; ++place) {
        toujours &= fermees.En(jour * parJour + place);
        parfois |= fermees.En(jour * parJour + place);
      }
      // An empty half-day leaves `toujours` at all the weeks, and the intersection brings it back
      // to none. With two places closed in weeks 1, 2 and in 2, 3, week 2 is closed throughout, 1
      // and 3 in part.
      FJours[jour][demiJour].Indisponibilite = toujours & parfois;
      FJours[jour][demiJour].PartiellementIndisponible = parfois - toujours;
    }
  }
}

void DemiJoursProfesseur::CalculerTravail(Cardinal professeur) {
  for (const Cardinal numero : FBase.RelationCours.ListeRelationsDeRessource(professeur)) {
    const TypeRelationCours& relation = FBase.RelationCours.Get(numero);
    const TypeCours& cours = FBase.Cours.Get(relation.NumeroCours);
    if (cours.EstPere() || !cours.EstPlace() || cours.Place >= FBase.ParametresTemps->PlacesParSemaine) continue;
    if (TRequetesCours::GetNumeroDemandeDeReservation(FBase, relation.NumeroCours) != 0) continue;
    AjouterTravail(cours, cours.DomaineCours & relation.DomaineRelation);
  }
}

// A course is work in the half-day in which it begins. It may run over into the first places of the next one, which
// stays free: two at noon, one in the afternoon, but never all of it.
void DemiJoursProfesseur::AjouterTravail(const TypeCours& cours, TypeDomaine semaines) {
  constexpr std::array<Cardinal, 3> kDebordementAdmis = {0, 2, 1};
  const Cardinal parJour = FBase.ParametresTemps->PlacesParJour;
  const Cardinal debut = cours.Place % parJour, fin = debut + cours.Duree;
  for (std::size_t demiJour = DJ_Matin; demiJour <= DJ_ApresMidi; ++demiJour) {
    const Cardinal premiere = Bords[demiJour], suivante = Bords[demiJour + 1];
    if (premiere >= suivante) continue;
    const bool commence = premiere <= debut && debut < suivante;
    // The cap makes a course that fills a short half-day count as work there. With noon on places
    // 4 and 5, one place is admitted: a course from place 3 leaves noon free with length 2, but
    // not with length 3. The subtraction cannot go below zero, since empty half-days were skipped.
    const Cardinal admis = std::min(kDebordementAdmis[demiJour], suivante - premiere - 1);
    const bool deborde = debut < premiere && fin > premiere + admis;
    if (commence || deborde) FJours.at(cours.Place / parJour)[demiJour].Travail |= semaines;
  }
}
