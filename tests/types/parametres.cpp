/*
 * Checks how domain and duration parameters are stored, read back, created by type name and
 * compared. OctetsDeValeur gives the bytes of the value alone, while Relire sends the complete
 * object through a formatter and a reader; comparing the two shows that nothing is lost.
 */
#include "types/parametres.h"

#include <gtest/gtest.h>

#include <limits>

#include "types/types.h"

using namespace std::string_literals;

namespace {

Octets OctetsDeValeur(const TCustomParametre& parametre) {
  TBinaryFormatter formatter;
  parametre.Serialiser(formatter, FormatSerialisation::Elements);
  return formatter.Prendre();
}

std::shared_ptr<TCustomParametre> Relire(const TCustomParametre& parametre) {
  TBinaryFormatter formatter;
  formatter.SerialiserObjet(&parametre, FormatSerialisation::Complet);
  Lecteur lecteur(formatter.Contenu());
  // The cast gives null if another kind of object comes back; the callers dereference the result
  // without checking.
  return std::dynamic_pointer_cast<TCustomParametre>(lecteur.DeserialiserObjet(FormatSerialisation::Complet));
}

TEST(ParametresDesTypes, StoredForms) {
  DeclarerClassesTypes();
  // The eighth byte is kept as it came.
  const TParametreDomaine domaine("Semaines", TypeDomaine::DepuisInt64(0x01'00'00'00'00'00'00'06));
  // Eight bytes, lowest first. The suffix s keeps the zero bytes, which would end a plain C
  // string.
  EXPECT_EQ(OctetsDeValeur(domaine), "\6\0\0\0\0\0\0\1"s);
  EXPECT_EQ(OctetsDeValeur(*Relire(domaine)), OctetsDeValeur(domaine));
  // Bits 1 and 2 are weeks 1 and 2; the bit in the eighth byte is stored but not shown.
  EXPECT_EQ(Relire(domaine)->TexteValeur(), "[1..2]");

  const TParametreDuree duree("Delai", 1.5);
  EXPECT_EQ(OctetsDeValeur(duree), "\0\0\0\0\0\0\xF8\x3F"s);
  EXPECT_EQ(EnParametre<TypeDuree>(*Relire(duree)).Valeur.FValeur, 1.5);
  EXPECT_EQ(CreerParametre("typeduree", "Delai")->NomClasse(), "TParametreDuree");
}

TEST(ParametresDesTypes, OrdersAndNullValues) {
  const TypeDomaine debut = TypeDomaine::Semaine(1);
  const TypeDomaine fin = TypeDomaine::Semaine(52);
  // The earlier week ranks higher, and the inverse mode swaps the order. For durations the same
  // mode changes nothing.
  EXPECT_EQ(TMethodesDomaine::Comparer(debut, fin), 1);
  EXPECT_EQ(TMethodesDomaine::Comparer(debut, fin, kModeInverse), -1);
  EXPECT_TRUE(TMethodesDomaine::EstValeurNulle(TypeDomaine()));
  EXPECT_EQ(TMethodesDuree::Comparer(1, 2), -1);
  EXPECT_EQ(TMethodesDuree::Comparer(1, 2, kModeInverse), -1);
  // Zero is a real duration; the null value is NaN.
  EXPECT_FALSE(TMethodesDuree::EstValeurNulle(0));
  EXPECT_TRUE(TMethodesDuree::EstValeurNulle(std::numeric_limits<double>::quiet_NaN()));
}

}  // namespace
