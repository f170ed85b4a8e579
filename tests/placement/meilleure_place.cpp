/*
 * Checks which place and which weeks the search picks for a course, and the values by which places
 * are ranked. The first test runs whole searches on small timetables, each with one reason to
 * prefer a place; the others look at single steps: the weeks taken at one start, the days left in
 * the year, the weighted values and the choice made by the table itself. Where two routes lead to
 * the same values, they are compared with each other.
 */
#include "placement/contraintes/eval_ress.h"
#include "tests/placement/essai.h"

namespace {

// All places are worth the same, unless a case says otherwise.
constexpr TypePonderationsCalculateur kSansEsthetique = {.Regroupement = 0, .TrouProf = 0, .TrouClasse = 0};

struct Recherche : Essai {
  // Lets the fixture be created as a plain object, one for each case of the list.
  void TestBody() override {}
  // Closes every place from `depuis` to the end of the week for the teacher, in the given weeks.
  void partout(TypeDomaine semaines, Cardinal depuis = 0) {
    ferme(base.DisponibiliteRessource, prof, depuis, kNonPlace - 1, GRDisponibilite, semaines);
  }
  void poseEn(Cardinal place) {
    regleCours(essai, [&](auto& c) {
      c.Etat = TypeEtatCours::Pose;
      c.Place = place;
    });
  }
  // A mobile course needs only `seances` sessions and may choose its weeks.
  void mobile(Cardinal seances) {
    regleCours(essai, [&](auto& c) {
      c.CoursMobile = true;
      c.NombreSemaines = seances;
    });
  }
  OptionsEvaluation options{.ChercherMeilleurePlace = true, .Ponderations = kSansEsthetique};
};

TEST(MeilleurePlace, WeeksThenValueThenPriorityThenDistance) {
  const struct {
    const char* nom;
    const char* attendu;
    void (*prepare)(Recherche& e);
  } cas[] = {
      {"all equal: the first", "0[1..10] complete", [](Recherche&) {}},
      {"an earlier hour before an earlier day", "20[1..10] complete",
       [](Recherche& e) { e.cours(e.sport, 0, {e.prof}); }},
      {"near the middle of the day", "8[1..10] complete",
       [](Recherche& e) { e.base.DemiPension.Modifier([](auto& r) { r.RegroupementAutourDP = true; }); }},
      {"where it stands", "45[1..10] complete same", [](Recherche& e) { e.poseEn(45); }},
      {"where a son stands", "45[1..10] complete",
       [](Recherche& e) { e.adopte(e.essai, {e.cours(e.maths, 45, {e.prof}, e.S(1, 3))}); }},
      {"a wish raises the value", "30[1..10] complete",
       [](Recherche& e) {
         // Standing at 45 would win a tie, so 30 can only win by its value.
         e.poseEn(45);
         e.ferme(e.base.DisponibiliteCours, e.essai, 30, 31, GRVoeu);
       }},
      {"by the weights of this call", "70[1..10] complete",
       [](Recherche& e) {
         // A course wish is worth 50 a place by default, so 51 is just enough for the teacher's
         // wish at 70 to beat it.
         e.options.Ponderations.VoeuRessource = 51;
         e.ferme(e.base.DisponibiliteCours, e.essai, 30, 31, GRVoeu);
         e.ferme(e.base.DisponibiliteRessource, e.prof, 70, 71, GRVoeu);
       }},
      {"more weeks before a value", "0[1..9]",
       [](Recherche& e) {
         // Places up to 19 keep nine weeks, while 30 has its wish but only weeks 1 to 8. The count
         // of weeks is compared before the value.
         e.partout(e.S(10));
         e.partout(e.S(9), 20);
         e.ferme(e.base.DisponibiliteCours, e.essai, 30, 31, GRVoeu);
       }},
      {"a hole is filled", "22[1..10] complete",
       [](Recherche& e) {
         // Default weights bring back the cost of holes. The courses at 20 and 24 take two places
         // each, and the new one fits exactly between them.
         e.options.Ponderations = {};
         e.cours(e.sport, 20, {e.prof, e.classeA});
         e.cours(e.sport, 24, {e.prof, e.classeA});
       }},
      {"nowhere", "120[1..10] none same", [](Recherche& e) { e.partout(e.kDix); }},
      {"on a holiday when allowed", "0[1..10] complete",
       [](Recherche& e) {
         e.ferie(0, 400);
         e.options.PlacementSurJourFerie = true;
       }},
      {"priority weeks", "0[2..3]", [](Recherche& e) { e.options.DomainePrioritaire = e.S(2, 3); }},
      {"a mobile course takes its best weeks, then the first", "30[2,7..8] complete",
       [](Recherche& e) {
         // Weeks 7 and 8 carry the wish and are taken first; the third session goes to the first
         // open week, which is 2 because 1 is closed.
         e.mobile(3);
         e.partout(e.S(1));
         e.ferme(e.base.DisponibiliteCours, e.essai, 30, 31, GRVoeu, e.S(7, 8));
       }},
      {"the teacher's days are spared", "20[1..3,8..9]",
       [](Recherche& e) {
         // The other course already uses two of the five days, in weeks 8 and 9. On that same day
         // these weeks cost nothing more, so three days remain for weeks 1 to 3. Any other day
         // would get just three weeks.
         e.regleProf([](auto& r) { r.JoursParAnMaximum = 5; });
         e.cours(e.sport, 30, {e.prof}, e.S(8, 9));
       }},
      {"an imposed son stays", "0[4..10] complete",
       [](Recherche& e) {
         // Weeks 1 to 3 belong to the imposed son and cannot move. The seven others are enough for
         // a complete answer, as its three sessions are counted.
         e.adopte(e.essai, {e.regleCours(e.impose(e.cours(e.maths, 45, {e.prof}, e.S(1, 3))),
                                         [](auto& c) { c.NombreSemaines = 3; })});
       }},
  };
  for (const auto& [nom, attendu, prepare] : cas) {
    // A fresh school for each case keeps one preparation from leaking into the next.
    Recherche e;
    prepare(e);
    const TypeResultatEvaluation r = EvaluerCours(e.base, e.essai, TypeDomaine::Complet(), e.options);
    // The outcome is flattened into text. When nothing is found the place is 120, where the
    // unplaced course already stands, hence "same".
    EXPECT_EQ(std::to_string(r.MeilleurePlace) + r.MeilleurDomaine.EnChaine() + (r.PlaceTrouvee ? "" : " none") +
                  (r.DomaineComplet ? " complete" : "") + (r.PlaceDifferente ? "" : " same"),
              attendu)
        << nom;
  }
}

TEST_F(Essai, AStartTakesTheWeeksOfItsMildestCategory) {
  // At place 0, week 1 has a wish, 2 and 3 are closed to the course, 3 to 5 have a busy teacher, 5
  // and 6 a holiday, and 7 an imposed course. A week counts by its worst obstacle, so 3 ranks as
  // busy and 5 as a holiday.
  ferme(base.DisponibiliteCours, essai, 0, 0, GRDisponibilite, S(2, 3));
  ferme(base.DisponibiliteCours, essai, 0, 0, GRVoeu, S(1));
  cours(sport, 0, {prof}, S(3, 5));
  ferie(28, 28);
  ferie(35, 35);
  impose(cours(sport, 0, {classeA}, S(7)));
  TEvaluation evaluation = TEvaluateurCours::CreerEvaluationMaster(base, CoursDeLaBase(base, essai), kDix);
  const struct {
    TypeDomaine domaine, meilleur;
  } cas[] = {{S(1, 8), S(1) | S(8)}, {S(2, 7), S(2)}, {S(3, 7), S(3, 4)}, {S(5, 7), S(5, 6)}, {S(7), {}}, {S(20), {}}};
  for (const auto& [domaine, meilleur] : cas) {
    // Among the weeks asked, only those of the mildest category present are taken: 2 to 7 gives 2
    // alone, 3 to 7 gives 3 and 4. An imposed course leaves nothing, and week 20 was never
    // evaluated. The second member holds the weeks with an obstacle; a wish is none.
    EXPECT_EQ(evaluation.MeilleurDomaine({0, 0}, domaine), (ChoixSemaines{meilleur, domaine & S(2, 7)}))
        << domaine.EnChaine();
  }
  EXPECT_EQ(evaluation.NbSeancesPlacables(S(1, 7), 10), (SeancesPlacables{7, 7, true}));
}

TEST_F(Essai, SessionsThatStayUseUpTheDaysOfTheYear) {
  regleProf([](auto& r) { r.JoursParAnMaximum = 2; });
  regleCours(essai, [](auto& c) {
    c.Etat = TypeEtatCours::Pose;
    c.Place = 0;
    // These two sessions alone use up the yearly limit of the teacher.
    c.DomaineCours = S(9, 10);
  });
  TEvaluation evaluation = TEvaluateurCours::CreerEvaluationMaster(base, CoursDeLaBase(base, essai), kDix);
  EXPECT_EQ(evaluation.MeilleurDomaine({1, 0}, S(1, 4)).Meilleur, S(1, 2));
  // With the flag, the sessions of weeks 9 and 10 stay where they are and leave no day free.
  // Without it, as above, they give way and two of the four weeks fit.
  EXPECT_EQ(evaluation.MeilleurDomaine({1, 0}, S(1, 4), true), ChoixSemaines());
  // From then on, everywhere.
  EXPECT_EQ(evaluation.DomaineParSymptomes({4, 4}, {DMaxJoursAnnuelsRessource}, kDix), S(1, 4));
}

TEST_F(Essai, PlacesAreWorthTheirWeightedValues) {
  const Cardinal td = partie(classeA, TypeGenreRessource::TD, "gr1", "Groupes"),
                 autre = ressource(TypeGenreRessource::TD, "gr2");
  // Both groups are put in one partition of the class, so that their courses can run side by side.
  const Cardinal partition = base.RelationRessourcePartition.NumeroPartitionDeRessourceNumero(td);
  base.RelationRessourcePartition.CreerArticle({++ident, autre, partition});
  essai = cours(maths, kNonPlace, {td});
  cours(sport, 4, {autre}, S(1));
  ferme(base.DisponibiliteCours, essai, 57, 60, GRVoeu, S(1));
  // Twenty hours a day let 102 share its day with the maths course at 100 without breaking the
  // limit.
  modifie(base.Matiere, maths, [](auto& m) { m.MaxHeuresJour = 20; });
  cours(maths, 100, {td}, S(1));

  TypePonderationsCalculateur poids = kSansEsthetique;
  poids.RegroupementMatiere = 1;
  TValPlaces valPlaces(base);
  EvaluerCours(base, essai, kDix, {.ValPlaces = &valPlaces, .Ponderations = poids});
  const TEvaluation evaluation = TEvaluateurCours::CreerEvaluationMaster(base, CoursDeLaBase(base, essai), kDix, poids);
  // Starting exactly with the other group is worth 500, one place earlier nothing. The wish counts
  // for each place covered: 56 touches only 57, while 58 lies fully inside. The values at 80 and
  // 102 come from the maths course at 100, on the next day and on the same one.
  const std::pair<Cardinal, Integer> cas[] = {{3, 0},   {4, 500}, {56, 50}, {58, 100},
                                              {60, 50}, {80, 2},  {101, 0}, {102, 12}};
  for (const auto& [place, valeur] : cas) {
    EXPECT_EQ(valPlaces.GetValeurs(place)[1], valeur) << place;
    // Everything added above concerns week 1, so week 2 must stay at zero.
    EXPECT_EQ(valPlaces.GetValeurs(place)[2], 0) << place;
    TValeurPlaceCours detail;
    evaluation.GetValeurPlace(evaluation.Contexte().Master.PlaceEnCoord(place), detail);
    // The detail of one place must add up to what the table holds.
    EXPECT_EQ(detail.EstimerAncienneValeur(), valPlaces.GetValeurs(place)) << place;
  }
  // A course of two places cannot start on the last place of a day, 99 or 119. In week 1 the maths
  // course also blocks 100 and 101.
  EXPECT_EQ(ParPlace([&](Cardinal place) { return place >= 90 ? valPlaces.DomaineImpossible(place) : TypeDomaine(); }),
            "99[1..10] 100-101[1] 119[1..10]");
}

TEST_F(Essai, HolesAndBrokenStretchesLowerTheValue) {
  base.DemiPension.Modifier([](auto& r) { r.PlaceDemiJournee = 4; });
  // Without the class, the teacher's gaps are the only ones counted.
  essai = cours(maths, kNonPlace, {prof});
  TEvalRess evalRess(base, TypeGenreRessource::Professeur);
  for (const auto& [place, semaines] : {std::pair{30u, S(1, 2)}, {36u, S(2, 3)}}) {
    // The same courses go into the base and straight into evalRess, so that both routes can be
    // compared below.
    cours(sport, place, {prof}, semaines);
    evalRess.AjouterCousin(place, 2, semaines);
  }
  const struct {
    Cardinal place, semaine;
    // Free stretches count by their squares, after minus before, at 30 percent. With the day split
    // at 4, place 3 turns stretches of 4 and 16 into 3 and 15: 9 + 225 - 16 - 256, less 100 for a
    // free day, gives -41 after truncation.
    Integer valeur;
  } cas[] = {
      {0, 1, (4 - 16 - 100) * 30 / 100},              // a free day
      {3, 1, (225 + 9 - 16 - 256 - 100) * 30 / 100},  // across the middle of the day
      {32, 2, 20},                                    // between two courses
      {33, 1, (25 - 64) * 30 / 100 - 10},             // one place after the only course
      {33, 3, (81 - 144) * 30 / 100 - 10},            // one place before it
  };
  TValPlaces valPlaces(base), fusionnees(base);
  EvaluerCours(base, essai, kDix, {.ValPlaces = &valPlaces});
  fusionnees.FusionnerEval(evalRess, kDix, 2, {});
  for (const auto& [place, semaine, valeur] : cas) EXPECT_EQ(valPlaces.GetValeurs(place)[semaine], valeur) << place;
  for (Cardinal place = 20; place < 39; ++place)
    EXPECT_EQ(valPlaces.GetValeurs(place), fusionnees.GetValeurs(place)) << place;

  // Closing 32 shortens the stretch from eight places to seven, hence 49 instead of 64, and the
  // single place before the course no longer costs 10.
  evalRess.AjouterIndisponibilite(32, 32, S(1));
  EXPECT_EQ(evalRess.ValeurDeLaPlace(33, 1, 2, {}), (25 - 49) * 30 / 100);
  // The extreme weight shows that values are capped at 32766.
  EXPECT_EQ(evalRess.ValeurDeLaPlace(32, 2, 2, {.TrouProf = -20000}), 32766);
}

TEST_F(Essai, TheTableFindsItsOwnBestPlace) {
  const auto meilleure = [&](DemandeMeilleurs demande, const std::function<void(TValPlaces&)>& prepare) {
    TValPlaces valPlaces(base);
    prepare(valPlaces);
    demande.DomainePotentiel = kDix;
    const PlaceEtDomaine trouvee = valPlaces.TrouverMeilleurs(demande);
    return std::to_string(trouvee.Place) + trouvee.Domaine.EnChaine();
  };
  // Both current places are worth the same; 45 wins because it lies at hour 5 of its day and 7 at
  // hour 7.
  EXPECT_EQ(meilleure({.NombreSemaines = 10, .PlacesActuelles = {7, 45}}, [](TValPlaces&) {}), "45[1..10]");
  EXPECT_EQ(meilleure({.NombreSemaines = 10}, [](TValPlaces& v) { v.Interdire(0, S(1), DOccupe); }), "20[1..10]");
  // A wish is no obstacle, so place 0 keeps all its weeks.
  EXPECT_EQ(meilleure({.NombreSemaines = 10}, [](TValPlaces& v) { v.Interdire(0, S(1), DVoeuCours); }), "0[1..10]");
  // Gaps are closed first, then runs prolonged.
  EXPECT_EQ(meilleure({.NombreSemaines = 4}, [](TValPlaces& v) { v.Ponderer(9, S(5) | S(7), 3, DAucune); }), "9[4..7]");
  // Of the raised weeks only 10 has priority, so it is prolonged by 9 and weeks 1 and 2 are left
  // aside.
  EXPECT_EQ(meilleure({.NombreSemaines = 2, .DomainePrioritaire = S(8, 10)},
                      [](TValPlaces& v) { v.Ponderer(9, S(1, 2) | S(10), 3, DAucune); }),
            "9[9..10]");
  // Weeks that are never chosen end the choice.
  EXPECT_EQ(meilleure({.NombreSemaines = 4},
                      [](TValPlaces& v) {
                        // Weeks 3 to 10 fall so low everywhere that two sessions are placed
                        // instead of four.
                        for (Cardinal place = 0; place < kNonPlace; ++place)
                          v.Ponderer(place, S(3, 10), -40000, DAucune);
                      }),
            "0[1..2]");
  EXPECT_EQ(meilleure({.NombreSemaines = 1},
                      [](TValPlaces& v) {
                        TCumulsPlaces cumuls(kNonPlace);
                        // Each week may be used up twice. The first decrement leaves 1 and reports
                        // nothing; the second reaches 0 in weeks 1 to 10 and reports those, while
                        // weeks 11 to 20 still have 1 left.
                        cumuls.Remplir(2);
                        EXPECT_EQ(cumuls.Decrementer(0, kDix, 1, DGroupeSature), TypeDomaine());
                        EXPECT_EQ(cumuls.Decrementer(0, S(1, 20), 1, DGroupeSature), kDix);
                        // What was counted at place 0 now holds for every place, so the search
                        // finds nowhere to go.
                        cumuls.RecopierValeurIndice0();
                        v.FusionnerValP(cumuls);
                        EXPECT_EQ(v.DiagnosticsALaPlace(7, S(3)), TypeDiagnostics{DGroupeSature});
                      }),
            "120[]");
}

}  // namespace
