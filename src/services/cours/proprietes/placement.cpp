// Courses enter the grid, leave it, are locked in it or kept out of it.

#include "domaine/parametres/temps.h"
#include "regles/numeros.h"
#include "services/cours/proprietes/proprietes.h"

namespace {

void VerifierPlaceDansLaGrille(const TBaseXiCX& base, Cardinal cours, const DemandeDePose& pose) {
  const TypeParametresTemps& temps = *base.ParametresTemps;
  // NONPLACE is the first value beyond the grid, so the place must lie below it.
  VerifierContexte(pose.Place < temps.NONPLACE);
  for (const Cardinal numero : FilsOuCoursSeul(base, cours)) {
    const TypeCours& article = base.Cours.Get(numero);
    // A son with no potential week among the chosen ones will not be placed there, so his length
    // does not matter.
    if (numero != cours && (article.DomainePotentiel & pose.DomaineChoisi).EstVide()) continue;
    // The course must end within its day: with 10 places a day, place 27 leaves 3, enough for a
    // duration of 3 but not 4.
    VerifierContexte(article.Duree <= temps.PlacesParJour - pose.Place % temps.PlacesParJour);
  }
}

struct ControleDePlace {
  bool ForcerSurBleu;  // the symptoms that are tolerated do not count
  bool SurJourFerie;
};

// Answers the weeks in which the place is refused, for a duration that may differ from that of the
// course. Tolerated symptoms are either left out, by asking the diagnostics, or included, by
// asking the values of the places.
TypeDomaine SemainesRefusees(const TServiceCX& c, Cardinal cours, Cardinal duree, const DemandeDePose& pose,
                             const ControleDePlace& controle) {
  OptionsEvaluation options{.PlacementSurJourFerie = controle.SurJourFerie,
                            .ImposesVerrouilles = pose.EtatsVerrouilles.Contient(TypeEtatCours::Impose),
                            .Duree = duree,
                            .EstProtege = ProtegesPourUtilisateurConnecte(c)};
  if (controle.ForcerSurBleu) {
    TDiagnostics diagnostics(c.Base);
    // The evaluation writes through this pointer, so the diagnostics must live until the answer
    // has been read from them.
    options.Diagnostics = &diagnostics;
    EvaluerCours(c.Base, cours, TypeDomaine::Complet(), options);
    // Without the tolerated symptoms, blocking diagnostics and public holidays are what remains to
    // refuse a week.
    return diagnostics.DomaineBloquantCours(pose.Place, DDomainePotentiel) |
           diagnostics.DomaineFerieCours(pose.Place, DDomainePotentiel);
  }
  TValPlaces valeurs(c.Base);
  options.ValPlaces = &valeurs;
  EvaluerCours(c.Base, cours, TypeDomaine::Complet(), options);
  return valeurs.DomaineImpossible(pose.Place);
}

// In its weeks each son lasts as long as itself, not as its father.
void VerifierPlaceLibre(const TServiceCX& c, Cardinal cours, const DemandeDePose& pose,
                        const ControleDePlace& controle) {
  // Grouped so that there is one evaluation per duration: sons of 2, 2 and 3 places need two, the
  // first for the joined weeks of both short ones.
  std::map<Cardinal, TypeDomaine> semainesParDuree;
  for (const Cardinal numero : FilsOuCoursSeul(c.Base, cours)) {
    const TypeCours& article = c.Base.Cours.Get(numero);
    // A course without sons counts in all weeks; the chosen weeks alone then decide.
    semainesParDuree[article.Duree] |= numero == cours ? TypeDomaine::Complet() : article.DomainePotentiel;
  }
  for (const auto& [duree, semaines] : semainesParDuree) {
    const TypeDomaine choisies = pose.DomaineChoisi & semaines;
    // The test for emptiness comes first and spares the evaluation for sons outside the chosen
    // weeks.
    if (!choisies.EstVide() && !(SemainesRefusees(c, cours, duree, pose, controle) & choisies).EstVide()) {
      Refuser<TResultatBaseAnnulationTraitementAvecErreur>();
    }
  }
}

// Answers the part that left the grid: 0 when there was nothing to do, nothing when it has no session in these weeks.
std::optional<Cardinal> DepositionnerCours(TServiceCX& c, Cardinal numero, TypeDomaine domaine,
                                           const TypeEnsembleEtatCours& verrouilles) {
  using enum TypeEtatCours;
  const TypeCours& cours = c.Base.Cours.Get(numero);
  // An imposed course stays in place when Impose is among the respected states; otherwise it can
  // be taken out like a placed one.
  if (cours.Etat == APoser || cours.Etat == NonPlacable || (cours.Etat == Impose && verrouilles.Contient(Impose))) {
    return 0;
  }
  // A course in failure is exempt from this test, so it returns to APoser even with no session in
  // these weeks.
  if (cours.Etat != EnEchec && (cours.DomaineCours & domaine).EstVide()) return {};
  // Done while the course still has its place and weeks, which PoserCours is about to change.
  MarquerDomaineModifieDesRessourcesDuCoursNumero(c, numero);
  const TypeResultatPose pose = PoserCours(
      c, numero,
      {.Etat = APoser, .DomaineChoisi = domaine, .EtatsVerrouilles = verrouilles, .DomaineTraitement = domaine});
  // If just some weeks left the grid, the fraction bears the number; otherwise the course itself
  // does.
  return pose.NumCoursDansFraction != 0 ? pose.NumCoursDansFraction : pose.NumCours;
}

// Sons that differ in more than their placement are taken out one by one, not through their father.
Cardinal DepositionnerElement(TServiceCX& c, Cardinal cours, TypeDomaine domaine,
                              const TypeEnsembleEtatCours& verrouilles) {
  if (!c.Base.Cours.EstPere(cours)) {
    const std::optional<Cardinal> sorti = DepositionnerCours(c, cours, domaine, verrouilles);
    // A course given by itself fails when it has no session in the weeks; for the sons of a
    // father, below, the same answer is ignored.
    if (!sorti) Refuser<TResultatBaseModificationHorsDomaine>();
    return *sorti;
  }
  for (const Cardinal fils : FilsOuCoursSeul(c.Base, cours)) {
    VerifierContexte(c.Base.Cours.EstFils(fils));
    if (c.Base.Cours.Get(fils).Compactabilite.Contient(TypeGenreCompactabilite::NonCompactable)) continue;
    DepositionnerCours(c, fils, domaine, verrouilles);
  }
  // The sons' numbers are not reported here; the closing step of DepositionnerTableau works on
  // their family.
  return 0;
}

// Of a father, every son must be in one of the states that are left.
void ChangerEtatDuCours(TServiceCX& c, Cardinal cours, const TypeEnsembleEtatCours& depuis, TypeEtatCours vers) {
  // Stands before the first change, so closed weeks are refused while the states are untouched.
  ExigerSemainesOuvertes(c, cours);
  for (const Cardinal numero : FilsOuCoursSeul(c.Base, cours)) {
    if (!depuis.Contient(c.Base.Cours.Get(numero).Etat)) Refuser<TResultatBaseModificationElementImpossible>();
    AffecterAuCours(c, numero, &TypeCours::Etat, vers);
  }
}

auto ChangementDePlacabilite(TServiceCX& c, TypeOperationUtilisateur operation, TypeEnsembleEtatCours depuis,
                             TypeEtatCours vers) {
  // Copies the operation and the states, which are parameters gone by the time the stored function
  // is called; the context stays a reference.
  return [=, &c](const TCardinalDynArray& cours, TCardinalDynArray& destinations, TypeOptionOperationTableau option) {
    return TableauVersCours(c, operation, cours, destinations, option, [&](Cardinal numero) {
      ChangerEtatDuCours(c, numero, depuis, vers);
      // Compacts at once, and the number answered goes to the destinations, as the course may have
      // merged into another.
      return CompacterCours(c, numero);
    });
  };
}

// Unlike the change of placeability, compaction waits until the whole table is treated: a merge
// during the loop could take away a number still to come.
auto ChangementDeVerrou(TServiceCX& c, TypeOperationUtilisateur operation, TypeEtatCours depuis, TypeEtatCours vers) {
  return [=, &c](const TCardinalDynArray& cours, TypeOptionOperationTableau option) {
    const auto garde = OperationSurCours(c, operation);
    TCardinalDynArray changes;
    const auto element = [&](Cardinal numero) {
      ChangerEtatDuCours(c, numero, {depuis}, vers);
      // Reached only after a successful change, so refused courses are not passed to the
      // compaction.
      changes.push_back(numero);
    };
    return PlacerPuisClore(
        c, [&] { return c.Tableau(c.Base.Cours, cours, option, element); },
        [&] { TraitementCompacterCoursTableau(c, changes); });
  };
}

}  // namespace

void DefinirPlacementDesCours(IServiceCours& s, TServiceCX& c) {
  using enum TypeEtatCours;

  s.ModifierPlaceSurDomaine = [&c](Cardinal cours, Cardinal& destination, Cardinal place, TypeEtatCours etat,
                                   TypeDomaine domaine, bool forcerSurBleu, bool forcerSurRouge, bool surJourFerie,
                                   const TypeEnsembleEtatCours& verrouilles, TypeDomaine domaineTraitement) {
    const auto garde = OperationSurCours(c, TO_CoursPlacement);
    // Set before the checks, so the caller holds a usable number even if one of them throws.
    destination = cours;
    ExigerCoursNonProtege(c, cours);
    // The same function also takes a course out of the grid; the checks of the place are then
    // skipped.
    const bool placer = kEtatsPlaces.Contient(etat);
    // Moving an imposed course leaves it imposed, even if the caller asks for another placed
    // state.
    const DemandeDePose pose{.Etat = placer && c.Base.Cours.Get(cours).Etat == Impose ? Impose : etat,
                             .Place = place,
                             .DomaineChoisi = domaine,
                             .EtatsVerrouilles = verrouilles,
                             .DomaineTraitement = domaineTraitement,
                             .DeposerGenants = forcerSurRouge};
    // Required even when the placement is forced: forcing can remove other courses, not lengthen
    // the day.
    if (placer) VerifierPlaceDansLaGrille(c.Base, cours, pose);
    // Skipped for a forced placement, because DeposerGenants lets PoserCours deal with the courses
    // in the way.
    if (placer && !forcerSurRouge) VerifierPlaceLibre(c, cours, pose, {forcerSurBleu, surJourFerie});
    c.ModePlacementManuel = true;
    MarquerDomaineModifieDesCours(c, FilsOuCoursSeul(c.Base, cours));  // what may leave the grid
    const TypeResultatPose resultat = PoserCours(c, cours, pose);
    destination = resultat.NumCoursPose;
    // Marked a second time, now for the new place. The sons are looked up again because the
    // destination may be another course than the one given.
    MarquerDomaineModifieDesCours(c, FilsOuCoursSeul(c.Base, destination));
  };

  s.DepositionnerTableau = [&c](const TCardinalDynArray& cours, const TypeEnsembleEtatCours& verrouilles,
                                TypeDomaine domaine, TCardinalDynArray& destinations,
                                TypeOptionOperationTableau option) {
    const auto garde = OperationSurCours(c, TO_CoursDepositionnement);
    TCardinalDynArray traites, sortis;
    const auto element = [&](Cardinal numero) {
      // Both lists grow only when the course succeeded: `traites` leads to the families to
      // compact, `sortis` to the numbers to report.
      sortis.push_back(DepositionnerElement(c, numero, domaine, verrouilles));
      traites.push_back(numero);
    };
    return PlacerPuisClore(
        c, [&] { return c.Tableau(c.Base.Cours, cours, option, element); },
        [&] {
          const TCardinalDynArray familles = RemplacerFilsParPeres(c.Base, traites, true);
          // Compaction may replace the numbers in `sortis`, so the destinations come from its
          // answer; several may have become one, hence no duplicates.
          destinations = TriesSansDoublon(TraitementCompacterCoursTableau(c, familles, sortis));
        });
  };

  // A placed course is refused here: it must leave the grid before it can be made non-placeable.
  s.RendreNonPlacableTableau = ChangementDePlacabilite(c, TO_CoursRenduNonPlacable, {EnEchec, APoser}, NonPlacable);
  // The return leads to APoser, so a course that was in failure before does not become so again.
  s.RendrePlacableTableau = ChangementDePlacabilite(c, TO_CoursRenduPlacable, {NonPlacable}, APoser);
  s.VerrouillerTableau = ChangementDeVerrou(c, TO_CoursVerrouillage, Pose, Impose);
  // The exact reverse of locking: each direction accepts one starting state, so locking what is
  // already locked is refused.
  s.DeverrouillerTableau = ChangementDeVerrou(c, TO_CoursDeverrouillage, Impose, Pose);
}
