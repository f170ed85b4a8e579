/*
 * Builds evaluations of courses from a base, a set of weeks and a set of constraints. Each path
 * first makes or receives a master context, adjusts it (initialisers, weights or a user grid), and
 * then hands it over to a TEvaluation, which works on the context as it stands at that moment. The
 * adjustments therefore have to come before the evaluation is created. The static helpers start
 * from the base and choose their constraints themselves or fall back on the complete set.
 */
#include "placement/evaluation/evaluateur.h"

void TEvaluateurCours::AppliquerInitialiseurs(TContexteMaster& master) const {
  for (const auto& initialiser : Initialiseurs) initialiser(master);
}

// The context comes by value, so the initialisers change this copy and not the caller's.
TEvaluation TEvaluateurCours::CreerEvaluation(CoursEvalue cours, TContexteMaster master, Cardinal duree) const {
  AppliquerInitialiseurs(master);
  return {std::move(cours), std::move(master), Contraintes, duree};
}

void TEvaluateurCours::EvaluerMulti(const TCardinalDynArray& cours, TContexteMaster master,
                                    const std::function<void(TEvaluation&)>& lire) const {
  // Run once for the whole list: each evaluation below receives its own copy of the prepared
  // context.
  AppliquerInitialiseurs(master);
  for (const Cardinal numero : cours) {
    TEvaluation evaluation(CoursDeLaBase(master.Base(), numero), master, Contraintes);
    // The evaluation ends with this turn of the loop, so the callback must not keep a reference to
    // it.
    lire(evaluation);
  }
}

TEvaluation TEvaluateurCours::CreerEvaluationMaster(const TBaseXiCX& base, CoursEvalue cours, TypeDomaine domaine,
                                                    const std::optional<TypePonderationsCalculateur>& ponderations) {
  TContexteMaster master(base, domaine);
  if (ponderations) master.ActiverValeursPlaces(*ponderations);
  return CreateComplet().CreerEvaluation(std::move(cours), std::move(master));
}

TEvaluation TEvaluateurCours::CreerEvaluationSimple(const TBaseXiCX& base, CoursEvalue cours, TypeDomaine domaine,
                                                    const TypeGrille& grille, const TypeContraintes& contraintes) {
  TContexteMaster master(base, domaine);
  master.SetGrilleUser(grille);
  return {std::move(cours), std::move(master), contraintes.EstVide() ? CreateComplet().Contraintes : contraintes};
}

TEvaluation TEvaluateurCours::CreerEvaluationPlaceUnique(const TBaseXiCX& base, CoursEvalue cours, TypeDomaine domaine,
                                                         Cardinal place, const TypeContraintes& contraintes) {
  // This context serves to convert the place into a coordinate; the evaluation gets another one,
  // with a grid whose two corners are that same start.
  const TypeCoordGrille coord = TContexteMaster(base, domaine).PlaceEnCoord(place);
  return CreerEvaluationSimple(base, std::move(cours), domaine, {coord, coord}, contraintes);
}

TypeNumerosEtDomaines TEvaluateurCours::GetGenantsDirects(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine,
                                                          Cardinal place) {
  // The superposition constraint must be in the set, because the evaluation's GetGenantsDirects
  // answers with nothing without it.
  const TEvaluation evaluation =
      CreerEvaluationPlaceUnique(base, CoursDeLaBase(base, cours), domaine, place, CreateSuperposition().Contraintes);
  return evaluation.GetGenantsDirects(evaluation.Contexte().Master.PlaceEnCoord(place));
}
