#include "fondation/valeurs/parametres.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "fondation/fondation.h"

using namespace std::string_literals;

namespace {

Octets EcrireParametre(const TCustomParametre& parametre, FormatSerialisation format) {
  TBinaryFormatter formatter;
  parametre.Serialiser(formatter, format);
  return formatter.Prendre();
}

TEST(Parametres, StoredForms) {
  const TParametreInteger cinq(5);
  EXPECT_EQ(EcrireParametre(cinq, FormatSerialisation::Complet), "\1\0\0\0\0\0\0\0\0\0\5\0\0\0"s);
  EXPECT_EQ(EcrireParametre(cinq, FormatSerialisation::Elements), "\5\0\0\0"s);
  const auto valeur = [](const TCustomParametre& p) { return EcrireParametre(p, FormatSerialisation::Elements); };
  EXPECT_EQ(valeur(TParametreSingle(1.5F)), valeur(TParametreReal(1.5)));
  EXPECT_EQ(valeur(TParametreObject()), "\3\0\0\0NIL"s);
  EXPECT_EQ(valeur(TParametreBooleen(true)), "\1"s);
  DeclarerClassesFondation();
  EXPECT_EQ(valeur(TParametreClass(TSingletonMetaInfo::GetMetaInfoParNom("TErreur"))), "\7\0\0\0TERREUR"s);
}

template <typename T>
void VerifierAllerRetour(const T& valeur) {
  TParametre<T> parametre("Nom", valeur);
  parametre.LibererValeur = true;
  parametre.IndiceParcours = 7;
  TBinaryFormatter formatter;
  formatter.SerialiserObjet(&parametre, FormatSerialisation::Complet);
  Lecteur lecteur(formatter.Contenu());
  const auto relu = std::dynamic_pointer_cast<TParametre<T>>(lecteur.DeserialiserObjet(FormatSerialisation::Complet));
  ASSERT_TRUE(relu) << TMethodes<T>::kParametre;
  EXPECT_TRUE(lecteur.Fini());
  EXPECT_EQ(TMethodes<T>::Comparer(relu->Valeur, valeur), 0) << TMethodes<T>::kParametre;
  EXPECT_EQ(std::tuple(relu->Nom, relu->LibererValeur, relu->IndiceParcours, relu->EstTemporaire),
            std::tuple("Nom", true, 7, true));
}

TEST(Parametres, ComeBackWithClassNameAndValue) {
  DeclarerClassesFondation();
  VerifierAllerRetour<Integer>(-5);
  VerifierAllerRetour<Cardinal>(0xFFFFFFFF);
  VerifierAllerRetour<std::int64_t>(-1LL << 40);
  VerifierAllerRetour(true);
  VerifierAllerRetour(TDateTime(40000.25));
  VerifierAllerRetour(0.1);
  VerifierAllerRetour(0.1F);
  VerifierAllerRetour("été"s);
  VerifierAllerRetour(TSingletonMetaInfo::GetMetaInfoParNom("TERREUR"));
  VerifierAllerRetour(TObject());
  VerifierAllerRetour(IInterface());
}

TEST(Parametres, OrdersOfValues) {
  EXPECT_EQ(TMethodesInteger::Comparer(1, 2), -1);
  EXPECT_EQ(TMethodesInteger::Comparer(1, 2, 1), 1);
  EXPECT_EQ(TMethodesInteger::Comparer(1, 2, 2), -1);
  EXPECT_EQ(TMethodesInteger::Comparer(-1, 1), -1);
  EXPECT_EQ(TMethodesCardinal::Comparer(0xFFFFFFFF, 1), 1);
  EXPECT_EQ(TMethodesString::Comparer("abc", "ABC"), 0);
  EXPECT_EQ(TMethodesReal::Comparer(1.0, 1.0 + 1e-13), 0);
  EXPECT_EQ(TMethodesReal::Comparer(1.0, 1.0 + 1e-11), -1);
  const double infini = std::numeric_limits<double>::infinity();
  EXPECT_EQ(TMethodesReal::Comparer(-infini, infini), -1);
  EXPECT_EQ(TMethodesReal::Comparer(std::nan(""), infini), 1);
}

struct ComparableDEssai : TErreur, IComparable {
  explicit ComparableDEssai(int r) : rang(r) {}
  int ComparerAvec(const TObjetSerialisable* autre, int mode) const override {
    const auto* comparable = dynamic_cast<const ComparableDEssai*>(autre);
    return AppliquerMode(ComparerValeurs(rang, comparable ? comparable->rang : 0), mode);
  }
  int rang;
};

TEST(Parametres, ComparableObjectsDecide) {
  const TObject un = std::make_shared<ComparableDEssai>(1);
  const TObject deux = std::make_shared<ComparableDEssai>(2);
  const TObject autre = std::make_shared<TErreur>();
  EXPECT_EQ(TMethodesObject::Comparer(un, deux), -1);
  EXPECT_EQ(TMethodesObject::Comparer(un, deux, kModeInverse), 1);
  EXPECT_EQ(TMethodesObject::Comparer(autre, deux), -1);
  EXPECT_EQ(TMethodesObject::Comparer(autre, autre), 0);
}

TEST(Parametres, MonthsAloneCount) {
  EXPECT_EQ(ComparerMois(TDateTime(40787), TDateTime(40816.9)), 0);  // 1 and 30 September 2011
  EXPECT_EQ(ComparerMois(TDateTime(40787), TDateTime(40817)), -1);
}

TEST(Parametres, NullValues) {
  EXPECT_FALSE(TMethodesInteger::EstValeurNulle(0));
  EXPECT_FALSE(TMethodesReal::EstValeurNulle(0));
  EXPECT_TRUE(TMethodesDateTime::EstValeurNulle(TDateTime(std::nan(""))));
  EXPECT_TRUE(TMethodesString::EstValeurNulle(""));
  EXPECT_TRUE(TMethodesObject::EstValeurNulle(nullptr));
}

TEST(Parametres, DictionaryGivesTypedValuesByName) {
  TDictionnaireParametres parametres;
  parametres.Ajouter(std::make_shared<TParametreCardinal>("Duree", 60));
  Cardinal duree = 1;
  EXPECT_FALSE(parametres.TryGet("duree", duree));
  EXPECT_EQ(duree, 1u);
  EXPECT_TRUE(parametres.TryGet("Duree", duree));
  EXPECT_EQ(duree, 60u);
  EXPECT_THROW(parametres.GetInteger("Duree"), EInvalidCast);
  try {
    parametres.GetCardinal("Absent");
    FAIL();
  } catch (const EExceptionLectureFichier& exception) {
    EXPECT_STREQ(exception.what(), "Nom de paramètres inconnu");
    EXPECT_TRUE(exception.GetResultat()->GetEstUneErreur());
  }
}

TEST(Parametres, AssignKeepsTheTypeAndTheIndex) {
  TParametreString cible;
  cible.IndiceParcours = 3;
  cible.Assign(TParametreString("Libelle", "x"));
  EXPECT_EQ(cible.Nom + cible.Valeur, "Libellex");
  EXPECT_EQ(cible.IndiceParcours, 3);
  EXPECT_THROW(cible.Assign(TParametreInteger("Autre", 1)), EInvalidCast);
  EXPECT_EQ(cible.Nom, "Libelle");
}

TEST(Parametres, CreatedFromTheNameOfTheirType) {
  DeclarerClassesFondation();
  EXPECT_EQ(CreerParametre("LongWord", "Numero")->NomClasse(), "TParametreCardinal");
  EXPECT_THROW(CreerParametre("TypeInconnu", "Numero"), EMetaInfoManquante);
}

}  // namespace
