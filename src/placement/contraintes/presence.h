#pragma once

#include "placement/contexte/contexte_eval.h"

// The days of the year on which a teacher comes, when their number is limited. Whether the course may take a week
// depends on the other weeks that it takes.
class PresenceAnnuelle {
 public:
  // One for each such teacher of the course.
  static std::vector<PresenceAnnuelle> DuCours(const TContexteEval& contexte);

  const TRessourceEvaluee& Professeur() const { return *FProfesseur; }
  // The weeks in which that day of the grid would be one too many, even alone.
  TypeDomaine DomaineEnTrop(Integer jour) const {
    return Atteint() ? FProfesseur->DomaineRessource - FJours[jour] : TypeDomaine();
  }
  // `avecResidu`: the sessions of the course in the other evaluated weeks stay where they are.
  bool DomaineAcceptable(Integer jour, bool avecResidu, TypeDomaine domaine) const;

  // Once a start could take no week beside the sessions that stay, those weeks show as too many at every start.
  void NoterRefusCauseResidu(TypeDomaine semaines) { FDiagSpecial = semaines; }
  TypeDomaine DiagSpecial(Integer jour, TypeDomaine diagnostiquees) const;

 private:
  using SemainesParJour = std::array<TypeDomaine, 7>;

  PresenceAnnuelle(const TContexteEval& contexte, const TRessourceEvaluee& professeur);
  static Integer NombreDeJours(const SemainesParJour& jours);
  bool Atteint() const { return NombreDeJours(FJours) >= FProfesseur->Contenu->JoursParAnMaximum; }

  const TRessourceEvaluee* FProfesseur;
  SemainesParJour FJours, FSeancesSoiMeme;
  TypeDomaine FDiagSpecial;
};
