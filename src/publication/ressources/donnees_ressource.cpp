/*
 * Works out which resources stand behind a page, and from them which courses, publics and
 * calendars belong to it. GetListeRessources expands one resource into a list, and
 * EstCoursDeLEmploiDuTemps compares its widest form with the resources of a course.
 * GetListeCalendriers starts from the result of GetListePublics. The functions read the base and
 * keep nothing between calls.
 */
#include "publication/ressources/donnees_ressource.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/matiere.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "domaine/ressources/relation_professeur_diplome.h"
#include "domaine/ressources/ressource.h"
#include "publication/vocabulaire/liste_sans_doublon.h"
#include "regles/cours/cours.h"
#include "regles/ressources/ressources.h"

using enum TypeGenreRessource;

namespace THttpDonneesRessource {

std::vector<Num<TypeRessource>> GetListeRessources(const TBaseXiCX& base, const RessourceInternet& ressource,
                                                   const OptionsListeRessources& options) {
  std::vector<Num<TypeRessource>> liste;
  // Numbers without a record and unpublished resources drop out here. The resource that was asked
  // for does not pass through this filter: it is pushed below as it is.
  const auto ajouter = [&](const TCardinalDynArray& ressources) {
    for (const Cardinal numero : ressources) {
      const TypeRessource* article = base.Ressource.TryGet(numero);
      if (article && article->EstPublie) liste.push_back(numero);
    }
  };
  // A student's number belongs to another table than that of the resources, so it must not enter
  // the list itself, and the options have no effect for him.
  if (ressource.Genre == RessourceInternetEtudiants) {
    ajouter(base.RelationRessourceEleve.NumerosArticlesClassesTdsEtOptionsDEleveNumero(ressource.Numero));
    return liste;
  }
  const Cardinal numero = ressource.Numero;
  liste.push_back(numero);
  if (base.Ressource.ArticleNumeroEstDeGenre(numero, {Classe}) && options.AvecTdOption) {
    ajouter(TRequetesRessources::ListePartiesDeRessourceNumero(base, numero, TRequetesRessources::Parties::DuDiplome));
  }
  if (base.Ressource.ArticleNumeroEstDeGenre(numero, {TD, Option})) {
    if (options.AvecPromotion) {
      ajouter(ListeRessourcesDeGenreContenantRessource(base, numero, Classe));
    }
    if (options.AvecLien) ajouter(ListeRessourcesLieesParLiensPartie(base, numero));
  }
  return liste;
}

bool EstCoursPublie(const TBaseXiCX& base, const TypeCours& cours) {
  const TypeMatiere* matiere = base.Matiere.TryGet(cours.NumeroMatiere);
  return !cours.EstPere() && matiere && matiere->EstPublie;
}

bool EstCoursDeLEmploiDuTemps(const TBaseXiCX& base, const RessourceInternet& ressource, Cardinal cours,
                              TypeDomaine semaines) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article || !EstCoursPublie(base, *article) || (article->DomaineCours & semaines).EstVide()) return false;
  // The binary search below needs these numbers in ascending order; if they came unsorted, courses
  // would silently be missed.
  const TCardinalDynArray presentes = TRequetesCours::ListeRessourcesDeCoursNumero(base, cours);
  return std::ranges::any_of(
      GetListeRessources(base, ressource, {.AvecTdOption = true, .AvecPromotion = true, .AvecLien = true}),
      [&](Cardinal numero) { return std::ranges::binary_search(presentes, numero); });
}

TCardinalDynArray GetListePublics(const TBaseXiCX& base, Cardinal professeur) {
  ListeSansDoublon publics;
  // The courses are walked before the diplomas because the list keeps the place where a number was
  // first found: courses giving 7, 3, 7 and diplomas 3, 9 yield 7, 3, 9.
  for (const Visite& visite : CoursDeRessource(base, professeur, {})) {
    for (const Visite& presence : RessourcesDuCours(base, visite.Cours, {Classe, TD, Option}, {})) {
      publics.Ajouter(presence.Ressource);
    }
  }
  for (const Cardinal diplome : base.RelationProfesseurDiplome.NumerosDiplomesDeProfesseurNumero(professeur)) {
    publics.Ajouter(diplome);
  }
  return publics.Prendre();
}

TCardinalDynArray GetListeCalendriers(const TBaseXiCX& base, Cardinal professeur) {
  ListeSansDoublon calendriers;
  for (const Cardinal numero : GetListePublics(base, professeur)) {
    // Calendar 0 is added like another one, so callers must expect it in the list.
    if (const TypeRessource* diplome = base.Ressource.TryGet(numero)) calendriers.Ajouter(diplome->NumeroCalendrier);
  }
  return calendriers.Prendre();
}

}  // namespace THttpDonneesRessource
