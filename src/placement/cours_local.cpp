/*
 * Makes and removes courses that exist only in memory, with their relations. A course is first
 * described, then created, then linked to each resource, and the removal function also serves to
 * undo a creation that fails halfway. The epLocale mark set on the relations is what lets the
 * removal find them again.
 */
#include "placement/cours_local.h"

#include <limits>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"
#include "placement/contexte/cours_evalue.h"

Cardinal IdentLocalLibre(const TXiClientServeur_& table) {
  // Counts down from the top until no article answers. Nothing is reserved, so the article must be
  // created before the next call, or both get the same identifier.
  Cardinal ident = std::numeric_limits<Cardinal>::max();
  while (table.IdentEnNumero(ident) != 0) --ident;
  return ident;
}

Cardinal CreerRelationCoursLocale(TBaseXiCX& base, Cardinal cours, Cardinal ressource, TypeDomaine domaine) {
  if (!base.Cours.Existe(cours) || !base.Ressource.Existe(ressource)) return 0;
  return base.RelationCours.CreerArticle({.Ident = IdentLocalLibre(base.RelationCours),
                                          .NumeroRessource = ressource,
                                          .NumeroCours = cours,
                                          .Genre = base.Ressource.GenreRessourceNumero(ressource),
                                          .Persistance = epLocale,
                                          .DomaineRelation = domaine});
}

Cardinal CreerCoursLocal(TBaseXiCX& base, Cardinal matiere, Cardinal duree, TypeDomaine domaine,
                         const TCardinalDynArray& ressources) {
  std::optional<CoursEvalue> decrit = CoursDecrit(base, matiere, duree, domaine, ressources);
  if (!decrit) return 0;
  decrit->Contenu.Ident = IdentLocalLibre(base.Cours);
  const Cardinal cours = base.Cours.CreerArticle(decrit->Contenu);
  for (const Visite& relation : decrit->Relations) {
    // One relation that fails undoes the whole: the course goes, with the relations already made.
    if (CreerRelationCoursLocale(base, cours, relation.Ressource, domaine) != 0) continue;
    SupprimerCoursLocal(base, cours);
    return 0;
  }
  return cours;
}

bool SupprimerCoursLocal(TBaseXiCX& base, Cardinal cours) {
  if (!base.Cours.Existe(cours) || base.Cours.EstPersistanceBase(cours)) return false;
  const std::unique_ptr<ITransactionBase> transaction = base.CreerTransaction(false);
  for (const Cardinal relation : base.RelationCours.NumerosArticlesDeCoursNumero(cours)) {
    if (base.RelationCours.Get(relation).Persistance == epLocale) base.RelationCours.DetruireArticle(relation);
  }
  // Relations go before their course, and Commit is reached only once both are gone.
  if (!base.Cours.DetruireArticle(cours)) return false;
  transaction->Commit();
  return true;
}
