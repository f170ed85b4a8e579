/*
 * Keeps for each place of the week the set of weeks in which it is marked, whether by courses or
 * by refusals. Marks are only added, and places past the end of the grid are ignored.
 */
#include "regles/ressources/semaines_par_place.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/disponibilite_ressource.h"

SemainesParPlace::SemainesParPlace(const TypeParametresTemps& temps) : FPlaces(temps.PlacesParSemaine) {}

void SemainesParPlace::Ajouter(Cardinal premiere, Cardinal derniere, TypeDomaine semaines) {
  for (Cardinal place = premiere; place <= derniere && place < FPlaces.size(); ++place) FPlaces[place] |= semaines;
}

void SemainesParPlace::Ajouter(const TypeCours& cours, TypeDomaine semaines) {
  // Without this test, a course of no length at place 0 would end at 0 - 1, which wraps to the
  // greatest Cardinal and marks the whole grid.
  if (cours.Duree != 0) Ajouter(cours.Place, cours.Place + cours.Duree - 1, semaines);
}

bool SemainesParPlace::Rencontre(const TypeCours& cours, TypeDomaine semaines) const {
  // Testing the distance from the start lets a length of 0 meet nothing.
  for (Cardinal place = cours.Place; place - cours.Place < cours.Duree && place < FPlaces.size(); ++place) {
    if (!(FPlaces[place] & semaines).EstVide()) return true;
  }
  return false;
}

TypeDomaine SemainesParPlace::Partout() const {
  TypeDomaine partout = TypeDomaine::Complet();
  for (const TypeDomaine semaines : FPlaces) partout &= semaines;
  return partout;
}

SemainesParPlace SemainesRefusees(const TBaseXiCX& base, Cardinal ressource) {
  SemainesParPlace refusees(*base.ParametresTemps);
  for (const Cardinal numero : base.DisponibiliteRessource.NumerosArticlesDArticleNumero(ressource)) {
    const TypeDisponibilite& refus = base.DisponibiliteRessource.Get(numero);
    // Other kinds of entry do not count as refusals. PlaceFin is itself refused.
    if (refus.Genre == GRDisponibilite) refusees.Ajouter(refus.PlaceDebut, refus.PlaceFin, refus.DomaineDisponibilite);
  }
  return refusees;
}
