#pragma once

#include "domaine/parametres/temps.h"
#include "placement/contexte/contexte_eval.h"
#include "placement/resultats/diagnostic_place.h"
#include "placement/resultats/diagnostics.h"
#include "placement/resultats/valeur_place.h"

// One for each place of a day, and one for its end.
template <typename T>
using ParHoraire = std::array<T, TypeParametresTemps::kPlacesParJourMax + 1>;

// A number of places from the settings, or from an article: beyond this one it has the same effect.
inline TypeHoraire EnHoraire(std::int64_t places) {
  return static_cast<TypeHoraire>(std::clamp<std::int64_t>(places, 0, 2 * TypeParametresTemps::kPlacesParJourMax));
}

// Where the constraints write their symptoms. Each runs once, and marks rectangles of starts with the weeks in which a
// symptom holds there. What lies outside the evaluated starts and weeks is dropped.
class Marques {
 public:
  // Into a table for each evaluated resource, and a last one for the course.
  Marques(const TContexteEval& contexte, std::span<TDiagnostic> tables)
      : FContexte(contexte), FGrille(contexte.GrilleEval), FDomaine(contexte.Domaine()), FTables(tables) {}
  // Only what covers one start, with the courses that cause it.
  Marques(const TContexteEval& contexte, TypeCoordGrille coord, TDiagnosticPlace& detail)
      : FContexte(contexte),
        FGrille(contexte.GrilleEval & TypeGrille{coord, coord}),
        FDomaine(contexte.Domaine() & detail.DomaineDiag()),
        FDetail(&detail) {}

  // No resource: the course itself. Answers whether an element was made, to which AjouterGenant then adds.
  bool Ajouter(const TRessourceEvaluee* ressource, TypeSymptome symptome, const TypeGrille& debuts,
               TypeDomaine semaines, const TCousinage* genant = nullptr) {
    const TypeGrille retenus = debuts & FGrille;
    semaines &= FDomaine;
    if (semaines.EstVide() || GrilleEstVide(retenus)) return false;
    if (FDetail) {
      FElement = FDetail->Ajouter({ressource, symptome, semaines});
      if (genant) FDetail->AjouterGenant(FElement, genant->NumeroCousin, semaines, 1);
      return true;
    }
    const std::span<TypeDomaine> ligne = Ligne(ressource, symptome);
    for (Integer jour = retenus.Debut.Jour; jour <= retenus.Fin.Jour; ++jour) {
      const Integer debutDuJour = jour * FContexte.Master.NbHoraires();
      for (TypeHoraire h = retenus.Debut.Horaire; h <= retenus.Fin.Horaire; ++h) ligne[debutDuJour + h] |= semaines;
    }
    return false;
  }
  void AjouterGenant(const TCousinage& genant, Integer contribution) {
    FDetail->AjouterGenant(FElement, genant.NumeroCousin, genant.Domaine, contribution);
  }

 private:
  std::span<TypeDomaine> Ligne(const TRessourceEvaluee* ressource, TypeSymptome symptome) {
    if (FLigne.empty() || ressource != FRessource || symptome != FSymptome) {
      FLigne = (ressource ? FTables[ressource - FContexte.RessourcesEvaluees.data()] : FTables.back()).Ligne(symptome);
      FRessource = ressource;
      FSymptome = symptome;
    }
    return FLigne;
  }

  const TContexteEval& FContexte;
  const TypeGrille FGrille;
  const TypeDomaine FDomaine;
  std::span<TDiagnostic> FTables;
  TDiagnosticPlace* FDetail = nullptr;
  Integer FElement = -1;
  // The row that was written last.
  const TRessourceEvaluee* FRessource = nullptr;
  TypeSymptome FSymptome = DAucune;
  std::span<TypeDomaine> FLigne;
};

// Where the constraints write their values, in the same way.
class Ponderateur {
 public:
  // The weighted sum at every start.
  Ponderateur(const TContexteEval& contexte, TIntegerParSemaineParPlace& estimations)
      : FContexte(contexte), FGrille(contexte.GrilleEval), FEstimations(&estimations) {}
  // Every kind of value at one start.
  Ponderateur(const TContexteEval& contexte, TypeCoordGrille coord, TValeurPlaceCours& detail)
      : FContexte(contexte), FGrille(contexte.GrilleEval & TypeGrille{coord, coord}), FDetail(&detail) {}

  // False when values of that kind would change nothing.
  bool Veut(TypeGenreValPlace genre) const { return FDetail || Coef(genre) > 0; }

  // `valeur(horaire)` at each of these starts of one day.
  template <typename Valeur>
  void Ajouter(TypeGenreValPlace genre, const TypeGrille& debuts, TypeDomaine semaines, Valeur valeur) {
    const TypeGrille retenus = debuts & FGrille;
    semaines &= FContexte.Domaine();
    if (GrilleEstVide(retenus) || !Veut(genre)) return;
    if (FDetail) {
      TypeIntegerParSemaine valeurs;
      valeurs.Remplir(valeur(retenus.Debut.Horaire), semaines);
      return FDetail->AjouterValeurs(valeurs, genre, semaines);
    }
    const Integer coef = Coef(genre), nombre = retenus.NbHoraires();
    for (Integer i = 0; i < nombre; ++i) FPonderees[i] = coef * valeur(retenus.Debut.Horaire + i);
    const Cardinal premiere = FContexte.Master.CoordEnPlace(retenus.Debut);
    for (const Cardinal semaine : semaines) {
      Integer* const estimations = &(*FEstimations)[semaine][premiere];
      for (Integer i = 0; i < nombre; ++i) estimations[i] += FPonderees[i];
    }
  }

 private:
  Integer Coef(TypeGenreValPlace genre) const { return CoefValeurPlace(genre, FContexte.Master.Ponderations()); }

  const TContexteEval& FContexte;
  const TypeGrille FGrille;
  TIntegerParSemaineParPlace* FEstimations = nullptr;
  TValeurPlaceCours* FDetail = nullptr;
  ParHoraire<Integer> FPonderees;
};
