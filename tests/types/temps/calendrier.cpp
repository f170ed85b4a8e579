/*
 * Checks the calendar of a school year, in which weeks and months are numbered from a first date
 * instead of from January. Most cases take Monday 6 September 2010 as that date and compare week
 * numbers, month ranks, week ranges and texts with tables worked out by hand. One case instead
 * computes its own expected ranks from plain date decoding and compares them with the calendar
 * over thirty years of first Mondays. Month ranks start at 1 for the month of the first date, so a
 * year that begins within a month can reach rank 13.
 */
#include "types/temps/calendrier.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

using Calendrier = TMethodesCalendrier;

const TDateTime kLundi6Septembre = EncoderDate({2010, 9, 6});

TEST(Calendrier, WeeksCountFromTheFirstDate) {
  struct Cas {
    ChampsDate date;
    int semaine;
    int jour;
  };
  // Days before the first date need a division that rounds down: 30 August is 7 days before and
  // gives week 0, day 0, while 29 August is 8 days before and gives week -1, day 6. The last row
  // is 363 days on, which is 51 full weeks and 6 days, hence week 52.
  for (const auto& [champs, semaine, jour] : std::vector<Cas>{{{2010, 9, 6}, 1, 0},
                                                              {{2010, 9, 12, 23, 59}, 1, 6},
                                                              {{2010, 9, 13}, 2, 0},
                                                              {{2010, 9, 5}, 0, 6},
                                                              {{2010, 8, 30}, 0, 0},
                                                              {{2010, 8, 29}, -1, 6},
                                                              {{2011, 9, 4}, 52, 6}}) {
    const TDateTime date = EncoderDate(champs);
    // The half day puts the first date at noon; midnight of that same Monday must still fall in
    // week 1, so its time of day may not count.
    EXPECT_EQ(Calendrier::NumeroSemaine(date, kLundi6Septembre + 0.5), semaine) << DateEnChaine(date);
    EXPECT_EQ(Calendrier::DateEnSemaineEtJour(date, kLundi6Septembre).jour, jour) << DateEnChaine(date);
  }
  // With the flag set the result is the week of the civil year, and 6 September 2010 lies in week
  // 36.
  EXPECT_EQ(Calendrier::NumeroSemaine(kLundi6Septembre, kLundi6Septembre, true), 36);
  // Week 18 begins 17 * 7 = 119 days after 6 September, on 3 January 2011, which is in calendar
  // week 1.
  EXPECT_EQ(Calendrier::NumeroSemaineEnChaine(18, kLundi6Septembre, true), "1");
  EXPECT_EQ(Calendrier::NumeroSemaineEnChaine(18, kLundi6Septembre, false), "18");
}

TEST(Calendrier, NearestDayThatBeginsOrEndsAWeek) {
  for (int ecart = 0; ecart < 7; ++ecart) {
    const TDateTime date = kLundi6Septembre + ecart;
    const TDateTime lundi = kLundi6Septembre + (ecart > 3 ? 7 : 0);
    // Thursday noon is 3.5 days from both Mondays. The earlier one is expected, which holds only
    // if the time is dropped before measuring.
    EXPECT_EQ(Calendrier::LundiLePlusProche(date + 0.5), lundi) << ecart;
    const TDateTime dimanche = kLundi6Septembre + (ecart > 2 ? 6 : -1);
    // Days are numbered from Sunday = 1, so a week that begins on day 2 ends on a Sunday. From
    // Wednesday (ecart 2) the Sunday before is 3 days away and the next one 4; from Thursday it is
    // the reverse.
    EXPECT_EQ(Calendrier::DernierJourSemaineLePlusProche(2, date), dimanche) << ecart;
    const TDateTime samedi = kLundi6Septembre + (ecart > 1 ? 5 : -2);
    EXPECT_EQ(Calendrier::PremierJourSemaineLePlusProche(7, date), samedi) << ecart;
  }
}

TEST(Calendrier, SchoolYearBeginsOnTheMondayNearSeptember) {
  // The year changes on 1 August: 31 July 2011 still belongs to the one begun in 2010. The
  // expected Mondays lie from 30 August to 5 September. In 2011, when 1 September is a Thursday,
  // that gives the 5th and not 29 August, although the latter is a day nearer.
  for (const auto& [date, rentree] : std::vector<std::pair<ChampsDate, const char*>>{{{2003, 10, 1}, "01/09/2003"},
                                                                                     {{2009, 8, 1}, "31/08/2009"},
                                                                                     {{2010, 12, 31}, "30/08/2010"},
                                                                                     {{2011, 7, 31}, "30/08/2010"},
                                                                                     {{2011, 8, 1}, "05/09/2011"},
                                                                                     {{2013, 1, 1}, "03/09/2012"}}) {
    EXPECT_EQ(DateEnChaine(Calendrier::PremierJourAnneeScolaireParDefaut(EncoderDate(date))), rentree);
  }
}

TEST(Calendrier, MonthsOfTheSchoolYear) {
  struct Cas {
    int rang;
    int mois;
    const char* premierLundi;
    IntervalleSemaines semaines;
    JoursDuMois jours;
  };
  // A week that spans two months counts for both: week 17, from 27 December to 2 January, ends
  // rank 4 and begins rank 5. Ranks 1 and 13 are both September, cut at the year's bounds: days 6
  // to 30 of 2010, then days 1 to 5 of 2011.
  for (const auto& [rang, mois, premierLundi, semaines, jours] :
       std::vector<Cas>{{1, 9, "30/08/2010", {1, 4}, {2010, 9, 6, 30}},
                        {4, 12, "29/11/2010", {13, 17}, {2010, 12, 1, 31}},
                        {5, 1, "27/12/2010", {17, 22}, {2011, 1, 1, 31}},
                        {6, 2, "31/01/2011", {22, 26}, {2011, 2, 1, 28}},
                        {13, 9, "29/08/2011", {52, 52}, {2011, 9, 1, 5}}}) {
    EXPECT_EQ(Calendrier::NumeroDuMoisDeRang(kLundi6Septembre, rang), mois);
    EXPECT_EQ(Calendrier::GetNumeroMoisAbsolu(rang, kLundi6Septembre), mois);
    EXPECT_EQ(DateEnChaine(Calendrier::PremierJourDuMois(kLundi6Septembre, rang, true)), premierLundi);
    const IntervalleSemaines calcule = Calendrier::CalculerSemainesDuMoisNumero(rang, kLundi6Septembre, true);
    EXPECT_EQ(std::pair(calcule.debut, calcule.fin), std::pair(semaines.debut, semaines.fin)) << rang;
    const JoursDuMois analyse = Calendrier::AnalyserMois(rang, kLundi6Septembre);
    EXPECT_EQ(std::tuple(analyse.annee, analyse.mois, analyse.premier, analyse.dernier),
              std::tuple(jours.annee, jours.mois, jours.premier, jours.dernier));
  }
  // Without the limit of 52 the range runs to the end of September 2011, whose last Monday, the
  // 26th, is 385 days after the first date and so opens week 56.
  EXPECT_EQ(Calendrier::CalculerSemainesDuMoisNumero(13, kLundi6Septembre, false).fin, 56);
}

// The month of a week is that of its Thursday.
TEST(Calendrier, AWeekBelongsToTheMonthThatHoldsMostOfIt) {
  for (TDateTime premiere = EncoderDate({2000, 1, 3}); premiere < EncoderDate({2030, 1, 1}); premiere = premiere + 7) {
    const ChampsDate origine = DecoderDate(premiere);
    // Entries 0 and 53 stay 0, a rank no week has, so the checks on the neighbours of a range
    // below also work at weeks 1 and 52.
    std::vector<int> rangs(54);
    for (int semaine = 1; semaine <= 52; ++semaine) {
      // Thursday is the fourth of seven days, so its month holds at least four days of the week.
      const ChampsDate jeudi = DecoderDate(premiere + 7.0 * (semaine - 1) + 3);
      // Ranks count from the month of the first Monday itself: if that is 31 January, week 1
      // already has rank 2, because its Thursday is 3 February.
      rangs[semaine] = 12 * (jeudi.annee - origine.annee) + jeudi.mois - origine.mois + 1;
    }
    for (int semaine = 1; semaine <= 52; ++semaine) {
      const auto calcule = Calendrier::CalculerSemainesEtMoisPourLaSemaineNumero(semaine, premiere);
      ASSERT_EQ(calcule.rang, rangs[semaine]) << DateEnChaine(premiere) << " semaine " << semaine;
      // Gets the month back from the rank: for an origin in September and rank 5, (9 + 5 - 2) % 12
      // + 1 = 1, January.
      ASSERT_EQ(calcule.mois, (origine.mois + calcule.rang - 2) % 12 + 1);
      ASSERT_LE(calcule.semaines.debut, semaine);
      ASSERT_GE(calcule.semaines.fin, semaine);
      ASSERT_EQ(rangs[calcule.semaines.debut], calcule.rang) << DateEnChaine(premiere) << " semaine " << semaine;
      ASSERT_EQ(rangs[calcule.semaines.fin], calcule.rang);
      // The range must be as wide as possible: the week before it and the week after it belong to
      // other months.
      ASSERT_NE(rangs[calcule.semaines.debut - 1], calcule.rang);
      ASSERT_NE(rangs[calcule.semaines.fin + 1], calcule.rang);
    }
  }
}

TEST(Calendrier, Texts) {
  EXPECT_EQ(Calendrier::StrAnneeScolaire(kLundi6Septembre), "2010-2011");
  EXPECT_EQ(Calendrier::PlusXSemainesEnChaine(kLundi6Septembre, -1), "30/08/2010");
  EXPECT_EQ(Calendrier::ChaineEnDate("06/09/2010"), kLundi6Septembre);
  // Text is read day first, so 19 cannot be a month, and a text that is no date gives -1.
  EXPECT_EQ(Calendrier::ChaineEnDate("06/19/2010").jours, -1);
  EXPECT_EQ(Calendrier::StrNumeroMoisEnFrancais(8, FormeNom::Longue, true), "Août");
  // Only a number from 1 to 12 after the first space is replaced; month 13, a missing number and a
  // text without a space come back unchanged.
  for (const auto& [avant, apres] : std::vector<std::pair<const char*, const char*>>{{"6 09 2010", "6 Sept. 2010"},
                                                                                     {"lundi 12", "lundi Déc."},
                                                                                     {"6 13 2010", "6 13 2010"},
                                                                                     {"6 ", "6 "},
                                                                                     {"06/09", "06/09"}}) {
    EXPECT_EQ(Calendrier::ConvertirLeMoisEnFrancais(avant, FormeNom::Courte, true), apres);
  }
}

}  // namespace
