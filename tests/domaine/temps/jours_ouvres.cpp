/*
 * Checks how a set of working days, numbered from 1 for Monday to 7 for Sunday, maps to zero-based
 * grid columns and back, and how a day number becomes a date within a week. The grid tests leave
 * out day 3, so that columns and day numbers drift apart. Each test builds its own values.
 */
#include "domaine/temps/jours_ouvres.h"

#include <gtest/gtest.h>

namespace {

TEST(JoursOuvres, HaveTheColumnsOfTheGrid) {
  const TJoursOuvres jours = {1, 2, 4, 5};
  EXPECT_EQ(jours.Count(), 4u);
  EXPECT_EQ(jours.IJourDansLaGrilleEnIJourCX(2), 4);
  EXPECT_EQ(jours.IJourDansLaGrilleEnIJourCX(4), 1);  // there is none
  EXPECT_EQ(jours.IJourCXEnIJourDansLaGrille(5), 3);
  EXPECT_EQ(jours.IJourCXEnIJourDansLaGrille(6), 4);
  EXPECT_EQ(jours.JoursOuvresEnTexte(), "lundi, mardi, jeudi, vendredi");
  EXPECT_EQ(jours.JoursNonOuvresEnDaysOfWeeks(), 0b1001001u);  // Sunday, Wednesday, Saturday
  EXPECT_TRUE(jours.EstUnJourOuvre(EncoderDate({2011, 9, 5})));
  EXPECT_EQ(TJoursOuvres::DepuisCardinal(0xFFFFFF01).Count(), 0u);
}

TEST(JoursOuvres, ShowARangeOfDays) {
  const TJoursOuvres jours = {1, 2, 4, 5};
  const struct {
    TypeJourCX premier, dernier;
    bool attendu;
    int premiere, derniere;
  } cas[] = {{1, 7, true, 0, 3}, {3, 4, true, 2, 2}, {3, 3, false, 0, 0}, {6, 7, false, 0, 0}, {6, 2, true, 0, 1}};
  // Days outside the set drop out: 3 to 4 leaves day 4, in column 2. A range may wrap: 6 to 2
  // covers 6, 7, 1, 2 and gives columns 0 to 1.
  for (const auto& [premier, dernier, attendu, premiere, derniere] : cas) {
    int debut = 0, fin = 0;
    EXPECT_EQ(jours.PlageJoursCXToPlageJoursGrille(premier, dernier, debut, fin), attendu) << premier;
    if (attendu) EXPECT_EQ((std::pair{debut, fin}), (std::pair{premiere, derniere})) << premier;
  }
}

TEST(JourCX, StaysInItsWeek) {
  const TDateTime mercredi = EncoderDate({2011, 9, 7, 10});
  EXPECT_EQ(TJourCX::DateDuJourCXDeLaMemeSemaineQueDate(7, mercredi), EncoderDate({2011, 9, 11, 10}));
  EXPECT_EQ(TJourCX::DateDuJourCXEtDeLaSemaineNumero(1, 3, mercredi), EncoderDate({2011, 9, 19, 10}));
  int delta = 5;
  // In a week that begins on day 4, only 7, 1, 2, 3 follow day 6, so the move stops at 3 and delta
  // is cut to 4.
  EXPECT_EQ(TJourCX::JourCXDecaleDeDeltaJoursMemeSemaine(6, delta, 4), 3);
  EXPECT_EQ(delta, 4);
  EXPECT_EQ(TJourCX::JourToStr(1, FormeNom::Courte, TJourCX::Lettres::PremiereMajuscule), "Lun.");
  EXPECT_EQ(TJourCX::JourToStr(8), "");
}

}  // namespace
