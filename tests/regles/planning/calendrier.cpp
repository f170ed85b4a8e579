#include "regles/planning/calendrier.h"

#include "tests/regles/ecole.h"

namespace {

TEST_F(Ecole, HolidaysFillDaysAndWeeks) {
  // 5 September 2011 is the first Monday.
  const auto ferie = [&](int mois, int debut, int fin) {
    base.JourFerie.CreerArticle(
        {.Ident = ++ident, .DateDebut = EncoderDate({2011, mois, debut}), .DateFin = EncoderDate({2011, mois, fin})});
  };
  ferie(10, 22, 30);  // a Saturday to a Sunday
  ferie(11, 11, 11);
  ferie(8, 1, 5);
  EXPECT_EQ(DomaineJoursFeries(base), TypeDomaine::Semaine(8));
  EXPECT_TRUE(DomaineJoursFeries(base, TypeDomaine::Semaine(7)).EstVide());
  EXPECT_EQ(JoursFeriesDeLAnnee(base).count(), 10u);
  EXPECT_TRUE(EstJourFerie(base, EncoderDate({2011, 10, 30, 18, 0})));
  EXPECT_FALSE(EstJourFerie(base, EncoderDate({2011, 10, 31})));
}

TEST_F(Ecole, PlacesFallOnWorkingDays) {
  EXPECT_EQ(DateDePlace(base, 2, 2 * kParJour + 19), EncoderDate({2011, 9, 14}));
  // The first column is the first working day, whichever that is.
  base.ParametresTemps.Modifier([](auto& temps) { temps.JoursOuvres = {2, 4, 5}; });
  EXPECT_EQ(TRequetesParametresTemps::PlaceDansLaGrilleEnJourCX(base, 3), 2);
  EXPECT_EQ(TRequetesParametresTemps::PlaceDansLaGrilleEnJourCX(base, kParJour), 4);
  EXPECT_EQ(TMethodesDomaineCX::ToStrDateCX(base, TypeDomaine::Intervalle(4, 5), 2, 5, "duau dd mmmm yyyy"),
            "du 27 septembre au 07 octobre 2011");
}

}  // namespace
