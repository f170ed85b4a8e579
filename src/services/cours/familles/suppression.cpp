/*
 * Deletes courses, whole or in some weeks, together with what hangs on them.
 * SupprimerTableauDeCours lets Suppression treat the courses one after the other, then in a
 * closing step removes fathers left without sons and compacts the rest. Suppression decides
 * whether a course is refused, destroyed or merely shortened, and goes through the sons of a
 * father. DetruireCours makes no such decision: it takes away the dependent articles and then the
 * course, so the checks belong before the call.
 */
#include "domaine/cours/appel.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/droits/protection_cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/reservations/demande_reservation.h"
#include "regles/droits/protections.h"
#include "regles/numeros.h"
#include "services/articles.h"
#include "services/bilan.h"
#include "services/cours/familles/familles.h"
#include "services/cours/semaines/domaines.h"
#include "services/disponibilites/disponibilites.h"
#include "services/interfaces/cours/appel.h"
#include "services/interfaces/planning/demande_reservation.h"

namespace {

// Runs inside a PlacementEnCours: a father stays a father, even with one son or none.
class Suppression {
 public:
  Suppression(TServiceCX& service, bool forcerLesDroits, const TypeEnsembleEtatCours& etatsVerrouilles)
      : c(service),
        FBase(service.Base),
        FVerrouillees(FBase.ParametresTemps->DomaineVerrouillage),
        FEtatsVerrouilles(etatsVerrouilles),
        FAutorisee(forcerLesDroits || service.ALeDroit(TypeDroit::SuppressionDeCours)) {}

  // A refusal is answered: the caller takes back what was done until then.
  IResultat SupprimerCours(Cardinal numero, TypeDomaine domaine) {
    const TypeCours& cours = FBase.Cours.Get(numero);
    if (!EstPermise(numero)) return Impossible();
    if (cours.EstPere()) return SupprimerPere(numero, domaine);
    // A placed or non-placeable course keeps its locked weeks: they leave the request here. A
    // course that still waits to be placed can lose them.
    if (cours.EstPlace() || cours.Etat == TypeEtatCours::NonPlacable) domaine -= FVerrouillees;
    // The article goes if the request covers all its weeks. A placed course in weeks 1 to 10, with
    // 1 to 3 locked, turns a request for 1 to 10 into 4 to 10; that does not cover 1 to 3, so the
    // course is shortened to them.
    if (!domaine.Contient(cours.CoursMobile ? cours.DomaineEffectif() : cours.DomaineCours)) {
      return Raccourcir(numero, domaine);
    }
    // Read before Effacer, which destroys the link to the father; 0 means that there is none.
    const Cardinal pere = FBase.Cours.EstFils(numero) ? TRequetesCours::NumeroPere(FBase, numero) : 0;
    Effacer(numero);
    if (pere != 0) AccorderLaFamille(c, pere);
    return nullptr;
  }

 private:
  static IResultat Impossible() { return std::make_shared<TResultatBaseSuppressionElementImpossible>(); }

  bool EstPermise(Cardinal cours) const {
    return FAutorisee && !FBase.Cours.EstVerrouille(cours) &&
           !CoursEstProtegePourUtilisateurConnecte(FBase, c.Utilisateur, cours);
  }

  void Effacer(Cardinal cours) {
    // Must come before DetruireCours: the relations that lead to the resources are gone
    // afterwards.
    MarquerDomaineModifieDesRessourcesDuCoursNumero(c, cours);
    DetruireCours(c, cours);
  }

  IResultat SupprimerPere(Cardinal numero, TypeDomaine domaine) {
    const TypeCours& pere = FBase.Cours.Get(numero);
    // A list of its own, which stays complete while the links to the sons are destroyed one by
    // one.
    const TCardinalDynArray tous = FBase.RelationParenteCours.ListeFils(numero);
    domaine -= DomainePlaceDesFilsDeCoursNumero(FBase, numero) & FVerrouillees;
    // Who has exactly these states respected deletes around locked sons, for whom the father stays; for everybody else
    // one of them refuses the whole.
    const bool garderLesImposes =
        FEtatsVerrouilles == TypeEnsembleEtatCours{TypeEtatCours::Impose} &&
        std::ranges::any_of(tous, [&](Cardinal fils) { return FBase.Cours.EstVerrouille(fils); });
    // The father is destroyed only when the request covers all his potential weeks and he has no
    // locked week. Locked weeks where sons are placed have just left the request, so they also
    // lead to shortening if they are among his potential weeks.
    if (garderLesImposes || !domaine.Contient(pere.DomainePotentiel) ||
        !(pere.DomaineCours & FVerrouillees).EstVide()) {
      RaccourcirPere(numero, tous, domaine);
      // Shortening a father counts as a success, even if some of his sons refused.
      return nullptr;
    }
    // All sons are checked before the first one is erased, so a refusal here has destroyed
    // nothing.
    if (!std::ranges::all_of(tous, [&](Cardinal fils) { return EstPermise(fils); })) return Impossible();
    for (const Cardinal fils : tous) Effacer(fils);
    DetruireCours(c, numero);
    return nullptr;
  }

  // A son that is locked, or has nothing in these weeks, stays as it is.
  void RaccourcirPere(Cardinal numero, const TCardinalDynArray& tous, TypeDomaine domaine) {
    for (const Cardinal fils : tous) c.Reussit([&] { return SupprimerCours(fils, domaine); });
    // Read after the sons are treated, since their removal may have changed the weeks of the
    // father.
    const TypeCours& pere = FBase.Cours.Get(numero);
    // With potential weeks 1 to 10, a request for 4 to 8, a session left in week 5 and week 8
    // locked, the father loses 4, 6 and 7.
    const TypeDomaine perdues = (pere.DomainePotentiel & domaine) - pere.DomaineCours - FVerrouillees;
    if (!perdues.EstVide()) ModifierDomainesCours(c, numero, {.ADPAEnlever = perdues});
  }

  IResultat Raccourcir(Cardinal numero, TypeDomaine domaine) {
    const TypeCours& cours = FBase.Cours.Get(numero);
    const bool fils = FBase.Cours.EstFils(numero);  // his potential weeks are those of his father
    TypeModificationDomaines demande{.ADCAEnlever = cours.DomaineCours & domaine, .AOnForce = true};
    if (cours.CoursMobile && !fils) demande.ADPAEnlever = cours.DomainePotentiel & domaine;
    // Sessions of a cumulable course may share a week, so its count is not tied to the weeks that
    // remain.
    if (cours.CoursMobile && !cours.EstPlace() && !FBase.Cours.EstCumulable(numero)) {
      // At most one session per remaining week: 6 sessions in weeks 1 to 10, less weeks 1 to 6,
      // become 4; less weeks 1 to 3, they stay 6, as 7 weeks remain.
      const Cardinal restantes = (cours.DomainePotentiel - domaine).NombreSemaines();
      if (restantes < cours.NombreSemaines) demande.ANouvNbSeances = static_cast<Integer>(restantes);
    }
    // Nothing to take away is a refusal, not a success: thrown for a son, answered for another
    // course.
    if (demande.EstVide()) {
      if (fils) Refuser<TResultatBaseAnnulationTraitementAvecErreur>();
      return Impossible();
    }
    ModifierDomainesCours(c, numero, demande);
    return nullptr;
  }

  TServiceCX& c;
  const TBaseXiCX& FBase;
  // Taken once at construction, so that one run treats its courses by the same locked weeks.
  const TypeDomaine FVerrouillees;
  const TypeEnsembleEtatCours FEtatsVerrouilles;
  const bool FAutorisee;
};

}  // namespace

// The course article goes last, because the steps before it look up its dependents by its number.
void DetruireCours(TServiceCX& c, Cardinal cours) {
  TBaseXiCX& base = c.Base;
  SupprimerCursusDuCours(c, cours);
  DetruireArticles(base.RelationCours, base.RelationCours.NumerosArticlesDeCoursNumero(cours));
  DetruireArticles(base.RelationParenteCours, TRelationParenteCours::Liste(base, cours));
  SupprimerDisponibilitesCours(c, cours);
  if (base.ProtectionCours.FIndexParCours.Compter(cours) > 0) c.Acceder<IServiceCours>().SupprimerProtections(cours);
  ModifierMemoCours(c, cours, "");
  // One call need not remove all links, so the index is asked again until it finds none; the loop
  // ends only because the service updates this index.
  while (base.DemandeReservation.FIndexParCours.Trouver(cours) != 0) {
    c.Acceder<IServiceDemandeReservation>().SupprimerLienDuCours(cours);
  }
  if (const TCardinalDynArray appels = base.Appel.NumerosArticlesDeCoursNumero(cours); !appels.empty()) {
    c.Acceder<IServiceAppel>().SupprimerTableau(appels, kAnnulerSiErreur);
  }
  base.Cours.DetruireCS(cours);
}

IResultat SupprimerTableauDeCours(TServiceCX& c, const TCardinalDynArray& cours, TypeDomaine domaine,
                                  bool forcerLesDroits, const TypeEnsembleEtatCours& etatsVerrouilles,
                                  TypeOptionOperationTableau option) {
  const auto garde = OperationSurCours(c, TO_CoursSuppression);
  const TBaseXiCX& base = c.Base;
  Suppression suppression(c, forcerLesDroits, etatsVerrouilles);
  // The result tells of a son under the number of his father. No course is created meanwhile, so that a number that
  // still has an article is still the same course.
  const TCardinalDynArray peres = RemplacerFilsParPeres(base, cours, false);
  // `peres` and `cours` are read at the same rank, so `peres` must keep one entry per course,
  // duplicates included.
  const auto boucle = [&] {
    Bilan bilan = Bilan::De<TResultatBaseModificationTableauPartielle>(c, base.Cours, option);
    for (std::size_t rang = 0; rang < cours.size(); ++rang) {
      bilan.Tenter(peres[rang], [&] { return suppression.SupprimerCours(cours[rang], domaine); });
    }
    return bilan.Conclure();
  };
  return PlacerPuisClore(c, boucle, [&] {
    // Two deleted sons of one father give his number twice, and simple courses or destroyed
    // fathers may be in the list too; what stays is each living father once.
    const TCardinalDynArray restes =
        TriesSansDoublon(Retenus(peres, [&](Cardinal n) { return base.Cours.EstPere(n); }));
    for (const Cardinal pere : restes) {
      // Emptied fathers are kept until now because later courses of the table may still belong to
      // them.
      if (base.RelationParenteCours.NombreDeFils(pere) == 0) CloreFamille(c, pere, [&] { DetruireCours(c, pere); });
    }
    TraitementCompacterCoursTableau(c, restes);
  });
}
