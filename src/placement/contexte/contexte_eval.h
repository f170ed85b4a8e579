#pragma once

#include <ranges>

#include "placement/contexte/contexte_master.h"
#include "placement/contexte/cours_evalue.h"
#include "placement/contexte/ressource_evaluee.h"

// What the constraints of an evaluation need beyond the placed cousins. Reading it costs time.
struct BesoinsEvaluation {
  bool HorsDomaine = false;  // for teachers whose days in the year are limited
  bool Sites = false;
  bool NonPlaces = false;
  bool SansLesChevauches = false;  // a cousin that is in the way already does not count towards limits as well
};

// All that the constraints read of one course. It points into the tables: it must end before the base changes.
class TContexteEval {
 public:
  // `duree` 0: that of the course.
  TContexteEval(TContexteMaster master, CoursEvalue cours, Cardinal duree, const BesoinsEvaluation& besoins);
  TContexteEval(TContexteEval&&) = default;

  const TBaseXiCX& Base() const { return Master.Base(); }
  TypeDomaine Domaine() const { return Master.DomaineEvaluation(); }
  TypeCoordGrille CoordDuCours() const {  // none unless it is placed
    return Cours.Contenu.EstPlace() ? Master.PlaceEnCoord(Cours.Contenu.Place) : TypeCoordGrille();
  }
  bool LimiteeDansLAnnee(const TRessourceEvaluee& ressource) const {
    return Besoins.HorsDomaine && ressource.EstProfesseur() && ressource.Contenu->JoursParAnMaximum > 0;
  }

  auto Jours() const { return std::views::iota(GrilleEval.Debut.Jour, GrilleEval.Fin.Jour + 1); }
  auto Horaires() const { return std::views::iota(GrilleEval.Debut.Horaire, GrilleEval.Fin.Horaire + 1); }
  TypeGrille DebutsDuJour(Integer jour) const {
    return GrilleDuJour(jour, GrilleEval.Debut.Horaire, GrilleEval.Fin.Horaire);
  }
  TypeGrille Chevauchement(const TCousinage& cousin) const {
    return GrilleChevauchement(GrilleEval, cousin.Coord, cousin.Duree, Duree);
  }
  // The starts that leave fewer than `marge` places between the course and a cousin after it, or before it.
  TypeGrille DebutsAvant(const TCousinage& cousin, TypeHoraire marge) const {
    return GrilleDuJour(cousin.Coord.Jour, cousin.Coord.Horaire - Duree - marge + 1, cousin.Coord.Horaire - Duree);
  }
  TypeGrille DebutsApres(const TCousinage& cousin, TypeHoraire marge) const {
    return GrilleDuJour(cousin.Coord.Jour, cousin.Fin(), cousin.Fin() + marge - 1);
  }
  // Whether a cousin of the day counts towards the limits when the course begins at that place of the day.
  bool Compte(const TCousinage& cousin, TypeHoraire debut) const {
    return !Besoins.SansLesChevauches || !cousin.Chevauche(debut, Duree);
  }
  // Appends where the course of that visit stands, in the weeks of the visit. What is outside the grid is left out.
  void AjouterPlacements(const Visite& visite, const TypeCours& cours, std::vector<TCousinage>& cousins) const;

  TContexteMaster Master;
  CoursEvalue Cours;
  BesoinsEvaluation Besoins;
  TypeGrille GrilleEval;  // the starts; empty when the course fits nowhere
  TypeHoraire Duree = 0;
  std::vector<TRessourceEvaluee> RessourcesEvaluees;  // in the order of the relations, then the groups of rooms
  TypeNumerosEtDomaines Sites;                        // of the course; none unless people go between sites

 private:
  void InitialiserRessourcesEvaluees();
  void DeclarerCousinages(TRessourceEvaluee& ressource, Visites& visites, std::vector<TCousinage>& places) const;
  void DeclarerSoiMeme(TRessourceEvaluee& ressource, Cardinal apparentee, TypeDomaine semaines) const;
  bool EstUnCousin(Cardinal numero, const TypeCours& cours) const;
  void DeclarerSites();
};
