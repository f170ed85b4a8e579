/*
 * Decides whether resources can be linked, put in a group or shared by a student, and which
 * relations between groups and courses break the rules. RessourcesSansConflit is the common base:
 * it sets the courses of one resource against the occupied weeks and places of the other, and the
 * checks for links, components and students build on it. The checks on groups compare sorted lists
 * of components and then work on sets of weeks. Nothing here changes the base: the answers tell
 * the caller what is possible or what to correct.
 */
#include "regles/ressources/controles.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/parametres/configuration.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/cours.h"
#include "regles/numeros.h"
#include "regles/ressources/classes.h"
#include "regles/ressources/eleves.h"
#include "regles/ressources/liens.h"
#include "regles/ressources/ressources.h"
#include "regles/ressources/semaines_par_place.h"

using enum TypeGenreRessource;
using TRequetesRessources::ListePartiesDeRessourceNumero;
using TRequetesRessources::Parties;

namespace {

SemainesParPlace SeancesDeRessource(const TBaseXiCX& base, Cardinal ressource) {
  SemainesParPlace seances(*base.ParametresTemps);
  for (const Visite& visite : CoursDeRessource(base, ressource, TypeDomaine::Complet())) {
    const TypeCours& cours = base.Cours.Get(visite.Cours);
    // A week counts only if the resource attends and the course takes place: a relation for weeks
    // 1 to 10 in a course of weeks 5 to 20 occupies 5 to 10.
    if (cours.EstPlace() && !cours.EstPere()) seances.Ajouter(cours, visite.Domaine & cours.DomaineCours);
  }
  return seances;
}

bool OntUnGroupeCommun(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  return std::ranges::any_of(ListeGroupesDeLaRessource(base, ressource1),
                             [&](Cardinal groupe) { return EstComposanteDeGroupe(base, ressource2, groupe); });
}

// Sorted and without duplicates, so that == between two such lists compares them as sets.
TCardinalDynArray LieesTriees(const TBaseXiCX& base, Cardinal ressource) {
  return TriesSansDoublon(ListePartiesDeRessourceNumero(base, ressource, Parties::DuDiplome));
}

// ControlerGroupesDuCoursNumero compares this list directly with LieesTriees, so both must keep
// the same order.
TCardinalDynArray ClassesEtPartiesPotentielles(const TBaseXiCX& base, Cardinal cours) {
  return TRequetesCours::ListeRessourcesDeCoursNumero(base, cours, base.Cours.Get(cours).DomainePotentiel,
                                                      kClassesEtParties);
}

// The weeks of its potential in which one of its classes or parts is missing.
TypeDomaine SemainesIncompletes(const TBaseXiCX& base, Cardinal cours) {
  const TypeDomaine potentiel = base.Cours.Get(cours).DomainePotentiel;
  // Adds up the absences of each: with a potential of weeks 1 to 4, one class present in 1 to 3
  // and another in 2 to 4, weeks 4 and 1 are incomplete.
  TypeDomaine incompletes;
  for (const Visite& visite : RessourcesDuCours(base, cours, kClassesEtParties, potentiel)) {
    incompletes |= potentiel - visite.Domaine;
  }
  return incompletes;
}

// Between two classes the configuration decides. Within one class its own setting does, and only
// between two parts: the class itself is not linked with its parts this way.
bool EleveLesLie(const TBaseXiCX& base, Cardinal ressource, Cardinal autre) {
  const Cardinal classe = NumeroClasseDeRessource(base, ressource);
  if (classe != NumeroClasseDeRessource(base, autre)) return base.ParametresConfiguration->LienSelonAutresClasses;
  const TypeRessource* mere = base.Ressource.TryGet(classe);
  return mere && mere->LiensSelonEleves && ressource != classe && autre != classe;
}

}  // namespace

// The arguments are not interchangeable: only `autre` gets the exemption for groups, so a group
// has to be passed second.
bool RessourcesSansConflit(const TBaseXiCX& base, Cardinal ressource, Cardinal autre) {
  const SemainesParPlace occupee = SeancesDeRessource(base, autre);
  const bool autreEstUnGroupe = base.Ressource.ArticleNumeroEstDeGenre(autre, {Groupe});
  return std::ranges::all_of(CoursDeRessource(base, ressource, TypeDomaine::Complet()), [&](const Visite& visite) {
    const TypeCours& cours = base.Cours.Get(visite.Cours);
    const TypeDomaine semaines = visite.Domaine & cours.DomaineCours;
    // A placed course is in conflict only if place and weeks both meet: the same place in weeks 1
    // to 10 and in weeks 11 to 20 is fine.
    if (cours.Place != base.ParametresTemps->NONPLACE) return !occupee.Rencontre(cours, semaines);
    // Without a place there is no time to compare, so what counts is whether both attend this same
    // course in a common week. A group may, since it stands in a course beside its own components.
    return autreEstUnGroupe || (DomaineRessourceDansCours(base, autre, visite.Cours) & semaines).EstVide();
  });
}

bool CoursSansIndisponibiliteCommune(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  // Unavailability is read from the class when the first resource is a part.
  const SemainesParPlace refusees = SemainesRefusees(base, TRequetesClasses::NumeroMere(base, ressource1));
  return std::ranges::none_of(CoursDeRessource(base, ressource2, TypeDomaine::Complet()), [&](const Visite& visite) {
    const TypeCours& cours = base.Cours.Get(visite.Cours);
    // Tests all weeks of the course, even those in which the second resource does not attend.
    return refusees.Rencontre(cours, cours.DomaineCours);
  });
}

TypeControleLien ControlerLienRessources(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  using enum TypeControleLien;
  // The checks run in order and the first that fails gives the answer. Existence comes first
  // because the later ones look the resources up.
  if (ressource1 == ressource2 || !base.Ressource.Existe(ressource1) || !base.Ressource.Existe(ressource2)) {
    return Invalide;
  }
  // What remains after the allowed genres are taken away is a genre that cannot be linked.
  if (!(TRessource::Genres(base, {ressource1, ressource2}) - kClassesEtParties).EstVide()) return GenreIncorrect;
  if (NumeroClasseDeRessource(base, ressource1) == ressource2 ||
      NumeroClasseDeRessource(base, ressource2) == ressource1 || OntUnGroupeCommun(base, ressource1, ressource2)) {
    return DejaLiees;
  }
  return RessourcesSansConflit(base, ressource1, ressource2) ? Possible : CoursEnConflit;
}

// --- Groups

TypeControleComposante ControlerAjoutComposanteGroupe(const TBaseXiCX& base, Cardinal ressource, Cardinal groupe) {
  using enum TypeControleComposante;
  if (ressource == groupe || !base.Ressource.Existe(ressource) || !base.Ressource.Existe(groupe)) return Invalide;
  if (!kClassesEtParties.Contient(base.Ressource.Get(ressource).Genre) || base.Ressource.Get(groupe).Genre != Groupe) {
    return GenreIncorrect;
  }
  // Whoever shares students with it.
  const TCardinalDynArray concernees = ClassesEtPartiesDeRessource(base, ressource, Parties::Elargies);
  // One linked resource already in the group is enough to refuse, and this comes before the search
  // for conflicts, which would otherwise hide the more precise answer.
  if (std::ranges::any_of(concernees, [&](Cardinal liee) { return EstComposanteDeGroupe(base, liee, groupe); })) {
    return DejaDansLeGroupe;
  }
  // Each linked resource has to be free, not just the one being added. The group goes second,
  // where its exemption for courses without a place applies.
  if (!std::ranges::all_of(concernees, [&](Cardinal liee) { return RessourcesSansConflit(base, liee, groupe); })) {
    return CoursEnConflit;
  }
  return CoursSansIndisponibiliteCommune(base, ressource, groupe) ? Possible : Indisponible;
}

bool GroupeModifiableSiUneComposante(const TBaseXiCX& base, Cardinal groupe) {
  // False only for a group with exactly one component and at least one course.
  return NombrePartiesDeRessource(base, groupe) != 1 || base.RelationCours.RelationsDeRessource(groupe).empty();
}

bool MemesRessourcesLiees(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  return LieesTriees(base, ressource1) == LieesTriees(base, ressource2);
}

Cardinal GroupeDeComposantes(const TBaseXiCX& base, const TCardinalDynArray& composantes, Cardinal saufGroupe) {
  if (composantes.empty()) return 0;
  const TCardinalDynArray voulues = TriesSansDoublon(composantes);
  // A group made of exactly these must contain the first of them, so its groups are the only
  // candidates. For components 4 and 9, a group of 4, 9 and 12 is refused.
  const TCardinalDynArray groupes = Retenus(ListeGroupesDeLaRessource(base, voulues.front()), [&](Cardinal groupe) {
    return groupe != saufGroupe && LieesTriees(base, groupe) == voulues;
  });
  return groupes.empty() ? 0 : base.Ressource.FIndexParGenreNomEtCode.TrierNumeros(groupes).front();
}

// Gives 0 for an unknown course and for one without classes or parts.
Cardinal GroupeDeComposantesDuCours(const TBaseXiCX& base, Cardinal cours) {
  return base.Cours.Existe(cours) ? GroupeDeComposantes(base, ClassesEtPartiesPotentielles(base, cours)) : 0;
}

std::vector<TypeRelationGroupeFautive> ControlerGroupesDuCoursNumero(const TBaseXiCX& base, Cardinal numero) {
  const TypeCours* cours = base.Cours.TryGet(numero);
  if (!cours || cours->EstPere()) return {};
  // Relations stay separate because each faulty one is reported under its own number.
  const Visites relations = RessourcesDuCours(base, numero, {Groupe}, {}, Liens::Separes);
  if (relations.empty()) return {};

  const TCardinalDynArray groupes =
      TRequetesCours::ListeRessourcesDeCoursNumero(base, numero, cours->DomainePotentiel, {Groupe});
  const bool sansPublic = RessourcesDuCours(base, numero, kClassesEtParties, {}).empty();
  // Requires a single group over the potential weeks, with exactly the classes and parts of the
  // course: one too many or one too few makes it false.
  const bool conforme =
      groupes.size() == 1 && LieesTriees(base, groupes.front()) == ClassesEtPartiesPotentielles(base, numero);
  const TypeDomaine incompletes = SemainesIncompletes(base, numero);
  std::vector<TypeRelationGroupeFautive> fautives;
  for (const Visite& visite : relations) {
    // Without any class or part every group has to go. Otherwise a bad composition condemns only
    // the groups found in the potential weeks; the others are still judged by their weeks below.
    if (sansPublic || (!conforme && FigureDans(groupes, visite.Ressource))) {
      fautives.push_back({visite.Relation, {}});
    } else if (!(visite.Domaine & incompletes).EstVide()) {
      // A relation for weeks 1 to 10 with 3 and 4 incomplete keeps 1, 2 and 5 to 10. If all its
      // weeks are incomplete, nothing is left and it must go.
      fautives.push_back({visite.Relation, visite.Domaine - incompletes});
    }
  }
  return fautives;
}

TypeDomaine SemainesExactesDuGroupe(const TBaseXiCX& base, Cardinal groupe, Cardinal cours) {
  // Starts from the weeks of the group without those of outsiders, then keeps the weeks common to
  // all components: group in 1 to 10, outsider in 5 and 6, one component in 1 to 8, gives 1 to 4,
  // 7 and 8.
  TypeDomaine semaines = SemainesOuvertesAuGroupe(base, groupe, cours, DomaineDesRelations(base, groupe, cours));
  for (const Cardinal liee : LieesTriees(base, groupe)) semaines &= DomaineDesRelations(base, liee, cours);
  return semaines;
}

TypeDomaine SemainesOuvertesAuGroupe(const TBaseXiCX& base, Cardinal groupe, Cardinal cours, TypeDomaine cible,
                                     const TCardinalDynArray& relationsIgnorees) {
  const TCardinalDynArray liees = LieesTriees(base, groupe);
  // A group without components has nobody to come with, so no week is open.
  if (liees.empty()) return {};
  for (const Visite& visite : RessourcesDuCours(base, cours, kPublics, {}, Liens::Separes)) {
    const bool estAutre = visite.Ressource != groupe && !FigureDans(liees, visite.Ressource);
    // Ignored relations are matched by relation and not by resource, so another relation of the
    // same resource still closes its weeks.
    if (estAutre && !FigureDans(relationsIgnorees, visite.Relation)) cible -= visite.Domaine;
  }
  return cible;
}

bool PublicsReunissables(const TBaseXiCX& base, const TCardinalDynArray& cours) {
  const auto ensemble = [&](const TypeListeGenreRessource& genres) {
    TCardinalDynArray ressources;
    for (const Cardinal numero : cours) {
      Prolonger(ressources, TRequetesCours::ListeRessourcesDeCoursNumero(base, numero, {}, genres));
    }
    return TriesSansDoublon(std::move(ressources));
  };
  const TCardinalDynArray groupes = ensemble({Groupe});
  if (groupes.empty()) return true;
  // A single group that matches the union of all classes and parts would also be right in the
  // joined course.
  if (groupes.size() == 1 && LieesTriees(base, groupes.front()) == ensemble(kClassesEtParties)) return true;
  // Otherwise the union would fit no group. That is acceptable only if no course has groups
  // against which the check finds nothing; groups that are already faulty do not stand in the way.
  return std::ranges::none_of(cours, [&](Cardinal numero) {
    return !TRequetesCours::ListeRessourcesDeCoursNumero(base, numero, {}, {Groupe}).empty() &&
           ControlerGroupesDuCoursNumero(base, numero).empty();
  });
}

// --- Students

bool RessourcesEnConflit(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2) {
  return ressource1 != ressource2 &&
         (OntUnGroupeCommun(base, ressource1, ressource2) || !RessourcesSansConflit(base, ressource1, ressource2));
}

TypeControleAffectation ControlerAffectationEleve(const TBaseXiCX& base, Cardinal eleve, Cardinal ressource) {
  TypeControleAffectation controle;
  // Any other genre links nothing, and the default answer says possible.
  if (!base.Ressource.ArticleNumeroEstDeGenre(ressource, {Classe, TD})) return controle;
  // Only his classes and TDs are considered, not his options.
  TCardinalDynArray siennes = base.RelationRessourceEleve.ListeClassesDeLEleve(eleve);
  Prolonger(siennes, base.RelationRessourceEleve.ListeTDDeLEleve(eleve));
  for (const Cardinal autre : TriesSansDoublon(std::move(siennes))) {
    if (autre == ressource || !EleveLesLie(base, ressource, autre)) continue;
    controle.Liees.push_back(autre);
    controle.Possible = !RessourcesEnConflit(base, autre, ressource);
    // Stops here, or the next resource without conflict would set Possible back to true. For a
    // student in A, B and C with a conflict on B, Liees holds A and B.
    if (!controle.Possible) break;
  }
  return controle;
}

// With students 5, 6 and 7 in the first part, 6 and 7 in the second, and 7 as the student left
// out, the answer is 1. A first number that is no part gives 0.
Cardinal NombreElevesCommunsHorsEleve(const TBaseXiCX& base, Cardinal partie1, Cardinal partie2, Cardinal eleve) {
  if (!base.Ressource.ArticleNumeroEstDeGenre(partie1, kParties)) return 0;
  return static_cast<Cardinal>(std::ranges::count_if(
      base.RelationRessourceEleve.NumerosElevesDeRessourceNumero(partie1),
      [&](Cardinal autre) { return autre != eleve && EleveEstDansTDOuOption(base, autre, partie2); }));
}
