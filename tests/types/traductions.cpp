/*
 * Installs an English translator and checks that periods, result codes and duration errors take
 * their wording from it. Texts are looked up by key, and an empty answer leaves the French text in
 * place, as the second result code shows.
 */
#include <gtest/gtest.h>

#include "fondation/langue/texte.h"
#include "fondation/resultats/resultat_par_code.h"
#include "types/semaines/methodes_domaine.h"
#include "types/temps/duree.h"

namespace {

std::string TraduireEnAnglais(std::string_view cle) {
  if (cle == "Domaine_RS_Du") return "from";
  if (cle == "Domaine_RS_Au") return "to";
  if (cle == "ResultatParCode_RS_ArticleInexistant") return "No such item";
  return cle == "Duree_RS_ChaineEnDuree" ? "%s is no duration." : "";
}

TEST(Traductions, ResultsAndPeriodsFollowTheLanguage) {
  const TDateTime rentree = EncoderDate({2011, 9, 5});
  SetTraducteur(TraduireEnAnglais);
  EXPECT_EQ(TMethodesDomaine::ToStrDate(TypeDomaine::Semaine(1), {0, 4, rentree, rentree + 300, rentree}, "duau dd mm"),
            "from 05/09 to 09/09");
  EXPECT_EQ(TResultatParCode(7, 3, 0).GetMessage(), "No such item");
  EXPECT_EQ(TResultatParCode(7, 4, 0).GetMessage(), "Modification impossible");
  EXPECT_EQ(TErreurChaineEnDuree("x").GetMessage(), "x is no duration.");
  // The translator stays set beyond this test, so leaving it would turn the messages of later
  // tests into English.
  SetTraducteur(nullptr);
}

}  // namespace
