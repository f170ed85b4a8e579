/*
 * Checks durations kept as a number of days: their comparison, which allows for rounding errors,
 * and their debugging texts, which are written and then read back. The tolerant comparison is also
 * what lets the second case accept a value that lost its last digits in the text.
 */
#include "types/temps/duree.h"

#include <gtest/gtest.h>

#include <limits>
#include <vector>

namespace {

constexpr double kInfini = std::numeric_limits<double>::infinity();
constexpr double kPasUnNombre = std::numeric_limits<double>::quiet_NaN();

TEST(Duree, SumsThatDifferInTheirLastBitsAreEqual) {
  const TypeDuree dixDixiemes = 0.1 + 0.1 + 0.1 + 0.1 + 0.1 + 0.1 + 0.1 + 0.1 + 0.1 + 0.1;
  EXPECT_NE(dixDixiemes.FValeur, 1);
  EXPECT_TRUE(dixDixiemes.EgalReel(1));
  EXPECT_FALSE(dixDixiemes.SuperieurReel(1));
  EXPECT_TRUE(TypeDuree(1.001).SuperieurReel(1));
  // Infinity minus infinity is NaN, so equal infinities cannot be recognised by a small
  // difference.
  EXPECT_EQ(TypeDuree::Comparer(kInfini, kInfini), 0);
  EXPECT_EQ(TypeDuree::Comparer(-kInfini, 1e300), -1);
  // Unlike plain doubles, NaN equals itself here; the NAN row of the table below relies on it when
  // read back.
  EXPECT_EQ(TypeDuree::Comparer(kPasUnNombre, kPasUnNombre), 0);
}

TEST(Duree, TextsForDebugging) {
  const TFormateurDureePourDebogage formateur;
  // The number has up to 15 significant digits and the words spell out the same value: 0.375 is 9
  // of 24 hours, and 1 / 86,400 adds one second.
  for (const auto& [duree, texte] :
       std::vector<std::pair<double, const char*>>{{0, "0"},
                                                   {1.5, "1.5 soit 1 jour 12 heures"},
                                                   {2, "2 soit 2 jours"},
                                                   {-0.5, "-0.5 soit-  12 heures"},
                                                   {0.375 + 1.0 / 86'400, "0.375011574074074 soit 9 heures 1 seconde"},
                                                   {1.0 / 3, "0.333333333333333 soit 8 heures"},
                                                   {kInfini, "+ infini"},
                                                   {-kInfini, "- infini"},
                                                   {kPasUnNombre, "NAN"}}) {
    EXPECT_EQ(formateur.DureeEnChaine(duree), texte);
    TypeDuree relue;
    // A null result means success; the value comes back through the second argument.
    EXPECT_EQ(formateur.TryChaineEnDuree(texte, relue), nullptr) << texte;
    EXPECT_EQ(TypeDuree::Comparer(relue, duree), 0) << texte;
  }
  // The decimal sign is a point, and infinity is read only in the form the formatter writes, so
  // "inf" falls back to the default.
  for (const char* faux : {"", " 1", "1,5 jour", "inf", "un"}) {
    EXPECT_EQ(formateur.ChaineEnDureeDef(faux, 7).FValeur, 7) << faux;
  }
  try {
    formateur.ChaineEnDuree("1,5 jour");
    FAIL();
  } catch (const EConvertError& erreur) {
    EXPECT_STREQ(erreur.what(), "Impossible de convertir en durée la chaîne \"1,5 jour\".");
  }
}

}  // namespace
