/*
 * Checks the arithmetic on positions made of a week and a place in it, and their conversion from
 * and to dates. The fixture sets the first date of a base, and its factory does the conversions
 * with the settings of that base. A week has 6 x 20 = 120 places, numbered from 0 to 119.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "domaine/base_xi.h"
#include "domaine/temps/semaine_et_place.h"
#include "types/temps/dates.h"

namespace {

// 20 places a day from 08h00 on, Monday to Saturday, from Monday 1 September.
struct SemaineEtPlace : testing::Test {
  SemaineEtPlace() {
    base.ParametresTemps.Modifier([](auto& v) { v.PremiereDate = EncoderDate({2025, 9, 1}); });
  }
  TBaseXiCX base{0};
  // Must stay below base, which it is made from. It is built before the constructor body sets
  // PremiereDate, and the last test changes an hour label later still, so the factory has to
  // follow the base as it changes.
  const TFactoryTypeSemaineEtPlace factory = base.FactoryTypeSemaineEtPlace();
};

TEST_F(SemaineEtPlace, StepsRunThroughTheWeeks) {
  struct Cas {
    TypeSemaineEtPlace avant;
    Cardinal places;
    TypeSemaineEtPlace apres;
  };
  // The same rows are checked both ways. In the last one, 100 + 261 = 361 = 3 x 120 + 1, hence
  // three weeks on, at place 1.
  for (const auto& [avant, places, apres] : std::initializer_list<Cas>{
           {{3, 5}, 0, {3, 5}}, {{3, 119}, 1, {4, 0}}, {{3, 0}, 120, {4, 0}}, {{3, 100}, 261, {6, 1}}}) {
    EXPECT_EQ(factory.Avancer(avant, places), apres);
    EXPECT_EQ(factory.Reculer(apres, places), avant);
  }
  const TypeIntervalSemaineEtPlace a{{1, 0}, {1, 9}}, b{{1, 10}, {2, 0}}, fin{{52, 0}, {52, 119}};
  EXPECT_TRUE(factory.SontContigus(a, b) && factory.SontContigus(b, a));
  EXPECT_FALSE(a.Chevauche(b));
  EXPECT_FALSE(factory.SontContigus(fin, {{53, 0}, {53, 0}}));
}

TEST_F(SemaineEtPlace, DatesFollowTheGrid) {
  struct Cas {
    ChampsDate date;
    TypeSemaineEtPlace position;
  };
  // Midnight gives the first place of its day: the third day starts at 2 x 20 = 40. Dates outside
  // the year are held to its ends, where 120 is one past the last place.
  for (const auto& [date, position] : std::initializer_list<Cas>{{{2025, 9, 3}, {1, 40}},
                                                                 {{2025, 9, 3, 10}, {1, 60}},
                                                                 {{2025, 9, 7, 10}, {1, 120}},
                                                                 {{2025, 9, 8}, {2, 0}},
                                                                 {{2025, 8, 1}, {1, 0}},
                                                                 {{2026, 12, 1}, {52, 120}}}) {
    EXPECT_EQ(factory.GetSemaineEtPlace(EncoderDate(date)), position);
  }
  EXPECT_EQ(factory.GetSemaineEtPlace(TDateTime(std::nan(""))), (TypeSemaineEtPlace{1, 0}));
  // Place 23 is the fourth of the second day, and places last half an hour: 08h00 + 3 x 30 minutes
  // = 09h30.
  EXPECT_EQ(DateHeureEnChaine(factory.EnDateTime({2, 23}, H_Debut)), "09/09/2025 09:30:00");
  EXPECT_EQ(DateHeureEnChaine(factory.EnDateTime({2, 23}, H_Fin)), "09/09/2025 10:00:00");
}

TEST_F(SemaineEtPlace, AnHourMayHaveOneDigit) {
  // The hour is read from the label of the place: 9 x 60 + 30 = 570 minutes. A label that is no
  // hour, such as M2, counts as midnight.
  for (const auto& [libelle, minutes] : {std::pair(" 9h30", 570), std::pair("9h30", 570), std::pair("M2", 0)}) {
    base.LibelleHeure.RemplirLibelleHeures(3, H_Debut, false, true, libelle);
    EXPECT_NEAR(factory.EnDateTime({1, 3}, H_Debut) - EncoderDate({2025, 9, 1}), minutes / 1440.0, 1e-6) << libelle;
  }
}

}  // namespace
