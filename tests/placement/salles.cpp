#include <random>

#include "domaine/net_base.h"
#include "placement/cours_local.h"
#include "placement/diagnostic_reservation.h"
#include "placement/salles_au_creneau.h"
#include "regles/ressources/salles_libres.h"
#include "tests/placement/essai.h"

namespace {

// Single rooms and groups with members, with courses, fathers, wishes and unavailabilities at random.
struct SallesAuHasard : Essai {
  void TestBody() override {}
  explicit SallesAuHasard(Cardinal graine) : aleatoire(graine) {
    base.ParametresTemps.Modifier([](auto& temps) { temps.JoursOuvres = {1, 3}; });
    for (Cardinal i = 0; i < 2; ++i) {
      const Cardinal groupe = salle("G" + std::to_string(i), 2 + i), membre = salle("M" + std::to_string(i));
      contient(groupe, membre);
      salles.insert(salles.end(), {groupe, membre, salle("S" + std::to_string(i))});
    }
    for (int i = 0; i < 30; ++i) {
      const Cardinal duree = 1 + Hasard(5), place = Hasard(3) * kParJour + Hasard(kParJour - duree + 1);
      const TypeDomaine semaines = Semaines();
      const Cardinal numero = cours(sport, std::min(place, 2 * kParJour), {}, semaines);
      regleCours(numero, [&](auto& c) { c.Duree = duree; });
      for (Cardinal n = Hasard(3); n < 3; ++n) assiste(salles[Hasard(6)], numero, semaines & Semaines());
      if (Hasard(8) == 0) adopte(numero, {});
    }
    for (int i = 0; i < 3; ++i) {
      const Cardinal debut = Hasard(2 * kParJour);
      ferme(base.DisponibiliteRessource, salles[Hasard(6)], debut, std::min(debut + Hasard(12), 2 * kParJour - 1),
            Hasard(3) == 0 ? GRVoeu : GRDisponibilite, Semaines());
    }
  }
  Cardinal Hasard(Cardinal n) { return static_cast<Cardinal>(aleatoire() % n); }
  TypeDomaine Semaines() { return TypeDomaine::DepuisInt64(2 * (1 + Hasard(15))); }

  std::mt19937 aleatoire;
  TCardinalDynArray salles;
};

TEST(SallesLibres, TheDirectRuleAgreesWithTheEvaluation) {
  using enum TypeContrainte;
  TypeSymptomes vus;
  for (Cardinal graine = 1; graine <= 60; ++graine) {
    SallesAuHasard e(graine);
    const Cardinal duree = 1 + e.Hasard(6);
    const TypeDomaine domaine = e.Semaines();
    std::vector<TCardinalDynArray> attendues(2 * e.kParJour);
    for (const Cardinal salle : e.salles) {
      TEvaluation evaluation(CoursDecrit(e.base, e.maths, duree, domaine, {salle}).value(), {e.base, domaine},
                             {Superposition, PicOccupation, Indispo});
      TDiagnostics diagnostics(e.base);
      evaluation.RemplirValPlaces(nullptr, &diagnostics);
      for (Cardinal place = 0; place < attendues.size(); ++place) {
        const TypeDiagnostics raisons = diagnostics.DiagnosticsCumulRessourcesParDomaine(place, domaine);
        if ((raisons & kSymptomesProblemes).EstVide()) attendues[place].push_back(salle);
        vus |= raisons;
      }
    }
    ASSERT_EQ(OccupationSalles(e.base).SallesLibresParPlace(e.salles, duree, domaine), attendues) << "seed " << graine;
  }
  EXPECT_EQ(vus, (TypeSymptomes{DOccupe, DGroupeSature, DIndispoRessource, DVoeuRessource}));
}

TEST_F(Essai, TheRoomsOfASlot) {
  const Cardinal amphi = salle("Amphi"), labo = salle("Labo");
  cours(sport, 10, {amphi}, S(3));
  ferme(base.DisponibiliteRessource, labo, 0, 20, GRVoeu);
  ferie(14, 14);
  repas(8, 12, TypeGenreRessourceEx::SalleEx);
  const struct {
    Cardinal place, duree, semaine;
    TCardinalDynArray libres;
  } cas[] = {{11, 2, 3, {labo}}, {11, 2, 4, {amphi, labo}}, {8, 2, 3, {labo}},  // the last would have no lunch time
             {19, 2, 3, {}},     {kNonPlace, 1, 3, {}},     {~0u, 1, 3, {}},   {0, 0, 3, {}},
             {0, 21, 3, {}},     {0, ~0u, 3, {}},           {0, 2, 0, {}},     {0, 2, 53, {}}};
  for (const auto& [place, duree, semaine, libres] : cas) {
    EXPECT_EQ(SallesLibresAuCreneau(base, {amphi, labo}, place, duree, semaine), libres)
        << place << ' ' << duree << ' ' << semaine;
  }
}

TEST_F(Essai, AGroupIsHinderedWhereItsComponentsAre) {
  const Cardinal ensemble = groupe("A et B", {classeA, classe("B")});
  cours(sport, 4, {classeA}, S(3));
  const DiagnosticReservation diagnostic(base, maths, 2, kDix, {prof, ensemble});
  EXPECT_EQ(diagnostic.RaisonsDeRessource(4, ensemble), TypeDiagnostics{DOccupe});
  EXPECT_EQ(diagnostic.Raisons(4), TypeDiagnostics{DOccupe});
}

TEST_F(Essai, ALocalCourseComesAndGoes) {
  const TNetBaseCX transactions(base, {});
  const Cardinal ensemble = groupe("A et B", {classeA, classe("B")});
  {
    const CoursLocal premier(base, maths, 2, S(1, 3), {ensemble}), second(base, maths, 2, S(1), {});
    EXPECT_EQ(base.Cours.NumeroEnIdent(premier.Numero()), 4294967295);
    EXPECT_EQ(base.Cours.NumeroEnIdent(second.Numero()), 4294967294);
    EXPECT_EQ(base.RelationCours.NombreRelationsDuCours(premier.Numero()), 3);
    EXPECT_EQ(CreerCoursLocal(base, maths, 2, S(1), {prof, 999}), 0);
  }
  EXPECT_FALSE(SupprimerCoursLocal(base, essai));
  EXPECT_EQ(base.Cours.NombreArticles(), 1);
  EXPECT_EQ(base.RelationCours.NombreArticles(), 2);
}

}  // namespace
