/*
 * Checks three kinds of container: tables that hold one set of weeks per element, arrays that hold
 * one number per week or month, and a list that cuts a set into its runs. Each case builds its own
 * containers and changes them step by step, so an expectation rests on the calls above it in the
 * same case. Contenu joins a table into one string, which lets a single comparison cover its
 * elements in index order.
 */
#include "types/semaines/tableau_domaine.h"

#include <gtest/gtest.h>

#include "types/semaines/array_of_domaine.h"
#include "types/semaines/valeurs_par_semaine.h"

namespace {

constexpr TypeDomaine S(Cardinal debut, Cardinal fin) { return TypeDomaine::Intervalle(debut, fin); }
constexpr TypeDomaine S(Cardinal semaine) { return TypeDomaine::Semaine(semaine); }

// An element without weeks still prints as "[]", so the string also shows where the empty ones
// stand.
std::string Contenu(const TTableauDomaine& tableau) {
  std::string texte;
  for (Cardinal indice = 0; indice < tableau.NombreElements(); ++indice) texte += tableau[indice].EnChaine();
  return texte;
}

TEST(TableauDomaine, ChangesTheElementsItIsToldTo) {
  TTableauDomaine tableau(4);
  tableau.Ajouter(S(1, 10));
  tableau.Ajouter(S(20), 1);
  tableau.Ajouter(S(30), std::vector<Cardinal>{0, 3});
  // Element 1 holds 1..10 and 20 by now; losing 1..9 leaves 10 and 20.
  tableau.Enlever(S(1, 9), std::vector<Cardinal>{1, 2});
  tableau.Enlever(S(30), 3);
  EXPECT_EQ(Contenu(tableau), "[1..10,30][10,20][10][1..10]");
  tableau.Enlever(S(2, 10));
  EXPECT_EQ(Contenu(tableau), "[1,30][20][][1]");
  tableau.Inverser();
  EXPECT_EQ(Contenu(tableau), "[2..29,31..52][1..19,21..52][1..52][2..52]");
}

TEST(TableauDomaine, MeetsAnotherOverTheirCommonNumbers) {
  TTableauDomaine tableau(3);
  tableau.Initialiser(S(1, 10));
  TTableauDomaine court(2);
  court.Initialiser(S(5, 20));
  // Only indices found in both tables are touched: elements 0 and 1 lose 5..20 and keep 1..4,
  // while element 2 has no partner and keeps 1..10.
  tableau.Enlever(court);
  EXPECT_EQ(Contenu(tableau), "[1..4][1..4][1..10]");
  // The copy replaces what was there with the source cut to the filter: 5..20 within 1..6 is 5..6.
  tableau.Copier(court, S(1, 6));
  EXPECT_EQ(Contenu(tableau), "[5..6][5..6][1..10]");
  court.CalculerIntersection(tableau);
  EXPECT_EQ(Contenu(court), "[5..6][5..6]");
}

TEST(TableauDomaine, AnswersWhoHoldsWhat) {
  TTableauDomaine tableau(3);
  tableau[0] = S(1, 5);
  tableau[2] = S(5, 52);
  EXPECT_TRUE(tableau.Present(0, 5));
  EXPECT_FALSE(tableau.Present(1, S(1, 52)));
  EXPECT_EQ(tableau.IndicesDeLaSemaine(5), (std::vector<Cardinal>{0, 2}));
  EXPECT_EQ(tableau.IndicesAuDomaine(S(6, 7)), (std::vector<Cardinal>{2}));
  EXPECT_TRUE(tableau.IndicesAuDomaine({}).empty());
  // Element 1 is still empty, so 1..5 can only come from a union; an intersection would be empty.
  EXPECT_EQ(tableau.DomaineAuxIndices(std::vector<Cardinal>{0, 1}), S(1, 5));
  // Elements 0 and 2 together cover 1..52, which leaves no week unheld.
  EXPECT_EQ(tableau.DomaineSansIndice(), TypeDomaine());
  EXPECT_EQ(tableau.IntersectionElements(), TypeDomaine());
  tableau[1] = S(5);
  EXPECT_EQ(tableau.IntersectionElements(), S(5));
  // With no element to narrow it, the intersection stays the full set.
  EXPECT_EQ(TTableauDomaine().IntersectionElements(), TypeDomaine::Complet());
}

TEST(ValeursParSemaine, CountOverTheWeeksOfTheFilter) {
  TFixedArrayOfValeurHebdomadaire valeurs;
  valeurs.Remplir(3, S(1, 4));
  TFixedArrayOfValeurHebdomadaire autres;
  autres.Remplir(5, S(4, 52));
  valeurs.Soustraire(autres, S(4));
  valeurs.Ajouter(autres, S(52));
  EXPECT_EQ(valeurs[4], -2);
  // Week 4 is 3 - 5 = -2, so weeks 2 to 51 add up to 3 + 3 - 2 = 4.
  EXPECT_EQ(valeurs.Cumuler(S(2, 51)), 4);
  EXPECT_EQ(valeurs.DomaineValeursPositives(S(2, 52)), S(2, 3) | S(52));
  // The threshold itself does not count: weeks 1 to 3 hold exactly 3 and are left out.
  EXPECT_EQ(valeurs.DomaineDepassantSeuil(3, TypeDomaine::Complet()), S(52));
  EXPECT_EQ(valeurs.ValeurMinimale(), -2);
  EXPECT_EQ(valeurs.ValeurMaximale(), 5);
  valeurs.Remplir(-1, TypeDomaine::Complet());
  // The weeks all hold -1 now, yet the maximum reported is 0.
  EXPECT_EQ(valeurs.ValeurMaximale(), 0);
}

TEST(ValeursParSemaine, AndOfMonths) {
  TFixedArrayOfValeurMensuelle valeurs;
  valeurs[1] = 1;
  valeurs[13] = 2;
  const TypeDomaineMensuel dernier = TypeDomaineMensuel::Mois(13);
  // The mask has thirteen bits set, one for each month from 1 to 13, so both values are summed.
  EXPECT_EQ(valeurs.Cumuler(TypeDomaineMensuel::DepuisCardinal(0x1FFF)), 3);
  EXPECT_EQ(valeurs.DomaineValeursPositives(dernier), dernier);
}

TEST(ArrayOfDomaine, GapsComeBetweenItsRuns) {
  const auto de = TypeDomaine::Intervalle;
  TArrayOfDomaine tableau;
  tableau.DecouperDomaineEnTableauDomaines(de(3, 4) | de(8, 8));
  tableau.AjouterIntervallesVidesAuTableauDomaines(de(1, 52));
  // Runs and gaps come out in order of weeks, with the gaps before the first run and after the
  // last one included.
  EXPECT_EQ(tableau.Items(), (std::vector{de(1, 2), de(3, 4), de(5, 7), de(8, 8), de(9, 52)}));
  EXPECT_EQ(tableau.NomClasse(), "TArrayOfDomaine");
}

}  // namespace
