#include "regles/planning/trajets.h"
#include "tests/placement/essai.h"

namespace {

struct Lieu : Essai {
  void TestBody() override {}

  // The course takes place on one site, and the teacher has another one elsewhere.
  void sites(Integer aller, Integer retour) {
    base.ParametresSite.Modifier([](auto& s) { s = {TypeGenreActivation::ToutMoment, {}, 20, 20}; });
    regleCours(essai, [&](auto& c) { c.NumeroSite = ici; });
    base.TrajetSite.CreerArticle({++ident, ici, ailleurs, aller});
    base.TrajetSite.CreerArticle({++ident, ailleurs, ici, retour});
  }
  Cardinal sur(Cardinal site, Cardinal place, TypeDomaine semaines = kDix) {
    return regleCours(cours(sport, place, {prof}, semaines), [&](auto& c) { c.NumeroSite = site; });
  }
  void sansMercredi() {
    base.ParametresTemps.Modifier([](auto& temps) { temps.JoursOuvres = {1, 2, 4, 5}; });
  }
  // The course is for a TD of the class.
  Cardinal pourTD() {
    const Cardinal td = partie(classeA, TypeGenreRessource::TD, "gr1", "Groupes");
    essai = cours(maths, kNonPlace, {td});
    return td;
  }

  const Cardinal ici = base.Site.CreerArticle({.Ident = ++ident, .Nom = "Ici"});
  const Cardinal ailleurs = base.Site.CreerArticle({.Ident = ++ident, .Nom = "Ailleurs"});
};

constexpr auto S = [](Cardinal premiere, Cardinal derniere = 0) { return Essai::S(premiere, derniere); };

// Days have 20 places; the last start of one is its place 18.
const struct CasSymptome {
  const char* nom;
  TypeSymptome symptome;
  const char* attendu;
  void (*prepare)(Lieu& e);
} kCasSymptomes[] = {
    {"a course of the teacher", DOccupe, "9-11[3..10]", [](Lieu& e) { e.cours(e.sport, 10, {e.prof}, S(3, 20)); }},
    {"at the ends of a day", DOccupe, "17-18[1] 20-21[2]",
     [](Lieu& e) {
       e.cours(e.sport, 18, {e.prof}, S(1));
       e.cours(e.sport, 20, {e.classeA}, S(2));
     }},
    {"itself, a father, an unplaced course", DOccupe, "",
     [](Lieu& e) {
       e.regleCours(e.essai, [](auto& c) {
         c.Etat = TypeEtatCours::Pose;
         c.Place = 4;
       });
       e.adopte(e.cours(e.sport, 10, {e.prof}), {e.cours(e.sport, Lieu::kNonPlace, {e.prof})});
     }},
    {"its own sons", DOccupe, "", [](Lieu& e) { e.adopte(e.essai, {e.cours(e.maths, 10, {e.prof})}); }},
    {"the course that it copies", DOccupe, "",
     [](Lieu& e) {
       e.regleCours(e.essai, [copie = e.cours(e.maths, 10, {e.prof})](auto& c) { c.NumeroCoursCopie = copie; });
     }},
    {"a placed course outside the grid", DOccupe, "",
     [](Lieu& e) { e.regleCours(e.cours(e.sport, 4000, {e.prof}), [](auto& c) { c.Etat = TypeEtatCours::Pose; }); }},
    {"a room that comes in some weeks only", DOccupe, "9-11[4..5]",
     [](Lieu& e) {
       const Cardinal salle = e.salle("B1");
       e.assiste(salle, e.essai, S(4, 5));
       e.cours(e.sport, 10, {salle});
     }},
    {"a TD meets its class and the parts linked with it", DOccupe, "9-11[1] 29-31[2]",
     [](Lieu& e) {
       const Cardinal td = e.pourTD(), latin = e.partie(e.classe("B"), TypeGenreRessource::Option, "Latin", "Options");
       e.relie(td, latin);
       e.cours(e.sport, 10, {e.classeA}, S(1));
       e.cours(e.sport, 30, {latin}, S(2));
       e.cours(e.sport, 50, {e.partie(e.classeA, TypeGenreRessource::TD, "gr2", "Autres")});
     }},
    {"an imposed course, even a protected one", DOccupeVerrouille, "9-11[1..10]",
     [](Lieu& e) {
       e.regleCours(e.impose(e.cours(e.sport, 10, {e.prof})),
                    [](auto& c) { c.Protection = TypeProtectionAcces::AccesProtege; });
     }},
    {"a protected course", DOccupeProtege, "9-11[1..10]",
     [](Lieu& e) {
       e.regleCours(e.cours(e.sport, 10, {e.prof}), [](auto& c) { c.Protection = TypeProtectionAcces::AccesProtege; });
       e.cours(e.sport, 30, {e.prof});
     }},
    {"a full group of rooms", DGroupeSature, "10-11[3]",
     [](Lieu& e) {
       const Cardinal labos = e.salle("Labos", 2), labo = e.salle("Labo 1");
       e.contient(labos, labo);
       e.assiste(labos, e.essai, Lieu::kDix);
       e.cours(e.sport, 10, {labos}, S(3, 4));
       e.cours(e.sport, 11, {labo}, S(2, 3));
     }},
    {"a father's own demand for rooms", DGroupeSature, "9-11[3]",
     [](Lieu& e) {
       const Cardinal labos = e.salle("Labos", 2);
       e.adopte(e.essai, {e.cours(e.maths, 40, {labos, labos})});
       e.assiste(labos, e.essai, Lieu::kDix);
       e.assiste(labos, e.essai, S(3));
       e.cours(e.sport, 10, {labos});
     }},
    {"spacing", DEspacementCours, "7-8[1..10] 12-13[1..10]",
     [](Lieu& e) {
       e.base.DemiPension.Modifier([](auto& r) { r.EspacementMinimumProfesseur = 2; });
       e.cours(e.sport, 10, {e.prof});
       e.cours(e.sport, 30, {e.classeA});
     }},
    {"a huge spacing stays in its day", DEspacementCours, "20-28[1] 32-38[1]",
     [](Lieu& e) {
       e.base.DemiPension.Modifier([](auto& r) { r.EspacementMinimumClasse = 0xFFFFFFF0; });
       e.cours(e.sport, 30, {e.classeA}, S(1));
     }},
    {"unavailable over two days", DIndispoCours, "17-18[1..10] 20-21[1..10]",
     [](Lieu& e) { e.ferme(e.base.DisponibiliteCours, e.essai, 18, 21); }},
    {"unavailable from an hour on to beyond the week", DIndispoCours, "114-118[1..10]",
     [](Lieu& e) { e.ferme(e.base.DisponibiliteCours, e.essai, 115, 4000); }},
    {"a son has the wishes of its father", DVoeuCours, "9-11[2]",
     [](Lieu& e) {
       const Cardinal pere = e.cours(e.maths, Lieu::kNonPlace, {});
       e.adopte(pere, {e.essai});
       e.ferme(e.base.DisponibiliteCours, pere, 10, 11, GRVoeu, S(2));
     }},
    {"a TD is unavailable with its class only", DIndispoRessource, "9-10[1..10]",
     [](Lieu& e) {
       e.ferme(e.base.DisponibiliteRessource, e.pourTD(), 30, 30);
       e.ferme(e.base.DisponibiliteRessource, e.classeA, 10, 10);
     }},
    {"a wish", DVoeuRessource, "20[1..10]",
     [](Lieu& e) { e.ferme(e.base.DisponibiliteRessource, e.prof, 20, 20, GRVoeu); }},
    {"incompatible subjects, unless they overlap", DMatieresIncompatibles, "0-8[2] 12-18[2]",
     [](Lieu& e) {
       e.base.RelationMatieres.CreerArticle({++e.ident, e.maths, e.sport});
       e.cours(e.sport, 10, {e.classeA}, S(2));
       e.cours(e.sport, 30, {e.prof});
     }},
    {"hours of the subject in a day", DMaxHeureJourMatiere, "2-8[2] 12-18[2]",
     [](Lieu& e) {
       e.modifie(e.base.Matiere, e.maths, [](auto& m) { m.MaxHeuresJour = 4; });
       e.cours(e.maths, 0, {e.classeA}, S(1, 2));
       e.cours(e.maths, 10, {e.classeA}, S(2, 3));
       e.cours(e.sport, 14, {e.classeA});
       e.cours(e.maths, 16, {e.partie(e.classeA, TypeGenreRessource::TD, "gr1", "Groupes")});
     }},
    {"a course above the maximum, but not alone", DMaxHeureHebdoMatiere, "0-18[2] 22-38[2] 40-58[2] 60-78[2]",
     [](Lieu& e) {
       e.sansMercredi();
       e.modifie(e.base.Matiere, e.maths, [](auto& m) { m.MaxHeuresHebdo = 1; });
       e.cours(e.maths, 20, {e.classeA}, S(2));
     }},
    {"a course met through two parts counts twice", DMaxHeureJourRessource, "2-18[1..10]",
     [](Lieu& e) {
       const Cardinal td = e.pourTD(), latin = e.partie(e.classeA, TypeGenreRessource::Option, "Latin", "Options");
       e.relie(td, latin);
       e.modifie(e.base.Ressource, td, [](auto& r) { r.MaxHeuresJour = 4; });
       e.cours(e.sport, 0, {td, latin});
       e.cours(e.sport, 20, {td});
     }},
    {"hours of the teacher in a week", DMaxHeureHebdoRessource, "2-18[3] 22-38[3] 40-58[3] 60-78[3]",
     [](Lieu& e) {
       e.sansMercredi();
       e.regleProf([](auto& r) { r.MaxHeuresHebdo = 5; });
       e.cours(e.sport, 0, {e.prof}, S(1, 3));
       e.cours(e.sport, 20, {e.prof}, S(3, 5));
     }},
    {"lunch, alone", DDemiPension, "9[1..10] 29[1..10] 49[1..10] 69[1..10]",
     [](Lieu& e) {
       e.sansMercredi();
       e.repas(8, 12);
     }},
    {"lunch, beside another course", DDemiPension, "8-9[2] 10-11[1]",
     [](Lieu& e) {
       e.repas(8, 13);
       e.cours(e.sport, 8, {e.prof}, S(1));
       e.cours(e.sport, 11, {e.prof}, S(2));
     }},
    {"lunch, before two courses in a row", DDemiPension, "7-9[1]",
     [](Lieu& e) {
       e.repas(8, 14);
       e.cours(e.sport, 10, {e.prof}, S(1));
       e.cours(e.sport, 12, {e.prof}, S(1));
     }},
    {"holidays keep their column after a day off", DJourFerie, "40-58[2] 60-78[3]",
     [](Lieu& e) {
       e.sansMercredi();
       e.ferie(2, 2);
       e.ferie(10, 10);
       e.ferie(18, 20);
     }},
    {"a holiday without end", DJourFerie, "100-118[10]", [](Lieu& e) { e.ferie(68, 2'000'000'000); }},
    {"the end of each day", DHorsGrille, "19[1..10] 39[1..10] 59[1..10] 79[1..10]", [](Lieu& e) { e.sansMercredi(); }},
    {"longer than a day", DHorsGrille, "0-119[1..10]",
     [](Lieu& e) { e.regleCours(e.essai, [](auto& c) { c.Duree = 0x80000001; }); }},
    {"travel in each direction", DSitesDureeTrajet, "8[1..10] 12-14[1..10]",
     [](Lieu& e) {
       e.sites(20, 90);
       e.sur(e.ailleurs, 10);
       e.sur(e.ici, 30);
       e.sur(0, 50);
     }},
    {"sites are off", DSitesDureeTrajet, "",
     [](Lieu& e) {
       e.sites(20, 90);
       e.sur(e.ailleurs, 10);
       e.base.ParametresSite.Modifier([](auto& s) { s.Activation = TypeGenreActivation::Aucune; });
     }},
    {"days of travel are calendar days", DSitesDureeTrajet, "0-18[3] 70-78[2]",
     [](Lieu& e) {
       e.sansMercredi();
       e.sites(0, -4);
       e.sur(e.ailleurs, 70, S(2));
     }},
    {"a week of travel before", DSitesDureeTrajet, "0-18[2] 20-29[2]",
     [](Lieu& e) {
       e.sites(kTrajetSemaineProchaine, 0);
       e.sur(e.ailleurs, 30, S(2));
     }},
    {"a week of travel spans the days off", DSitesDureeTrajet, "0-18[2] 20-38[2] 40-49[2]",
     [](Lieu& e) {
       e.sansMercredi();
       e.sites(kTrajetSemaineProchaine, 0);
       e.sur(e.ailleurs, 50, S(2));
     }},
    {"travel without end", DSitesDureeTrajet, "0-18[9..10] 20-29[9..10] 30-38[8..10] 40-58[8..10] 60-78[8..10]",
     [](Lieu& e) {
       e.sansMercredi();
       e.sites(0, -2'000'000'000);
       e.sur(e.ailleurs, 30, S(8));
     }},
    {"a change needs a pause", DSitesHeureTransition, "5-7[1] 8[1..2] 12-13[1..2]",
     [](Lieu& e) {
       e.sites(0, 0);
       e.base.ParametresSite.Modifier([](auto& s) {
         s = {TypeGenreActivation::SurPauses, {{{true, 6}, {false, 10}, {true, 14}}}};
       });
       e.sur(e.ailleurs, 10, S(1, 2));
       e.regleCours(e.sur(e.ici, 9, S(2)), [](auto& c) { c.Duree = 1; });
       e.regleCours(e.sur(e.ici, 10, S(3)), [](auto& c) { c.Duree = 1; });
     }},
    {"no change without a site", DSitesHeureTransition, "5-8[1] 12-18[1]",
     [](Lieu& e) {
       e.sites(0, 0);
       e.base.ParametresSite.Modifier([](auto& s) { s = {TypeGenreActivation::SurPauses, {{{true, 6}}}}; });
       const Cardinal salle = e.salle("B1");
       e.modifie(e.base.Ressource, salle, [&](auto& r) { r.NumeroSite = e.ici; });
       e.regleCours(e.essai, [](auto& c) { c.NumeroSite = 0; });
       e.assiste(salle, e.essai, S(1));
       e.sur(e.ailleurs, 10, S(1, 2));
     }},
    {"too many changes", DSitesNbTransitions, "6-8[2]",
     [](Lieu& e) {
       e.sites(0, 0);
       e.base.ParametresSite.Modifier([](auto& s) { s.MaxChangementProf = 1; });
       e.sur(e.ailleurs, 4, S(1, 2));
       e.sur(e.ailleurs, 10, S(2, 3));
     }},
    {"courses on two sites at a time are on a third", DSitesNbTransitions, "0-2[1] 10-18[1]",
     [](Lieu& e) {
       e.sites(0, 0);
       e.base.ParametresSite.Modifier([](auto& s) { s.MaxChangementProf = 2; });
       e.regleCours(e.sur(e.ailleurs, 4, S(1, 2)), [](auto& c) { c.Duree = 6; });
       e.sur(e.ici, 6, S(1));
     }},
    {"days of the year, those of other weeks too", DMaxJoursAnnuelsRessource,
     "0-18[2..10] 20-38[1,3..10] 40-58[1..10] 60-78[1..10]",
     [](Lieu& e) {
       e.sansMercredi();
       e.regleProf([](auto& r) { r.JoursParAnMaximum = 3; });
       e.cours(e.sport, 0, {e.prof}, S(1) | S(40));
       e.cours(e.sport, 20, {e.prof}, S(2));
     }},
    {"days of a week", DMaxJoursTravailles, "0-1[3] 20-21[2..3] 22-38[2] 40-58[2..3] 60-78[2..3]",
     [](Lieu& e) {
       e.sansMercredi();
       e.regleProf([](auto& r) { r.JoursParSemaineMaximum = 1; });
       e.cours(e.sport, 0, {e.prof}, S(2, 3));
       e.cours(e.sport, 20, {e.prof}, S(3));
     }},
    {"half-days of a week", DMaxDemiJoursTravailles, "9[1..10] 10-18[2] 20-28[2] 29[1..10] 30-38[2]",
     [](Lieu& e) {
       e.base.ParametresTemps.Modifier([](auto& temps) { temps.JoursOuvres = {1, 2}; });
       e.regleProf([](auto& r) { r.DemiJoursParSemaineMaximum = 1; });
       e.cours(e.sport, 0, {e.prof}, S(2));
     }},
    {"the first place after lunch is in the afternoon", DMaxDemiJoursTravailles, "12-39[2]",
     [](Lieu& e) {
       e.base.ParametresTemps.Modifier([](auto& temps) { temps.JoursOuvres = {1, 2}; });
       e.repas(8, 12);
       e.regleProf([](auto& r) { r.DemiJoursParSemaineMaximum = 1; });
       e.regleCours(e.essai, [](auto& c) { c.Duree = 1; });
       e.cours(e.sport, 0, {e.prof}, S(2));
     }},
    {"across a break", DPauses, "11[1..10] 31[1..10] 51[1..10] 71[1..10]",
     [](Lieu& e) {
       e.sansMercredi();
       e.base.DemiPension.Modifier([](auto& r) { r.Pauses = {{{false, 4}, {true, 12}}}; });
       e.regleCours(e.essai, [](auto& c) { c.RespecterPauses = true; });
     }},
};

TEST(Symptomes, EachHoldsAtItsPlacesInItsWeeks) {
  for (const auto& [nom, symptome, attendu, prepare] : kCasSymptomes) {
    Lieu e;
    prepare(e);
    TDiagnostics diagnostics(e.base);
    EvaluerCours(e.base, e.essai, TypeDomaine::Complet(),
                 {.Diagnostics = &diagnostics, .EstProtege = [](Cardinal) { return true; }});
    const TypeSymptomes voulu = {symptome};
    EXPECT_EQ(e.ParPlace([&](Cardinal place) {
      return diagnostics.DomaineParDiagnosticsCumulSurDomainePlace(place, voulu, TypeDomaine::Complet());
    }),
              attendu)
        << nom;
  }
}

// One start can be told in detail, or evaluated alone.
TEST(Symptomes, OneStartSaysWhatTheWholeWeekSays) {
  for (const CasSymptome& cas : kCasSymptomes) {
    Lieu e;
    cas.prepare(e);
    const CoursEvalue cours = CoursDeLaBase(e.base, e.essai);
    TEvaluation semaine = TEvaluateurCours::CreerEvaluationMaster(e.base, cours, Lieu::kDix);
    for (Cardinal place = 0; place < 2 * Lieu::kParJour; ++place) {
      const TypeCoordGrille coord = semaine.Contexte().Master.PlaceEnCoord(place);
      TDiagnosticPlace detail(Lieu::kDix);
      TEvaluateurCours::CreerEvaluationPlaceUnique(e.base, cours, Lieu::kDix, place).GetDiagnosticPlace(coord, detail);
      TypeDomaine semaines;
      for (const TypeElementDiagnostic& element : detail.TousElements(Lieu::kDix)) {
        if (element.Symptome == cas.symptome) semaines |= element.Domaine;
      }
      ASSERT_EQ(semaines, semaine.DomaineParSymptomes(coord, {cas.symptome}, Lieu::kDix)) << cas.nom << " at " << place;
    }
  }
}

TEST_F(Essai, ASymptomNamesItsResourceAndItsCourses) {
  regleProf([](auto& r) { r.MaxHeuresJour = 5; });
  const Cardinal premier = cours(sport, 0, {prof}), second = cours(sport, 4, {prof}, S(2, 3));
  const Cardinal genant = cours(sport, 10, {prof, classeA}, S(3, 4)), autre = cours(sport, 11, {classeA}, S(5));
  EXPECT_EQ(TEvaluateurCours::GetGenantsDirects(base, essai, S(4, 9), 10),
            (TypeNumerosEtDomaines{{genant, S(4), 1}, {autre, S(5), 1}}));
  EXPECT_THAT(TEvaluateurCours::GetGenantsDirects(base, essai, kDix, kNonPlace), IsEmpty());

  const TEvaluation evaluation = TEvaluateurCours::CreerEvaluationMaster(base, CoursDeLaBase(base, essai), kDix);
  TDiagnosticPlace detail(S(1, 3));
  EXPECT_EQ(evaluation.Dump(&detail, "  ", {1, 5}), "  <1, 5> -- ok");
  EXPECT_EQ(evaluation.Dump(&detail, "", {0, 9}), "<0, 9> --\r\n[DOccupe, DMaxHeureJourRessource]");
  EXPECT_EQ(detail.CategoriserSymptomes(2), (std::array{true, false, false, false}));
  const TypeElementDiagnostic& heures = detail.TousElements().back();
  EXPECT_EQ(heures.Ressource->Numero, prof);
  EXPECT_EQ(heures.Domaine, S(2, 3));
  EXPECT_EQ(heures.Genants, (TypeNumerosEtDomaines{{second, S(2, 3), 2}, {premier, kDix, 2}}));
}

TEST_F(Essai, ARoomHearsOfItsGroupAndDoesNotCloseAWeek) {
  const Cardinal labos = salle("Labos", 2), labo = salle("Labo 1");
  contient(labos, labo);
  ferme(base.DisponibiliteRessource, labos, 0, kNonPlace - 1, GRDisponibilite, S(2));
  ferme(base.DisponibiliteRessource, prof, 0, kNonPlace - 1, GRDisponibilite, S(3));
  const CoursEvalue decrit = CoursDecrit(base, maths, 2, S(1, 4), {labo, prof}).value();
  TDiagnostics diagnostics(base);
  EvaluerCours(base, decrit, S(1, 6), {.Diagnostics = &diagnostics, .AvecDomaineResidu = true});
  EXPECT_EQ(diagnostics.DomaineBloquant(0, {labo, decrit.NumeroRelation(labo)}, DToutDomaine), S(2));
  EXPECT_EQ(diagnostics.DomaineBloquantCours(19, DHorsDomaineCours), S(5, 6));
  EXPECT_EQ(diagnostics.DomaineUnePlaceLibre(S(1, 6), DDomainePotentiel), S(1, 2) | S(4));
  EXPECT_EQ(diagnostics.DomaineBloquantCours(4000, DToutDomaine), TypeDomaine());

  // No week to evaluate: nothing of the earlier course is left.
  EXPECT_EQ(EvaluerCours(base, essai, S(30), {.Diagnostics = &diagnostics}).MeilleurePlace, kNonPlace);
  EXPECT_EQ(diagnostics.DomaineBloquantCours(0, DToutDomaine), TypeDomaine());
}

TEST_F(Essai, AssumedPlacementsAndChildrenCount) {
  const Cardinal deplace = cours(sport, 10, {prof}), attente = cours(sport, kNonPlace, {prof});
  TEvaluateurCours evaluateur = TEvaluateurCours::CreateUrgence();
  evaluateur.Initialiseurs.push_back([&](TContexteMaster& master) {
    master.Deposer({deplace}, S(3, 4));
    master.Placer(deplace, 30, S(4, 5));
    master.Placer(attente, 50, S(1));
  });
  TEvaluation evaluation = evaluateur.CreerEvaluation(CoursDeLaBase(base, essai), {base, kDix});
  const auto occupe = [&](Cardinal place) {
    return evaluation.DomaineParSymptomes(evaluation.Contexte().Master.PlaceEnCoord(place), {DOccupe}, kDix);
  };
  EXPECT_EQ(ParPlace(occupe), "9-11[1..2,6..10] 29-31[4..5] 49-51[1]");

  std::vector<TEvaluation> fils;
  fils.push_back(TEvaluateurCours::CreerEvaluationMaster(base, CoursDeLaBase(base, essai), S(3)));
  evaluation.SetEvaluationsFils(std::move(fils));
  EXPECT_EQ(occupe(10), kDix - S(4, 5));
  EXPECT_EQ(evaluation.PlacesPossiblesParJour(S(3))[0], 16);
}

TEST_F(Essai, UnplacedCousinsAreKeptWhenAskedFor) {
  const Cardinal attente = cours(sport, kNonPlace, {classeA}, S(8, 12));
  const auto deLaClasse = [&] {
    TContexteEval contexte({base, kDix}, CoursDeLaBase(base, essai), 0, {.NonPlaces = true});
    return std::move(contexte.RessourcesEvaluees.back());
  };
  cours(sport, 0, {classeA, partie(classeA, TypeGenreRessource::TD, "gr1", "Groupes")});
  EXPECT_THAT(deLaClasse().NonPlaces, ElementsAre(testing::AllOf(testing::Field(&TCousinage::NumeroCousin, attente),
                                                                 testing::Field(&TCousinage::Domaine, S(8, 10)))));
  EXPECT_TRUE(deLaClasse().Homogene());
  cours(sport, 2, {partie(classeA, TypeGenreRessource::Option, "Latin", "Options")});
  EXPECT_FALSE(deLaClasse().Homogene());
}

}  // namespace
