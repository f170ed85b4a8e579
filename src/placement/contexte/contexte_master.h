#pragma once

#include <functional>
#include <map>

#include "placement/contexte/grille.h"
#include "placement/contexte/ponderations.h"
#include "types/semaines/association_domaine.h"

class TBaseXiCX;

// Whether the connected user may not touch a course; asked only about those whose Protection is set. Without one, no
// course is protected.
using CoursEstProtege = std::function<bool(Cardinal cours)>;

struct PlacementsDuCours {
  TypeNumerosEtDomaines Places;
  TypeDomaine NonPlace;
};

// What an evaluation is asked, whatever the course: the weeks, the starts, and what to assume of the other courses.
class TContexteMaster {
 public:
  TContexteMaster(const TBaseXiCX& base, TypeDomaine domaine, CoursEstProtege estProtege = {});

  const TBaseXiCX& Base() const { return *FBase; }
  TypeDomaine DomaineEvaluation() const { return FDomaineEvaluation; }
  bool EstProtege(Cardinal cours) const { return FEstProtege && FEstProtege(cours); }

  const TypeGrille& GrilleMaster() const { return FGrilleMaster; }  // the whole week
  Integer NbHoraires() const { return FGrilleMaster.Fin.Horaire + 1; }
  Cardinal NbPlaces() const { return static_cast<Cardinal>(FGrilleMaster.NbJours() * NbHoraires()); }
  // No cell for a place beyond the week, and NbPlaces() for no cell.
  TypeCoordGrille PlaceEnCoord(Cardinal place) const {
    const auto rang = static_cast<Integer>(place);
    return place < NbPlaces() ? TypeCoordGrille{rang / NbHoraires(), rang % NbHoraires()} : TypeCoordGrille();
  }
  Cardinal CoordEnPlace(TypeCoordGrille coord) const {
    return GrilleContient(FGrilleMaster, coord) ? coord.Jour * NbHoraires() + coord.Horaire : NbPlaces();
  }

  // The starts to evaluate, at first all.
  void SetGrilleUser(const TypeGrille& grille) { FGrilleUser = grille & FGrilleMaster; }
  void SetGrillePlaceUnique(Cardinal place) { SetGrilleUser({PlaceEnCoord(place), PlaceEnCoord(place)}); }
  // Those of them from which the course ends within its day; none for no duration.
  TypeGrille GrilleDesDebuts(Cardinal duree) const;

  void ActiverValeursPlaces(const TypePonderationsCalculateur& ponderations);
  bool EvaluerValeursPlaces() const { return FEvaluerValeursPlaces; }
  const TypePonderationsCalculateur& Ponderations() const { return FPonderations; }

  // In the eyes of the evaluation only: the base stays as it is.
  void Deposer(const TCardinalDynArray& cours, TypeDomaine domaine);
  void Placer(Cardinal cours, Cardinal place, TypeDomaine domaine);
  bool EstDeplace(Cardinal cours) const { return FPlacementsTmp.contains(cours); }
  // Where a course stands in those weeks. What Placer added comes first, with all its weeks.
  PlacementsDuCours GetPlacements(Cardinal cours, TypeDomaine domaine) const;

 private:
  struct PlacementsTemporaires {
    TAssociationCardinalDomaine Places;
    TypeDomaine Depose;
  };

  const TBaseXiCX* FBase;
  TypeDomaine FDomaineEvaluation;
  CoursEstProtege FEstProtege;
  TypeGrille FGrilleMaster, FGrilleUser;
  bool FEvaluerValeursPlaces = false;
  TypePonderationsCalculateur FPonderations;
  std::map<Cardinal, PlacementsTemporaires> FPlacementsTmp;
};
