/*
 * Converts between places of the weekly grid, weekdays and dates, and works on the holidays of the
 * year. Dates are counted from the first date in the time parameters, and holidays are either laid
 * out as one bit a day or compared as periods whose two ends belong to them. The functions on
 * periods change nothing in the base: they return the numbers and new bounds for the caller to
 * apply. The last functions add the dates of the year to a set of weeks and leave the text to
 * TMethodesDomaine.
 */
#include "regles/planning/calendrier.h"

#include <algorithm>
#include <cmath>

#include "domaine/base_xi.h"
#include "domaine/parametres/temps.h"
#include "domaine/temps/jour_ferie.h"
#include "types/semaines/methodes_domaine.h"
#include "types/temps/dates.h"

namespace {

// Reading through this index is what puts the lists of the three functions on periods in order of
// start date.
TCardinalDynArray FeriesParDateDebut(const TBaseXiCX& base) {
  return base.JourFerie.FIndexParDateDebut.NumerosArticles();
}

PeriodeDomaine PeriodeDeLAnnee(const TBaseXiCX& base, TypeJourCX jourDebut, TypeJourCX jourFin) {
  const TypeParametresTemps& temps = *base.ParametresTemps;
  return {TJourCX::IJourCXEnIJourOuvreDesLibrairies(jourDebut), TJourCX::IJourCXEnIJourOuvreDesLibrairies(jourFin),
          temps.PremiereDate, temps.DerniereDate(), temps.PremiereDate};
}

}  // namespace

// The whole division gives the column of the grid, which the working days turn into a weekday.
// With 20 places a day, place 45 is in column 2, the third working day.
TypeJourCX TRequetesParametresTemps::PlaceDansLaGrilleEnJourCX(const TBaseXiCX& base, Cardinal place) {
  const TypeParametresTemps& temps = *base.ParametresTemps;
  return temps.JoursOuvres.IJourDansLaGrilleEnIJourCX(static_cast<int>(place / temps.PlacesParJour));
}

TypeJourCX TRequetesParametresTemps::PlaceDansLaGrilleEnJourCXAvec1erJourDeGrille(const TBaseXiCX& base, Cardinal place,
                                                                                  TypeJourCX premierJour) {
  const TypeParametresTemps& temps = *base.ParametresTemps;
  // The column of the first day shown is added to that of the place: if the grid begins at column
  // 1, place 45 of days of 20 places falls in column 3.
  const int colonnesAvant = temps.JoursOuvres.IJourCXEnIJourDansLaGrille(premierJour);
  return temps.JoursOuvres.IJourDansLaGrilleEnIJourCX(colonnesAvant + static_cast<int>(place / temps.PlacesParJour));
}

// Rounds down: at 4 places an hour a place lasts 15 minutes, and 50 minutes give 3. With more than
// 60 places an hour the inner division yields 0, and the minimum of 1 avoids dividing by it.
Cardinal TRequetesParametresTemps::MinutesEnDuree(const TBaseXiCX& base, Cardinal minutes) {
  return minutes / std::max(60 / base.ParametresTemps->PlacesParHeure, Cardinal{1});
}

TDateTime DateDePlace(const TBaseXiCX& base, Cardinal semaine, Cardinal place) {
  return TJourCX::DateDuJourCXEtDeLaSemaineNumero(TRequetesParametresTemps::PlaceDansLaGrilleEnJourCX(base, place),
                                                  static_cast<int>(semaine), base.ParametresTemps->PremiereDate);
}

JoursDeLAnnee JoursFeriesDeLAnnee(const TBaseXiCX& base) {
  const TDateTime premiereDate = base.ParametresTemps->PremiereDate;
  const auto rang = [&](TDateTime date) {
    // Clamping comes before the conversion, so that a date far from the year still fits an int.
    // Days before the year all become -1 and days after it 365.
    return static_cast<int>(std::clamp(std::floor(date - premiereDate), -1.0, 365.0));
  };
  JoursDeLAnnee jours;
  for (const Cardinal numero : base.JourFerie.Numeros()) {
    const TypeJourFerie& ferie = base.JourFerie.Get(numero);
    const int fin = std::min(rang(ferie.DateFin), 364);
    // A holiday from three days before the year to its day 2 sets bits 0 to 2. One wholly before
    // the year ends at -1, and one wholly after begins at 365, so neither enters the loop.
    for (int jour = std::max(rang(ferie.DateDebut), 0); jour <= fin; ++jour) jours.set(static_cast<std::size_t>(jour));
  }
  return jours;
}

bool EstJourFerie(const TBaseXiCX& base, TDateTime date) {
  // Without its time, an evening hour on the last day of a holiday still falls within it.
  const TDateTime jour = JourEntier(date);
  for (const Cardinal numero : base.JourFerie.Numeros()) {
    const TypeJourFerie& ferie = base.JourFerie.Get(numero);
    if (ferie.DateDebut <= jour && jour <= ferie.DateFin) return true;
  }
  return false;
}

TypeDomaine DomaineJoursFeries(const TBaseXiCX& base, TypeDomaine domaine) {
  const JoursDeLAnnee feries = JoursFeriesDeLAnnee(base);
  TypeDomaine feriees;
  for (const Cardinal semaine : domaine) {
    // Week 1 has bits 0 to 6 and week 3 bits 14 to 20. The week is kept only if all of its bits
    // are set, whether by one holiday or by several.
    const JoursDeLAnnee jours = JoursDeLAnnee(0x7F) << 7 * (semaine - 1);
    if ((feries & jours) == jours) feriees.InclureSemaine(semaine);
  }
  return feriees;
}

FusionJoursFeries JoursFeriesAFusionner(const TBaseXiCX& base, TDateTime debut, TDateTime fin) {
  FusionJoursFeries fusion{{}, debut, fin};
  for (const Cardinal numero : FeriesParDateDebut(base)) {
    const TypeJourFerie& ferie = base.JourFerie.Get(numero);
    // The extra day lets neighbours in: for a period from 10 to 12, a holiday that ends on 9 is
    // taken, one that ends on 8 is not. The test uses the period asked for, not the bounds as they
    // grow, so a holiday that touches only another holiday stays out.
    if (ferie.DateDebut > fin + 1 || ferie.DateFin + 1 < debut) continue;
    fusion.AFusionner.push_back(numero);
    fusion.DateDebut = std::min(fusion.DateDebut, ferie.DateDebut);
    fusion.DateFin = std::max(fusion.DateFin, ferie.DateFin);
  }
  return fusion;
}

ModificationsJoursFeries ModificationsPourRetraitPeriode(const TBaseXiCX& base, TDateTime debut, TDateTime fin) {
  ModificationsJoursFeries modifications;
  for (const Cardinal numero : FeriesParDateDebut(base)) {
    const TypeJourFerie& ferie = base.JourFerie.Get(numero);
    if (ferie.DateDebut > fin || ferie.DateFin < debut) continue;
    const bool resteAvant = ferie.DateDebut < debut;
    const bool resteApres = ferie.DateFin > fin;
    if (resteAvant) modifications.AModifier.push_back({numero, ferie.DateDebut, debut - 1});
    // A period inside a holiday cuts it in two. Taking 4 to 6 out of 1 to 10 leaves 1 to 3 under
    // the old number and 7 to 10 under number 0, to be created. If only the end remains, it keeps
    // the number.
    if (resteApres) modifications.AModifier.push_back({resteAvant ? 0 : numero, fin + 1, ferie.DateFin});
    if (!resteAvant && !resteApres) modifications.ASupprimer.push_back(numero);
  }
  return modifications;
}

ModificationsJoursFeries ModificationsPourChangementPeriode(const TBaseXiCX& base, TDateTime debut, TDateTime fin) {
  ModificationsJoursFeries modifications;
  for (const Cardinal numero : FeriesParDateDebut(base)) {
    const TypeJourFerie& ferie = base.JourFerie.Get(numero);
    if (ferie.DateDebut > fin || ferie.DateFin < debut) {
      modifications.ASupprimer.push_back(numero);
    } else if (ferie.DateDebut < debut || ferie.DateFin > fin) {
      // Cut to the part inside: for a period from 5 to 20, a holiday from 1 to 8 becomes 5 to 8.
      // One that lies wholly inside appears in neither list.
      modifications.AModifier.push_back({numero, std::max(ferie.DateDebut, debut), std::min(ferie.DateFin, fin)});
    }
  }
  return modifications;
}

namespace TMethodesDomaineCX {

std::string ToStrDateCX(const TBaseXiCX& base, TypeDomaine domaine, TypeJourCX jourDebut, TypeJourCX jourFin,
                        std::string_view descripteur) {
  return TMethodesDomaine::ToStrDate(domaine, PeriodeDeLAnnee(base, jourDebut, jourFin), descripteur);
}

std::string ToStrDatesCX(const TBaseXiCX& base, TypeDomaine domaine, TypeJourCX jourDebut, TypeJourCX jourFin,
                         std::string_view descripteur) {
  return TMethodesDomaine::ToStrDates(domaine, PeriodeDeLAnnee(base, jourDebut, jourFin), descripteur, "-");
}

std::string ToStrDatePremiereSemaineCX(const TBaseXiCX& base, TypeDomaine domaine, TypeJourCX jour,
                                       std::string_view descripteur) {
  const TDateTime premiereDate = base.ParametresTemps->PremiereDate;
  return TMethodesDomaine::ToStrDatePremiereSemaine(domaine, TJourCX::IJourCXEnIJourOuvreDesLibrairies(jour),
                                                    descripteur, premiereDate, premiereDate);
}

}  // namespace TMethodesDomaineCX
