/*
 * Exercises the XML writer and reader in both directions. Values written through Xml are compared
 * as text or read back from a parsed document, and the reader is also given incomplete, wrongly
 * typed, malformed and oversized input. The last test edits a parsed document in place.
 */
#include "regles/web/xml_donnees_produit.h"

#include <gmock/gmock.h>

#include "types/temps/dates.h"

using namespace TXmlDonneesProduit;

namespace {

TEST(Xml, WritesWhatIsGivenAndClosesWhatItOpened) {
  Xml x;
  try {
    // Leaving the try block destroys this element before the handler runs, so Salle is already
    // closed and Erreur is written after it, not inside.
    const Xml::Element salle(x, "Salle", {.G = 0, .N = TypeIdent(812), .P = 3, .L = "B12", .A = false});
    x.CreerCategorie("Site");
    x.CreerCardinal("Capacite", 4000000000);
    x.CreerBoolean("EstPublie", true);
    // The low byte comes first in the text: 0xFFFF99 gives #99FFFF.
    x.CreerColor("Couleur", 0xFFFF99);
    x.CreerDateTime("Date", EncoderDate({2011, 9, 5}));
    // An empty date writes no element at all.
    x.CreerDateTime("SansDate", TDateTime());
    x.CreerDouble("Taux", 8.5);
    x.CreerEnsemble("Modes", TypeEnsembleHttp(0b1010), 4);
    throw std::runtime_error("");
  } catch (const std::runtime_error&) {
    x.CreerCardinal("Erreur", 0);
  }
  EXPECT_EQ(x.Texte(),
            R"(<Salle G="0" N="812" P="3" L="B12" A="false"><Site/><Capacite T="1">4000000000</Capacite>)"
            R"(<EstPublie T="2">true</EstPublie><Couleur T="4">#99FFFF</Couleur><Date T="7">05/09/2011</Date>)"
            R"(<Taux T="13">8,5</Taux><Modes T="15">1010</Modes></Salle><Erreur T="1">0</Erreur>)");
}

TEST(Xml, AnyTextComesBackWhole) {
  const std::string memo = "Salle \"B\" & <annexe>\r\nœuvre\t]]> 🎓 ﬁn";
  Xml x;
  {
    // The inner block closes this element before the text is read; otherwise the document would be
    // incomplete.
    const Xml::Element racine(x, "P");
    x.CreerCategorie("Memo", {.L = memo + '\x01'});  // a control character would cost the whole answer
    // XML 1.0 allows none of these three characters, so they are dropped and the rest comes back
    // unchanged.
    x.CreerString("Memo2", memo + "\x01\uFFFE\uFFFF");
    x.CreerString("Blanc", " ");
  }
  pugi::xml_document document;
  ASSERT_TRUE(LireDocument(x.Texte(), document));
  const Noeud racine = document.document_element();
  EXPECT_EQ(GetLibelle(racine.child("Memo")), memo);
  EXPECT_EQ(GetString(racine.child("Memo2")), memo);
  EXPECT_EQ(GetString(racine.child("Blanc")), " ");
}

TEST(Xml, ReadsMissingWrongAndPresentParameters) {
  pugi::xml_document document;
  ASSERT_TRUE(LireDocument(R"(<P><A T="1">12</A><B T="3">12</B><C G="2" N="7" E="4"/><C E="3"/><C N="0"/><C N="9"/>
                                 <D T="3">a<![CDATA[<]]>&#13;b&#10;</D><E T="8">[1..3]</E></P>)",
                           document));
  const Noeud p = document.document_element();
  EXPECT_EQ(GetCardinal(p.child("A")), 12u);
  // B is typed as a string, which reads as 0, while the absent Z gives no value.
  EXPECT_EQ(GetCardinal(p.child("B")), 0u);
  EXPECT_EQ(GetCardinal(p.child("Z")), std::nullopt);
  EXPECT_EQ(GetGenre(p.child("A")), 0u);
  EXPECT_EQ(GetGenre(p.child("Z")), std::nullopt);
  EXPECT_EQ(GetEtat(p.child("C")), XmlEtat_Aucun);
  EXPECT_EQ(GetEtat(p.child("C").next_sibling()), XmlEtat_Suppression);
  // The C without a number and the one numbered 0 are both skipped.
  EXPECT_THAT(GetListeIdents(p, "C"), testing::ElementsAre(7u, 9u));
  // Counted from the end: E, then D, then the last C, which is number 9.
  EXPECT_EQ(GetCategorieParNumero(p, "C", 9), p.last_child().previous_sibling().previous_sibling());
  EXPECT_FALSE(GetCategorieParGenre(p, "C", 3));
  // A lone carriage return and a lone line feed each come back as the pair.
  EXPECT_EQ(GetString(p.child("D")), "a<\r\nb\r\n");
  EXPECT_EQ(GetDomaine(p.child("E")), TypeDomaine::Intervalle(1, 3));
}

TEST(Xml, RefusesWhatIsNoDocumentOfABrowser) {
  pugi::xml_document document;
  std::string profond, large = "<P>";
  for (int i = 0; i < 50'000; ++i) large += "<a/>";
  for (int i = 0; i < 100'000; ++i) profond += "<a>";
  for (int i = 0; i < 100'000; ++i) profond += "</a>";
  for (const std::string& texte :
       {std::string(), std::string("<P>"), std::string("<P/><P/>"), profond, large + "</P>"}) {
    EXPECT_FALSE(LireDocument(texte, document)) << texte.substr(0, 20);
  }
}

TEST(Xml, ElementsMayBeAddedAndRenumbered) {
  pugi::xml_document document;
  ASSERT_TRUE(LireDocument(R"(<P><A N="4000000000"><B N="1"/></A></P>)", document));
  Xml x;
  x.CreerCategorie("C", {.N = TypeIdent(1)});
  Ajouter(document.document_element(), x);
  // Runs after the addition, so the new C is renumbered along with the nested B.
  ActualiserNumeros(document.document_element(), {{4000000000, 5}, {1, 6}});
  std::ostringstream texte;
  document.document_element().print(texte, "", pugi::format_raw);
  EXPECT_EQ(texte.str(), R"(<P><A N="5"><B N="6"/></A><C N="6"/></P>)");
}

}  // namespace
