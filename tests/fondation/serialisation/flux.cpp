#include "fondation/serialisation/flux.h"

#include <gtest/gtest.h>

using namespace std::string_literals;

namespace {

TEST(Flux, StoredWithContentAndPosition) {
  TFluxSerialisable flux("abc");
  flux.Position = 1;
  TBinaryFormatter formatter;
  flux.Serialiser(formatter, FormatSerialisation::Complet);
  EXPECT_EQ(formatter.Contenu(), "\3\0\0\0abc\1\0\0\0\0\0\0\0"s);
  TFluxSerialisable relu("autre contenu");
  Lecteur lecteur(formatter.Contenu());
  relu.Deserialiser(lecteur, FormatSerialisation::Complet);
  EXPECT_EQ(relu.Contenu, "abc");
  EXPECT_EQ(relu.Position, 1);
  Lecteur audela(std::string_view("\1\0\0\0a\2\0\0\0\0\0\0\0", 13));
  EXPECT_THROW(relu.Deserialiser(audela, FormatSerialisation::Complet), EReadError);
}

TEST(Flux, DictionaryInOrderOfNames) {
  TDictionnaireFlux dictionnaire;
  dictionnaire.Ajouter("b", std::make_shared<TFluxSerialisable>("ancien"));
  dictionnaire.Ajouter("b", TFluxSerialisable("xy"));
  dictionnaire.Ajouter("a", TFluxSerialisable());
  EXPECT_EQ(dictionnaire.GetTaille(), 2u);
  TBinaryFormatter formatter;
  dictionnaire.Serialiser(formatter, FormatSerialisation::Complet);
  EXPECT_EQ(formatter.Contenu(), "\0\2\0\0\0\1\0\0\0a\0\0\0\0\1\0\0\0b\2\0\0\0xy"s);

  TDictionnaireFlux relu;
  relu.Ajouter("z", TFluxSerialisable("z"));
  Lecteur lecteur(formatter.Contenu());
  relu.Deserialiser(lecteur, FormatSerialisation::Complet);
  EXPECT_EQ(relu.Get("z"), nullptr);
  EXPECT_EQ(relu.Get("b")->Contenu, "xy");
  relu.Supprimer("b");
  EXPECT_EQ(relu.Get("b"), nullptr);
}

enum class GenreDeFluxDEssai : std::uint8_t { Un, Deux };

TEST(Flux, SizedValuesArePassedOverWhenTheyDoNotFit) {
  TBinaryFormatter formatter;
  TQoStream::EcrireDansStream(formatter, "\3FIN"s);
  TQoStream::EcrireDansStream(formatter, std::uint16_t{7});
  TQoStream::EcrireDansStream(formatter, std::uint8_t{2});
  TQoStream::EcrireDansStream(formatter, GenreDeFluxDEssai::Deux);
  EXPECT_EQ(formatter.Contenu().substr(0, 8), "\4\0\0\0\3FIN"s);

  Lecteur lecteur(formatter.Contenu());
  std::array<char, 4> fin;
  Cardinal mot = 5;
  GenreDeFluxDEssai genre = GenreDeFluxDEssai::Un;
  EXPECT_TRUE(TQoStream::LireDansStream(lecteur, fin));
  EXPECT_FALSE(TQoStream::LireDansStream(lecteur, mot));
  EXPECT_FALSE(TQoStream::LireDansStream(lecteur, genre));
  EXPECT_TRUE(TQoStream::LireDansStream(lecteur, genre));
  EXPECT_FALSE(TQoStream::LireDansStream(lecteur, mot));
  EXPECT_EQ(mot, 5u);
  EXPECT_EQ(genre, GenreDeFluxDEssai::Deux);
}

TEST(Flux, TextFilesTellTheirEncoding) {
  TFluxMemoireTexte flux;
  EXPECT_EQ(flux.EcrireContenu("é", TypeEncodage::Utf8), 5u);
  EXPECT_EQ(flux.Contenu, "\xEF\xBB\xBF\xC3\xA9");
  std::string texte;
  EXPECT_EQ(flux.LireContenu(texte, TypeEncodage::Cp1252), 5u);
  EXPECT_EQ(texte, "é");
  flux.Contenu = "\xE9";
  flux.LireContenu(texte, TypeEncodage::Cp1252);
  EXPECT_EQ(texte, "é");
  EXPECT_EQ(flux.EcrireContenu("", TypeEncodage::Utf8), 0u);
}

TEST(Flux, AByteThatIsNoBooleanIsRefused) {
  TBinaryFormatter formatter;
  TQoStream::EcrireDansStream(formatter, std::uint8_t{2});
  Lecteur lecteur(formatter.Contenu());
  bool valeur = false;
  EXPECT_FALSE(TQoStream::LireDansStream(lecteur, valeur));
}

}  // namespace
