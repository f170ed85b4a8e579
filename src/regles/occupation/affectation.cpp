/*
 * Weighs changes to courses without making them: adding, replacing or removing a resource, and
 * changing a length. The two questions about a user's rights share one reading of the protections,
 * Obstacles, and combine it differently. The ranking runs each course, or its sons, through one
 * Classeur, which gathers the lists and the possible weeks as it goes. The check of a length stops
 * at the first refusal.
 */
#include "regles/occupation/affectation.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/parametres/temps.h"
#include "moteur/tables/tableau_indices.h"
#include "regles/cours/parente.h"
#include "regles/cours/relations.h"
#include "regles/droits/administres.h"
#include "regles/droits/protections.h"
#include "regles/numeros.h"
#include "regles/occupation/semaines_libres.h"
#include "regles/ressources/liens.h"
#include "utilisateurs/utilisateur_connecte.h"

namespace {

struct Obstacles {
  bool Cours = false, Salle = false;  // protected from the user
  bool PasseOutre = false;            // his right over the rooms of protected courses applies
};

Obstacles ObstaclesPour(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal ressource,
                        Cardinal cours) {
  if (!base.Ressource.Existe(ressource) || !base.Cours.Existe(cours)) return {};
  const Cardinal copie = TRequetesAdministreUtilisateur::CopieDeLUtilisateurConnecte(base, connecte);
  const bool salle = base.Ressource.Get(ressource).Genre == TypeGenreRessource::Salle;
  // The room is judged by the user's copy and not by RessourceEstProtegeePourUtilisateurConnecte,
  // so a simulation does not lift its protection here. The right counts for rooms alone: it opens
  // no protected course to another kind of resource.
  return {CoursEstProtegePourUtilisateurConnecte(base, connecte, cours),
          RessourceEstProtegeePourCopieUtilisateur(base, connecte, ressource, copie),
          salle && connecte.ALeDroit(TypeDroit::AccesSallesDesCoursProteges)};
}

// The relations that go when a resource is replaced: a group takes along those of all that it concerns.
TCardinalDynArray RelationsRemplacees(const TBaseXiCX& base, Cardinal relation) {
  const TypeRelationCours& article = base.RelationCours.Get(relation);
  if (article.Genre != TypeGenreRessource::Groupe) return {relation};
  TCardinalDynArray relations;
  for (const Cardinal tiee : ParcourirRessourceEtRessourcesTiees(base, article.NumeroRessource, true, true)) {
    Prolonger(relations, base.RelationCours.NumerosArticlesDeCoursEtRessource(article.NumeroCours, tiee));
  }
  return relations;
}

class Classeur {
 public:
  Classeur(const TBaseXiCX& base, Cardinal ressource, TypeDomaine domaine, const OptionsClassement& options)
      : FBase(base), FRessource(ressource), FDomaine(domaine), FOptions(options), FAgendas(base) {
    // An intersection can only shrink, so it starts from all the weeks asked for; a union starts
    // empty and grows. If no course is classified, these are the results.
    if (options.Intersection) Classement.DomainePossible = domaine;
  }

  // False for a course that lacks the resource to be replaced.
  bool Traiter(Cardinal cours) {
    TypeDomaine semaines = FDomaine & DomainePotentielDeReference(FBase, cours);
    BesoinDeRessource besoin{.AvecIndisponibilites = FOptions.AvecIndisponibilites};
    if (FOptions.RessourceRemplacee != 0) {
      const Cardinal numero = NumeroRelationCoursDeRessourceEtCours(FBase, FOptions.RessourceRemplacee, cours);
      if (numero == 0) return false;
      const TypeRelationCours& relation = FBase.RelationCours.Get(numero);
      // The new resource is wanted only in the weeks of the one that leaves, except for a group,
      // whose relation does not narrow them. If the course leaves weeks 1 to 10 open and the
      // relation covers 4 to 12, 4 to 10 remain.
      if (relation.Genre != TypeGenreRessource::Groupe) semaines &= relation.DomaineRelation;
      besoin.RelationsIgnorees = RelationsRemplacees(FBase, numero);
    }
    // Traites also holds the courses that Classer then puts in neither list.
    TableIndAjouter(cours, Classement.Traites);
    Classer(cours, semaines, besoin);
    return true;
  }

  ClassementDeCours Classement;

 private:
  void Classer(Cardinal cours, TypeDomaine semaines, const BesoinDeRessource& besoin) {
    const TypeCours& article = FBase.Cours.Get(cours);
    // A placed course is judged on its own weeks; an unplaced one, or a mobile son, on its
    // potential weeks.
    const bool fixe = article.EstPlace() && !(article.CoursMobile && FBase.Cours.EstFils(cours));
    const TypeDomaine reference = fixe ? article.DomaineCours : DomainePotentielDeReference(FBase, cours);
    const TypeDomaine liees =
        semaines & DomaineRessourceLieeAuCours(FBase, FRessource, cours, besoin.RelationsIgnorees);
    const TypeDomaine voulues = semaines - liees;
    const bool dejaPresente = !(liees & reference).EstVide();
    // The resource is there already and no week is left to fill: the course goes into neither list
    // and does not weigh on DomainePossible.
    if (dejaPresente && voulues.EstVide()) return;

    const TypeDomaine libres = FAgendas.DomaineLibre(FRessource, cours, voulues, besoin);
    if (voulues.EstVide() || !(libres & reference).EstVide()) {
      // Only the reference weeks count. If 1 to 3 are the reference and all wanted, being free in
      // 1, 2 and 3 makes the course complete, in 1 and 2 partial. Where the resource already
      // attends one of them, the course is partial at best.
      const bool complet = !dejaPresente && libres.Contient(voulues & reference);
      TableIndAjouter(cours, complet ? Classement.Complets : Classement.Partiels);
    }
    // Free weeks outside the reference count here, and so do courses that were put in neither
    // list: with Intersection, one of them without a free week empties the result.
    TypeDomaine& possible = Classement.DomainePossible;
    possible = FOptions.Intersection ? possible & libres : possible | libres;
  }

  const TBaseXiCX& FBase;
  Cardinal FRessource;
  TypeDomaine FDomaine;
  const OptionsClassement& FOptions;
  Agendas FAgendas;
};

}  // namespace

bool RessourceInterditeDansCours(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal ressource,
                                 Cardinal cours) {
  const Obstacles obstacles = ObstaclesPour(base, connecte, ressource, cours);
  // A protected room is refused in protected and free courses alike; the right only opens a
  // protected course to rooms that are not closed to him.
  return obstacles.Salle || (obstacles.Cours && !obstacles.PasseOutre);
}

bool RessourceNonModifiableDansCours(const TBaseXiCX& base, const IUtilisateurConnecte& connecte, Cardinal ressource,
                                     Cardinal cours) {
  const Obstacles obstacles = ObstaclesPour(base, connecte, ressource, cours);
  // A course that is not protected lets even a protected room go, though
  // RessourceInterditeDansCours would not let it back in.
  return obstacles.Cours && (obstacles.Salle || !obstacles.PasseOutre);
}

bool RessourceEstRetirableDuCours(const TBaseXiCX& base, Cardinal ressource, Cardinal cours, TypeDomaine domaine) {
  if (!base.Ressource.ArticleNumeroEstDeGenre(ressource, {TypeGenreRessource::Groupe})) {
    // A resource that the course lacks counts as removable; otherwise a second one that is not a
    // group has to be there.
    return !CoursARessourceSurDomaine(base, ressource, cours, TypeDomaine::Complet(), false) ||
           NombreRessourcesHorsGroupesDuCours(base, cours) > 1;
  }
  const TypeRelationCours* relation =
      base.RelationCours.TryGet(NumeroRelationCoursDeRessourceEtCours(base, ressource, cours));
  if (!relation) return false;
  const TypeDomaine retirees = relation->DomaineRelation & domaine;
  // Something stays if another resource is no component of the group, or is one with weeks beyond
  // those that go: with group and component both on weeks 1 to 10, removing 1 to 5 leaves the
  // component on 6 to 10.
  return std::ranges::any_of(
      RessourcesDuCours(base, cours, kToutesRessources, TypeDomaine::Complet()), [&](const Visite& autre) {
        return autre.Ressource != ressource &&
               (!EstComposanteDeGroupe(base, autre.Ressource, ressource) || !retirees.Contient(autre.Domaine));
      });
}

ClassementDeCours ClasserCoursPourAjoutRessource(const TBaseXiCX& base, Cardinal ressource,
                                                 const TCardinalDynArray& cours, TypeDomaine domaine,
                                                 const OptionsClassement& options) {
  Classeur classeur(base, ressource, domaine, options);
  for (const Cardinal numero : cours) {
    if (options.ModifiablesPour && RessourceInterditeDansCours(base, *options.ModifiablesPour, ressource, numero)) {
      continue;
    }
    for (const Cardinal seul : FilsOuCoursSeul(base, numero)) {
      // The first son without the resource to be replaced ends the walk for this course only; the
      // sons already handled stay in the lists.
      if (!classeur.Traiter(seul)) break;
    }
  }
  return std::move(classeur.Classement);
}

ControleDuree ControlerModificationDureeCours(const TBaseXiCX& base, const IUtilisateurConnecte& connecte,
                                              Cardinal cours, Cardinal duree, TypeDomaine domaine,
                                              const std::function<Cardinal()>& dureeMaximale) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return ControleDuree::CoursInexistant;
  if (!connecte.ALeDroit(TypeDroit::ModificationDeCours)) return ControleDuree::SansDroit;
  if (duree == 0 || duree > base.ParametresTemps->PlacesParJour) return ControleDuree::DureeInvalide;
  if (CoursEstProtegePourUtilisateurConnecte(base, connecte, cours)) return ControleDuree::CoursProtege;
  if (duree > dureeMaximale()) return ControleDuree::TropLongue;
  // A father or a placed course is held to its own weeks, another one to its potential weeks,
  // unless it is cumulable. A placed course on weeks 1 to 10, asked about for 1 to 5, has to be
  // shared.
  const bool deborde = article->EstPere() || article->EstPlace()
                           ? !domaine.Contient(article->DomaineCours)
                           : !base.Cours.EstCumulable(cours) && !domaine.Contient(article->DomainePotentiel);
  return deborde || base.Cours.EstFils(cours) ? ControleDuree::APartager : ControleDuree::Possible;
}
