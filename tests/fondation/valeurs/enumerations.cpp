#include <gtest/gtest.h>

#include "fondation/serialisation/formatter.h"

using namespace std::string_literals;

namespace {

enum class Couleur : std::uint8_t { Rouge, Vert, Bleu = 9 };

template <typename T>
Octets EcrireEnumere(const T& valeur) {
  TBinaryFormatter formatter;
  formatter.Write(valeur);
  return formatter.Prendre();
}

template <typename T>
T LireEnumere(const Octets& octets) {
  return Lecteur(octets).Read<T>();
}

TEST(Enumerations, NamesComeFromTheDeclaration) {
  EXPECT_EQ(ValeurEnumereeEnTexte(Couleur::Bleu), "Bleu");
  EXPECT_EQ(ValeurEnumereeEnTexte(Couleur(5)), "");
  EXPECT_EQ(ValeurEnumereeEnTexte(EnsembleDe<Couleur>{Couleur::Bleu, Couleur::Rouge}), "[Rouge, Bleu]");
}

TEST(Enumerations, StoredAsCardinalWithinBounds) {
  EXPECT_EQ(EcrireEnumere(Couleur::Vert), "\1\0\0\0"s);
  EXPECT_EQ(LireEnumere<Couleur>("\x9\0\0\0"s), Couleur::Bleu);
  EXPECT_THROW(LireEnumere<Couleur>("\xA\0\0\0"s), EReadError);
  EXPECT_THROW(EcrireEnumere(Couleur(10)), EWriteError);
}

TEST(Enumerations, SetsAreBitsWithoutStrayOnes) {
  const EnsembleDe<Couleur> ensemble{Couleur::Vert, Couleur::Bleu};
  EXPECT_EQ(EcrireEnumere(ensemble), "\2\2"s);
  EXPECT_EQ(LireEnumere<EnsembleDe<Couleur>>("\2\2"s), ensemble);
  EXPECT_THROW(LireEnumere<EnsembleDe<Couleur>>("\2\4"s), EReadError);
  EXPECT_EQ(ensemble - EnsembleDe<Couleur>{Couleur::Bleu}, EnsembleDe<Couleur>{Couleur::Vert});
}

TEST(Enumerations, DynamicArraysHoldTheirCount) {
  EXPECT_EQ(EcrireEnumere(std::vector<std::uint16_t>{1, 2}), "\2\0\0\0\1\0\2\0"s);
  EXPECT_EQ(LireEnumere<std::vector<bool>>("\2\0\0\0\1\0"s), (std::vector{true, false}));
  EXPECT_THROW(LireEnumere<std::vector<std::string>>("\xFF\xFF\xFF\x7F"s), EReadError);
}

enum class Tardive : std::uint8_t { Dix = 10, Onze, Seize = 16 };

TEST(EnsembleDe, IsStoredFromTheByteOfItsLowestValue) {
  const EnsembleDe<Tardive> ensemble = {Tardive::Dix, Tardive::Seize};
  EXPECT_EQ(ensemble.EnOctets(), "\x04\x01");
  EXPECT_EQ(EnsembleDe<Tardive>::DepuisOctets("\x04\x01"), ensemble);
  EXPECT_FALSE(EnsembleDe<Tardive>::DepuisOctets("\x06\x01"));
  EXPECT_EQ(NomsValeurs(ensemble), "Dix, Seize");
}

}  // namespace
