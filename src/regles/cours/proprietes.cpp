/*
 * Answers questions about a course or a subject from the data in the base, without changing it. A
 * course is first looked up by number; an unknown one gives a neutral answer where TryGet is used,
 * while the length functions need a number that exists. Lengths and the strict subject test go
 * through FilsOuCoursSeul, so a father is judged by its sons. The display functions narrow the
 * weeks first, then ask for resources, colours or ranks.
 */
#include "regles/cours/proprietes.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/matiere.h"
#include "domaine/cours/regroupement_cours.h"
#include "domaine/cours/relation_matieres.h"
#include "domaine/cours/typologie_cours.h"
#include "domaine/cursus/relation_cursus_module.h"
#include "domaine/cursus/ressource_cursus.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/parente.h"
#include "regles/cours/relations.h"
#include "regles/planning/sites_des_cours.h"
#include "regles/ressources/eleves.h"

namespace {

constexpr TColor kSansCouleur = 0xFFFFFF;

const TIndexXi& OrdreDAffichage(const TBaseXiCX& base) { return base.Ressource.FIndexParGenreEtNomEtPrenomEtCode; }

TColor CouleurDeMatiere(const TBaseXiCX& base, Cardinal numero) {
  const TypeMatiere* matiere = base.Matiere.TryGet(numero);
  return matiere ? matiere->CouleurMatiere : kSansCouleur;
}

}  // namespace

TypeDomaine DomaineEffectifCoursNumero(const TBaseXiCX& base, Cardinal cours) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return {};
  // The choice depends on the placement alone, so a course that is both mobile and placed answers
  // with DomaineCours.
  return article->EstPlace() ? article->DomaineCours : article->DomainePotentiel;
}

bool CoursEstImpose(const TBaseXiCX& base, Cardinal cours) {
  // A lock on a father does not count here; its sons have to be asked one by one.
  return base.Cours.EstVerrouille(cours) && !base.Cours.EstPere(cours);
}

namespace TRequetesCours {

std::string_view NomRegroupementDeCoursNumero(const TBaseXiCX& base, Cardinal cours) {
  const TypeCours* article = base.Cours.TryGet(cours);
  const TypeRegroupementCours* regroupement =
      article ? base.RegroupementCours.TryGet(article->NumeroRegroupement) : nullptr;
  return regroupement ? regroupement->Nom : std::string_view();
}

Cardinal DureePlaceeDuCoursNumeroSurDomaine(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine) {
  // The potential weeks of the course itself are tested, before any son is read: a father whose
  // own potential weeks miss the domain gives 0. Get is used, so the course must exist.
  if ((base.Cours.Get(cours).DomainePotentiel & domaine).EstVide()) return 0;
  Cardinal duree = 0;
  for (const Cardinal numero : FilsOuCoursSeul(base, cours)) {
    const TypeCours& article = base.Cours.Get(numero);
    // The factor 2 turns places into half places. A course of 3 places with 4 of its weeks in the
    // domain adds 2 * 3 * 4 = 24; a son that is not placed adds nothing.
    if (article.EstPlace()) duree += 2 * article.Duree * (article.DomaineCours & domaine).NombreSemaines();
  }
  return duree;
}

Cardinal DureeAnnuelleDuCoursNumero(const TBaseXiCX& base, Cardinal cours) {
  base.Cours.VerifierReference(cours, false);
  Cardinal duree = 0;
  for (const Cardinal numero : FilsOuCoursSeul(base, cours)) {
    const TypeCours& article = base.Cours.Get(numero);
    // Unlike the placed length, this takes the week count stored in the article, whether the
    // course is placed or not: 2 places over 30 weeks add 2 * 2 * 30 = 120 half places.
    duree += 2 * article.Duree * article.NombreSemaines;
  }
  return duree;
}

bool AuMoinsUnCoursAvecAppelOblig(const TBaseXiCX& base) {
  for (const Cardinal numero : base.Cours.Numeros()) {
    if (base.Cours.Get(numero).AppelOblig) return true;
  }
  return false;
}

}  // namespace TRequetesCours

namespace TCours {

TColor GetCouleur(const TBaseXiCX& base, Cardinal cours, TypeGenreAffichageCouleurCours affichage,
                  TypeDomaine domaine) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return kSansCouleur;
  if (affichage == ACP_Matiere) return CouleurDeMatiere(base, article->NumeroMatiere);
  // Only weeks that the course really has may decide its site, so the requested ones are cut down
  // to DomaineCours first.
  if (affichage == ACP_Site) return CouleurSiteDeCoursNumero(base, cours, domaine & article->DomaineCours);
  const TypeTypologieCours* typologie = base.TypologieCours.TryGet(article->NumeroTypologie);
  // White also covers a course without a typology and a display kind not handled above.
  return affichage == ACP_Typologie && typologie ? typologie->Couleur : kSansCouleur;
}

TColor GetCouleurPersonnalisee(const TBaseXiCX& base, Cardinal cours, const TypeRessourceEx& ressource,
                               TypeGenreAffichageCouleurCours affichage, TypeDomaine domaine) {
  // Only the subject can differ from one viewer to another; the other colours are the same for
  // everybody and come from GetCouleur.
  if (affichage != ACP_Matiere) return GetCouleur(base, cours, affichage, domaine);
  const bool eleve = ressource.Genre == TypeGenreRessourceEx::EleveEx;
  return CouleurDeMatiere(
      base, TRelationRessourceMatiere::NumeroMatiereOuMatierePerso(base, eleve, ressource.Numero, cours, domaine));
}

TCardinalDynArray ListeRessourcesDeCoursNumeroPourAffichage(const TBaseXiCX& base, Cardinal cours,
                                                            const TypeListeGenreRessource& genres, TypeDomaine domaine,
                                                            bool parNom) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return {};
  // A mobile course keeps all the weeks asked for, because its resources are not tied to the weeks
  // in DomaineCours. Any other course is limited to its own.
  if (!article->CoursMobile) domaine &= article->DomaineCours;
  const TCardinalDynArray ressources = TRequetesCours::ListeRessourcesDeCoursNumero(base, cours, domaine, genres);
  return parNom ? OrdreDAffichage(base).TrierNumeros(ressources) : ressources;
}

TCardinalDynArray ListeRangRessourcesDeCoursNumero(const TBaseXiCX& base, Cardinal cours,
                                                   const TypeListeGenreRessource& genres, TypeDomaine domaine) {
  // The ranks are read from the index itself, so the list is requested without the sort by name.
  return OrdreDAffichage(base).RangDesNumeros(
      ListeRessourcesDeCoursNumeroPourAffichage(base, cours, genres, domaine, false));
}

TCardinalDynArray GetTableauCoursDeMatiere(const TBaseXiCX& base, Cardinal matiere) {
  TCardinalDynArray cours = base.Cours.NumerosArticlesDeMatiereNumero(matiere);
  // The list is a local copy, so erasing from it leaves the index of the base as it was. Fathers
  // go because their sons are counted in their place.
  std::erase_if(cours, [&](Cardinal numero) { return !base.Cours.EstPlace(numero) || base.Cours.EstPere(numero); });
  return cours;
}

}  // namespace TCours

bool CoursEstDeLaMatiere(const TBaseXiCX& base, Cardinal cours, Cardinal matiere) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article || article->NumeroMatiere != matiere) return false;
  // A father answers by its own subject unless its Compactabilite holds NonEvaluable; only then
  // are the sons read. With subject 5 on the father and 5 and 7 on the sons, subject 5 gives false
  // with that flag and true without it.
  if (!article->EstPere() || !article->Compactabilite.Contient(TypeGenreCompactabilite::NonEvaluable)) return true;
  return std::ranges::all_of(FilsOuCoursSeul(base, cours),
                             [&](Cardinal fils) { return base.Cours.Get(fils).NumeroMatiere == matiere; });
}

Cardinal NombreCoursDeMatiereEtRessource(const TBaseXiCX& base, Cardinal matiere, Cardinal ressource) {
  return static_cast<Cardinal>(
      std::ranges::count_if(TRequetesCours::NumerosCoursDeRessourceNumero(base, ressource), [&](Cardinal cours) {
        // The cheaper test on the subject comes first. The second one drops courses whose first
        // relation with the resource has no week in common with them, and makes the count 0 for a
        // group.
        return CoursEstDeLaMatiere(base, cours, matiere) &&
               CoursARessourceSurDomaine(base, ressource, cours, TypeDomaine::Complet(), false);
      }));
}

bool MatieresIncompatibles(const TBaseXiCX& base, Cardinal matiere1, Cardinal matiere2) {
  // The binary search needs the list of the first subject in ascending order. Only that list is
  // read, so swapping the arguments asks another question.
  return std::ranges::binary_search(base.RelationMatieres.MatieresIncompatibles(matiere1), matiere2);
}

bool CursusUtiliseParRessources(const TBaseXiCX& base, Cardinal cursus) {
  return base.RessourceCursus.NombreArticlesDeCursusNumero(cursus) != 0;
}

bool ModuleUtiliseDansCursus(const TBaseXiCX& base, Cardinal module) {
  return !base.RelationCursusModule.NumerosArticlesDeModuleNumero(module).empty();
}
