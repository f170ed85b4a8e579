#include "regles/occupation/demi_jours.h"

#include "tests/regles/ecole.h"

namespace {

struct DemiJours : Ecole {
  DemiJours() { base.LibelleHeure.Initialiser(); }

  // The half-days in which a course at these places of a day is work for its teacher.
  std::vector<int> travailles(Cardinal place, Cardinal duree) {
    const Cardinal martin = professeur("Martin");
    modifie(base.Cours, cours(1, kParJour + place, {martin}), [=](auto& c) { c.Duree = duree; });
    const SemainesJour mardi = DemiJoursProfesseur(base, martin).Jour(1);
    std::vector<int> travailles;
    for (const int demiJour : {DJ_Matin, DJ_Midi, DJ_ApresMidi}) {
      if (!mardi[static_cast<std::size_t>(demiJour)].Travail.EstVide()) travailles.push_back(demiJour);
    }
    return travailles;
  }
};

TEST_F(DemiJours, ACourseIsWorkWhereItBeginsAndWhereItGoesOn) {
  base.DemiPension.Modifier([](auto& pause) {
    pause.Activation = false;
    pause.PlaceDemiJournee = 12;
  });
  EXPECT_THAT(travailles(6, 3), ElementsAre(DJ_Matin));
  EXPECT_THAT(travailles(6, 4), ElementsAre(DJ_Matin, DJ_ApresMidi));
  EXPECT_THAT(travailles(8, 1), ElementsAre(DJ_ApresMidi));  // from noon on, wherever the timetable divides the day

  base.DemiPension.Modifier([](auto& pause) {
    pause.Activation = true, pause.GenresRessources = {TypeGenreRessourceEx::ProfesseurEx};
    pause.Debut = 8;
    pause.Fin = 12;
  });
  EXPECT_THAT(travailles(6, 4), ElementsAre(DJ_Matin));
  EXPECT_THAT(travailles(6, 5), ElementsAre(DJ_Matin, DJ_Midi));
  EXPECT_THAT(travailles(8, 2), ElementsAre(DJ_Midi));
  EXPECT_THAT(travailles(11, 2), ElementsAre(DJ_Midi));
  EXPECT_THAT(travailles(12, 1), ElementsAre(DJ_ApresMidi));

  base.DemiPension.Modifier([](auto& pause) { pause.Fin = 10; });
  EXPECT_THAT(travailles(6, 3), ElementsAre(DJ_Matin));
  EXPECT_THAT(travailles(6, 4), ElementsAre(DJ_Matin, DJ_Midi));  // all of a short noon
}

}  // namespace
