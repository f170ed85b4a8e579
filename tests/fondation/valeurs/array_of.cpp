#include "fondation/valeurs/array_of.h"

#include <gmock/gmock.h>

using namespace std::string_literals;
using testing::ElementsAre;

namespace {

template <typename Tableau, typename... Valeurs>
Tableau TableauDe(Valeurs... valeurs) {
  Tableau tableau;
  (tableau.AjouterElement(valeurs), ...);
  return tableau;
}

Octets EcrireTableau(const TCustomArray& tableau) {
  TBinaryFormatter formatter;
  tableau.Serialiser(formatter, FormatSerialisation::Complet);
  return formatter.Prendre();
}

TEST(ArrayOf, StoredForm) {
  const std::string vide = "\0\0\0\0\0\x64\0\0\0\0\1\0\0\0\0\3\0\0\0NIL\0\1\1\0\0\0\0"s;
  EXPECT_EQ(EcrireTableau(TArrayOfInteger()), vide);
  const Octets deux = EcrireTableau(TableauDe<TArrayOfCardinal>(7u, 5u));
  EXPECT_EQ(deux, "\0\x64\0\0\0\x64\0\0\0\0\0\0\0\0\0\3\0\0\0NIL\0\1\1\2\0\0\0\7\0\0\0\5\0\0\0"s);
  TArrayOfCardinal relu;
  Lecteur lecteur(deux);
  relu.Deserialiser(lecteur, FormatSerialisation::Complet);
  EXPECT_THAT(relu.Items(), ElementsAre(7u, 5u));
  EXPECT_EQ(EcrireTableau(relu), deux);
  EXPECT_EQ(TArrayOfCardinal().NomClasse(), "TArrayOfCardinal");
}

TEST(ArrayOf, DoesNotBelieveWhatArrives) {
  const auto lire = [](Octets octets) {
    TArrayOfCardinal tableau;
    Lecteur lecteur(octets);
    tableau.Deserialiser(lecteur, FormatSerialisation::Complet);
    return tableau;
  };
  const std::string reglages = "\0\xFF\xFF\xFF\x7F\xFF\xFF\xFF\x7F\0\1\0\0\0\0\3\0\0\0NIL\0\1\1"s;  // huge, "sorted"
  const TArrayOfCardinal tableau = lire(reglages + "\2\0\0\0\7\0\0\0\5\0\0\0"s);
  EXPECT_TRUE(tableau.ElementExiste(5));
  EXPECT_THROW(lire(reglages + "\3\0\0\0\7\0\0\0\5\0\0\0"s), EReadError);
  EXPECT_THROW(lire(reglages + "\xFF\xFF\xFF\xFF\7\0\0\0\5\0\0\0"s), EReadError);
}

TEST(ArrayOf, CapacityGrowsByItsStep) {
  TArrayOfInteger tableau;
  for (int i = 0; i < 101; ++i) tableau.AjouterElement(i);
  EXPECT_EQ(tableau.Taille(), 200);
  tableau.Compacter();
  EXPECT_EQ(tableau.Taille(), 101);
}

TEST(ArrayOf, StaysSortedAndRefusesDuplicates) {
  TArrayOfNumero tableau(false, true);
  EXPECT_EQ(tableau.AjouterElement(5), 0);
  EXPECT_EQ(tableau.AjouterElement(3), 0);
  EXPECT_EQ(tableau.AjouterElement(5), 1);
  tableau.InsererElement(9, 0);
  tableau.SetElement(0, 9);
  tableau.DeplacerElement(0, 1);
  EXPECT_THAT(tableau.Items(), ElementsAre(3u, 5u));
  tableau.SetModeComparaison(1);
  EXPECT_THAT(tableau.Items(), ElementsAre(5u, 3u));

  EXPECT_FALSE(TArrayOfNumero(false, false).ToujoursTrie());
  EXPECT_TRUE(TArrayOfNumero(false, false).DoublonsAutorises());
}

TEST(ArrayOf, DuplicatesFoundStayAllowed) {
  auto tableau = TableauDe<TArrayOfInteger>(1, 1);
  tableau.SetDoublonsAutorises(false);
  EXPECT_TRUE(tableau.ToujoursTrie());
  EXPECT_TRUE(tableau.DoublonsAutorises());

  TArrayOfNumero numeros(false, true);
  numeros.SetItems({2, 1, 2});
  numeros.Trier();
  EXPECT_THAT(numeros.Items(), ElementsAre(1u, 2u, 2u));
  EXPECT_TRUE(numeros.DoublonsAutorises());
}

struct RechercheDEssai {
  std::vector<Integer> elements;
  Integer valeur;
  Integer depart;
  bool croissant;
  bool trouve;
  Integer indice;
};

TEST(ArrayOf, SearchesBothWaysSortedOrNot) {
  const RechercheDEssai cas[] = {
      {{1, 3, 5}, 4, 0, true, false, 2},   {{1, 3, 3, 5}, 3, 0, true, true, 1}, {{1, 3, 3, 5}, 3, 3, false, true, 2},
      {{1, 3, 3, 5}, 3, 2, true, true, 2}, {{3, 5}, 1, 1, false, false, -1},    {{3, 5}, 3, 2, true, false, 2},
      {{3, 5}, 9, 0, true, false, 2},      {{}, 1, 0, true, false, 0},
  };
  for (const auto& [elements, valeur, depart, croissant, trouve, attendu] : cas) {
    TArrayOfInteger tableau;
    tableau.SetItems(elements);
    Integer indice = 0;
    EXPECT_EQ(tableau.ChercherElement(valeur, indice, depart, croissant), trouve) << valeur;
    if (trouve) EXPECT_EQ(indice, attendu) << valeur;
    tableau.Trier();
    EXPECT_EQ(tableau.ChercherElement(valeur, indice, depart, croissant), trouve) << valeur;
    EXPECT_EQ(indice, attendu) << valeur;
  }
}

TEST(ArrayOf, RemovesAndCompares) {
  auto tableau = TableauDe<TArrayOfInteger>(3, 1, 3, 3);
  EXPECT_EQ(tableau.SupprimerValeur(3, 1), 1);
  EXPECT_THAT(tableau.Items(), ElementsAre(1, 3, 3));
  EXPECT_TRUE(tableau.SupprimerElement(3));
  EXPECT_FALSE(tableau.SupprimerElement(3));
  EXPECT_TRUE(tableau.EstInclusDans(TableauDe<TArrayOfInteger>(0, 1)));
  EXPECT_FALSE(TArrayOfInteger().EstInclusDans(tableau));
  tableau.Ajouter(tableau);
  EXPECT_THAT(tableau.Items(), ElementsAre(1, 1));
  tableau.Enlever(tableau);
  EXPECT_EQ(tableau.NombreElements(), 0);
}

TEST(ArrayOf, WorksThroughParametersOfItsType) {
  TArrayOfString tableau;
  EXPECT_EQ(tableau.GetElement(-1), "");
  EXPECT_TRUE(tableau.EstValeurNulle(99));
  TCustomArray& generique = tableau;
  generique.AjouterElementParam(TParametreString("b"));
  generique.InsererElementParam(TParametreString("a"), 0);
  TParametreString element;
  generique.GetElementParam(1, element);
  EXPECT_EQ(element.Valeur, "b");
  const auto copie = generique.Dupliquer();
  EXPECT_TRUE(copie->SupprimerElementParam(element));
  EXPECT_FALSE(copie->ElementParamExiste(element));
  EXPECT_THROW(generique.AjouterElementParam(TParametreInteger(1)), EInvalidCast);
  EXPECT_THROW(generique.Assign(TArrayOfInteger()), EInvalidCast);
  EXPECT_THAT(tableau.Items(), ElementsAre("a", "b"));
}

}  // namespace
