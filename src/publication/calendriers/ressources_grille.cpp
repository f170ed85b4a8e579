/*
 * Works out whose courses go into each exported timetable. Requests come as resources, as ranks of
 * relations or as students. The first two pass through RessourcesDeLaGrille, which may widen the
 * filter for a class, and then through RessourcesUtiles, which follows the links of the resource
 * according to its kind. Students take a shorter way: their own resources, kept if they have
 * courses in the weeks asked for.
 */
#include "publication/calendriers/ressources_grille.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/ressources/relation_ressources.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/cours.h"
#include "regles/ressources/ressources.h"

using enum TypeGenreRessource;
using enum TypeOptionFiltreCours;

namespace {

// Keeps the order of arrival, and the first place of a number stands: {4, 7} with {7, 9} gives {4,
// 7, 9}. Callers rely on this to reach a resource by several links without listing it twice.
void AjouterAbsentes(TCardinalDynArray& liste, const TCardinalDynArray& ressources) {
  for (const Cardinal ressource : ressources) {
    if (std::ranges::find(liste, ressource) == liste.end()) liste.push_back(ressource);
  }
}

// The parts of a class, of one of the two kinds.
TCardinalDynArray PartiesDeGenre(const TBaseXiCX& base, Cardinal classe, TypeGenreRessource genre) {
  // The request returns the parts whatever their kind, and the next step keeps those of the wanted
  // one.
  TCardinalDynArray parties =
      TRequetesRessources::ListePartiesDeRessourceNumero(base, classe, TRequetesRessources::Parties::DuDiplome);
  std::erase_if(parties, [&](Cardinal partie) { return !base.Ressource.ArticleNumeroEstDeGenre(partie, {genre}); });
  return parties;
}

// Declared ahead because the two functions call each other: a group opens its components, and a
// component may be a group.
void AjouterComposantes(const TBaseXiCX& base, TCardinalDynArray& liste, Cardinal groupe,
                        const TypeOptionsFiltreCours& filtre);

// Adds the resource, then what the filter links to its kind. Groups alone recurse: a class reached
// from a TD is added without its own parts. Kinds without a branch, such as teachers and rooms,
// bring just themselves.
void AjouterRessourcesUtiles(const TBaseXiCX& base, TCardinalDynArray& liste, Cardinal ressource,
                             const TypeOptionsFiltreCours& filtre) {
  const TypeGenreRessource genre = base.Ressource.GenreRessourceNumero(ressource);
  // A class asked for without impAvecClassePourClasse is left out here, so its list may hold
  // nothing but its parts, or be empty.
  if (genre != Classe || filtre.Contient(impAvecClassePourClasse)) AjouterAbsentes(liste, {ressource});
  if (genre == Groupe && filtre.Contient(impAvecComposantePourGroupe)) {
    AjouterComposantes(base, liste, ressource, filtre);
  } else if (genre == Classe) {
    if (filtre.Contient(impAvecPartiePourClasse)) AjouterAbsentes(liste, PartiesDeGenre(base, ressource, TD));
    if (filtre.Contient(impAvecOptionPourClasse)) AjouterAbsentes(liste, PartiesDeGenre(base, ressource, Option));
  } else if (genre == TD || genre == Option) {
    // TDs and options take the same two steps, each kind under its own pair of filter options.
    if (filtre.Contient(genre == TD ? impAvecClassePourPartie : impAvecClassePourOption)) {
      AjouterAbsentes(liste, ListeRessourcesDeGenreContenantRessource(base, ressource, Classe));
    }
    if (filtre.Contient(genre == TD ? impAvecPartiePourPartie : impAvecPartiePourOption)) {
      AjouterAbsentes(liste, ListeRessourcesLieesParLiensPartie(base, ressource));
    }
  }
}

// What a group holds counts as if it were asked for on its own; a group that is there already was seen.
void AjouterComposantes(const TBaseXiCX& base, TCardinalDynArray& liste, Cardinal groupe,
                        const TypeOptionsFiltreCours& filtre) {
  TCardinalDynArray nouvelles;
  for (const Cardinal relation : base.RelationRessources.NumerosArticlesDeRessource1Numero(groupe)) {
    const Cardinal composante = base.RelationRessources.Get(relation).NumeroRessource2;
    if (base.Ressource.Existe(composante) && std::ranges::find(liste, composante) == liste.end()) {
      nouvelles.push_back(composante);
    }
  }
  // The new components enter the list before any of them is opened, which ends the recursion when
  // groups hold each other: if 5 holds 6 and 6 holds 5, opening 6 finds 5 already listed.
  AjouterAbsentes(liste, nouvelles);
  for (const Cardinal composante : nouvelles) AjouterRessourcesUtiles(base, liste, composante, filtre);
}

// One part whose relation to the class is marked EstExtrait is enough. A relation number of 0
// means that there is none, and must be tested before Get. A class without parts counts as not
// deployed.
bool EstDeployee(const TBaseXiCX& base, Cardinal classe) {
  const TCardinalDynArray parties =
      TRequetesRessources::ListePartiesDeRessourceNumero(base, classe, TRequetesRessources::Parties::DuDiplome);
  return std::ranges::any_of(parties, [&](Cardinal partie) {
    const Cardinal relation = base.RelationRessources.NumeroArticleDeRessource1EtRessource2(classe, partie);
    return relation != 0 && base.RelationRessources.Get(relation).EstExtrait;
  });
}

// The filter is taken by value, so widening it for one class does not spill over to the next
// resource of the same request.
TCardinalDynArray RessourcesDeLaGrille(const TBaseXiCX& base, Cardinal ressource, TypeOptionsFiltreCours filtre,
                                       Deploiement deploiement) {
  const bool classe = base.Ressource.ArticleNumeroEstDeGenre(ressource, {Classe});
  if (deploiement == Deploiement::AvecParties && classe && !EstDeployee(base, ressource)) {
    filtre |= {impAvecPartiePourClasse, impAvecOptionPourClasse};
  }
  return RessourcesUtiles(base, ressource, filtre);
}

}  // namespace

TCardinalDynArray RessourcesUtiles(const TBaseXiCX& base, Cardinal ressource, const TypeOptionsFiltreCours& filtre) {
  TCardinalDynArray liste;
  AjouterRessourcesUtiles(base, liste, ressource, filtre);
  return liste;
}

TypeRessourcesParGrille RessourcesParGrilleDeRessources(const TBaseXiCX& base, const TCardinalDynArray& ressources,
                                                        const TypeOptionsFiltreCours& filtre, Deploiement deploiement) {
  // Sized at once, so that the timetable at place i answers the resource at place i. An unknown
  // number keeps its place with zeros and an empty list.
  TypeRessourcesParGrille grilles(ressources.size());
  for (std::size_t i = 0; i < ressources.size(); ++i) {
    if (!base.Ressource.Existe(ressources[i])) continue;
    grilles[i] = {0, ressources[i], RessourcesDeLaGrille(base, ressources[i], filtre, deploiement)};
  }
  return grilles;
}

// Without grouping, each rank gets one timetable, empty if its relation or second resource is not
// found. With grouping such ranks are skipped, and places no longer match: ranks 3, 4 and 8 with
// first resources 20, 20 and 31 give two timetables, which carry ranks 3 and 8.
TypeRessourcesParGrille RessourcesParGrilleDeRelations(const TBaseXiCX& base, const TCardinalDynArray& rangs,
                                                       const TypeOptionsFiltreCours& filtre, Deploiement deploiement) {
  const bool regrouper = filtre.Contient(impRegrouperRessourcesMemeClasse);
  TypeRessourcesParGrille grilles;
  for (const Cardinal rang : rangs) {
    const TypeRelationRessources* relation =
        base.RelationRessources.TryGet(base.RelationRessources.FIndexParGenre1TrisNom1Genre2EtNom2.NumeroDuRang(rang));
    if (!relation || !base.Ressource.Existe(relation->NumeroRessource2)) {
      if (!regrouper) grilles.emplace_back();
      continue;
    }
    const Cardinal principale = regrouper ? relation->NumeroRessource1 : relation->NumeroRessource2;
    // Without grouping, end() forces a new timetable even when the same resource comes twice.
    const auto grille = regrouper
                            ? std::ranges::find(grilles, principale, &TypeRessourceGrille::NumeroRessourcePrincipale)
                            : grilles.end();
    const TCardinalDynArray utiles = RessourcesDeLaGrille(base, relation->NumeroRessource2, filtre, deploiement);
    if (grille == grilles.end()) {
      grilles.push_back({rang, principale, utiles});
    } else {
      AjouterAbsentes(grille->RessourcesUtiles, utiles);
    }
  }
  return grilles;
}

TCardinalDynArray RessourcesEleveSurDomaine(const TBaseXiCX& base, Cardinal eleve, TypeDomaine domaine) {
  TCardinalDynArray ressources = base.RelationRessourceEleve.NumerosRessourcesDEleveNumero(eleve);
  // Weeks are tested for each resource on its own, so one without a course in them disappears
  // before the sort.
  std::erase_if(ressources, [&](Cardinal numero) { return CoursDeRessource(base, numero, domaine).empty(); });
  return base.Ressource.FIndexParGenreEtNomEtPrenomEtCode.TrierNumeros(ressources);
}

TypeRessourcesParGrille RessourcesParGrilleDEleves(const TBaseXiCX& base, const TCardinalDynArray& eleves,
                                                   TypeDomaine domaine) {
  TypeRessourcesParGrille grilles;
  // The number in the place of the main resource is a student's here: it must not be looked up
  // among resources.
  for (const Cardinal eleve : eleves) grilles.push_back({0, eleve, RessourcesEleveSurDomaine(base, eleve, domaine)});
  return grilles;
}
