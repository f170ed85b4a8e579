/*
 * Follows the links between courses and resources in both directions and turns the visits it finds
 * into lists of courses, resources, teachers or students. CoursDeRessource starts from a resource
 * and RessourcesDuCours from a course; each visit carries the weeks of the link. Those weeks
 * belong to the link and not to the sessions, so whoever needs the weeks really taught must also
 * cut them to the course's DomaineCours. The larger queries are built on the smaller ones, and the
 * base is only read.
 */
#include "regles/cours/participants.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/parametres/temps.h"
#include "regles/numeros.h"
#include "regles/ressources/ressources.h"

using enum TypeGenreRessource;

namespace {

TCardinalDynArray ElevesDesRessourcesDuCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine,
                                             const TypeListeGenreRessource& genres) {
  TCardinalDynArray eleves;
  // The weeks decide which resources count. Once a resource counts, its students are taken without
  // regard to weeks.
  for (const Visite& visite : RessourcesDuCours(base, cours, genres, domaine)) {
    Prolonger(eleves, base.RelationRessourceEleve.NumerosElevesDeRessourceNumero(visite.Ressource));
  }
  return eleves;
}

}  // namespace

Visites CoursDesRessources(const TBaseXiCX& base, const TCardinalDynArray& ressources, const Filtre& filtre,
                           Liens liens) {
  Visites toutes, visites;
  for (const Cardinal ressource : ressources) {
    // Each result is copied before the next call, which is handed the same `visites` again. A
    // resource listed twice adds its visits twice.
    std::ranges::copy(CoursDeRessource(base, ressource, filtre, liens, visites), std::back_inserter(toutes));
  }
  return toutes;
}

Visites CoursDuGroupeDeSalles(const TBaseXiCX& base, Cardinal groupe, const Filtre& filtre, Liens liens) {
  TCardinalDynArray salles = TRequetesSalles::ListeSallesDuGroupeDeSalles(base, groupe);
  // Rooms from the list whose own group is another one are left out.
  std::erase_if(salles, [&](Cardinal salle) { return TRequetesSalles::NumeroGroupeDeSalles(base, salle) != groupe; });
  // The group is added before the sort, so it takes its place among the rooms and does not simply
  // come last.
  salles.push_back(groupe);
  return CoursDesRessources(base, base.Ressource.FIndexParGenreNomEtCode.TrierNumeros(salles), filtre, liens);
}

TCardinalDynArray ListeCoursDeRessourceSurDomaine(const TBaseXiCX& base, Cardinal ressource, const Filtre& filtre,
                                                  bool seulementAvecPlace, Liens liens) {
  TCardinalDynArray cours;
  for (const Visite& visite : CoursDeRessource(base, ressource, filtre, liens)) {
    // The test is on the place, not on the state of the course. NONPLACE belongs to the settings
    // of the base and may not be taken for a constant.
    if (seulementAvecPlace && base.Cours.Get(visite.Cours).Place == base.ParametresTemps->NONPLACE) continue;
    cours.push_back(visite.Cours);
  }
  return cours;
}

namespace TRequetesCours {

EnsembleRessourceExDomaine ListeRessourcesEtDomaineDeCoursNumero(const TBaseXiCX& base, Cardinal cours,
                                                                 TypeDomaine filtre,
                                                                 const TypeListeGenreRessource& genres) {
  EnsembleRessourceExDomaine paires;
  for (const Cardinal numero : base.RelationCours.ListeRelationsDuCours(cours, genres, filtre)) {
    const TypeRelationCours& relation = base.RelationCours.Get(numero);
    // The filter chooses the relation but does not cut it: a relation at 1 to 10 met by a filter
    // of 3 to 4 enters with 1 to 10.
    paires.Add({base.Ressource.GetRessourceEx(relation.NumeroRessource), relation.DomaineRelation});
  }
  return paires;
}

std::vector<TypeRessourceExDomaine> ListeRessourcesEtDomaineDeCoursNumeroSansComposanteDeRegroupement(
    const TBaseXiCX& base, Cardinal cours, TypeDomaine filtre, const TypeListeGenreRessource& genres) {
  // `paires` stays untouched while `liste` shrinks, so each group is read with its full weeks
  // whatever was taken from the list before.
  const EnsembleRessourceExDomaine paires = ListeRessourcesEtDomaineDeCoursNumero(base, cours, filtre, genres);
  std::vector<TypeRessourceExDomaine> liste(paires.begin(), paires.end());
  for (const TypeRessourceExDomaine& groupe : paires) {
    if (groupe.RessourceEx.Genre != TypeGenreRessourceEx::GroupeEx) continue;
    for (const Cardinal composante : TGroupe::ListeComposantesDeGroupeNumero(base, groupe.RessourceEx.Numero)) {
      // The pairs of this part move to the end and the others keep their order. `siennes` is that
      // end of the list.
      const auto siennes = std::ranges::stable_partition(
          liste, [&](const TypeRessourceExDomaine& paire) { return paire.RessourceEx.Numero != composante; });
      // Equal weeks must be picked out before the subtraction, which would otherwise leave those
      // pairs in the list without a week. With a group at 1 to 4, a class at 1 to 4 disappears and
      // one at 1 to 10 keeps 5 to 10. A second group at 5 to 10 with the same class then removes
      // it too.
      const auto effacees = std::ranges::remove(siennes, groupe.Domaine, &TypeRessourceExDomaine::Domaine);
      // The loop stops where the removed pairs begin, as the values beyond that point are no
      // longer meaningful.
      for (auto paire = siennes.begin(); paire != effacees.begin(); ++paire) paire->Domaine -= groupe.Domaine;
      liste.erase(effacees.begin(), effacees.end());
    }
  }
  return liste;
}

EnsembleCardinalDomaine ListeCoursEtDomaineDeRessourceNumero(const TBaseXiCX& base, Cardinal ressource) {
  std::vector<TypeCardinalDomaine> paires;
  for (const Visite& visite : CoursDeRessource(base, ressource, {}, Liens::Separes)) {
    const TypeCours& cours = base.Cours.Get(visite.Cours);
    // A link at 1 to 10 of a course placed in weeks 3 and 12 gives week 3. A course that is not
    // placed keeps all the weeks of the link.
    const TypeDomaine semaines = cours.EstPlace() ? visite.Domaine & cours.DomaineCours : visite.Domaine;
    if (!semaines.EstVide()) paires.push_back({visite.Cours, semaines});
  }
  return EnsembleCardinalDomaine(std::move(paires));
}

TCardinalDynArray NumerosIntervenantsDePublic(const TBaseXiCX& base, Cardinal ressource, TypeDomaine domaine) {
  // A set, because the same teacher may come back through several courses or links.
  EnsembleCardinal professeurs;
  for (const auto& [cours, semaines] : ListeCoursEtDomaineDeRessourceNumero(base, ressource)) {
    // Both must be there in the same week. Asked for 1 to 4, with a resource present from 3 to 6,
    // only teachers of weeks 3 and 4 are sought.
    for (const Visite& visite : RessourcesDuCours(base, cours, {Professeur}, domaine & semaines)) {
      professeurs.Add(visite.Ressource);
    }
  }
  return {professeurs.begin(), professeurs.end()};
}

TCardinalDynArray NumerosElevesDeCoursNumeroEtGenreRessource(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine,
                                                             TypeGenreRessource genre) {
  return ElevesDesRessourcesDuCours(base, cours, domaine, {genre});
}

TCardinalDynArray NumerosElevesDeCoursNumero(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine) {
  // Students are reached through these three kinds; other resources of the course are passed over.
  return ElevesDesRessourcesDuCours(base, cours, domaine, {Classe, TD, Option});
}

}  // namespace TRequetesCours
