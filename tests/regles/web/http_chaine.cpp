#include "regles/web/http_chaine.h"

#include <gtest/gtest.h>

#include "types/temps/dates.h"

using namespace THttpChaine;

namespace {

TEST(HttpChaine, ReadsNumbersAndDatesOrZero) {
  for (const auto& [texte, valeur] : {std::pair("12", 12u),
                                      {"-1", 4294967295u},
                                      {"$1F", 31u},
                                      {"", 0u},
                                      {"douze", 0u},
                                      {"12 ", 0u},
                                      {"99999999999999999999", 0u},
                                      {"4294967297", 1u}}) {
    EXPECT_EQ(StringToCardinal(texte), valeur) << texte;
  }
  const TDateTime quatorzeHeures = EncoderDate({.annee = 2011, .mois = 3, .jour = 5, .heures = 14, .minutes = 7});
  EXPECT_EQ(StringToTDateTime("05.03.2011 14:07"), quatorzeHeures);
  EXPECT_EQ(StringToTDateTime(TDateTimeToString(quatorzeHeures)), quatorzeHeures);
  for (const char* texte : {"", "31/02/2011", "05/03", "05/03/2011 14:99", "4294967295/1/2011"}) {
    EXPECT_EQ(StringToTDateTime(texte), TDateTime()) << texte;
  }
  EXPECT_EQ(ExtraireNombre("MSIE 8.0; Windows", 5), 8.0);
  EXPECT_EQ(ExtraireNombre("1.2.3", 0), 1.2);
}

TEST(HttpChaine, SetsTravelAsDigits) {
  const TypeDomaine bornes = TypeDomaine::Semaine(1) | TypeDomaine::Semaine(52);
  EXPECT_EQ(TypeDomaineToString(bornes), "1" + std::string(50, '0') + "1");
  EXPECT_EQ(StringToTypeDomaine(TypeDomaineToString(bornes)), bornes);
  EXPECT_EQ(StringToTypeDomaine("101"), StringCourteToTypeDomaine("[1,3]"));
  EXPECT_EQ(StringCourteToTypeDomaine("[7,x,9]"), TypeDomaine::Semaine(7));

  TypeEnsembleHttp ensemble = StringToTypeEnsemble("0110", 3);
  EXPECT_EQ(TypeEnsembleToString(ensemble, 4), "0110");
  EXPECT_EQ(TypeEnsembleToString(ensemble.set(), 90), std::string(87, '1') + "000");
}

TEST(HttpChaine, PiecesAreCutAtTheWholeSeparator) {
  struct Cas {
    std::string_view texte, separateur, information, reste;
  };
  for (const Cas& cas : {Cas{"a;;b", ";;", "a", "b"},
                         {"a;;b", ";", "a", ";b"},
                         {"abc", ";", "abc", ""},
                         {"ab;", ";x", "ab;", ""},
                         {"abc", "", "abc", ""}}) {
    std::string_view reste = cas.texte;
    EXPECT_EQ(DecodageInformation(reste, cas.separateur), cas.information);
    EXPECT_EQ(reste, cas.reste);
  }
}

TEST(HttpChaine, RefusedPiecesLeaveTheValue) {
  std::string_view texte = "-3;12;*;*;peut-être;TRUE";
  Cardinal nombre = 7;
  EXPECT_FALSE(DecoderCardinal(texte, ";", nombre));
  EXPECT_EQ(nombre, 7u);
  EXPECT_TRUE(DecoderCardinal(texte, ";", nombre));
  EXPECT_EQ(nombre, 12u);
  EXPECT_TRUE(DecoderCardinalAvecDefaut(texte, ";", nombre, "*", 99));  // which stays in front
  EXPECT_EQ(nombre, 99u);
  EXPECT_FALSE(DecoderCardinalAvecDefaut(texte, ";", nombre, "?", 5));
  EXPECT_EQ(texte, "*;peut-être;TRUE");
  DecodageInformation(texte, ";");
  bool vrai = false;
  EXPECT_FALSE(DecoderBoolean(texte, ";", vrai));
  EXPECT_TRUE(DecoderBoolean(texte, ";", vrai));
  EXPECT_TRUE(vrai);
}

}  // namespace
