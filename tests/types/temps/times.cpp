/*
 * Checks conversions between numbers and texts for times held in seconds, minutes, hundredths of
 * an hour, thousandths of a grid place or fractions of a day. Rounding differs from one method to
 * the next, and many rows sit right on a limit to fix which way each goes. The last cases follow a
 * time typed into a five-character field, which is checked and completed in place and can then be
 * read as minutes.
 */
#include "types/temps/times.h"

#include <gtest/gtest.h>

#include <vector>

#include "types/erreurs.h"
#include "types/temps/dates.h"

namespace {

using Temps = TCustomTime;
using enum TypeFormatHeure;

TEST(Times, PicturesNeverLoseADigit) {
  struct Cas {
    std::uint64_t nombre;
    const char* modele;
    const char* texte;
  };
  // Digits fill the picture from the right, and those beyond it are still written. An unused #
  // becomes a space, an unused 0 a zero, and an unused * nothing. A part in brackets vanishes with
  // its separators when no digit reaches it: 12 leaves both optional groups out and gives "12 F".
  for (const auto& [nombre, modele, texte] : std::vector<Cas>{{5, "##0", "  5"},
                                                              {123, "0", "123"},
                                                              {0, "", ""},
                                                              {0, "00", "00"},
                                                              {7, "n° ***", "n° 7"},
                                                              {7, "*** ***", "7"},
                                                              {1234, "*** ***", "1 234"},
                                                              {1234567, "[*** ][*** ]*** F", "1 234 567 F"},
                                                              {12, "[*** ][*** ]*** F", "12 F"},
                                                              {5, "[a[b]c]0", "5"},
                                                              {5, "c]0", "5"}}) {
    EXPECT_EQ(Temps::FormaterNombreSelonModele(nombre, modele), texte) << modele;
  }
}

TEST(Times, SecondsAsHours) {
  EXPECT_EQ(Temps::FormaterHeure(3725, FH_HeuresMinutesSecondes, ":"), "1:02:05");
  EXPECT_EQ(Temps::FormaterHeure(3725, FH_CentiemesHeures, ""), "1,03");
  // Seconds left over are cut off here: 59 min 59 s shows 59 minutes, and the sign stays although
  // the hours are 0.
  EXPECT_EQ(Temps::FormaterHeure(-3599, FH_HeuresMinutes, "h", "00"), "-00h59");

  struct Cas {
    std::int64_t secondes;
    bool enCentiemes;
    bool avecMn;
    const char* texte;
  };
  // These are rounded to the nearest minute, halves down: 90 s is 1.5 minutes and gives 1, while
  // 91 s gives 2. So 5431 s, or 1 h 30 min 31 s, becomes 1 h 31 and its seconds read 00.
  for (const auto& [secondes, enCentiemes, avecMn, texte] : std::vector<Cas>{{5431, false, true, "01h31mn00s"},
                                                                             {90, false, false, "00h01"},
                                                                             {91, false, false, "00h02"},
                                                                             {3599, false, false, "01h00"},
                                                                             {-36'000, false, false, "-10h00"},
                                                                             {5400, true, true, "01,50"}}) {
    EXPECT_EQ(Temps::TempsEnChaine(secondes, "0", enCentiemes, avecMn), texte) << secondes;
  }
  // This many seconds does not fit in 32 bits; divided by 3600 it is 1,250,000 hours, and the last
  // flag groups the thousands.
  EXPECT_EQ(Temps::TempsEnChaine(4'500'000'000, "0", false, false, ":", true), "1 250 000:00");
}

TEST(Times, PlacesOfTheGridAsHours) {
  struct Cas {
    Cardinal places;
    Integer milliemes;
    const char* heures;
    const char* centiemes;
  };
  // The hours are milliemes / 1000 / places: 3000 thousandths at 2 places an hour are 3 / 2 = 1.5
  // hours. The two texts round separately, so 0.995 hours is 59.7 minutes and shows 01h00, but
  // 99.5 hundredths and shows 0,99. With 0 places an hour there is nothing to divide by, and the
  // text is empty.
  for (const auto& [places, milliemes, heures, centiemes] :
       std::vector<Cas>{{2, 3000, "01h30", "1,50"},
                        {5, 5000, "01h00", "1,00"},  // 36 is no multiple of 5
                        {60, 60'000, "01h00", "1,00"},
                        {3, 1000, "00h20", "0,33"},
                        {1, 995, "01h00", "0,99"},  // halves go down
                        {1, 996, "01h00", "1,00"},
                        {1, 2'147'483'647, "2147483h39", "2147483,65"},
                        {4, -1000, "-00h15", "-0,25"},
                        {0, 1000, "", ""}}) {
    EXPECT_EQ(Temps::DureePlaceEnChaine(true, places, milliemes), heures) << places;
    EXPECT_EQ(Temps::DureePlaceEnChaine(false, places, milliemes), centiemes) << places;
  }
}

TEST(Times, CentihoursAndMinutes) {
  // One minute is 1.67 hundredths of an hour and rounds to 2; back again, 2 hundredths are 1.2
  // minutes and round to 1, so the minute survives the round trip.
  for (const auto& [minutes, centihours] : std::vector<std::pair<int, int>>{{1, 2}, {30, 50}, {45, 75}, {-90, -150}}) {
    EXPECT_EQ(Temps::MinuteToCentihour(minutes), centihours);
    EXPECT_EQ(Temps::CentihourToMinute(centihours), minutes);
  }
  EXPECT_EQ(Temps::CentihourToMinute(1), 1);
  EXPECT_EQ(Temps::MinuteToHour(45), 0.75);
  // 850 is 8.50 hours, hence 8h30, not 8h50.
  EXPECT_EQ(Temps::HeureEnChaine(850, false, true), "8h30");
  EXPECT_EQ(Temps::HeureEnChaine(850, true, true), "8,50");
  EXPECT_EQ(Temps::HeureEnChaine(-850, false, true, ":"), "-8:30");
  // With the last flag false no separator is written, even though one is passed.
  EXPECT_EQ(Temps::HeureEnChaine(850, false, false, ":"), "830");
  EXPECT_EQ(Temps::DureeEnChaineSelonFormat(90, false, true), "1,50");
  // Here 90 is taken as hundredths, 0.9 hours or 54 minutes; the line before takes it as minutes,
  // 1.5 hours.
  EXPECT_EQ(Temps::DureeEnChaineSelonFormat(90, true, false), "0h54");
  EXPECT_EQ(Temps::MinuteToString(-90), "-1h30");

  struct Cas {
    int centihours;
    const char* texte;
    const char* court;
  };
  for (const auto& [centihours, texte, court] : std::vector<Cas>{{150, "1,50", "1,5"},
                                                                 {100, "1,00", "1"},
                                                                 {-105, "-1,05", "-1,05"},
                                                                 {0, "0,00", "0"},
                                                                 {1000, "10,00", "10"}}) {
    EXPECT_EQ(Temps::CentihourToString(centihours, false), texte);
    EXPECT_EQ(Temps::CentihourToString(centihours, true), court);
    // Only the full text is read back, because the short form of 150 would not return the same
    // number.
    EXPECT_EQ(Temps::StringToCentihour(texte), centihours);
  }
  // Digits after the comma count as whole hundredths and not as a decimal fraction: 1,5 is 100 +
  // 5.
  EXPECT_EQ(Temps::StringToCentihour("1,5"), 105);
}

// Minutes above 59 are simply added, so 1h75 is 60 + 75 = 135. A separator needs minutes after it
// but no hours before it, and a total that does not fit in an int throws like any other unreadable
// text.
TEST(Times, ReadsMinutes) {
  for (const auto& [texte, minutes] : std::vector<std::pair<const char*, int>>{
           {"1h30", 90}, {"1.30", 90}, {"1h75", 135}, {"45", 45}, {"h45", 45}, {"-1h30", -90}, {"x-5", -5}}) {
    EXPECT_EQ(Temps::StringToMinute(texte), minutes) << texte;
  }
  for (const char* texte : {"", "h", "8h", "huit", "99999999999", "2000000000h00"}) {
    EXPECT_THROW(Temps::StringToMinute(texte), EConvertError) << texte;
  }
}

TEST(Times, TimesOfDay) {
  EXPECT_EQ(Temps::EncoderHeures(8, 30), EncoderDate({.heures = 8, .minutes = 30}));
  EXPECT_EQ(Temps::EncoderHeures(24, 0).jours, 1);
  EXPECT_EQ(Temps::MinutesEnDateTime(1440).jours, 1);
  // Most minutes have no exact binary fraction of a day, so every minute is tried, on a real date,
  // to show that none slips to the one before.
  for (Cardinal minutes = 0; minutes < 1440; ++minutes) {
    const TDateTime date = EncoderDate({2011, 9, 5}) + Temps::MinutesEnDateTime(minutes).jours;
    ASSERT_EQ(Temps::DateTimeEnMinutes(date), static_cast<Integer>(minutes));
    ASSERT_EQ(Temps::DifferenceDateTime(EncoderDate({2011, 9, 4}), date), 1440 + minutes);
  }
  const TDateTime date = EncoderDate({2011, 9, 5, 8, 30, 59, 990});
  // Only full minutes count, and 59.990 seconds is not one.
  EXPECT_EQ(Temps::DifferenceDateTime(date, EncoderDate({2011, 9, 5, 8, 30})), 0);
  // The result is in hundredths of a second, 59.99 * 100, and is positive although the later date
  // comes first.
  EXPECT_EQ(Temps::DifferenceDateTimeMS(date, EncoderDate({2011, 9, 5, 8, 30})), 5999);
}

TEST(Times, TypedTimes) {
  struct Cas {
    const char* tape;
    bool juste;
    const char* complete;
  };
  // The text must have five characters with h or H in the middle. A lone hour digit moves to the
  // right and blanks are filled, so "8 h  " becomes " 8h00". Refused texts stay as typed, and a
  // field with no digits is refused too.
  for (const auto& [tape, juste, complete] : std::vector<Cas>{{"08H30", true, "08H30"},
                                                              {"8 h  ", true, " 8h00"},
                                                              {"  h 5", true, " 0h05"},
                                                              {"90h00", true, "90h00"},
                                                              {"24h00", false, "24h00"},
                                                              {"31h00", false, "31h00"},
                                                              {"8 h60", false, "8 h60"},
                                                              {"8 :30", false, "8 :30"},
                                                              {"  h  ", false, "  h  "},
                                                              {"x h00", false, "x h00"},
                                                              {"8h30", false, "8h30"},
                                                              {"", false, ""}}) {
    // ValideTime rewrites its argument, so it needs a string of its own.
    std::string texte = tape;
    EXPECT_EQ(Temps::ValideTime(texte), juste) << tape;
    EXPECT_EQ(texte, complete);
  }
  std::string vide = "  h  ";
  // A field with nothing but its separator is cleared; one with any digit is left alone.
  EXPECT_TRUE(Temps::EmptyTime(vide));
  EXPECT_EQ(vide, "");
  std::string heure = "  h 5";
  EXPECT_FALSE(Temps::EmptyTime(heure));
  EXPECT_EQ(heure, "  h 5");
}

TEST(Times, WhatWasTypedAndCompletedCanBeRead) {
  std::string saisie = "8 h3 ";
  ASSERT_TRUE(Temps::ValideTime(saisie));
  // A minute digit typed first is the tens: "3 " becomes 30, and 8 * 60 + 30 = 510.
  EXPECT_EQ(Temps::StringToMinute(saisie), 510);
}

}  // namespace
