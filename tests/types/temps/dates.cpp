/*
 * Checks dates kept as a number of days, with the time of day as the fraction and day 0 on 30
 * December 1899. The cases go from fields to number and back, then through calendar weeks, text
 * patterns, reading of typed days, and local time against UTC. EncoderDate accepts fields out of
 * range and carries them over, whereas TryEncoderDate refuses them, and both are held against the
 * same rows. The time zone is process-wide state, so the case that depends on it runs in a fixture
 * that sets and removes it.
 */
#include "types/temps/dates.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <ctime>
#include <limits>
#include <vector>

namespace {

// 8 hours 30 of a Monday.
const TDateTime kLundiMatin = EncoderDate({2011, 9, 5, 8, 30});

// Keeps a calendar of its own by adding one day at a time, so an error in the conversion cannot
// hide in the expected value. 146,097 days are one full cycle of the Gregorian leap year rule.
TEST(Dates, EveryDayOfFourCenturiesReadsBack) {
  ChampsDate attendu{1899, 12, 30};
  // Day 0 is a Saturday, and Sunday counts as 1.
  int jourDeSemaine = 7;
  for (int jour = 0; jour < 146'097; ++jour) {
    const TDateTime date(jour);
    ASSERT_EQ(DecoderDate(date), attendu) << jour;
    ASSERT_EQ(EncoderDate(attendu), date);
    ASSERT_EQ(JourDeSemaine(date), jourDeSemaine);
    // Gives the days since Monday: Monday (2) gives 0, Saturday (7) gives 5, Sunday (1) gives 6.
    ASSERT_EQ(LundiDeSemaine(SemaineCalendaireDe(date)), date - (jourDeSemaine + 5) % 7);
    jourDeSemaine = jourDeSemaine % 7 + 1;
    if (++attendu.jour > NombreJoursDuMois(attendu.annee, attendu.mois)) {
      attendu.jour = 1;
      // The year has to move before the month does: 12 / 12 adds one only while the month is still
      // December.
      attendu.annee += attendu.mois / 12;
      attendu.mois = attendu.mois % 12 + 1;
    }
  }
}

TEST(Dates, TimesCountInNearestMilliseconds) {
  EXPECT_EQ(kLundiMatin.jours, 40791 + 8.5 / 24);
  // Fields left out stand for day 0, so 18 hours alone is 18 / 24 of a day.
  EXPECT_EQ(EncoderDate({.heures = 18}).jours, 0.75);
  double somme = 40791;
  for (int dixieme = 0; dixieme < 10; ++dixieme) somme += 0.1;  // a little less than the next day
  EXPECT_LT(somme, 40792);
  // Rounding to the millisecond comes before the time is cut off; cutting first would give 40791,
  // a day too early.
  EXPECT_EQ(JourEntier(TDateTime(somme)).jours, 40792);
  // Negative numbers run straight back in time: a quarter of a day before 30 December is 18:00 on
  // the 29th.
  EXPECT_EQ(DecoderDate(TDateTime(-0.25)), (ChampsDate{1899, 12, 29, 18}));
}

TEST(Dates, FieldsBeyondTheirRangeCarryOverOrAreRefused) {
  struct Cas {
    ChampsDate champs;
    const char* reporte;
  };
  // Day 0 is the last day of the month before and month 0 the December before. Year 20,000 has
  // nothing to carry into and stops at the last moment of 9999.
  for (const auto& [champs, reporte] : std::vector<Cas>{{{2011, 13, 1}, "01/01/2012"},
                                                        {{2012, 3, 0}, "29/02/2012"},
                                                        {{2011, 2, 29}, "01/03/2011"},
                                                        {{2011, 0, 31}, "31/12/2010"},
                                                        {{2011, 9, 5, 24}, "06/09/2011"},
                                                        {{2011, 9, 5, 0, -30}, "04/09/2011 23:30:00"},
                                                        {{20'000, 1, 1}, "31/12/9999 23:59:59"}}) {
    EXPECT_EQ(DateHeureEnChaine(EncoderDate(champs)), reporte);
    EXPECT_EQ(TryEncoderDate(champs), std::nullopt) << reporte;
  }
  EXPECT_EQ(TryEncoderDate({2011, 9, 5, 8, 30}), kLundiMatin);
}

// Values too large end in year 9999; values too small, and also NaN, which compares with nothing,
// end on 1 January of year 1.
TEST(Dates, NumbersThatAreNoDateStayInBounds) {
  const double infini = std::numeric_limits<double>::infinity();
  EXPECT_EQ(DecoderDate(TDateTime(infini)).annee, 9999);
  EXPECT_EQ(DecoderDate(TDateTime(1e300)).annee, 9999);
  EXPECT_EQ(DecoderDate(TDateTime(-infini)), (ChampsDate{1, 1, 1}));
  EXPECT_EQ(DecoderDate(TDateTime(std::nan(""))), (ChampsDate{1, 1, 1}));
}

TEST(Dates, CalendarWeeks) {
  struct Cas {
    ChampsDate jour;
    SemaineCalendaire semaine;
  };
  // A week belongs to the year that holds its Thursday: Sunday 3 January 2010 is still in week 53
  // of 2009, and Monday 31 December 2012 already in week 1 of 2013.
  for (const auto& [jour, semaine] : std::vector<Cas>{{{2011, 9, 5}, {2011, 36}},
                                                      {{2010, 1, 3}, {2009, 53}},
                                                      {{2010, 1, 4}, {2010, 1}},
                                                      {{2012, 12, 31}, {2013, 1}}}) {
    EXPECT_EQ(SemaineCalendaireDe(EncoderDate(jour)), semaine) << semaine.numero;
  }
  // 2011 has only 52 weeks, so week 53 has no Monday to give, although the same number is valid
  // for 2009.
  EXPECT_EQ(LundiDeSemaine({2011, 53}), std::nullopt);
  EXPECT_EQ(LundiDeSemaine({2011, 0}), std::nullopt);
}

TEST(Dates, Patterns) {
  const TDateTime date = EncoderDate({2011, 2, 3, 8, 5, 9, 7});
  // The letter m means minutes right after an hour field and the month elsewhere, so the m after
  // the milliseconds in the third row prints 2. Quoted text is copied as it stands, which protects
  // the h in 8h05, and a quote left open runs to the end of the pattern.
  for (const auto& [modele, texte] :
       std::vector<std::pair<const char*, const char*>>{{"dd/mm/yyyy hh:nn:ss:zzz", "03/02/2011 08:05:09:007"},
                                                        {"dd/MM/yyyy hh:mm:ss", "03/02/2011 08:05:09"},
                                                        {"hh:mm:ss:z m", "08:05:09:7 2"},
                                                        {"ddddd", "03/02/2011"},
                                                        {"d/m/yy h:n", "3/2/11 8:5"},
                                                        {"dddd d mmmm yyyy", "jeudi 3 février 2011"},
                                                        {"ddd d mmm", "jeu. 3 févr."},
                                                        {"yyyymmdd'T'hhnnss", "20110203T080509"},
                                                        {"h'h'nn", "8h05"},
                                                        {"d 'mal fermé", "3 mal fermé"},
                                                        {"'", ""},
                                                        {"", ""}}) {
    EXPECT_EQ(FormaterDate(modele, date), texte) << modele;
  }
  EXPECT_EQ(DateHeureEnChaine(kLundiMatin), "05/09/2011 08:30:00");
  // The time is left out at midnight, so a whole day prints as a date alone.
  EXPECT_EQ(DateHeureEnChaine(JourEntier(kLundiMatin)), "05/09/2011");
}

TEST(Dates, ReadsDays) {
  for (const char* texte : {"05/09/2011", "5/9/2011", "05/9/11"}) {
    EXPECT_EQ(LireDate(texte), JourEntier(kLundiMatin)) << texte;
  }
  // The whole text must be one existing day: a trailing time, an empty field, a sign, a number too
  // large and a five-digit year are all refused.
  for (const char* texte : {"", "5", "5/9", "5/9/", "31/9/2011", "0/9/2011", "5/13/2011", "5/9/2011 8:30", "5/9/-11",
                            "a/9/2011", "5//2011", "5/9/99999999999", "5/9/20110"}) {
    EXPECT_EQ(LireDate(texte), std::nullopt) << texte;
  }
}

class FuseauDeParis : public testing::Test {
 protected:
  FuseauDeParis() {
    // This POSIX rule sets UTC+1, with summer time from the last Sunday of March at 2:00 to the
    // last Sunday of October at 3:00. Spelling it out keeps the test independent of the machine's
    // zone and of its zone files.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    // The C library takes up a changed TZ for certain only after this call; the destructor needs
    // it for the same reason.
    tzset();
  }
  ~FuseauDeParis() override {
    unsetenv("TZ");
    tzset();
  }
};

TEST_F(FuseauDeParis, LocalTimesGoToUtcAndBack) {
  struct Cas {
    const char* pourquoi;
    ChampsDate local;
    std::optional<ChampsDate> utc;
  };
  // On 27 March clocks jump from 2:00 to 3:00, so 2:30 never occurs; on 30 October they go back
  // from 3:00 to 2:00, so 2:30 occurs twice. Neither has a single UTC time, and both give no
  // result.
  for (const auto& [pourquoi, local, utc] :
       std::vector<Cas>{{"winter", {2011, 1, 10, 8}, ChampsDate{2011, 1, 10, 7}},
                        {"summer", {2011, 9, 5, 0, 30}, ChampsDate{2011, 9, 4, 22, 30}},
                        {"last before the gap", {2011, 3, 27, 1, 59}, ChampsDate{2011, 3, 27, 0, 59}},
                        {"skipped", {2011, 3, 27, 2, 30}, {}},
                        {"first after the gap", {2011, 3, 27, 3}, ChampsDate{2011, 3, 27, 1}},
                        {"last before the return", {2011, 10, 30, 1, 59}, ChampsDate{2011, 10, 29, 23, 59}},
                        {"twice", {2011, 10, 30, 2, 30}, {}},
                        {"first after the return", {2011, 10, 30, 3}, ChampsDate{2011, 10, 30, 2}}}) {
    const auto converti = LocalEnUtc(EncoderDate(local));
    // Must stop the test on a mismatch, since both optionals are dereferenced below.
    ASSERT_EQ(converti.has_value(), utc.has_value()) << pourquoi;
    if (!converti) continue;
    EXPECT_EQ(DecoderDate(*converti), *utc) << pourquoi;
    EXPECT_EQ(UtcEnLocal(*converti), EncoderDate(local)) << pourquoi;
  }
  EXPECT_EQ(NomFuseauHoraire(), "CET");
}

TEST(Dates, TheClockCountsFrom1970) {
  // This is 15,222 days, 8.5 hours and 250 ms after 1 January 1970 in UTC; no local offset is
  // added.
  const auto instant = std::chrono::system_clock::time_point(std::chrono::milliseconds(1'315'211'400'250));
  EXPECT_EQ(DecoderDate(DepuisHorloge(instant)), (ChampsDate{2011, 9, 5, 8, 30, 0, 250}));
}

}  // namespace
