/*
 * Works out the weeks in which a resource can join a course at the places where the course stands.
 * DomaineLibre takes the sons of the course, or the course alone, and for each one subtracts from
 * the target the weeks refused by the resource and by those that Concernees adds to it. A group of
 * rooms is judged by counting rooms, anything else by presence, unavailability and clashes. Both
 * ways get their clashes from Rencontres, which searches the sorted timetable that AgendaDe builds
 * on first demand. These timetables and lists of tied resources stay in the Agendas object, so
 * they hold only while the base does not change.
 */
#include "regles/occupation/semaines_libres.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "regles/cours/parente.h"
#include "regles/cours/participants.h"
#include "regles/cours/relations.h"
#include "regles/numeros.h"
#include "regles/ressources/liens.h"

namespace {

bool EstUnGroupeDEleves(const TBaseXiCX& base, Cardinal ressource) {
  return base.Ressource.ArticleNumeroEstDeGenre(ressource, {TypeGenreRessource::Groupe});
}

bool EstDansLaGrille(const TBaseXiCX& base, const TypeCours& cours) {
  return cours.EstPlace() && !cours.EstPere() && cours.Place < base.ParametresTemps->NONPLACE;
}

// A damaged duration must not wrap round, nor keep a loop busy.
Cardinal FinDansLaSemaine(const TBaseXiCX& base, const TypeCours& cours) {
  return cours.Place + std::min(cours.Duree, base.ParametresTemps->PlacesParSemaine - cours.Place);
}

// Gives no weeks when the resource is not in the course or when that relation is to be ignored.
TypeDomaine SemainesDePremiereRelation(const TBaseXiCX& base, Cardinal ressource, Cardinal cours,
                                       const TCardinalDynArray& ignorees) {
  const Cardinal relation = NumeroRelationCoursDeRessourceEtCours(base, ressource, cours);
  if (relation == 0 || FigureDans(ignorees, relation)) return {};
  return base.RelationCours.Get(relation).DomaineRelation;
}

TypeDomaine SemainesRefusees(const TBaseXiCX& base, Cardinal ressource, const TypeCours& cours, bool avecVoeux) {
  TypeDomaine refusees;
  for (const Cardinal numero : base.DisponibiliteRessource.NumerosArticlesDArticleNumero(ressource)) {
    const TypeDisponibilite& plage = base.DisponibiliteRessource.Get(numero);
    // The end of the article belongs to it, while the end of the course is the first place after
    // it. A course at 10 that lasts 4 ends at 14: an article from 13 to 20 meets it, one that
    // begins at 14 does not.
    const bool recouvre = plage.PlaceDebut < FinDansLaSemaine(base, cours) && plage.PlaceFin >= cours.Place;
    if (recouvre && (avecVoeux || plage.Genre == GRDisponibilite)) refusees |= plage.DomaineDisponibilite;
  }
  return refusees;
}

}  // namespace

// The Agendas made here lasts for this one call, so each call reads the timetables again; a loop
// over courses should keep its own.
TypeDomaine DomaineLibreRessourcesDuCours(const TBaseXiCX& base, Cardinal ressource, Cardinal cours, TypeDomaine cible,
                                          const BesoinDeRessource& besoin) {
  return Agendas(base).DomaineLibre(ressource, cours, cible, besoin);
}

TypeDomaine DomaineRessourceLieeAuCours(const TBaseXiCX& base, Cardinal ressource, Cardinal cours,
                                        const TCardinalDynArray& relationsIgnorees) {
  if (base.Ressource.EstUnGroupeDeSalles(ressource)) return {};
  TypeDomaine liees;
  // For a group of students both flags are off, so that only other kinds of resource bring in
  // those tied to them.
  const bool avecLiees = !EstUnGroupeDEleves(base, ressource);
  for (const Cardinal tiee : ParcourirRessourceEtRessourcesTiees(base, ressource, avecLiees, avecLiees)) {
    liees |= SemainesDePremiereRelation(base, tiee, cours, relationsIgnorees);
  }
  return liees;
}

// The maximum starts at 0, which is thus the answer for an empty domain.
Cardinal NombreSallesDuGroupeUtiliseesParCours(const TBaseXiCX& base, Cardinal groupe, Cardinal cours,
                                               TypeDomaine domaine, const TCardinalDynArray& relationsIgnorees) {
  const TypeIntegerParSemaine salles = CompterSemainesDeSalleDansCours(base, groupe, cours, relationsIgnorees);
  Integer maximum = 0;
  for (const Cardinal semaine : domaine) maximum = std::max(maximum, salles[semaine]);
  return static_cast<Cardinal>(maximum);
}

TypeDomaine Agendas::DomaineLibre(Cardinal ressource, Cardinal cours, TypeDomaine cible,
                                  const BesoinDeRessource& besoin) {
  // Weeks 1 to 3 are asked for, son A stands in week 1 and son B in week 2. If the resource is
  // free for A in 1 and 3 but for B in 2 only, the first set becomes 1 and 2, and the second loses
  // week 3 because of B. The answer is 1 and 2; that B refuses week 1 does not matter.
  TypeDomaine avecSeance, sansSeance = cible;
  for (const Cardinal numero : FilsOuCoursSeul(FBase, cours)) {
    TypeDomaine libres = cible;
    for (const Cardinal concernee : Concernees(ressource)) {
      if (libres.EstVide()) break;
      libres -= FBase.Ressource.EstUnGroupeDeSalles(concernee) ? PrisesDuGroupeDeSalles(concernee, numero, besoin)
                                                               : Prises(concernee, ressource, numero, besoin);
    }
    const TypeCours& article = FBase.Cours.Get(numero);
    // In a week in which one of them takes place only that one counts; in the others nobody knows yet which it will be.
    const TypeDomaine seances = article.EstPlace() ? article.DomaineCours : TypeDomaine();
    avecSeance |= seances & libres;
    sansSeance &= libres - seances;
  }
  return avecSeance | sansSeance;
}

// Those tied to it; for a room, its group too. A group that was reduced to one room is that room under another name.
const TCardinalDynArray& Agendas::Concernees(Cardinal ressource) {
  // References into an unordered_map survive later insertions, so the list returned stays valid
  // while DomaineLibre goes through it and other entries are added.
  const auto [place, nouvelle] = FConcernees.try_emplace(ressource);
  TCardinalDynArray& concernees = place->second;
  if (!nouvelle) return concernees;
  concernees = ParcourirRessourceEtRessourcesTiees(FBase, ressource, true, true);
  const Cardinal groupe = TRequetesSalles::NumeroGroupeDeSalles(FBase, ressource);
  if (groupe != 0) concernees.push_back(groupe);
  if (!FBase.Ressource.EstUnGroupeDeSalles(ressource)) {
    Prolonger(concernees, TRequetesSalles::ListeSallesDuGroupeDeSalles(FBase, ressource));
  }
  return concernees;
}

const Agendas::Agenda& Agendas::AgendaDe(Cardinal ressource) {
  const auto [place, nouveau] = FAgendas.try_emplace(ressource);
  Agenda& agenda = place->second;
  if (!nouveau) return agenda;
  // The timetable covers the whole year and leaves out nothing that depends on the request, so
  // that one copy serves each target and each need. Ignored relations are dropped later, in
  // Rencontres.
  const TypeDomaine annee = TypeDomaine::Complet();
  for (const Visite& visite : FBase.Ressource.EstUnGroupeDeSalles(ressource)
                                  ? CoursDuGroupeDeSalles(FBase, ressource, annee, Liens::Separes)
                                  : CoursDeRessource(FBase, ressource, annee, Liens::Separes)) {
    const TypeCours& cours = FBase.Cours.Get(visite.Cours);
    if (!EstDansLaGrille(FBase, cours) || cours.Persistance == epLocale) continue;
    const Cardinal fin = FinDansLaSemaine(FBase, cours);
    // The resource is held only in the weeks that its relation and the course have in common.
    agenda.Occupants.push_back({cours.Place, fin, visite.Cours, visite.Relation, visite.Domaine & cours.DomaineCours});
    agenda.DureeMax = std::max(agenda.DureeMax, fin - cours.Place);
  }
  // Rencontres searches by halves on the place and needs this order.
  std::ranges::sort(agenda.Occupants, {}, &Occupant::Place);
  return agenda;
}

// What shares a place with the course, be it in other weeks; the course itself too.
std::vector<Agendas::Occupant> Agendas::Rencontres(Cardinal ressource, const TypeCours& cours,
                                                   const BesoinDeRessource& besoin) {
  const Agenda& agenda = AgendaDe(ressource);
  // No occupant is longer than DureeMax, so one that begins earlier than this cannot reach the
  // course. With 4 as the longest and a course at 10, the search starts at 6; an occupant from 6
  // to 10 is then rejected by its end, one from 7 to 11 is kept. The inner minimum stops the
  // unsigned subtraction at 0.
  const Cardinal auPlusTot = cours.Place - std::min(cours.Place, agenda.DureeMax), fin = FinDansLaSemaine(FBase, cours);
  std::vector<Occupant> rencontres;
  for (auto occupant = std::ranges::lower_bound(agenda.Occupants, auPlusTot, {}, &Occupant::Place);
       occupant != agenda.Occupants.end() && occupant->Place < fin; ++occupant) {
    if (occupant->Fin > cours.Place && !FigureDans(besoin.RelationsIgnorees, occupant->Relation)) {
      rencontres.push_back(*occupant);
    }
  }
  return rencontres;
}

TypeDomaine Agendas::Prises(Cardinal concernee, Cardinal ressource, Cardinal numero, const BesoinDeRessource& besoin) {
  // Its own presence in the course is no obstacle when no more of it is asked for, nor that of its components to a
  // group: it joins a course that they may attend already.
  const bool pourGroupe = EstUnGroupeDEleves(FBase, ressource);
  const bool dejaAdmise = concernee == ressource ? pourGroupe || besoin.NombreSalles == 0
                                                 : pourGroupe && EstComposanteDeGroupe(FBase, concernee, ressource);
  TypeDomaine prises;
  // This presence counts even for a course that has no place, hence before the test of the grid.
  if (!dejaAdmise) prises = SemainesDePremiereRelation(FBase, concernee, numero, besoin.RelationsIgnorees);

  const TypeCours& cours = FBase.Cours.Get(numero);
  if (!EstDansLaGrille(FBase, cours)) return prises;
  if (besoin.AvecIndisponibilites) prises |= SemainesRefusees(FBase, concernee, cours, false) & cours.DomaineCours;
  // The timetable of a group of students blocks nothing by itself; its components, when they are
  // among the resources concerned, are checked in their own turn.
  if (EstUnGroupeDEleves(FBase, concernee)) return prises;
  for (const Occupant& occupant : Rencontres(concernee, cours, besoin)) {
    // Another course that shares a place blocks its weeks. The course itself is in the list too,
    // and blocks only when presence in it was not accepted above.
    if (occupant.Cours != numero || !(pourGroupe || dejaAdmise)) prises |= occupant.Semaines & cours.DomaineCours;
  }
  return prises;
}

TypeDomaine Agendas::PrisesDuGroupeDeSalles(Cardinal groupe, Cardinal numero, const BesoinDeRessource& besoin) {
  const TypeDomaine annee = TypeDomaine::Complet();
  const Cardinal salles = FBase.Ressource.Get(groupe).NombreSalles;
  if (besoin.NombreSalles > salles) return annee;
  // The most rooms that may be in use already. With 5 rooms and 2 wanted it is 3: a week with 4 in
  // use has one left and is refused. The test above keeps the subtraction from wrapping.
  const auto reste = static_cast<Integer>(std::min<Cardinal>(salles - besoin.NombreSalles, INT32_MAX));
  TypeDomaine prises;
  if (besoin.NombreSalles != 0) {
    prises = CompterSemainesDeSalleDansCours(FBase, groupe, numero, besoin.RelationsIgnorees)
                 .DomaineDepassantSeuil(reste, annee);
  }

  const TypeCours& cours = FBase.Cours.Get(numero);
  if (!EstDansLaGrille(FBase, cours)) return prises;
  if (besoin.AvecIndisponibilites) prises |= SemainesRefusees(FBase, groupe, cours, true);
  const std::vector<Occupant> rencontres = Rencontres(groupe, cours, besoin);
  // An occupant adds at most one room to a week at a given place, so this few can never exceed the
  // limit.
  if (std::ssize(rencontres) <= reste) return prises;
  // Rooms are counted place by place, because courses that follow each other can share one. For a
  // course from 10 to 14, occupants from 10 to 12 and from 12 to 14 need one room, not two.
  for (Cardinal place = cours.Place; place < FinDansLaSemaine(FBase, cours); ++place) {
    TypeIntegerParSemaine utilisees;
    for (const Occupant& occupant : rencontres) {
      if (place < occupant.Place || place >= occupant.Fin) continue;
      for (const Cardinal semaine : occupant.Semaines) ++utilisees[semaine];
    }
    prises |= utilisees.DomaineDepassantSeuil(reste, annee);
  }
  return prises;
}
