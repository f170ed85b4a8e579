/*
 * Switches courses between fixed weeks and potential weeks shared by a family, and sets whether
 * they may be split. Both service entries go through ModifierProprietesPlacement for each course,
 * which checks the request, then settles splitting and mobility before it compacts the course.
 * RendreMobile pools the resources of the family, and RendreFixe shares out its potential weeks;
 * both work son by son, or on the simple course itself.
 */
#include "domaine/cours/relation_parente_cours.h"
#include "regles/ressources/controles.h"
#include "services/cours/familles/familles.h"
#include "services/cours/familles/relations.h"
#include "services/cours/semaines/semaines.h"
#include "types/semaines/methodes_domaine.h"

namespace {

// A simple course, or a father and his sons.
template <typename Changer>
void ChangerFamille(TServiceCX& c, Cardinal cours, Changer changer) {
  ChangerCours(c, cours, changer);
  for (const Cardinal fils : c.Base.RelationParenteCours.ListeFils(cours)) ChangerCours(c, fils, changer);
}

// Any son may then take any of the weeks, with the resources that these had.
void RendreMobile(TServiceCX& c, Cardinal cours) {
  const TCardinalDynArray tous = FilsOuCoursSeul(c.Base, cours);
  if (!PublicsReunissables(c.Base, tous)) Refuser<TResultatBaseModificationImpossible>();
  // Read once before any write, so that each member gets the same union and not one already
  // altered by the loop.
  const Presences presences = PresencesReunies(c.Base, tous);
  for (const Cardinal numero : tous) EcrirePresences(c, numero, presences);
  ChangerFamille(c, cours, [](TypeCours& membre) {
    membre.CoursMobile = true;
    // A placed member keeps its weeks; the others lose theirs and are left with the potential
    // ones.
    if (!membre.EstPlace()) membre.DomaineCours = {};
  });
}

// Sessions that are not placed take the first weeks that are left.
void RendreFixe(TServiceCX& c, Cardinal cours) {
  TypeDomaine libres = c.Base.Cours.Get(cours).DomainePotentiel - DomainePlaceDesFilsDeCoursNumero(c.Base, cours);
  for (const Cardinal numero : FilsOuCoursSeul(c.Base, cours)) {
    ChangerCours(c, numero, [&](TypeCours& membre) {
      membre.CoursMobile = false;
      if (!membre.EstPlace()) membre.DomaineCours = TMethodesDomaine::PremieresSemaines(libres, membre.NombreSemaines);
      membre.DomainePotentiel = membre.DomaineCours;
      // Taken weeks leave the pool, or two sons would get the same ones. With potential weeks 1-4,
      // week 2 placed and two unplaced sons of one week, the first takes 1 and the next 3.
      libres -= membre.DomaineCours;
    });
    // Comes after the change, as it needs the new DomaineCours; so does the next step, which acts
    // on the weeks outside it.
    AjusterRelationsAuDomaineDuCours(c, numero);
    SupprimerAppels(c, numero, ~c.Base.Cours.Get(numero).DomaineCours);
  }
  // For a father the loop goes through the sons, so its own flag is cleared here; for a simple
  // course this changes nothing more.
  ChangerCours(c, cours, [](TypeCours& pere) { pere.CoursMobile = false; });
}

void ModifierFractionnabilite(TServiceCX& c, Cardinal cours, TypeGenreFractionnement fractionnement) {
  ChangerFamille(c, cours, [&](TypeCours& membre) { membre.Fractionnement = fractionnement; });
}

void ModifierMobilite(TServiceCX& c, Cardinal cours, TypeMobiliteCours mobilite) {
  if (!MobilitesPossiblesCours(c.Base, cours).Contient(mobilite)) Refuser<TResultatBaseModificationImpossible>();
  if (mobilite == TypeMobiliteCours::Determine) return RendreFixe(c, cours);
  // Mobile and cumulable courses share this flag, so going from one to the other does not pool the
  // resources again.
  if (!c.Base.Cours.Get(cours).CoursMobile) RendreMobile(c, cours);
}

void ModifierProprietesPlacement(TServiceCX& c, Cardinal cours, bool fractionnable, TypeMobiliteCours mobilite) {
  using enum TypeGenreFractionnement;
  const TBaseXiCX& base = c.Base;
  ExigerSemainesOuvertes(c, cours);
  if (base.Cours.EstFils(cours) || !ChangementProprietesPlacementPossible(base, cours, fractionnable, mobilite)) {
    Refuser<TResultatBaseAnnulationTraitementAvecErreur>();
  }
  // Only a course that may be split can become cumulable.
  if (fractionnable && !CoursEstFractionnable(base, cours)) ModifierFractionnabilite(c, cours, SansSuperposition);
  if (mobilite != MobiliteCours(base, cours)) ModifierMobilite(c, cours, mobilite);
  const bool cumulable = mobilite == TypeMobiliteCours::Cumulable;
  // Cumulable wins over the splitting asked for: it gives Superposable even when fractionnable is
  // false.
  ModifierFractionnabilite(c, cours, cumulable ? Superposable : fractionnable ? SansSuperposition : NonFractionnable);

  CompacterCours(c, cours);
}

}  // namespace

void DefinirMobiliteDesCours(IServiceCours& s, TServiceCX& c) {
  s.ModifierProprietesPlacementTableau = [&c](const TCardinalDynArray& cours, bool fractionnable,
                                              TypeMobiliteCours mobilite, TypeOptionOperationTableau option) {
    return TableauDeCours(c, TO_CoursStatutPlace, cours, option,
                          [&](Cardinal numero) { ModifierProprietesPlacement(c, numero, fractionnable, mobilite); });
  };
  s.ModifierMobiliteTableau = [&c](const TCardinalDynArray& cours, bool mobile, TypeOptionOperationTableau option) {
    return TableauDeCours(c, TO_CoursStatutPlace, cours, option, [&](Cardinal numero) {
      ModifierProprietesPlacement(c, numero, CoursEstFractionnable(c.Base, numero),
                                  mobile ? TypeMobiliteCours::Mobile : TypeMobiliteCours::Determine);
    });
  };
}
