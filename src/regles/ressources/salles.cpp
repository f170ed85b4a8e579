/*
 * Chooses rooms by site, capacity and subfamily, and decides whether a room may stand for another
 * number of rooms. ControlerNombreSalles is the entry point for the second part: it sorts out the
 * simple cases, then relies on counts of named rooms, of rooms taken by one course and of courses
 * that overlap. Those counts see a course as using the group whether it is tied to the group
 * itself or to one of its named rooms. It only gives a verdict and leaves the base as it is.
 */
#include "regles/ressources/salles.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/relation_famille.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/participants.h"
#include "regles/numeros.h"
#include "regles/occupation/grilles.h"
#include "regles/ressources/liens.h"
#include "regles/ressources/ressources.h"
#include "regles/ressources/semaines_par_place.h"

namespace {

// The callers count these visits as rooms, so the relations are asked for separately. One to a
// named room belongs to the group through NumeroMere, one to the group itself by its number.
Visites RelationsAuGroupeDeSalles(const TBaseXiCX& base, Cardinal cours, Cardinal groupe, const Filtre& filtre) {
  Visites visites = RessourcesDuCours(base, cours, {TypeGenreRessource::Salle}, filtre, Liens::Separes);
  std::erase_if(visites, [&](const Visite& visite) {
    return visite.Ressource != groupe && TRequetesRessources::NumeroMere(base, visite.Ressource) != groupe;
  });
  return visites;
}

// Decides whether a group may shrink to a single room. The order sets which refusal is reported
// when several apply: named rooms, then a course that takes several, then courses that overlap.
// One named room alone is no obstacle.
TypeControleNombreSalles ControlerFinDuGroupeDeSalles(const TBaseXiCX& base, Cardinal groupe) {
  using enum TypeControleNombreSalles;
  if (NombreSallesDuGroupe(base, groupe) >= 2) return PlusieursSallesNommees;
  if (NombreMaxSallesUtiliseesParCours(base, groupe) > 1) return CoursAPlusieursSalles;
  return CoursSuperposesDansGroupeDeSalles(base, groupe) ? CoursSuperposes : DevientUneSalle;
}

}  // namespace

TCardinalDynArray SallesAccessiblesALaReservation(const TBaseXiCX& base) {
  return Retenus(ListeRessourcesDuGenreParNom(base, TypeGenreRessource::Salle),
                 [&](Cardinal salle) { return base.Ressource.Get(salle).AccessibleALaReservation; });
}

bool TSalle::LaSalleEstConformeAuCritereSiteFamilleEffectif(const TBaseXiCX& base, Cardinal numero,
                                                            const TypeCriteres& criteres) {
  const TypeRessource* salle = base.Ressource.TryGet(numero);
  if (!salle || (criteres.Site != 0 && criteres.Site != salle->NumeroSite)) return false;
  // With 30 seats entered, a demand for 35 fails and one for 30 passes; 0 seats entered passes
  // both.
  if (salle->EffectifSaisi != 0 && salle->EffectifSaisi < criteres.Effectif) return false;
  if (criteres.SousFamilles.empty()) return true;
  const TCardinalDynArray siennes = base.RelationFamille.NumerosSousFamillesDElementNumeroEtGenre(numero, GF_Salles);
  // The room may have other subfamilies as well; a single wanted one that is missing rules it out.
  return std::ranges::all_of(criteres.SousFamilles, [&](Cardinal voulue) { return FigureDans(siennes, voulue); });
}

bool TSalle::ListeSalleEstConformeSiteFamilleEffectif(const TBaseXiCX& base, const TCardinalDynArray& salles,
                                                      const TypeCriteres& criteres) {
  // An empty list conforms, and an unknown number in the list makes it fail.
  return std::ranges::all_of(
      salles, [&](Cardinal salle) { return LaSalleEstConformeAuCritereSiteFamilleEffectif(base, salle, criteres); });
}

TCardinalDynArray TSalle::ListeSalleDeSiteFamilleEffectif(const TBaseXiCX& base, const TypeCriteres& criteres) {
  // The final sort puts the rooms in order of number, so the order by name of the source list is
  // lost.
  return TriesSansDoublon(Retenus(ListeRessourcesDuGenreParNom(base, TypeGenreRessource::Salle), [&](Cardinal salle) {
    return LaSalleEstConformeAuCritereSiteFamilleEffectif(base, salle, criteres);
  }));
}

Cardinal NombreSallesDuGroupe(const TBaseXiCX& base, Cardinal groupe) {
  return static_cast<Cardinal>(TRequetesSalles::ListeSallesDuGroupeDeSalles(base, groupe).size());
}

Cardinal NombreRelationsCoursAuGroupeDeSalles(const TBaseXiCX& base, Cardinal cours, Cardinal groupe) {
  return static_cast<Cardinal>(RelationsAuGroupeDeSalles(base, cours, groupe, {}).size());
}

void TypeSallesParSemaine::Ajouter(TypeDomaine semaines) {
  // Counts only grow, so the running maximum stays exact. Adding weeks 1 to 2, then 2 to 3, gives
  // 1, 2 and 1 for the three weeks and a maximum of 2. Call it once for each relation.
  for (const Cardinal semaine : semaines) Maximum = std::max(Maximum, ++Nombre[semaine]);
}

TypeSallesParSemaine NombreRelationsCoursAuGroupeDeSallesParSemaine(const TBaseXiCX& base, Cardinal cours,
                                                                    Cardinal groupe, TypeDomaine domaine) {
  TypeSallesParSemaine salles;
  for (const Visite& visite : RelationsAuGroupeDeSalles(base, cours, groupe, domaine)) salles.Ajouter(visite.Domaine);
  return salles;
}

Cardinal NombreMaxSallesUtiliseesParCours(const TBaseXiCX& base, Cardinal groupe) {
  Cardinal maximum = 0;
  for (const Visite& visite : CoursDuGroupeDeSalles(base, groupe, TypeDomaine::Complet())) {
    if (base.Cours.EstPere(visite.Cours)) continue;
    // Counted week by week: two rooms taken in different weeks make one room at a time, not two.
    const auto salles = NombreRelationsCoursAuGroupeDeSallesParSemaine(base, visite.Cours, groupe, visite.Domaine);
    maximum = std::max(maximum, salles.Maximum);
  }
  return maximum;
}

bool CoursSuperposesDansGroupeDeSalles(const TBaseXiCX& base, Cardinal groupe) {
  SemainesParPlace prises(*base.ParametresTemps);
  for (const Visite& visite : CoursDuGroupeDeSalles(base, groupe, TypeDomaine::Complet())) {
    const TypeCours& cours = base.Cours.Get(visite.Cours);
    // A course without a place occupies nothing yet, and a father course is left out as in
    // NombreMaxSallesUtiliseesParCours.
    if (!cours.EstPlace() || cours.EstPere()) continue;
    const TypeDomaine semaines = visite.Domaine & cours.DomaineCours;
    // Each course is compared with those before it and only then added; the other way round it
    // would meet itself.
    if (prises.Rencontre(cours, semaines)) return true;
    prises.Ajouter(cours, semaines);
  }
  return false;
}

Cardinal NombreSallesNecessairesAuGroupe(const TBaseXiCX& base, Cardinal groupe) {
  // Starts from the named rooms and is only ever raised. With 3 named rooms, a course that takes 4
  // and 2 rooms in use at once, the answer is 4.
  Cardinal necessaires = NombreSallesDuGroupe(base, groupe);
  for (const Cardinal salle : ListeRessourcesLieesSelonOptions(base, groupe, {.SallesDuGroupe = true})) {
    for (const Visite& visite : CoursDeRessource(base, salle, TypeDomaine::Complet())) {
      necessaires = std::max(necessaires, NombreRelationsCoursAuGroupeDeSalles(base, visite.Cours, groupe));
    }
  }
  const OccupationRessource occupation = RemplirOccupationRessource(base, groupe, false, TypeDomaine::Complet());
  for (const CaseOccupation place : occupation.Resume) necessaires = std::max(necessaires, Cardinal{place.Numero});
  return necessaires;
}

TypeControleNombreSalles ControlerNombreSalles(const TBaseXiCX& base, Cardinal numero, Cardinal nombre) {
  using enum TypeControleNombreSalles;
  const TypeRessource* salle = base.Ressource.TryGet(numero);
  if (!salle || salle->Genre != TypeGenreRessource::Salle) return PasUneSalle;
  if (!TXiRessource::EstUnGroupeDeSalles(*salle)) {
    // For a room that is no group, 0 and 1 both mean that it stays a single room.
    if (nombre < 2) return SansChangement;
    return TRequetesSalles::NumeroGroupeDeSalles(base, numero) != 0 ? DejaDansUnGroupe : DevientUnGroupe;
  }
  // Growth never needs a look at the courses, so it is settled first. For a group of 5, asking 6
  // gives GroupeAgrandi and 5 SansChangement.
  if (nombre >= salle->NombreSalles) return nombre > salle->NombreSalles ? GroupeAgrandi : SansChangement;
  if (nombre < 2) return ControlerFinDuGroupeDeSalles(base, numero);
  // If a group of 5 needs 4 rooms, 3 is refused as TropPeuDeSalles and 4 is accepted as
  // GroupeReduit. Values under 2 have already left, with their own reasons for refusal.
  return nombre < NombreSallesNecessairesAuGroupe(base, numero) ? TropPeuDeSalles : GroupeReduit;
}
