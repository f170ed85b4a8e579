#include "regles/planning/calendrier.h"
#include "tests/regles/ecole.h"

struct FerieDu13Au20 : Ecole {
  static TDateTime mars(int jour) { return EncoderDate({2012, 3, jour}); }
  static ModificationJourFerie devient(Cardinal numero, int debut, int fin) { return {numero, mars(debut), mars(fin)}; }
  Cardinal ferie = base.JourFerie.CreerArticle({++ident, mars(13), mars(20)});
};

TEST_F(FerieDu13Au20, MergesWithWhatTouchesIt) {
  const FusionJoursFeries fusion = JoursFeriesAFusionner(base, mars(10), mars(12));
  EXPECT_THAT(fusion.AFusionner, ElementsAre(ferie));
  EXPECT_EQ(std::pair(fusion.DateDebut, fusion.DateFin), std::pair(mars(10), mars(20)));
  EXPECT_THAT(JoursFeriesAFusionner(base, mars(22), mars(23)).AFusionner, IsEmpty());
}

TEST_F(FerieDu13Au20, LosesTheDaysOfAPeriod) {
  const auto sans = [&](int debut, int fin) { return ModificationsPourRetraitPeriode(base, mars(debut), mars(fin)); };
  EXPECT_THAT(sans(15, 16).AModifier, ElementsAre(devient(ferie, 13, 14), devient(0, 17, 20)));
  EXPECT_THAT(sans(1, 13).AModifier, ElementsAre(devient(ferie, 14, 20)));
  EXPECT_THAT(sans(20, 25).AModifier, ElementsAre(devient(ferie, 13, 19)));
  EXPECT_THAT(sans(21, 25).AModifier, IsEmpty());
  EXPECT_THAT(sans(13, 20).ASupprimer, ElementsAre(ferie));
}

TEST_F(FerieDu13Au20, KeepsAllItsDaysWithinANewYear) {
  const auto dans = [&](int debut, int fin) {
    return ModificationsPourChangementPeriode(base, mars(debut), mars(fin));
  };
  EXPECT_THAT(dans(1, 13).AModifier, ElementsAre(devient(ferie, 13, 13)));
  EXPECT_THAT(dans(15, 16).AModifier, ElementsAre(devient(ferie, 15, 16)));
  EXPECT_THAT(dans(13, 20).AModifier, IsEmpty());
  EXPECT_THAT(dans(21, 25).ASupprimer, ElementsAre(ferie));
}
