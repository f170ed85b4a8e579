#include "fondation/serialisation/formatter.h"

#include <gtest/gtest.h>

#include "fondation/resultats/resultat.h"

using namespace std::string_literals;

namespace {

template <typename T>
Octets Ecrit(const T& valeur) {
  TBinaryFormatter formatter;
  formatter.Write(valeur);
  return formatter.Prendre();
}

TEST(Formatter, StoredBytes) {
  EXPECT_EQ(Ecrit(true), "\1"s);
  EXPECT_EQ(Ecrit(std::int16_t{-2}), "\xFE\xFF"s);
  EXPECT_EQ(Ecrit(Cardinal{0x01020304}), "\4\3\2\1"s);
  EXPECT_EQ(Ecrit(1.0), "\0\0\0\0\0\0\xF0\x3F"s);
  EXPECT_EQ(Ecrit(1.0L), "\0\0\0\0\0\0\0\x80\xFF\x3F"s);
  EXPECT_EQ(Ecrit("aé"), "\3\0\0\0a\xC3\xA9"s);
  EXPECT_EQ(Ecrit(TDateTime(1)), Ecrit(1.0));
}

TEST(Formatter, WhatIsNoCharacterIsMarkedInTextsOnly) {
  const Octets ecrit = Ecrit("Amp\xC3i");
  EXPECT_EQ(Lecteur(ecrit).Read<std::string>(), "Amp\uFFFDi");
  EXPECT_EQ(Lecteur(ecrit).ReadFlux(), "Amp\xC3i");
}

TEST(Formatter, SizedValuesAndNestedBlocks) {
  TBinaryFormatterWithSize formatter;
  formatter.Write(true);
  formatter.WriteStartingBlock("exterieur");
  formatter.WriteStartingBlock("interieur");
  formatter.Write(std::uint8_t{7});
  formatter.WriteEndingBlock();
  formatter.WriteEndingBlock();
  formatter.Write(Integer{9});
  EXPECT_EQ(formatter.Contenu(), "\1\0\0\0\1\x9\0\0\0\5\0\0\0\1\0\0\0\7\4\0\0\0\x9\0\0\0"s);

  Lecteur lecteur(formatter.Contenu(), Lecteur::Tailles::Avec);
  EXPECT_TRUE(lecteur.Read<bool>());
  lecteur.ReadStartingBlock();
  lecteur.ReadEndingBlock();
  EXPECT_EQ(lecteur.Read<Integer>(), 9);
  EXPECT_TRUE(lecteur.Fini());
  Lecteur autre(formatter.Contenu(), Lecteur::Tailles::Avec);
  EXPECT_THROW(autre.Read<Integer>(), EReadError);
}

TEST(Formatter, ResultsComeBackWithTheirClass) {
  TSingletonMetaInfo::Declarer<TErreur>();
  TSingletonMetaInfo::Declarer<TErreurAnnulation>();
  const auto erreur = std::make_shared<TErreur>("abc");
  TBinaryFormatter formatter;
  formatter.SerialiserObjet(erreur.get(), FormatSerialisation::Complet);
  EXPECT_EQ(formatter.Contenu(), "\7\0\0\0TERREUR\0\0\0\0\0\3\0\0\0abc"s);

  erreur->Add(std::make_shared<TErreurAnnulation>("def"));
  TBinaryFormatter complet;
  complet.SerialiserObjet(erreur.get(), FormatSerialisation::Complet);
  Lecteur lecteur(complet.Contenu());
  const auto relu = std::dynamic_pointer_cast<TErreur>(lecteur.DeserialiserObjet(FormatSerialisation::Complet));
  ASSERT_TRUE(relu);
  EXPECT_EQ(relu->GetMessage(), "abc");
  ASSERT_EQ(relu->Fils().size(), 1u);
  EXPECT_TRUE(relu->Fils()[0]->GetEstAnnulation());

  for (std::size_t taille = 0; taille < complet.Contenu().size(); ++taille) {
    Lecteur coupe(std::string_view(complet.Contenu()).substr(0, taille));
    EXPECT_THROW(coupe.DeserialiserObjet(FormatSerialisation::Complet), EReadError) << taille;
  }
}

TEST(Formatter, HostileCountsAndDepthsAreRefused) {
  TSingletonMetaInfo::Declarer<TErreur>();
  Lecteur negatif("\xFF\xFF\xFF\xFF");
  EXPECT_THROW(negatif.Read<std::string>(), EReadError);
  Octets profond;
  for (int i = 0; i < 1000; ++i) profond += "\7\0\0\0TERREUR\0\1\0\0\0"s;
  Lecteur lecteur(profond);
  EXPECT_THROW(lecteur.DeserialiserObjet(FormatSerialisation::Complet), EReadError);
}

TEST(Formatter, OfATraceOnlyTheClassIsRead) {
  TSingletonMetaInfo::Declarer<TErreur>();
  const Octets nom = Ecrit("TERREUR"s);
  Lecteur lecteur(nom);
  EXPECT_TRUE(lecteur.DeserialiserObjet(FormatSerialisation::TraceInfoInvocation));
}

}  // namespace
