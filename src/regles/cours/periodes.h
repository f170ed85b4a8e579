// Only the product's other programs use it.
#pragma once

#include <vector>

#include "domaine/eleves/absence_eleve.h"
#include "domaine/ressources/genre_ressource.h"

// Sessions and absences within a period.

// Weeks, of which the first begins at one place and the last ends with another.
struct PeriodeDePlaces {
  TypeDomaine Domaine;
  Cardinal PlacePremiereSemaine = 0, PlaceDerniereSemaine = 0;

  // From end to end, with the weeks that the domain leaves out.
  TypeIntervalSemaineEtPlace Etendue() const {
    return {{Domaine.PremiereSemaine(), PlacePremiereSemaine}, {Domaine.DerniereSemaine(), PlaceDerniereSemaine}};
  }
};

struct TypeSeance {
  Cardinal Semaine = 0, NumeroCours = 0;
  Cardinal NumeroRelationCours = 0;  // through which it was found; 0: the course alone
  bool operator==(const TypeSeance&) const = default;
};

// These add the sessions that touch the period, by course, relation and week.
namespace TRequetesSeance {

// One for each teacher; one without relation where the list has none yet.
void AjouterSeancesSurPeriode(const TBaseXiCX& base, std::vector<TypeSeance>& seances, const PeriodeDePlaces& periode);
// Nothing when the resource is of another kind.
void AjouterSeancesSurPeriodePourRessource(const TBaseXiCX& base, std::vector<TypeSeance>& seances, Cardinal ressource,
                                           const PeriodeDePlaces& periode, TypeGenreRessource genre);
void AjouterSeancesSurPeriodePourProfesseur(const TBaseXiCX& base, std::vector<TypeSeance>& seances,
                                            Cardinal professeur, const PeriodeDePlaces& periode);
// Through each of his resources.
void AjouterSeancesSurPeriodePourEleve(const TBaseXiCX& base, std::vector<TypeSeance>& seances, Cardinal eleve,
                                       const PeriodeDePlaces& periode);

TSommaireAbsenceEleve GetHeuresAbsencesDeAbsence(const TBaseXiCX& base, Cardinal absence);

}  // namespace TRequetesSeance

namespace TRequetesAbsenceEleve {

// For each unbroken run of weeks: an absence that touches two of them stands there twice.
TCardinalDynArray ListeAbsencesSurDomaine(const TBaseXiCX& base, TypeDomaine domaine);
TCardinalDynArray ListeAbsencesEleveNumeroSurDomaine(const TBaseXiCX& base, Cardinal eleve, TypeDomaine domaine);
bool AuMoinsUneAbsenceSurDomaine(const TBaseXiCX& base, TypeDomaine domaine);
// Over the whole extent of the period.
TCardinalDynArray ListeAbsencesSurDomaineEtPlace(const TBaseXiCX& base, const PeriodeDePlaces& periode);
TCardinalDynArray ListeAbsencesEleveNumeroSurDomaineEtPlaces(const TBaseXiCX& base, Cardinal eleve,
                                                             const PeriodeDePlaces& periode);

}  // namespace TRequetesAbsenceEleve
