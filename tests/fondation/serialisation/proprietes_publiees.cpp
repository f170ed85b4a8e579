#include "fondation/serialisation/proprietes_publiees.h"

#include <gtest/gtest.h>

using namespace std::string_literals;

namespace {

class OrdreDEssai : public TSerializable {
 public:
  std::string_view NomClasse() const override { return "OrdreDEssai"; }
  TProprietePubliee<IResultat> Resultat{*this, "Resultat"};
};

class OrdreNommeDEssai : public OrdreDEssai {
 public:
  std::string_view NomClasse() const override { return "OrdreNommeDEssai"; }
  TProprietePubliee<Cardinal> Numero{*this, "Numero", 3};
  TProprietePubliee<std::string> Nom{*this, "Nom"};
};

TEST(Serializable, PropertiesOfTheBaseClassComeFirst) {
  OrdreNommeDEssai ordre;
  ordre.Nom = "ab"s;
  TBinaryFormatter elements;
  ordre.Serialiser(elements, FormatSerialisation::Elements);
  EXPECT_EQ(elements.Contenu(), "\0\3\0\0\0NIL\3\0\0\0\2\0\0\0ab"s);
  EXPECT_EQ(ordre.GetValeurParametre<Cardinal>(1), 3u);
  EXPECT_THROW(ordre.GetValeurParametre<Integer>(1), EInvalidCast);
}

TEST(Serializable, ComesBackWithItsProperties) {
  TSingletonMetaInfo::Declarer<OrdreNommeDEssai>("OE");
  TSingletonMetaInfo::Declarer<TErreur>();
  OrdreNommeDEssai ordre;
  ordre.SetValeurParametre<Cardinal>(1, 12);
  ordre.Resultat = std::make_shared<TErreur>("refus");
  TBinaryFormatter formatter;
  formatter.Write("oe");  // the short name does as well
  ordre.Serialiser(formatter, FormatSerialisation::Complet);
  Lecteur lecteur(formatter.Contenu());
  const auto relu =
      std::dynamic_pointer_cast<OrdreNommeDEssai>(lecteur.DeserialiserObjet(FormatSerialisation::Complet));
  ASSERT_TRUE(relu && relu->Resultat.Valeur);
  EXPECT_EQ(relu->Numero, 12u);
  EXPECT_EQ(relu->Resultat.Valeur->GetMessage(), "refus");
  EXPECT_EQ(relu->Numero.Nom, "Numero");
}

}  // namespace
