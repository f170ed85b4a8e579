/*
 * Creates and deletes the links between two resources, where the first holds the second, and keeps
 * the headcounts in step. A link from a resource to itself is also an article of the same table,
 * and IServiceRelationRessources creates only those. Headcounts are recounted through the
 * operation of IServiceRessource, after the link has been written or deleted, since they depend on
 * what is linked.
 */
#include "domaine/ressources/relation_ressources.h"
#include "regles/ressources/liens.h"
#include "services/ressources/ressources.h"

using enum TypeGenreRessource;

namespace {

Cardinal CreerArticleRelation(TBaseXiCX& base, Cardinal contenant, Cardinal contenu, bool obligatoire) {
  // Only a link to itself can be an extract, and not for a part: a class 12 linked to 12 gives
  // true, a TD linked to itself gives false. Testing the first end is enough, as both are then the
  // same.
  const bool deSoi = contenant == contenu, estPartie = kParties.Contient(base.Ressource.Get(contenant).Genre);
  return base.RelationRessources.Creer([&](TypeRelationRessources& relation) {
    relation.NumeroRessource1 = contenant;
    relation.NumeroRessource2 = contenu;
    relation.Obligatoire = obligatoire;
    relation.EstExtrait = deSoi && !estPartie;
  });
}

// 0 when the first one is a part: it holds nothing.
Cardinal RelierRessources(IServiceRessource& s, TBaseXiCX& base, Cardinal contenant, Cardinal contenu,
                          bool obligatoire) {
  // Has to precede the checks below: a part linked to itself would be refused there as two parts.
  if (contenant == contenu) return CreerArticleRelation(base, contenant, contenu, obligatoire);
  const TypeGenreRessource genre1 = base.Ressource.Get(contenant).Genre, genre2 = base.Ressource.Get(contenu).Genre;
  // A teacher is not linked to a class or a part, in either direction.
  VerifierContexte(!(genre1 == Professeur && kClassesEtParties.Contient(genre2)));
  VerifierContexte(!(genre2 == Professeur && kClassesEtParties.Contient(genre1)));
  if (kParties.Contient(genre1)) {
    // Two parts are an error, while a part given with another kind is accepted but creates
    // nothing.
    VerifierContexte(!kParties.Contient(genre2));
    return 0;
  }
  const Cardinal relation = CreerArticleRelation(base, contenant, contenu, obligatoire);
  // Only the container gains members, so the other end is not recounted.
  if (genre1 == Groupe || genre1 == Classe) s.MettreAJourEffectifCalcule(contenant);
  return relation;
}

void SupprimerArticleRelation(TServiceCX& c, Cardinal numero) {
  TBaseXiCX& base = c.Base;
  const TypeRelationRessources& relation = base.RelationRessources.Get(numero);
  // The two ends are copied because they are still needed once the article is gone.
  const std::array extremites = {relation.NumeroRessource1, relation.NumeroRessource2};
  base.RelationRessources.DetruireCS(numero);
  for (const Cardinal ressource : extremites) {
    // Both ends are looked at, but only those that are a public have a headcount to update.
    if (EstUnPublic(base.Ressource.Get(ressource)))
      c.Acceder<IServiceRessource>().MettreAJourEffectifCalcule(ressource);
  }
}

void SeparerRessources(TServiceCX& c, Cardinal ressource1, Cardinal ressource2) {
  for (const Cardinal ressource : {ressource1, ressource2}) c.Base.Ressource.VerifierReference(ressource, false);
  const TypeRelationsEntreRessources relations = RelationsRessourcesEntre(c.Base, ressource1, ressource2);
  // At least one direction must exist; each one found is then deleted.
  if (!relations) Refuser<TResultatBaseArticleInexistant>(&c.Base.RelationRessources);
  if (relations.Relation12 != 0) SupprimerArticleRelation(c, relations.Relation12);
  // For a resource and itself both directions are the same link, which must not be deleted twice.
  if (relations.Relation21 != 0 && ressource1 != ressource2) SupprimerArticleRelation(c, relations.Relation21);
}

}  // namespace

void DefinirRelationsDesRessources(IServiceRessource& s, TServiceCX& c) {
  s.CreerRelationRessources = [&](Cardinal contenant, Cardinal contenu, Cardinal& cree, bool obligatoire) {
    cree = RelierRessources(s, c.Base, contenant, contenu, obligatoire);
  };
  s.SupprimerRelationsEntreLesRessources = std::bind_front(SeparerRessources, std::ref(c));
}

void Definir(IServiceRelationRessources& s, TServiceCX& c) {
  s.Creer = [&c](Cardinal ressource, Cardinal& cree, bool obligatoire) {
    cree = CreerArticleRelation(c.Base, ressource, ressource, obligatoire);
  };
  s.Supprimer = std::bind_front(SupprimerArticleRelation, std::ref(c));
  s.SupprimerTableau = c.SuppressionEnTableau(s.Supprimer);
}
