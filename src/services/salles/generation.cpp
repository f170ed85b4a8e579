/*
 * Replaces the room group that courses ask for by actual rooms of a given list. GenerationDeSalles
 * keeps a queue ordered by place: Servir takes the first course, lets ChoisirSalle pick rooms
 * until its weeks are covered, and evicts the later courses in the way, which ask for the group
 * again and rejoin the queue. Changed courses are noted on the way, and Clore compacts them once
 * the queue is empty. GenererSallesDuGroupe checks the arguments before any of this starts.
 */
#include "services/salles/generation.h"

#include <fmt/format.h>

#include <set>

#include "domaine/cours/relation_cours.h"
#include "domaine/parametres/temps.h"
#include "regles/cours/relations.h"
#include "regles/numeros.h"
#include "regles/ressources/ressources.h"
#include "services/cours/cours.h"
#include "services/ressources/ressources.h"
#include "services/salles/choix.h"

namespace {

// At most 99 candidate rooms in a call, and at most two requests for the group served each time a
// course is taken.
constexpr std::size_t kSallesAuChoix = 99, kSallesParCours = 2;

// What clients are told when they name too many rooms, and, with 0, when none of them is free.
[[noreturn]] void RefuserLeRang(std::size_t rang) {
  Refuser<TErreur>(fmt::format("Indice de liste hors limites ({})", rang));
}

// Courses are served by place. One may drive a later one out of its room, never an earlier one: so this ends.
class GenerationDeSalles {
 public:
  GenerationDeSalles(TServiceCX& c, Cardinal groupe, const TCardinalDynArray& salles, TypeDomaine domaine)
      : c(c), FCours(c.Acceder<IServiceCours>()), FGroupe(groupe), FSalles(salles), FDomaine(domaine) {}

  void Servir();
  void Clore();

 private:
  void Inscrire(Cardinal cours);
  void ServirCours(Cardinal cours);
  void DonnerSalle(Cardinal cours, Cardinal salle, TypeDomaine semaines);
  void Evincer(const OccupantDeSalle& genant, Cardinal salle);
  TypeDomaine RendreAutresSalles(Cardinal cours, Cardinal sauf, TypeDomaine semaines);
  void Reduire(Cardinal relation, TypeDomaine semaines);
  void NoterChangement(Cardinal cours);

  TServiceCX& c;
  IServiceCours& FCours;
  const Cardinal FGroupe;
  const TCardinalDynArray& FSalles;
  const TypeDomaine FDomaine;
  std::set<std::pair<Cardinal, Cardinal>> FEnAttente;  // place, course
  TCardinalDynArray FChanges;
};

void GenerationDeSalles::Servir() {
  for (const Cardinal cours : c.Base.RelationCours.ListeCoursDeRessource(FGroupe)) Inscrire(cours);
  while (!FEnAttente.empty()) {
    // The set is sorted by place, then by course number, so its first element is the earliest
    // course. It leaves the queue before it is served, and an eviction may put it back.
    const Cardinal cours = FEnAttente.extract(FEnAttente.begin()).value().second;
    c.Transaction([&] { ServirCours(cours); });
  }
}

// The same course may have been noted several times, hence the duplicates are removed.
void GenerationDeSalles::Clore() { TraitementCompacterCoursTableau(c, TriesSansDoublon(FChanges)); }

// Ignores a course whose place lies beyond the week, or that is not both extracted and visible.
// The set also drops a course already waiting at the same place.
void GenerationDeSalles::Inscrire(Cardinal cours) {
  const Cardinal place = c.Base.Cours.Get(cours).Place;
  if (place >= c.Base.ParametresTemps->PlacesParSemaine || !c.Base.Cours.EstExtraitEtVisualisable(cours)) return;
  FEnAttente.emplace(place, cours);
}

void GenerationDeSalles::ServirCours(Cardinal cours) {
  const TXiRelationCours& relations = c.Base.RelationCours;
  TCardinalDynArray demandes = relations.NumerosArticlesDeCoursEtRessource(cours, FGroupe);
  demandes.resize(std::min(demandes.size(), kSallesParCours));
  for (const Cardinal demande : demandes) {
    // Only weeks common to the request, the course and the domain asked for are served.
    const TypeDomaine semaines =
        relations.Get(demande).DomaineRelation & c.Base.Cours.Get(cours).DomaineCours & FDomaine;
    if (semaines.EstVide()) continue;
    // Ends because a chosen room covers at least one week, which is then taken off. Weeks 1 to 5
    // may give room A for 1 to 3, then room B for 4 and 5.
    for (TypeDomaine reste = semaines; !reste.EstVide();) {
      const ChoixDeSalle choix = ChoisirSalle(c.Base, cours, FSalles, reste);
      if (choix.Salle == 0) RefuserLeRang(0);
      // Evicted first, so that the room is free when the course receives it.
      for (const OccupantDeSalle& genant : choix.Genants) Evincer(genant, choix.Salle);
      DonnerSalle(cours, choix.Salle, choix.Semaines);
      reste -= choix.Semaines;
    }
    // The request shrinks only by the weeks just served; its other weeks stay.
    Reduire(demande, semaines);
    NoterChangement(cours);
  }
}

void GenerationDeSalles::DonnerSalle(Cardinal cours, Cardinal salle, TypeDomaine semaines) {
  Cardinal relation = NumeroRelationCoursDeRessourceEtCours(c.Base, salle, cours);
  // If the course already has this room in other weeks, the new ones are added to that relation
  // instead of making a second.
  if (relation == 0) {
    FCours.CreerRelationCours(cours, salle, semaines, true, relation);
  } else {
    FCours.ModifierRelationCours(relation, c.Base.RelationCours.Get(relation).DomaineRelation | semaines);
  }
}

// It asks for the group again, in its other weeks too, so that it may find one room for all of them.
void GenerationDeSalles::Evincer(const OccupantDeSalle& genant, Cardinal salle) {
  const Cardinal cours = genant.Cours;
  Reduire(genant.Relation, genant.Semaines);
  // With a domain of weeks 1 to 4 and an eviction in 1 and 2, these are 3 and 4, if the course
  // runs then.
  const TypeDomaine autres = (c.Base.Cours.Get(cours).DomaineCours & FDomaine) - genant.Semaines;
  FCours.AjouterGroupeDeSalles(cours, FGroupe, genant.Semaines | RendreAutresSalles(cours, salle, autres));
  // Must come before Inscrire, which refuses a course that is not extracted.
  Champ(c.Base.Cours, &TypeCours::EstExtrait)(cours, true);
  NoterChangement(cours);
  Inscrire(cours);
}

// One room of the group a week, among those that it holds in these weeks only. Answers in which it gave one up.
TypeDomaine GenerationDeSalles::RendreAutresSalles(Cardinal cours, Cardinal sauf, TypeDomaine semaines) {
  const TXiRelationCours& relations = c.Base.RelationCours;
  TypeDomaine rendues;
  while (!semaines.EstVide()) {
    TypeDomaine traitees = TypeDomaine::Semaine(semaines.PremiereSemaine());
    for (const Cardinal numero : relations.ListeRelationsDuCours(cours, {TypeGenreRessource::Salle}, traitees)) {
      const Cardinal salle = relations.Get(numero).NumeroRessource;
      const TypeDomaine tenues = relations.Get(numero).DomaineRelation & FDomaine;
      // A room also held in weeks outside the remaining ones is left alone, as is the room just
      // lost.
      if (salle == sauf || !semaines.Contient(tenues)) continue;
      if (TRequetesSalles::NumeroGroupeDeSalles(c.Base, salle) != FGroupe) continue;
      Reduire(numero, tenues);
      rendues |= traitees = tenues;
      // The relation has just been changed, so the list is read afresh for the next week. If a
      // room held in 3 and 4 was given up, the search goes on from 5.
      break;
    }
    semaines -= traitees;
  }
  return rendues;
}

void GenerationDeSalles::Reduire(Cardinal numero, TypeDomaine semaines) {
  const TypeRelationCours relation = c.Base.RelationCours.Get(numero);
  const TypeDomaine reste = relation.DomaineRelation - semaines;
  // An emptied relation is deleted, except for a child course, which keeps it with no weeks.
  if (reste.EstVide() && !c.Base.Cours.EstFils(relation.NumeroCours)) {
    FCours.SupprimerRelationCours(numero, false);
  } else {
    FCours.ModifierRelationCours(numero, reste);
  }
}

void GenerationDeSalles::NoterChangement(Cardinal cours) {
  AccorderLaFamille(c, cours);
  FChanges.push_back(cours);
}

}  // namespace

void GenererSallesDuGroupe(TServiceCX& c, Cardinal groupe, const TCardinalDynArray& salles, TypeDomaine domaine) {
  const auto garde = OperationSurCours(c, TO_CoursGenererSalles);
  // The number told is 101 for any list that is too long, not its actual size.
  if (salles.size() > kSallesAuChoix) RefuserLeRang(kSallesAuChoix + 2);
  VerifierContexte(TXiRessource::EstUnGroupeDeSalles(c.Base.Ressource.Get(groupe)));
  for (const Cardinal salle : salles) VerifierSalleSimple(c.Base.Ressource, salle);
  GenerationDeSalles generation(c, groupe, salles, domaine);
  PlacerPuisClore(
      c,
      [&] {
        generation.Servir();
        return IResultat();
      },
      [&] { generation.Clore(); });
}
