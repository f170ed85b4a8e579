/*
 * Answers a request about one course by preparing the outputs, fixing the weeks to evaluate and
 * building an evaluation on them. Without a search, the outputs are filled straight from that
 * evaluation. With one, the number of sessions is settled first, then the best start is sought,
 * and the outputs are filled last so that they include what the search found. The base is read
 * throughout and not changed; the copied course is removed from the master context alone.
 */
#include "placement/evaluer_cours.h"

#include "domaine/base_xi.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/parametres/temps.h"
#include "placement/evaluation/evaluateur.h"

namespace {

// Used in two ways: a course that fails this test is not reported as having a different place, and
// as a son it counts as one that stays.
bool EstEvaluable(const TypeCours& cours) {
  return !cours.Compactabilite.Contient(TypeGenreCompactabilite::NonEvaluable);
}

// The course that this one copies is not in its way.
TEvaluation CreerEvaluationCopieDeposee(const TBaseXiCX& base, CoursEvalue cours, TypeDomaine domaine,
                                        const OptionsEvaluation& options) {
  TContexteMaster master(base, domaine, options.EstProtege);
  master.ActiverValeursPlaces(options.Ponderations);
  // Must come before the evaluation is created, since the context is moved into it.
  if (base.Cours.Existe(cours.Contenu.NumeroCoursCopie)) master.Deposer({cours.Contenu.NumeroCoursCopie}, domaine);
  const TypeContraintes exclues =
      options.PlacementSurJourFerie ? TypeContraintes{TypeContrainte::JourFerie} : TypeContraintes();
  return TEvaluateurCours::CreateComplet(exclues).CreerEvaluation(std::move(cours), std::move(master), options.Duree);
}

EnsembleCardinal PlacesPrioritaires(const TBaseXiCX& base, const CoursEvalue& cours, TypeDomaine domaine) {
  // A placed course, or one without sons, favours its own place. An unplaced father has none to
  // favour, so those of its placed sons that meet in these weeks are taken instead.
  if (cours.Contenu.EstPlace() || !cours.Contenu.EstPere()) return {cours.Contenu.Place};
  EnsembleCardinal places;
  for (const Cardinal numero : base.RelationParenteCours.ListeFils(cours.Numero)) {
    const TypeCours& fils = base.Cours.Get(numero);
    if (fils.EstPlace() && !(fils.DomaineCours & domaine).EstVide()) places.Add(fils.Place);
  }
  return places;
}

TypeResultatEvaluation ChercherMeilleurePlace(TEvaluation& evaluation, TypeDomaine domaine,
                                              const OptionsEvaluation& options) {
  const TContexteEval& contexte = evaluation.Contexte();
  const CoursEvalue& cours = contexte.Cours;
  if (!options.DomainePrioritaire.EstVide()) domaine &= options.DomainePrioritaire;
  // This call also takes the weeks of staying sons out of domaine, so it must precede the search
  // that uses them. Imposed sons may move only if AvecDomaineResidu is set and ImposesVerrouilles
  // is not.
  const Integer seances =
      NombreSeancesAPlacer(contexte.Base(), cours, domaine, options.ImposesVerrouilles || !options.AvecDomaineResidu);
  ParCoord<ChoixSemaines> choix(contexte.GrilleEval);
  const MeilleurePlace meilleure = evaluation.MeilleurePlaceCours(
      {domaine, seances, options.AvecDomaineResidu, PlacesPrioritaires(contexte.Base(), cours, domaine), &choix});

  // The search may find symptoms: the tables come after it.
  evaluation.RemplirValPlaces(options.ValPlaces, options.Diagnostics);
  // The body uses ValPlaces without a test, so a null pointer gets a default grid in place of the
  // evaluated one.
  for (const TypeCoordGrille coord : ParcoursGrille(options.ValPlaces ? contexte.GrilleEval : TypeGrille())) {
    const ChoixSemaines ici = choix.Get(coord);
    options.ValPlaces->SetMeilleurDomaine(contexte.Master.CoordEnPlace(coord), seances, ici.Meilleur, ici.Impossible);
  }
  const Cardinal place = contexte.Master.CoordEnPlace(meilleure.Coord);
  // Compared with the course as it was given: the same place with other weeks counts as different
  // too.
  const bool differente = place != cours.Contenu.Place || meilleure.Domaine != cours.Contenu.DomaineCours;
  return {.NumeroCours = cours.Numero,
          .MeilleurePlace = place,
          .MeilleurDomaine = meilleure.Domaine,
          .DomaineComplet = meilleure.Trouvee && static_cast<Integer>(meilleure.Domaine.NombreSemaines()) == seances,
          .PlaceTrouvee = meilleure.Trouvee,
          .PlaceDifferente = differente && EstEvaluable(cours.Contenu)};
}

}  // namespace

TypeResultatEvaluation EvaluerCours(const TBaseXiCX& base, CoursEvalue cours, TypeDomaine domaine,
                                    const OptionsEvaluation& options) {
  // Both outputs are reset before any return, so that a request with no week to evaluate does not
  // leave old results in them.
  if (options.Diagnostics) {
    options.Diagnostics->Initialiser(cours.Contenu.EstPere());
    options.Diagnostics->DomaineCours = cours.Contenu.DomaineCours;
    options.Diagnostics->DomainePotentiel = cours.Contenu.DomainePotentiel;
  }
  if (options.ValPlaces) {
    options.ValPlaces->Init();
    options.ValPlaces->DomaineEvaluation = cours.Contenu.DomainePotentiel;
  }
  // Made here because cours is moved into the evaluation below and must not be read after that.
  const TypeResultatEvaluation aucunePlace{cours.Numero, base.ParametresTemps->NONPLACE};
  const TypeDomaine potentielles = domaine & cours.Contenu.DomainePotentiel;
  // With the residue, more weeks are evaluated than searched. For weeks 1 to 10 and a potential of
  // 3 to 6, the tables cover 1 to 10, while the search gets 3 to 6.
  const TypeDomaine evaluees = options.AvecDomaineResidu ? domaine : potentielles;
  if (evaluees.EstVide()) return aucunePlace;

  TEvaluation evaluation = CreerEvaluationCopieDeposee(base, std::move(cours), evaluees, options);
  if (options.ChercherMeilleurePlace) return ChercherMeilleurePlace(evaluation, potentielles, options);
  evaluation.RemplirValPlaces(options.ValPlaces, options.Diagnostics);
  return aucunePlace;
}

Integer NombreSeancesAPlacer(const TBaseXiCX& base, const CoursEvalue& cours, TypeDomaine& domaine, bool imposesFiges) {
  // Counts the weeks held outside domaine, which need no new week. It captures domaine by
  // reference, so weeks removed for one son already count as outside for the sons that follow.
  const auto ailleurs = [&](const TypeCours& un) { return (un.DomaineCours - domaine).NombreSemaines(); };
  Cardinal restantes = cours.Contenu.NombreSemaines;
  // A single course of 10 sessions that holds 2 weeks outside domaine has 8 left to place;
  // unplaced, it has all 10.
  if (!cours.Contenu.EstPere())
    return static_cast<Integer>(restantes - (cours.Contenu.EstPlace() ? ailleurs(cours.Contenu) : 0));
  for (const Cardinal numero : base.RelationParenteCours.ListeFils(cours.Numero)) {
    const TypeCours& fils = base.Cours.Get(numero);
    const bool fige = !EstEvaluable(fils) || fils.Etat == TypeEtatCours::NonPlacable ||
                      (imposesFiges && fils.Etat == TypeEtatCours::Impose);
    // A staying son takes off all its sessions, another one just those outside the domain. For a
    // father of 10 with a staying son of 3 and a movable one with 2 weeks outside, 5 remain.
    restantes -= fige ? fils.NombreSemaines : ailleurs(fils);
    // The father's other sessions cannot share a week with a staying son, unless that son is
    // superposable.
    if (fige && fils.Fractionnement != TypeGenreFractionnement::Superposable) domaine -= fils.DomaineCours;
  }
  return static_cast<Integer>(restantes);
}
