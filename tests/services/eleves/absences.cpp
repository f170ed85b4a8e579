#include <fmt/format.h>

#include <random>

#include "services/interfaces/eleves/absence.h"
#include "services/interfaces/eleves/eleve.h"
#include "tests/services/creations.h"

namespace {

struct ServiceAbsences : BancDeCreations {
  // "1:2-1:5 R x3": settled, three letters sent.
  std::string absencesEnTexte() const {
    std::string texte;
    for (const Cardinal numero : base.AbsenceEleve.NumerosArticlesDEleveNumero(eleve)) {
      const TypeAbsenceEleve& a = base.AbsenceEleve.Get(numero);
      texte += fmt::format("{}{}:{}-{}:{}{} x{}", texte.empty() ? "" : ", ", a.SemaineDebut, a.PlaceDebut, a.SemaineFin,
                           a.PlaceFin, a.Reglee ? " R" : "", a.CompteurLettresEnvoyees);
    }
    return texte;
  }
  void verrouille(TypeDomaine semaines) {
    base.ParametresTemps.Modifier([&](auto& temps) { temps.DomaineVerrouillage = semaines; });
  }
  void applique(Cardinal s1, Cardinal p1, Cardinal s2, Cardinal p2, std::optional<bool> reglee) {
    reglee ? absences.AjouterPeriodeAbsence(eleve, s1, p1, s2, p2, *reglee)
           : absences.SupprimerPeriodeAbsence(eleve, s1, p1, s2, p2);
  }

  const IServiceAbsenceEleve& absences = service<IServiceAbsenceEleve>();
  const Cardinal eleve = Cree(service<IServiceEleve>().Creer, "Petit", "Léa", TDateTime(), true);
  const Cardinal places = base.ParametresTemps->PlacesParSemaine;
};

TEST_F(ServiceAbsences, CountsGoWithTheHeadOrTheWhole) {
  const struct {
    Cardinal debut, fin;
    std::optional<bool> reglee;
    const char* attendu;
  } cas[] = {{9, 10, false, "1:4-1:10 x3"},
             {9, 10, true, "1:4-1:8 x3, 1:9-1:10 R x0"},
             {5, 6, true, "1:4-1:4 x3, 1:5-1:6 R x0, 1:7-1:8 x0"},
             {4, 8, true, "1:4-1:8 R x3"},
             {3, 8, true, "1:3-1:8 R x0"},
             {2, 5, true, "1:2-1:5 R x0, 1:6-1:8 x3"},
             {5, 6, {}, "1:4-1:4 x3, 1:7-1:8 x0"},
             {4, 5, {}, "1:6-1:8 x0"},
             {4, 8, {}, ""},
             {9, 10, {}, "1:4-1:8 x3"},
             {6, 5, true, "1:4-1:8 x3"}};
  applique(1, 4, 1, 8, false);
  absences.ModifierCompteurLettresEnvoyees(1, 3);
  for (const auto& [debut, fin, reglee, attendu] : cas) {
    const auto essai = base.CreerTransaction(true);
    applique(1, debut, 1, fin, reglee);
    EXPECT_EQ(absencesEnTexte(), attendu);
  }
}

TEST_F(ServiceAbsences, TheyEqualAMapByPlaceAndSpareLockedWeeks) {
  verrouille(TypeDomaine::Semaine(50));
  std::mt19937 hasard(13);
  std::map<TypeSemaineEtPlace, bool> modele;
  const TFactoryTypeSemaineEtPlace grille = base.FactoryTypeSemaineEtPlace();
  const auto tirer = [&] {  // near the ends of the last weeks of the year
    return TypeSemaineEtPlace{Cardinal(48 + hasard() % 5), Cardinal((places - 2 + hasard() % 4) % places)};
  };
  for (int pas = 0; pas < 200; ++pas) {
    const TypeSemaineEtPlace du = tirer(), au = tirer();
    const std::optional<bool> reglee = hasard() % 3 ? std::optional(hasard() % 2 == 0) : std::nullopt;
    applique(du.Semaine, du.Place, au.Semaine, au.Place, reglee);
    for (TypeSemaineEtPlace p = du; p <= au; p = grille.Avancer(p)) {
      if (p.Semaine != 50) reglee ? void(modele[p] = *reglee) : void(modele.erase(p));
    }
    std::map<TypeSemaineEtPlace, bool> reel;
    for (const Cardinal numero : base.AbsenceEleve.NumerosArticlesDEleveNumero(eleve)) {
      const TypeAbsenceEleve& absence = base.AbsenceEleve.Get(numero);
      const auto avant = reel.find(grille.Reculer(absence.Periode().Du));
      ASSERT_TRUE(avant == reel.end() || avant->second != absence.Reglee) << pas;
      for (TypeSemaineEtPlace p = absence.Periode().Du; p <= absence.Periode().Au; p = grille.Avancer(p)) {
        ASSERT_TRUE(reel.emplace(p, absence.Reglee).second) << pas;
      }
    }
    ASSERT_TRUE(reel == modele) << pas;
  }
}

TEST_F(ServiceAbsences, PlacesOutsideTheGridAreRefused) {
  for (const auto [s1, p1, s2, p2] :
       {std::array{0u, 0u, 1u, 0u}, {1u, 0u, 53u, 0u}, {1u, places, 2u, 0u}, {1u, 0u, 1u, 0xFFFFFFFFu}}) {
    EXPECT_EQ(refuse(absences.AjouterPeriodeAbsence, eleve, s1, p1, s2, p2, true), kHorsContexte);
    EXPECT_EQ(refuse(absences.SupprimerPeriodeAbsence, eleve, s1, p1, s2, p2), kHorsContexte);
  }
}

TEST_F(ServiceAbsences, SettlingSeveralCountsThoseThatWereJoinedAsDone) {
  applique(1, 0, 1, 1, false), applique(1, 2, 1, 3, true), applique(1, 4, 1, 5, false), applique(2, 0, 2, 1, false);
  for (const Cardinal numero : {1u, 2u, 3u}) absences.ModifierCompteurLettresEnvoyees(numero, 1);
  EXPECT_THAT(EchecsDe(absences.ModifierReglementTableau({1, 2, 3, 9}, true, OOT_ContinuerSiErreur)),
              testing::ElementsAre(9));
  EXPECT_EQ(absencesEnTexte(), "1:0-1:5 R x3, 2:0-2:1 x0");
}

}  // namespace
