#pragma once

#include "placement/evaluation/evaluation.h"

// Makes evaluations with some of the constraints.
struct TEvaluateurCours {
  TypeContraintes Contraintes;
  std::vector<std::function<void(TContexteMaster&)>> Initialiseurs;  // prepare the master context

  static TEvaluateurCours CreateComplet(const TypeContraintes& exclues = {}) {
    return {TypeContraintes(~Cardinal{0}) - exclues};
  }
  static TEvaluateurCours CreateUrgence() {
    using enum TypeContrainte;
    return CreateComplet({ValeurPlace, SuperposerTD, MaxPresenceAnnuelle, DJT});
  }
  static TEvaluateurCours CreateSuperposition() {
    return {{TypeContrainte::Superposition, TypeContrainte::PicOccupation}};
  }

  TEvaluation CreerEvaluation(CoursEvalue cours, TContexteMaster master, Cardinal duree = 0) const;
  // One after the other, under the same assumptions.
  void EvaluerMulti(const TCardinalDynArray& cours, TContexteMaster master,
                    const std::function<void(TEvaluation&)>& lire) const;

  // All starts and all constraints; with weights, the values of the places too.
  static TEvaluation CreerEvaluationMaster(const TBaseXiCX& base, CoursEvalue cours, TypeDomaine domaine,
                                           const std::optional<TypePonderationsCalculateur>& ponderations = {});
  // No constraint named: all of them.
  static TEvaluation CreerEvaluationSimple(const TBaseXiCX& base, CoursEvalue cours, TypeDomaine domaine,
                                           const TypeGrille& grille, const TypeContraintes& contraintes = {});
  static TEvaluation CreerEvaluationPlaceUnique(const TBaseXiCX& base, CoursEvalue cours, TypeDomaine domaine,
                                                Cardinal place, const TypeContraintes& contraintes = {});
  // The courses that hold a resource of this one at that place, by number, each with its weeks. None where the course
  // does not fit in the day.
  static TypeNumerosEtDomaines GetGenantsDirects(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine,
                                                 Cardinal place);

 private:
  void AppliquerInitialiseurs(TContexteMaster& master) const;
};
