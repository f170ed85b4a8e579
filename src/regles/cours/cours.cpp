#include "regles/cours/cours.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/cours/relation_parente_cours.h"
#include "domaine/reservations/demande_reservation.h"
#include "regles/numeros.h"
#include "regles/ressources/ressources.h"

namespace {

// The relations of one course and one resource follow each other in both walks.
void AjouterVisite(Visites& visites, Liens liens, const Visite& visite) {
  const bool suite = liens == Liens::Reunis && !visites.empty() && visites.back().Cours == visite.Cours &&
                     visites.back().Ressource == visite.Ressource;
  if (suite) {
    visites.back().Domaine |= visite.Domaine;
  } else {
    visites.push_back(visite);
  }
}

// Memory answers slowly: each relation is asked for some steps before it is read.
template <typename Lire>
void LireRelations(const TXiRelationCours& relations, const PlageArticles& plage, Lire lire) {
  PlageArticles::Iterateur suivante = plage.begin();
  const auto demander = [&] {
    if (suivante != plage.end()) __builtin_prefetch(relations.Contenu(*suivante++));
  };
  for (int avance = 0; avance < 12; ++avance) demander();
  for (const Cardinal numero : plage) {
    demander();
    lire(numero, relations.Get(numero));
  }
}

// The other resources through which one attends a course.
TCardinalDynArray Representants(const TBaseXiCX& base, Cardinal ressource, const PresenceDansCours& presence) {
  using enum TypeGenreRessource;
  TCardinalDynArray liste;
  if (!presence.AvecStructure && !presence.AvecLiensPartie) return liste;
  const auto estPartie = [&](Cardinal numero) { return base.Ressource.ArticleNumeroEstDeGenre(numero, {TD, Option}); };
  const auto structure = [&](Cardinal numero) {
    return estPartie(numero) ? TCardinalDynArray{TRequetesRessources::NumeroMere(base, numero)}
                             : TRequetesRessources::ListePartiesDeRessourceNumero(
                                   base, numero, TRequetesRessources::Parties::DuDiplome);
  };
  if (presence.AvecStructure) liste = structure(ressource);
  const bool groupe = base.Ressource.ArticleNumeroEstDeGenre(ressource, {Groupe});
  if (groupe) {
    for (const Cardinal composante : TCardinalDynArray(liste)) Prolonger(liste, structure(composante));
  }
  if (presence.AvecLiensPartie) {
    for (const Cardinal partie : groupe ? TCardinalDynArray(liste) : TCardinalDynArray{ressource}) {
      if (estPartie(partie)) Prolonger(liste, ListeRessourcesLieesParLiensPartie(base, partie, Meres::LaMeme));
    }
  }
  return liste;
}

}  // namespace

const Visites& CoursDeRessource(const TBaseXiCX& base, Cardinal ressource, const Filtre& filtre, Liens liens,
                                Visites& visites) {
  visites.clear();
  LireRelations(base.RelationCours, base.RelationCours.RelationsDeRessource(ressource),
                [&](Cardinal numero, const TypeRelationCours& relation) {
                  const TypeDomaine semaines = filtre ? relation.DomaineRelation & *filtre : relation.DomaineRelation;
                  if (filtre && semaines.EstVide()) return;
                  __builtin_prefetch(base.Cours.Contenu(relation.NumeroCours));
                  AjouterVisite(visites, liens, {numero, relation.NumeroCours, ressource, relation.Genre, semaines});
                });
  std::erase_if(visites, [&](const Visite& visite) {
    const TypeCours* cours = base.Cours.TryGet(visite.Cours);
    return !cours || (filtre && (visite.Domaine & cours->DomainePotentiel).EstVide());
  });
  return visites;
}

const Visites& RessourcesDuCours(const TBaseXiCX& base, Cardinal cours, const TypeListeGenreRessource& genres,
                                 const Filtre& filtre, Liens liens, Visites& visites) {
  visites.clear();
  for (const Cardinal numero : base.RelationCours.RelationsDuCours(cours)) {
    const TypeRelationCours& relation = base.RelationCours.Get(numero);
    const TypeDomaine semaines = filtre ? relation.DomaineRelation & *filtre : relation.DomaineRelation;
    if (!genres.Contient(relation.Genre) || (filtre && semaines.EstVide())) continue;
    AjouterVisite(visites, liens, {numero, cours, relation.NumeroRessource, relation.Genre, semaines});
  }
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

TypeDomaine DomaineDesRelations(const TBaseXiCX& base, Cardinal ressource, Cardinal cours) {
  TypeDomaine domaine;
  for (const Cardinal numero : base.RelationCours.FIndexParRessourceEtCours.Egaux(ressource, cours)) {
    domaine |= base.RelationCours.Get(numero).DomaineRelation;
  }
  return domaine;
}

TypeDomaine DomaineRessourceDansCours(const TBaseXiCX& base, Cardinal ressource, Cardinal cours,
                                      const PresenceDansCours& presence) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return {};
  TypeDomaine domaine = DomaineDesRelations(base, ressource, cours);
  for (const Cardinal autre : Representants(base, ressource, presence)) {
    domaine |= DomaineDesRelations(base, autre, cours);
  }
  return domaine & (presence.AvecDomaineCours ? article->DomaineCours : article->DomainePotentiel);
}

namespace TRequetesCours {

TCardinalDynArray ListeRessourcesDeCoursNumero(const TBaseXiCX& base, Cardinal cours, const Filtre& filtre,
                                               const TypeListeGenreRessource& genres) {
  TCardinalDynArray ressources;
  for (const Visite& visite : RessourcesDuCours(base, cours, genres, filtre)) ressources.push_back(visite.Ressource);
  std::ranges::sort(ressources);
  return ressources;
}

TCardinalDynArray NumerosCoursDeRessourceNumero(const TBaseXiCX& base, Cardinal ressource) {
  TCardinalDynArray cours;
  for (const Visite& visite : CoursDeRessource(base, ressource, {})) cours.push_back(visite.Cours);
  return cours;
}

Cardinal NumeroPere(const TBaseXiCX& base, Cardinal cours) {
  return base.Cours.EstFils(cours) ? base.RelationParenteCours.NumeroDuPere(cours) : cours;
}

Cardinal GetNumeroDemandeDeReservation(const TBaseXiCX& base, Cardinal cours) {
  // Without a father it would answer the request for which no course was made.
  const auto sienne = [&](Cardinal numero) {
    const TCardinalDynArray demandes =
        numero == 0 ? TCardinalDynArray() : base.DemandeReservation.NumerosArticlesDeCoursNumero(numero);
    return demandes.size() == 1 ? demandes.front() : 0;
  };
  if (base.DemandeReservation.NombreArticles() == 0) return 0;
  const Cardinal demande = sienne(cours);
  return demande != 0 || !base.Cours.EstFils(cours) ? demande : sienne(NumeroPere(base, cours));
}

}  // namespace TRequetesCours
