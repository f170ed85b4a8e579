/*
 * Finds the weeks in which a change of attendance costs a group its place in a course, and moves a
 * group's weeks into another course where the public differs from the rest. A caller takes the
 * attendance with PublicsAvant before it writes any relation, then hands the entry of each course
 * to SeparerGroupesDuCours, which compares it with what the base holds by then. A snapshot taken
 * after the change would show no difference, and nothing would be separated.
 */
#include "services/cours/semaines/groupes.h"

#include "domaine/parametres/temps.h"
#include "regles/ressources/controles.h"
#include "regles/ressources/liens.h"
#include "services/cours/familles/relations.h"

namespace {

TypeDomaine SemainesDifferentes(Publics publics, const Publics& autres) {
  // A resource known to one side only is compared with an empty set, so all its weeks count as
  // different. Weeks 1-2 before and 2-3 now give 1 and 3.
  for (const auto& [ressource, semaines] : autres) publics[ressource] = publics[ressource] ^ semaines;
  TypeDomaine differentes;
  for (const auto& [ressource, semaines] : publics) differentes |= semaines;
  return differentes;
}

// Those of one group, when others attend in the other weeks. Of a mobile course the closed ones do not count.
TypeDomaine SemainesASeparer(const TBaseXiCX& base, Cardinal cours) {
  TypeDomaine toutes = DomaineDesPresences(base, cours);
  if (base.Cours.Get(cours).CoursMobile) toutes -= base.ParametresTemps->DomaineVerrouillage;
  const auto publics = [&](TypeDomaine semaines) {
    return TRequetesCours::ListeRessourcesDeCoursNumero(base, cours, semaines, kPublics);
  };
  for (const Visite& groupe : RessourcesDuCours(base, cours, {TypeGenreRessource::Groupe}, toutes)) {
    const TypeDomaine exactes = SemainesExactesDuGroupe(base, groupe.Ressource, cours) & toutes;
    if (!exactes.EstVide() && publics(exactes) != publics(toutes)) return exactes;
  }
  return {};
}

}  // namespace

Publics PublicsDuCours(const TBaseXiCX& base, Cardinal cours) {
  Publics publics;
  for (const Visite& visite : RessourcesDuCours(base, cours, kPublics, {})) publics[visite.Ressource] = visite.Domaine;
  return publics;
}

PublicsParCours PublicsAvant(const TBaseXiCX& base, const TCardinalDynArray& cours,
                             const TCardinalDynArray& ressources) {
  PublicsParCours publics;
  if ((TRessource::Genres(base, ressources) & kPublics).EstVide()) return publics;
  for (const Cardinal numero : cours) {
    for (const Cardinal membre : FilsOuCoursSeul(base, numero)) publics[membre] = PublicsDuCours(base, membre);
  }
  return publics;
}

void SeparerGroupesDuCours(TServiceCX& c, Cardinal cours, const Publics& avant) {
  const TBaseXiCX& base = c.Base;
  const TypeDomaine changees = SemainesDifferentes(avant, PublicsDuCours(base, cours));
  if (changees.EstVide()) return;
  const TypeDomaine jugees = changees - base.ParametresTemps->DomaineVerrouillage;
  for (const Visite& groupe : RessourcesDuCours(base, cours, {TypeGenreRessource::Groupe}, {}, Liens::Separes)) {
    const TypeDomaine perdues = jugees - SemainesExactesDuGroupe(base, groupe.Ressource, cours);
    // With a group in weeks 1-10, changes in 4-6 and only 4 of these among its exact weeks, 5 and
    // 6 go while 1-4 and 7-10 stay.
    EcrireRelationCours(c, groupe.Relation, groupe.Domaine - perdues);
  }
  for (TypeDomaine siennes = SemainesASeparer(base, cours); !siennes.EstVide();
       siennes = SemainesASeparer(base, cours)) {
    if (base.Cours.Get(cours).CoursMobile) Refuser<TResultatBaseModificationElementImpossible>();
    const std::optional<Fraction> fraction = FractionnerCours(c, cours, siennes, siennes.NombreSemaines());
    VerifierContexte(fraction.has_value());
    // The search goes on in the course that the split answers as Hors.
    cours = fraction->Hors;
  }
}
