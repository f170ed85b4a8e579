/*
 * Turns placed courses into sessions, one course in one week, and sets them against a period of
 * weeks and places. SemainesDansPeriode decides which weeks of a course touch the period; the
 * functions that add sessions combine this with the links to teachers or other resources and
 * append to the caller's list without emptying it. The hours of an absence come from the sessions
 * of the student, each cut to the part he missed. The lists of absences leave the sessions aside
 * and query base.AbsenceEleve directly.
 */
#include "regles/cours/periodes.h"

#include <algorithm>
#include <map>

#include "domaine/base_xi.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "regles/cours/cours.h"
#include "regles/numeros.h"

namespace {

TypeIntervalSemaineEtPlace EtendueDeSeance(const TBaseXiCX& base, const TypeCours& cours, Cardinal semaine) {
  const TypeSemaineEtPlace debut{semaine, cours.Place};
  // Both ends are included, so a session of 4 places starting at 10 moves on by 3, to 13. The
  // maximum keeps a duration of 0 from going below zero and counts it as one place.
  return {debut, base.FactoryTypeSemaineEtPlace().Avancer(debut, std::max(cours.Duree, Cardinal{1}) - 1)};
}

// The weeks in which a session of the course touches the period.
TypeDomaine SemainesDansPeriode(const TBaseXiCX& base, const TypeCours& cours, const PeriodeDePlaces& periode) {
  TypeDomaine semaines;
  // A father has no session of his own; his sons are met under their own numbers.
  if (cours.EstPere() || !cours.EstPlace()) return semaines;
  for (const Cardinal semaine : cours.DomaineCours& periode.Domaine) {
    // The places limit only the two ends of the period. For weeks 2, 3 and 5 from place 10, a
    // session at places 5 to 8 is out in week 2 but in for week 3. Week 4 is not tried at all.
    // With no week, the loop does not run and Etendue is not asked for its ends.
    if (EtendueDeSeance(base, cours, semaine).Chevauche(periode.Etendue())) semaines.InclureSemaine(semaine);
  }
  return semaines;
}

// Cuts the domain into unbroken runs and calls `chercher` once for each, as it takes one interval.
// Weeks 1 to 3 and 6 make two searches, 1 to 3 and 6 to 6, each from place 0 of the first week to
// the last place of the last one. An empty domain makes none.
template <typename Chercher>
TCardinalDynArray AbsencesParSuite(const TBaseXiCX& base, TypeDomaine domaine, Chercher chercher) {
  TCardinalDynArray absences;
  while (!domaine.EstVide()) {
    const Cardinal debut = domaine.PremiereSemaine(), fin = domaine.FinDeSuite(debut);
    const TypeIntervalSemaineEtPlace suite{{debut, 0}, {fin, base.ParametresTemps->PlacesParSemaineMoins1()}};
    Prolonger(absences, chercher(suite));
    // Taking the run away brings the next one to the front and ends the loop.
    domaine -= TypeDomaine::Intervalle(debut, fin);
  }
  return absences;
}

}  // namespace

namespace TRequetesSeance {

void AjouterSeancesSurPeriode(const TBaseXiCX& base, std::vector<TypeSeance>& seances, const PeriodeDePlaces& periode) {
  std::map<Cardinal, TypeDomaine> connues;
  // Only what the list held on entry is noted. What is added below need not be, since each course
  // has its turn once.
  for (const TypeSeance& seance : seances) connues[seance.NumeroCours].InclureSemaine(seance.Semaine);
  for (const Cardinal cours : base.Cours.ListeArticlesParIdent()) {
    const TypeDomaine semaines = SemainesDansPeriode(base, base.Cours.Get(cours), periode);
    if (semaines.EstVide()) continue;
    // These are the weeks that may still need a session without relation. With a course at 1 to 4,
    // week 1 already listed and a teacher at 2 to 3, only week 4 is left for one. The teachers'
    // sessions are added without a look at the list.
    TypeDomaine restantes = connues.contains(cours) ? semaines - connues[cours] : semaines;
    for (const Visite& visite :
         RessourcesDuCours(base, cours, {TypeGenreRessource::Professeur}, semaines, Liens::Separes)) {
      for (const Cardinal semaine : visite.Domaine) seances.push_back({semaine, cours, visite.Relation});
      restantes -= visite.Domaine;
    }
    for (const Cardinal semaine : restantes) seances.push_back({semaine, cours, 0});
  }
}

void AjouterSeancesSurPeriodePourRessource(const TBaseXiCX& base, std::vector<TypeSeance>& seances, Cardinal ressource,
                                           const PeriodeDePlaces& periode, TypeGenreRessource genre) {
  // Links are kept separate, so that each session can name the relation through which it was
  // found.
  for (const Visite& visite : CoursDeRessource(base, ressource, periode.Domaine, Liens::Separes)) {
    if (visite.Genre != genre) continue;
    // The link must cover the week and the session must touch the period in that same week.
    for (const Cardinal semaine : visite.Domaine& SemainesDansPeriode(base, base.Cours.Get(visite.Cours), periode)) {
      seances.push_back({semaine, visite.Cours, visite.Relation});
    }
  }
}

void AjouterSeancesSurPeriodePourProfesseur(const TBaseXiCX& base, std::vector<TypeSeance>& seances,
                                            Cardinal professeur, const PeriodeDePlaces& periode) {
  AjouterSeancesSurPeriodePourRessource(base, seances, professeur, periode, TypeGenreRessource::Professeur);
}

void AjouterSeancesSurPeriodePourEleve(const TBaseXiCX& base, std::vector<TypeSeance>& seances, Cardinal eleve,
                                       const PeriodeDePlaces& periode) {
  for (const Cardinal ressource : base.RelationRessourceEleve.NumerosRessourcesDEleveNumero(eleve)) {
    // Passing the resource's own kind makes the test on the kind let it through.
    AjouterSeancesSurPeriodePourRessource(base, seances, ressource, periode, base.Ressource.Get(ressource).Genre);
  }
}

TSommaireAbsenceEleve GetHeuresAbsencesDeAbsence(const TBaseXiCX& base, Cardinal numero) {
  const TypeAbsenceEleve& absence = base.AbsenceEleve.Get(numero);
  std::vector<TypeSeance> seances;
  AjouterSeancesSurPeriodePourEleve(
      base, seances, absence.NumeroEleve,
      {TypeDomaine::Intervalle(absence.SemaineDebut, absence.SemaineFin), absence.PlaceDebut, absence.PlaceFin});

  const TFactoryTypeSemaineEtPlace grille = base.FactoryTypeSemaineEtPlace();
  TSommaireAbsenceEleve heures;
  for (const TypeSeance& seance : seances) {
    const TypeCours& cours = base.Cours.Get(seance.NumeroCours);
    const auto [du, au] =
        grille.GetIntersectionIntervals(EtendueDeSeance(base, cours, seance.Semaine), absence.Periode());
    // The last place is included, hence its end and not its start. A session at places 10 to 13
    // and an absence from 12 on count from the start of 12 to the end of 13.
    const double duree = grille.EnDateTime(au, H_Fin) - grille.EnDateTime(du, H_Debut);
    heures.HCours = heures.HCours + duree;
    // The hours with AppelOblig are a part of HCours, not an addition to it.
    if (cours.AppelOblig) heures.HOblig = heures.HOblig + duree;
  }
  return heures;
}

}  // namespace TRequetesSeance

namespace TRequetesAbsenceEleve {

TCardinalDynArray ListeAbsencesSurDomaine(const TBaseXiCX& base, TypeDomaine domaine) {
  return AbsencesParSuite(base, domaine,
                          [&](const auto& suite) { return base.AbsenceEleve.NumerosAbsenceEleveSurPeriode(suite); });
}

TCardinalDynArray ListeAbsencesEleveNumeroSurDomaine(const TBaseXiCX& base, Cardinal eleve, TypeDomaine domaine) {
  return AbsencesParSuite(base, domaine, [&](const auto& suite) {
    return base.AbsenceEleve.NumerosAbsenceEleveParEleveEtPeriode(eleve, suite);
  });
}

bool AuMoinsUneAbsenceSurDomaine(const TBaseXiCX& base, TypeDomaine domaine) {
  return !ListeAbsencesSurDomaine(base, domaine).empty();
}

TCardinalDynArray ListeAbsencesSurDomaineEtPlace(const TBaseXiCX& base, const PeriodeDePlaces& periode) {
  // One search from end to end: for weeks 2 and 5, an absence in week 3 is found here, whereas
  // ListeAbsencesSurDomaine searches the two weeks apart and does not see it.
  return TriesSansDoublon(base.AbsenceEleve.NumerosAbsenceEleveSurPeriode(periode.Etendue()));
}

TCardinalDynArray ListeAbsencesEleveNumeroSurDomaineEtPlaces(const TBaseXiCX& base, Cardinal eleve,
                                                             const PeriodeDePlaces& periode) {
  return TriesSansDoublon(base.AbsenceEleve.NumerosAbsenceEleveParEleveEtPeriode(eleve, periode.Etendue()));
}

}  // namespace TRequetesAbsenceEleve
