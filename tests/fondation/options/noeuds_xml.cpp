#include "fondation/options/noeuds_xml.h"

#include <gtest/gtest.h>

namespace {

TEST(NoeudsXml, FoundByXPath) {
  pugi::xml_document document;
  document.load_string("<a><b n='1'>5</b><b n='2'>abc</b></a>");
  const pugi::xml_node a = document.first_child();
  EXPECT_EQ(SelectionnerNoeuds(a, "b").size(), 2u);
  EXPECT_EQ(ValeurNoeud(a, "b[2]/@n") + ValeurNoeud(a, "b[2]/text()"), "2abc");
  EXPECT_EQ(EntierNoeudFils(a, "b", 7), 5);
  EXPECT_EQ(EntierNoeudFils(a, "b[@n=2]", 7), 7);
  EXPECT_EQ(EntierNoeudFils(a, "c", 7), 7);
  EXPECT_FALSE(NoeudExiste(a, "c"));
}

TEST(NoeudsXml, BuiltElementByElement) {
  pugi::xml_document document;
  const pugi::xml_node racine = AjouterElement(document, "a");
  AffecterAttribut(racine, "x", "1");
  AffecterAttribut(racine, "x", "2");
  AjouterElementEntier(racine, "b", -3);
  EXPECT_EQ(ValeurNoeud(document, "a/@x") + TexteNoeudFils(racine, "b"), "2-3");
  AffecterAttribut(racine, "x", {});
  EXPECT_FALSE(NoeudExiste(document, "a/@x"));
}

}  // namespace
