/*
 * Answers which courses a resource has, and which resources a course has, from the relations that
 * link them. Both searches turn relations into visits with `AjouterRelation`, then drop those
 * outside the weeks of the filter. The functions of `TRequetesCours` reduce these visits to plain
 * lists of numbers, or lead from a course to its father and its reservation request.
 */
#include "regles/cours.h"

#include <algorithm>

#include "domaine/basexicx.h"
#include "domaine/cours.h"
#include "domaine/demandereservation.h"
#include "domaine/relationcours.h"
#include "domaine/relationparentecours.h"

namespace {

void AjouterRelation(const TXiRelationCours& relations, Cardinal numero, Liens liens, Visites& visites) {
  const TypeRelationCours& relation = relations.Get(numero);
  // Only the last visit is compared, so relations of the same course and resource are joined only
  // when they follow each other. The joined visit keeps the number and kind of the first one.
  const Visite* derniere = liens == Liens::Reunis && !visites.empty() ? &visites.back() : nullptr;
  if (derniere && derniere->Cours == relation.NumeroCours && derniere->Ressource == relation.NumeroRessource) {
    visites.back().Domaine |= relation.DomaineRelation;
  } else {
    visites.push_back(
        {numero, relation.NumeroCours, relation.NumeroRessource, relation.Genre, relation.DomaineRelation});
  }
}

}  // namespace

const Visites& CoursDeRessource(const TBaseXiCX& base, Cardinal ressource, const Filtre& filtre, Liens liens,
                                Visites& visites) {
  // The caller's own list is emptied, filled and returned, so the reference lasts only as long as
  // that list.
  visites.clear();
  for (const Cardinal numero : base.RelationCours.RelationsDeRessource(ressource)) {
    AjouterRelation(base.RelationCours, numero, liens, visites);
  }
  // Filtering comes after joining, so a joined visit is judged on all its weeks together.
  std::erase_if(visites, [&](const Visite& visite) {
    // The common weeks serve the test only; the visit keeps its whole domain. With a relation on
    // weeks 3 to 10 and a filter on 8 to 12, the course must be possible in one of weeks 8 to 10,
    // and the visit still says 3 to 10.
    const TypeDomaine semaines = filtre ? visite.Domaine & *filtre : TypeDomaine();
    if (filtre && semaines.EstVide()) return true;  // most courses of a year: these need not be read
    const TypeCours* cours = base.Cours.TryGet(visite.Cours);
    // A visit whose course cannot be found is dropped even without a filter.
    return !cours || (filtre && (semaines & cours->DomainePotentiel).EstVide());
  });
  return visites;
}

const Visites& RessourcesDuCours(const TBaseXiCX& base, Cardinal cours, const TypeListeGenreRessource& genres,
                                 const Filtre& filtre, Liens liens, Visites& visites) {
  visites.clear();
  for (const Cardinal numero : base.RelationCours.RelationsDuCours(cours)) {
    if (genres.Contient(base.RelationCours.Get(numero).Genre)) {
      AjouterRelation(base.RelationCours, numero, liens, visites);
    }
  }
  // Only the weeks of the relation count here; unlike in `CoursDeRessource`, the course's own
  // weeks are not looked at.
  if (filtre) std::erase_if(visites, [&](const Visite& visite) { return (visite.Domaine & *filtre).EstVide(); });
  return visites;
}

Visites CoursDeRessource(const TBaseXiCX& base, Cardinal ressource, const Filtre& filtre, Liens liens) {
  Visites visites;
  CoursDeRessource(base, ressource, filtre, liens, visites);
  return visites;
}

Visites RessourcesDuCours(const TBaseXiCX& base, Cardinal cours, const TypeListeGenreRessource& genres,
                          const Filtre& filtre, Liens liens) {
  Visites visites;
  RessourcesDuCours(base, cours, genres, filtre, liens, visites);
  return visites;
}

TypeDomaine DomaineRessourceDansCours(const TBaseXiCX& base, Cardinal ressource, Cardinal cours) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return {};
  TypeDomaine domaine;
  for (const Cardinal numero : base.RelationCours.Egaux(2, ressource, cours)) {
    domaine |= base.RelationCours.Get(numero).DomaineRelation;
  }
  // Several relations may link the pair, so their weeks are added up first, then limited to those
  // of the course.
  return domaine & article->DomaineCours;
}

namespace TRequetesCours {

TCardinalDynArray ListeRessourcesDeCoursNumero(const TBaseXiCX& base, Cardinal cours, const Filtre& filtre,
                                               const TypeListeGenreRessource& genres) {
  TCardinalDynArray ressources;
  for (const Visite& visite : RessourcesDuCours(base, cours, genres, filtre)) ressources.push_back(visite.Ressource);
  // Callers get ascending numbers; sorting does not remove a number that occurs twice.
  std::ranges::sort(ressources);
  return ressources;
}

TCardinalDynArray NumerosCoursDeRessourceNumero(const TBaseXiCX& base, Cardinal ressource) {
  TCardinalDynArray cours;
  for (const Visite& visite : CoursDeRessource(base, ressource, {})) cours.push_back(visite.Cours);
  return cours;
}

Cardinal NumeroPere(const TBaseXiCX& base, Cardinal cours) {
  // A course that is no son stands for itself, so callers need not test for it.
  return base.Cours.EstFils(cours) ? base.RelationParenteCours.NumeroDuPere(cours) : cours;
}

Cardinal GetNumeroDemandeDeReservation(const TBaseXiCX& base, Cardinal cours) {
  // Without a father it would answer the request for which no course was made.
  const Cardinal pere = base.DemandeReservation.NombreArticles() == 0 ? 0 : NumeroPere(base, cours);
  const TCardinalDynArray demandes =
      pere == 0 ? TCardinalDynArray() : base.DemandeReservation.NumerosArticlesDeCoursNumero(pere);
  // Requests are looked up by the father, so a son gives the same answer as he does. Several
  // requests give 0, just as none does.
  return demandes.size() == 1 ? demandes.front() : 0;
}

}  // namespace TRequetesCours
