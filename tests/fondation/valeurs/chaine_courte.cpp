#include "fondation/valeurs/chaine_courte.h"

#include <gtest/gtest.h>

using namespace std::string_literals;

namespace {

struct ArticleDEssai {
  Cardinal Ident;
  TypeChaineCourte30 Nom;
  TypeChaineCourte20Ansi Code;
};
static_assert(std::is_trivially_copyable_v<ArticleDEssai> && sizeof(TypeChaineCourte30) == 62);
static_assert(sizeof(TypeChaineCourte20Ansi) == 21);

template <typename T>
Octets EcrireChaineCourte(const T& chaine) {
  TBinaryFormatter formatter;
  formatter.Write(chaine);
  return formatter.Prendre();
}

TEST(ChaineCourte, StoredBytes) {
  EXPECT_EQ(EcrireChaineCourte(ChaineCourte<5>("abc")), "\3\0a\0b\0c\0\0\0\0\0"s);
  EXPECT_EQ(EcrireChaineCourte(ChaineCourteAnsi<5>("é€")), "\2\xE9\x80\0\0\0"s);
  ChaineCourte<5> chaine("abcde");
  chaine = "é";
  EXPECT_EQ(EcrireChaineCourte(chaine), "\1\0\xE9\0\0\0\0\0\0\0\0\0"s);
}

TEST(ChaineCourte, KeepsWhatFits) {
  const std::string long40(40, 'x');
  EXPECT_EQ(TypeChaineCourte30(long40).Texte(), std::string(30, 'x'));
  EXPECT_EQ(TypeChaineCourte30Ansi(long40).Texte(), std::string(30, 'x'));
  EXPECT_EQ(ChaineCourte<3>("ab😀").Texte(), "ab");  // the last character takes two units
  EXPECT_TRUE(TypeChaineCourte30("").EstVide());
}

TEST(ChaineCourte, EqualityIsExactAndOrderIsNot) {
  const TypeChaineCourte30 paris("Paris");
  EXPECT_TRUE(paris == "Paris");
  EXPECT_FALSE(paris == "PARIS");
  EXPECT_FALSE(paris == TypeChaineCourte30("PARIS"));
  EXPECT_EQ(ComparerValeurs(paris, TypeChaineCourte30("PARIS")), 0);
}

TEST(ChaineCourte, RefusesALengthAboveItsCapacity) {
  const auto message = [](const auto& chaine) {
    try {
      return chaine.Texte();
    } catch (const EExceptionChaineCourte& exception) {
      return std::string(exception.what());
    }
  };
  EXPECT_EQ(message(Lecteur("\4abc").Read<ChaineCourteAnsi<3>>()),
            "Une chaîne courte ANSI de taille 4 ne peut être traitée en tant que TypeChaineCourte3Ansi");
  EXPECT_EQ(message(Lecteur(std::string_view("\xFF\xFF\0\0", 4)).Read<ChaineCourte<1>>()),
            "Une chaîne courte de taille 65535 ne peut être traitée en tant que TypeChaineCourte1");
}

}  // namespace
