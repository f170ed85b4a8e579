/*
 * Exercises the services that shape the year: holidays, calendars, closed weeks, lunch break, roll
 * calls, weightings and sites used by courses. Holiday cases count days from a fixed origin so
 * that expected texts stay short, while the closing of weeks starts from the current date. Calls
 * go through the direct service or through distant, and results are read in base or copie. Refused
 * calls are matched against a message or a constant.
 */
#include "services/interfaces/planning/temps.h"

#include "services/interfaces/cours/appel.h"
#include "services/interfaces/cours/references.h"
#include "services/interfaces/planning/site.h"
#include "tests/services/cours/banc_proprietes.h"
#include "types/temps/dates.h"

namespace {

struct Planning : BancProprietes {
  static TDateTime Jour(double jour) { return TDateTime(40000 + jour); }
  // Lists holidays by start date, both bounds included, as offsets from Jour(0); the figures can
  // be compared directly with the arguments given to Jour.
  std::string feries() const {
    std::string texte;
    for (const Cardinal numero : base.JourFerie.FIndexParDateDebut.NumerosArticles()) {
      const TypeJourFerie& ferie = base.JourFerie.Get(numero);
      texte += fmt::format("[{} {}]", ferie.DateDebut - Jour(0), ferie.DateFin - Jour(0));
    }
    return texte;
  }

  // Receives the number of the record created last; a case that needs an earlier one must keep it
  // elsewhere.
  Cardinal cree = 0;
};

TEST_F(Planning, HolidaysAreMergedAndCut) {
  IServiceJourFerie& jours = distant<IServiceJourFerie>();
  // Removes holidays lying outside day 0, so that the list below comes from this case alone.
  jours.SupprimerHorsDates(Jour(0), Jour(0));
  // The last period ends on the eve of another: 10 to 12 and 13 to 15 have no free day between
  // them and become one holiday.
  for (const auto& [debut, fin] : {std::pair(1, 3), {13, 15}, {20, 25}, {10, 12}})
    jours.Ajouter(Jour(debut), Jour(fin), cree);
  EXPECT_EQ(feries(), "[1 3][10 15][20 25]");
  // Cuts 10 to 15 into 10 to 11 and 14 to 15. The next call keeps what lies within 11 to 21: the
  // first holiday disappears, and the others are trimmed to 11 and to 20 to 21.
  jours.SupprimerPeriode(Jour(12), Jour(13));
  jours.SupprimerHorsDates(Jour(11), Jour(21));
  EXPECT_EQ(feries(), "[11 11][14 15][20 21]");
  EXPECT_REFUS(jours.Ajouter(Jour(5), Jour(4), cree), kContexte);
  EXPECT_REFUS(jours.SupprimerPeriode(Jour(NAN), Jour(4)), kContexte);
}

TEST_F(Planning, OneCalendarIsTheDefault) {
  IServiceCalendrier& calendriers = service<IServiceCalendrier>();
  const Cardinal annuel = base.Calendrier.NumeroDuCalendrierParDefaut();
  EXPECT_REFUS(calendriers.Creer("", 0, false, cree), kContexte);
  EXPECT_REFUS(calendriers.Creer("Second", 0, true, cree), "Modification impossible");
  // The current default cannot be named again: the role changes hands only by naming another
  // calendar.
  EXPECT_REFUS(calendriers.ModifierCalendrierParDefaut(annuel), "vous devez désigner le nouveau");
  EXPECT_REFUS(calendriers.ModifierCalendrierParDefaut(999), "inexistant");

  calendriers.Creer("Alternance", annuel, false, cree);
  // The record claims to be the default. Modifier takes its periods but ignores that flag, which
  // has its own method.
  TypeCalendrier periodes{.Libelle = "Alternance", .EstParDefaut = true};
  periodes.Calendrier[P2] = De(1, 2);
  distant<IServiceCalendrier>().Modifier(copie.Calendrier.NumeroArticleDeLibelle("Alternance"), periodes);
  EXPECT_EQ(base.Calendrier.Get(cree).Calendrier[P2], De(1, 2));
  EXPECT_FALSE(base.Calendrier.Get(cree).EstParDefaut);
  calendriers.ModifierCalendrierParDefaut(cree);
  // Naming the new default also clears the flag of the former one.
  EXPECT_EQ(base.Calendrier.FIndexParEstParDefaut.Lister(true), TCardinalDynArray{cree});
  EXPECT_REFUS(calendriers.Supprimer(annuel), "L'élement est déjà affecté");
  utilisateur.Refuses = {TypeDroit::AutoriserEditionCalendrier};
  // The right is checked even though the list is empty.
  EXPECT_REFUS(calendriers.SupprimerTableau({}, OOT_ContinuerSiErreur), kDroits);
}

TEST_F(Planning, PastWeeksAreClosed) {
  IServiceParametresTemps& temps = distant<IServiceParametresTemps>();
  // Each pair gives the weeks elapsed since the year began and the weeks then closed. A year
  // starting in three weeks closes none, nor does one starting this week, as the current week is
  // not over. After 59 weeks the closing stops at the end of the year.
  for (const auto& [ecoulees, fermees] : {std::pair(-3, TypeDomaine()), {0, {}}, {4, De(1, 4)}, {59, kAnnee}}) {
    temps.ModifierPremiereDate(LundiDe(Maintenant()) - 7.0 * ecoulees);
    temps.CloturerLesSemainesEcoulees();
    EXPECT_EQ(copie.ParametresTemps->DomaineVerrouillage, fermees) << ecoulees;
  }
}

TEST_F(Planning, TheLunchBreakIsOnForSomebodyAndLiesInTheDay) {
  IServiceDemiPension& repas = distant<IServiceDemiPension>();
  // Activation follows this list: one kind of resource switches the lunch break on, an empty list
  // switches it off.
  repas.ModifierGenresRessources({TypeGenreRessourceEx::ClasseEx});
  repas.ModifierPausePlace(4, 7);
  EXPECT_TRUE(copie.DemiPension->Activation);
  EXPECT_EQ(copie.DemiPension->Pauses[3].Place, 7);
  repas.ModifierGenresRessources({});
  EXPECT_FALSE(copie.DemiPension->Activation);
  // The macro is handed nullptr, not the result of the call, so the refusal has to arrive as an
  // exception.
  EXPECT_REFUS((repas.ModifierPauseActive(5, true), nullptr), kContexte);
  EXPECT_REFUS((repas.ModifierFin(1000), nullptr), kContexte);
}

TEST_F(Planning, TheRollIsCalledOnceInAWeekOfTheYear) {
  IServiceAppel& appels = service<IServiceAppel>();
  const Cardinal cours = fixe(De(1, 10), {ada}, 0);
  // Kept apart from cree, which must still hold the first roll when it is deleted below.
  Cardinal second = 0;
  appels.Creer(cours, 3, cree);
  EXPECT_REFUS(appels.Creer(cours, 3, second), "Cet article existe déjà");
  EXPECT_REFUS(appels.Creer(cours, 53, second), kContexte);
  appels.SupprimerTableau({cree}, kAnnulerSiErreur);
  EXPECT_EQ(base.Appel.NombreArticles(), 0u);
}

TEST_F(Planning, AWeightingInUseStays) {
  IServicePonderation& ponderations = service<IServicePonderation>();
  const Cardinal cours = fixe(De(1, 10), {ada});
  ponderations.Creer(12345, cree);
  s.ModifierPonderationT2Tableau({cours}, cree, kAnnee, dest, kAnnulerSiErreur);
  // The course uses the weighting, so the deletion is reported as cancelled even with the option
  // to continue on error.
  EXPECT_TRUE(ponderations.SupprimerTableau({cree}, OOT_ContinuerSiErreur)->GetEstAnnulation());
  EXPECT_REFUS(ponderations.Supprimer(base.Ponderation.FNumeroArticleDefaut), "article par défaut");
}

TEST_F(Planning, ADeletedSiteLeavesTheOtherSonsWhereTheyAre) {
  Cardinal nord = 0, sud = 0;
  service<IServiceSite>().Creer("Nord", 0, nord);
  service<IServiceSite>().Creer("Sud", 0, sud);
  base.Ressource.Modifier(labos, [&](auto& r) { r.NumeroSite = sud; });
  const Cardinal cours = fixe(De(1, 10), {ada}, 0);
  // The course is at Nord all year, then weeks 1 to 4 move to Sud. Weeks 1 and 5 therefore stand
  // for both halves once Sud is deleted.
  s.ModifierSiteTableau({cours}, nord, kAnnee, dest, kAnnulerSiErreur);
  s.ModifierSiteTableau({cours}, sud, De(1, 4), dest, kAnnulerSiErreur);
  EXPECT_EQ(service<IServiceSite>().Supprimer(sud), nullptr);
  // The weeks that were at Sud are left without a site, while the room falls back to the main
  // site.
  EXPECT_EQ(std::pair(enSemaine(cours, 1).NumeroSite, enSemaine(cours, 5).NumeroSite), std::pair(0u, nord));
  EXPECT_EQ(base.Ressource.Get(labos).NumeroSite, base.Site.FNumeroSitePrincipal);
  EXPECT_EQ(base.TrajetSite.NombreArticles(), 2u);
}

TEST_F(Planning, HolidaysAndTheYearAreMadeOfWholeDaysOfTheCalendar) {
  IServiceJourFerie& jours = service<IServiceJourFerie>();
  jours.SupprimerHorsDates(Jour(0), Jour(0));
  // Times of day are dropped: this is 5 to 10, and the removal below takes the whole of days 5 and
  // 6, leaving 7 to 10.
  jours.Ajouter(Jour(5.5), Jour(10.25), cree);
  jours.SupprimerPeriode(Jour(5.75), Jour(6));
  EXPECT_EQ(feries(), "[7 10]");
  IServiceParametresTemps& temps = service<IServiceParametresTemps>();
  EXPECT_REFUS((temps.ModifierPremiereDate(TDateTime(1e300)), nullptr), kContexte);
  temps.ModifierPremiereDate(Jour(2.5));
  EXPECT_EQ(base.ParametresTemps->PremiereDate, Jour(2));
}

}  // namespace
