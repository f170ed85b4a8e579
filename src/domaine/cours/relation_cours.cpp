/*
 * Stores which resources take part in which courses during which weeks, and lists these links by
 * genre, weeks or kind of course. Each link carries a copy of its resource's genre, so that
 * indexes and filters need not read the resource.
 */
#include "domaine/cours/relation_cours.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/ressources/ressource.h"

TXiRelationCours::TXiRelationCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationCours", "RELATIONCOURS")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                      .ref("NumeroCours", &R::NumeroCours, "TXiCours", Nul::Interdit)
                      .champ("DomaineRelation", &R::DomaineRelation)
                      .champ("Genre", &R::Genre)
                      .enMemoire()
                      .fichier(".RLC")
                      .avant({6, 0, 99}, {{"NumeroRessource", kParPosition},
                                          {"NumeroCours", kParPosition},
                                          {"DomaineRelation", kSurSeptOctets},
                                          1})) {}

TCardinalDynArray TXiRelationCours::ListeRelationsDuCours(Cardinal cours, const TypeListeGenreRessource& genres,
                                                          TypeDomaine domaine) const {
  TCardinalDynArray retenues;
  // This range is a view on the index, so the loop must not change the table. The returned list is
  // a copy that callers may keep while they do.
  for (const Cardinal numero : RelationsDuCours(cours)) {
    const R& relation = Get(numero);
    // One shared week is enough: weeks 1 to 5 meet a domain of 5 to 9, weeks 1 to 4 do not. A link
    // without weeks is never kept, even against the complete domain.
    if (genres.Contient(relation.Genre) && !(relation.DomaineRelation & domaine).EstVide()) retenues.push_back(numero);
  }
  return retenues;
}

TCardinalDynArray TXiRelationCours::ListeRelationsDeRessource(Cardinal ressource, TypeDomaine domaine) const {
  TCardinalDynArray retenues;
  for (const Cardinal numero : RelationsDeRessource(ressource)) {
    if (!(Get(numero).DomaineRelation & domaine).EstVide()) retenues.push_back(numero);
  }
  return retenues;
}

TCardinalDynArray TXiRelationCours::ListeCoursDeRessource(Cardinal ressource) const {
  TCardinalDynArray retenus;
  for (const Cardinal numero : RelationsDeRessource(ressource)) {
    const Cardinal cours = Get(numero).NumeroCours;
    // Weeks are not looked at here, so a link without any still brings its course.
    if (!FBase.Cours.EstPere(cours)) retenus.push_back(cours);
  }
  return retenus;
}

void TXiRelationCours::RecopierChamps(R& relation) const {
  // Without a matching resource, the genre stays as it was.
  if (const TypeRessource* ressource = FBase.Ressource.TryGet(relation.NumeroRessource)) {
    relation.Genre = ressource->Genre;
  }
}

// An empty text means no objection; only local links are refused.
std::string_view TXiRelationCours::RefusEcriture(const R& relation) const {
  return relation.Persistance == epLocale ? "Relation cours locale" : "";
}
