/*
 * Builds the course to evaluate, read from the base or assembled from a description. Both ways
 * fill the same CoursEvalue, whose relations NumeroRelation then searches in order. A description
 * starts from the table's initial record, then ties its resources one by one and yields nothing at
 * the first unknown number.
 */
#include "placement/contexte/cours_evalue.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/ressources/ressource.h"
#include "regles/ressources/ressources.h"

Cardinal CoursEvalue::NumeroRelation(Cardinal ressource) const {
  const auto relation = std::ranges::find(Relations, ressource, &Visite::Ressource);
  return relation == Relations.end() ? 0 : relation->Relation;
}

CoursEvalue CoursDeLaBase(const TBaseXiCX& base, Cardinal cours) {
  return {cours, base.Cours.Get(cours), RessourcesDuCours(base, cours, kToutesRessources, {}, Liens::Separes)};
}

std::optional<CoursEvalue> CoursDecrit(const TBaseXiCX& base, Cardinal matiere, Cardinal duree, TypeDomaine domaine,
                                       const TCardinalDynArray& ressources) {
  CoursEvalue decrit;
  TypeCours& cours = decrit.Contenu;
  base.Cours.InitialiserArticle(cours);
  cours.NumeroMatiere = matiere;
  cours.Duree = duree;
  cours.DomainePotentiel = cours.DomaineCours = domaine;
  cours.NombreSemaines = domaine.NombreSemaines();
  cours.DansDomaine = true;
  cours.EstVisualisable = false;
  cours.Persistance = epLocale;

  Visites& relations = decrit.Relations;
  const auto relier = [&](Cardinal numero) {
    const TypeRessource* ressource = base.Ressource.TryGet(numero);
    // Counting from 1 keeps 0 free for NumeroRelation to mean no relation.
    if (ressource)
      relations.push_back({static_cast<Cardinal>(relations.size() + 1), 0, numero, ressource->Genre, domaine});
    return ressource != nullptr;
  };
  for (const Cardinal ressource : ressources) {
    if (!relier(ressource)) return {};
    // The last relation is the one just added, so its kind must be read before any component
    // follows it.
    if (relations.back().Genre != TypeGenreRessource::Groupe) continue;
    if (!std::ranges::all_of(TGroupe::ListeComposantesDeGroupeNumero(base, ressource), relier)) return {};
  }
  // Numbers were given in order of request and survive the sort. A resource tied as relations 1
  // and 3 keeps 1 in front, which NumeroRelation returns.
  std::ranges::sort(relations, {}, [](const Visite& v) { return std::tuple(v.Genre, v.Ressource, v.Relation); });
  return decrit;
}
