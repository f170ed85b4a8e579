// The school year: its first date, its locked weeks, its holidays.

#include <cmath>
#include <utility>

#include "domaine/parametres/temps.h"
#include "domaine/temps/jour_ferie.h"
#include "regles/planning/calendrier.h"
#include "services/articles.h"
#include "services/interfaces/planning/demande_reservation.h"
#include "services/interfaces/planning/temps.h"
#include "types/temps/calendrier.h"
#include "types/temps/dates.h"

namespace {

// Without its time. It must be one of the years 1 to 9999.
TDateTime JourDuCalendrier(TDateTime date) {
  const TDateTime jour = JourEntier(date);
  // Refuses a date that JourEntier has moved by a day or more, in either direction.
  VerifierContexte(std::abs(date - jour) < 1);
  return jour;
}

std::pair<TDateTime, TDateTime> PeriodeEnJours(TDateTime debut, TDateTime fin) {
  // Both ends lose their time before they are compared, so a period within one day passes even
  // when its end has an earlier hour than its start.
  const std::pair jours(JourDuCalendrier(debut), JourDuCalendrier(fin));
  VerifierContexte(jours.first <= jours.second);
  return jours;
}

// The body of an operation (first day, last day) that cuts the holidays as that rule says.
auto RetailleDesJoursFeries(TBaseXiCX& base, decltype(&ModificationsPourRetraitPeriode) regle) {
  return [&base, regle](TDateTime debut, TDateTime fin) {
    const auto [premier, dernier] = PeriodeEnJours(debut, fin);
    // Worked out in full before the table is touched, since the deletions below change the
    // holidays themselves.
    const ModificationsJoursFeries modifications = regle(base, premier, dernier);
    DetruireArticles(base.JourFerie, modifications.ASupprimer);
    for (const ModificationJourFerie& reste : modifications.AModifier) {
      const auto dater = [&](TypeJourFerie& ferie) {
        ferie.DateDebut = reste.DateDebut;
        ferie.DateFin = reste.DateFin;
      };
      // Number 0 marks a remainder with no article yet, as can happen when a removal cuts the
      // middle out of a holiday and leaves two pieces.
      if (reste.Numero == 0) {
        base.JourFerie.Creer(dater);
      } else {
        base.JourFerie.Modifier(reste.Numero, dater);
      }
    }
  };
}

}  // namespace

void Definir(IServiceJourFerie& s, TServiceCX& c) {
  TBaseXiCX& base = c.Base;

  s.Ajouter = [&base](TDateTime debut, TDateTime fin, Cardinal& cree) {
    const auto [premier, dernier] = PeriodeEnJours(debut, fin);
    // The merged dates are known before the old holidays go. One new article then covers the span
    // and cree is its number; the numbers of the merged ones no longer exist.
    const FusionJoursFeries fusion = JoursFeriesAFusionner(base, premier, dernier);
    DetruireArticles(base.JourFerie, fusion.AFusionner);
    cree = base.JourFerie.Creer([&](TypeJourFerie& r) {
      r.DateDebut = fusion.DateDebut;
      r.DateFin = fusion.DateFin;
    });
  };
  s.Supprimer = SuppressionDArticle(base.JourFerie);
  s.SupprimerPeriode = RetailleDesJoursFeries(base, ModificationsPourRetraitPeriode);
  s.SupprimerHorsDates = RetailleDesJoursFeries(base, ModificationsPourChangementPeriode);
}

void Definir(IServiceParametresTemps& s, TServiceCX& c) {
  TParametresTemps& temps = c.Base.ParametresTemps;

  s.ModifierPremiereDate = [&c, &temps](TDateTime date) {
    // The new date is written first, because the holidays are then cut to the bounds read back
    // from temps. The locked weeks are cleared, since week numbers count from that date.
    temps.Modifier(
        [&](TypeParametresTemps& v) { v.PremiereDate = JourDuCalendrier(date), v.DomaineVerrouillage = {}; });
    c.Acceder<IServiceJourFerie>().SupprimerHorsDates(temps->PremiereDate, temps->DerniereDate());
    // A request that cannot go does not keep the year from beginning.
    std::ignore = c.Acceder<IServiceDemandeReservation>().SupprimerTableau(
        c.Base.DemandeReservation.NumerosArticles(), true, TypeOptionOperationTableau::OOT_ContinuerSiErreur);
  };
  s.ModifierDomaineVerrouillage = Reglage(temps, &TypeParametresTemps::DomaineVerrouillage);
  s.ModifierClotureAutomatique = Reglage(temps, &TypeParametresTemps::ClotureAutomatique);
  s.CloturerLesSemainesEcoulees = [&temps] {
    const int courante = TMethodesCalendrier::NumeroSemaine(Maintenant(), temps->PremiereDate);
    // In week 1 or before, no week is over, and the range below would have no valid end. In week
    // 5, weeks 1 to 4 are added to those already locked.
    if (courante <= 1) return;
    const TypeDomaine ecoulees = TypeDomaine::Intervalle(1, static_cast<Cardinal>(courante - 1));
    temps.Modifier([&](TypeParametresTemps& v) { v.DomaineVerrouillage |= ecoulees; });
  };
}
