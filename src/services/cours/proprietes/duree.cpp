/*
 * Changes how long courses last in chosen weeks, and works out how long they could become.
 * ModifierDureeElement has a request verified, then changes the sons of a father directly or the
 * part of a course that lies in the weeks, and compacts the result. DureeMaximaleCours takes the
 * tightest limit among the placed courses, each measured by MargeDuCours; the verification hands
 * it over as a function, so the costly evaluation runs just when its answer is needed.
 */
#include "domaine/parametres/temps.h"
#include "regles/occupation/affectation.h"
#include "services/cours/proprietes/proprietes.h"

namespace {

// By how many places a placed course can grow: as far as it could be moved that way within its day.
Cardinal MargeDuCours(const TBaseXiCX& base, Cardinal numero, bool parLeHaut, bool respecterIndisponibilites,
                      TypeDomaine domaine) {
  const TypeCours& cours = base.Cours.Get(numero);
  const TypeDomaine semaines = cours.DomaineCours & domaine;
  const Cardinal parJour = base.ParametresTemps->PlacesParJour, avant = cours.Place % parJour;
  // With 10 places a day, place 23 and duration 4, there are 3 places before it and 10 - 7 = 3
  // after it. The minimum keeps the subtraction from passing below zero when the course overruns
  // the day.
  const Cardinal limite = parLeHaut ? avant : parJour - std::min(parJour, avant + cours.Duree);
  if (semaines.EstVide() || limite == 0) return 0;

  // The obstacles that still count when unavailabilities may be ignored: those of places already
  // occupied.
  constexpr TypeDiagnostics kOccupations = {DOccupe, DOccupeVerrouille, DOccupeVerrouilleSouple, DOccupeProtege};
  TDiagnostics diagnostics(base);
  // One evaluation fills the diagnostics for the grid; the loop below just reads them.
  EvaluerCours(base, numero, semaines, {.Diagnostics = &diagnostics});
  const auto libre = [&](Cardinal place) {
    const TypeDiagnostics& obstacles = respecterIndisponibilites ? kSymptomesProblemes : kOccupations;
    return diagnostics.DomaineParDiagnosticsCumulSurDomainePlace(place, obstacles, semaines).EstVide();
  };
  // Moves the start one place at a time and stops at the first obstacle, so a free place beyond it
  // does not count. `limite` keeps the start from leaving the day.
  Cardinal marge = 0;
  while (marge < limite && libre(parLeHaut ? cours.Place - marge - 1 : cours.Place + marge + 1)) ++marge;
  return marge;
}

struct NouvelleDuree {
  Cardinal Duree;
  bool ParLeHaut;  // the end stays where it is
  bool AutoriseSurIndisp;
  TypeDomaine Domaine;
};

void VerifierModificationDureeCours(const TServiceCX& c, Cardinal cours, const NouvelleDuree& demande) {
  const TypeCours& article = c.Base.Cours.Get(cours);
  const TypeDomaine semaines = article.EstPere() ? article.DomaineCours : article.DomaineEffectif();
  // Passed uncalled to the control. If the course and its sons already last long enough, the
  // requested duration itself is a sufficient maximum.
  const auto dureeMaximale = [&] {
    const auto assezLong = [&](Cardinal n) { return c.Base.Cours.Get(n).Duree >= demande.Duree; };
    if (std::ranges::all_of(FilsOuCoursSeul(c.Base, cours), assezLong)) return demande.Duree;  // nothing to evaluate
    return DureeMaximaleCours(c.Base, cours, demande.ParLeHaut, !demande.AutoriseSurIndisp, demande.Domaine);
  };
  // Relies on the order of ControleDuree: what lies beyond APartager is refused, while APartager
  // passes because ModifierDureeElement takes out the part itself.
  if ((semaines & demande.Domaine).EstVide() ||
      ControlerModificationDureeCours(c.Base, c.Utilisateur, cours, demande.Duree, demande.Domaine, dureeMaximale) >
          ControleDuree::APartager) {
    Refuser<TResultatBaseModificationHorsDomaine>();
  }
}

void ModifierDureeCours(TServiceCX& c, Cardinal numero, const NouvelleDuree& demande) {
  c.Base.Cours.Modifier(numero, [&](TypeCours& cours) {
    // Uses the old duration, so it must precede the next assignment. Place 23 with duration 4 ends
    // before 27; for duration 6 it becomes 23 + 4 - 6 = 21, with the same end.
    if (demande.ParLeHaut && cours.EstPlace()) cours.Place = cours.Place + cours.Duree - demande.Duree;
    cours.Duree = demande.Duree;
  });
  MarquerDomaineModifieDesRessourcesDuCoursNumero(c, numero);
  FaireSuivreLaDemande(c, numero);
}

// A father changes in all his weeks or not at all.
Cardinal ModifierDureeElement(TServiceCX& c, Cardinal cours, const NouvelleDuree& demande) {
  VerifierModificationDureeCours(c, cours, demande);
  // Same duration, nothing to do: returning here avoids a needless split.
  if (!c.Base.Cours.EstPere(cours) && c.Base.Cours.Get(cours).Duree == demande.Duree) return cours;
  // When all weeks of the father are covered, his sons change where they are, without a split.
  if (c.Base.Cours.EstPere(cours) && demande.Domaine.Contient(c.Base.Cours.Get(cours).DomaineCours)) {
    for (const Cardinal fils : FilsOuCoursSeul(c.Base, cours)) ModifierDureeCours(c, fils, demande);
  } else {
    // The course may be split here, so from now on the number is that of the part in the weeks.
    cours = PartDansLeDomaine(c, cours, demande.Domaine);
    ModifierDureeCours(c, cours, demande);
  }
  return CompacterCours(c, cours);
}

}  // namespace

Cardinal DureeMaximaleCours(const TBaseXiCX& base, Cardinal cours, bool parLeHaut, bool respecterIndisponibilites,
                            TypeDomaine domaine) {
  Cardinal maximale = base.ParametresTemps->PlacesParJour;
  for (const Cardinal numero : FilsOuCoursSeul(base, cours)) {
    // What is not placed has no neighbour to limit it; if nothing is placed the answer is a full
    // day.
    if (!base.Cours.EstPlace(numero)) continue;
    const Cardinal marge = MargeDuCours(base, numero, parLeHaut, respecterIndisponibilites, domaine);
    // Sons of 4 with a margin of 3 and of 2 with a margin of 1 allow 7 and 3, so the family can
    // last 3.
    maximale = std::min(maximale, base.Cours.Get(numero).Duree + marge);
  }
  return maximale;
}

void DefinirDureeDesCours(IServiceCours& s, TServiceCX& c) {
  s.ModifierDureeTableau = [&c](const TCardinalDynArray& cours, Cardinal duree, bool parLeHaut, bool surIndisp,
                                TypeDomaine domaine, TCardinalDynArray& destinations,
                                TypeOptionOperationTableau option) {
    return TableauVersCours(c, TO_CoursDuree, cours, destinations, option, [&](Cardinal numero) {
      return ModifierDureeElement(c, numero, {duree, parLeHaut, surIndisp, domaine});
    });
  };
}
