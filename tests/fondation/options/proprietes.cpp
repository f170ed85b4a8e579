#include "fondation/options/proprietes.h"

#include <gmock/gmock.h>

#include <sstream>

#include "fondation/objets/extensions.h"
#include "fondation/options/encodage_set_of.h"
#include "fondation/options/sauvegardeur_xml.h"

using testing::ElementsAre;

namespace {

std::vector<std::string> CheminsDe(const TProprietes& proprietes) {
  std::vector<std::string> chemins;
  for (const auto& [chemin, valeur] : proprietes.Feuilles()) chemins.push_back(chemin);
  return chemins;
}

template <typename Exception, typename Action>
std::string MessageDe(Action action) {
  try {
    action();
  } catch (const Exception& exception) {
    return exception.what();
  }
  return "rien";
}

TEST(Proprietes, PathsMakeSubTrees) {
  TProprietes proprietes;
  proprietes.Ajouter("z", 1);
  proprietes.Ajouter("a.y.b", "texte");
  proprietes.Ajouter("A.x", true);
  EXPECT_EQ(proprietes.NbProprietes(), 2u);
  EXPECT_THAT(CheminsDe(proprietes), ElementsAre("a.x", "a.y.b", "z"));
  EXPECT_EQ(proprietes.Get("a.Y.B", std::string()), "texte");
  EXPECT_EQ(proprietes.Get("absent", 7), 7);
  EXPECT_THROW(proprietes.Ajouter("Z", 2), EDoublon);
  proprietes.Affecter("Z", 2);
  EXPECT_EQ(proprietes.Get("z", 0), 2);

  TProprietes copie = proprietes.CreerCopie();
  EXPECT_TRUE(copie.Supprimer("a.y.b", true));
  EXPECT_FALSE(copie.ProprieteExiste("a.y"));
  EXPECT_TRUE(proprietes.Supprimer("a.y.b", false));
  EXPECT_TRUE(proprietes.ProprieteExiste("a.y"));
  EXPECT_EQ(proprietes.DetacherSousPropriete("a")->NbProprietes(), 2u);
  EXPECT_FALSE(proprietes.ProprieteExiste("a"));
}

TEST(Proprietes, WrongPathsAndTypesAreTold) {
  TProprietes proprietes;
  proprietes.Ajouter("x", "texte");
  EXPECT_EQ(MessageDe<EExceptionProprieteTypeMismatch>([&] { proprietes.Get("x", 7); }),
            "Type mismatch : 0 attendu 4 trouvé");
  EXPECT_EQ(MessageDe<EExceptionProprietePathInvalide>([&] { proprietes.Get("x.y", 7); }),
            "Path invalide : sous-propriété de type 4 et non 6 (tvProprietes)");
  EXPECT_EQ(MessageDe<EExceptionProprietePathInvalide>([&] { proprietes.Ajouter("a.a..b", 7); }),
            "Séparateur \".\" mal placé dans \".b\"");
  EXPECT_EQ(MessageDe<EExceptionProprieteInexistante>([&] { proprietes.GetAvecException("a"); }),
            "Propriété non trouvée : a");
  EXPECT_EQ(proprietes.NbProprietes(), 1u);
}

TEST(Proprietes, ListsAreSubTrees) {
  TProprietes proprietes;
  proprietes.Ajouter("t", TableauEnProprietes<Integer>({5, 6}));
  EXPECT_EQ(proprietes.Get("t._1", 0), 6);
  EXPECT_THAT(ProprietesEnTableau<Integer>(*proprietes.Get("t", SousProprietes())), ElementsAre(5, 6));
}

TEST(SauvegardeurXML, EachKindOfValue) {
  TProprietes proprietes;
  proprietes.Ajouter("a", -3);
  proprietes.Ajouter("b", Cardinal{4000000000});
  proprietes.Ajouter("c", std::int64_t{1} << 40);
  proprietes.Ajouter("d", 0.1);
  proprietes.Ajouter("e", "é & <x>\r\ny");
  proprietes.Ajouter("f.vrai", true);
  proprietes.Ajouter("g", TypeByteSet{0, 9});
  proprietes.Ajouter("h", TypeBlob{"\1\xFF"});
  proprietes.Ajouter("i", TDateTime(40000.5));
  pugi::xml_document document;
  TSauvegardeurXML(document.append_child("Options")).Ecrire(proprietes);
  std::ostringstream flux;
  document.save(flux, "", pugi::format_raw | pugi::format_no_declaration);
  EXPECT_EQ(flux.str(),
            "<Options><Integer nom=\"a\" val=\"-3\"/><Cardinal nom=\"b\" val=\"4000000000\"/>"
            "<Int64 nom=\"c\" val=\"1099511627776\"/><Extended nom=\"d\" val=\"0.1\"/>"
            "<String nom=\"e\">é &amp; &lt;x&gt;\r\ny</String>"
            "<Proprietes nom=\"f\"><Boolean nom=\"vrai\" val=\"-1\"/></Proprietes>"
            "<Set nom=\"g\">0102000000000000000000000000000000000000000000000000000000000000</Set>"
            "<Blob nom=\"h\">01FF</Blob><TDateTime nom=\"i\" val=\"40000.5\"/></Options>");

  pugi::xml_document relu;
  ASSERT_TRUE(relu.load_string(flux.str().c_str()));
  TProprietes relues;
  TSauvegardeurXML(relu.first_child()).Lire(relues);
  EXPECT_EQ(relues.Feuilles(), proprietes.Feuilles());
}

TEST(SauvegardeurXML, RefusesWhatItDoesNotKnow) {
  const auto lire = [](const char* xml) {
    pugi::xml_document document;
    document.load_string(xml);
    TProprietes proprietes;
    return MessageDe<EExceptionSauvegardeurXML>([&] { TSauvegardeurXML(document.first_child()).Lire(proprietes); });
  };
  EXPECT_EQ(lire("<O><Entier nom=\"a\" val=\"1\"/></O>"), "Tag de type inconnu : Entier");
  EXPECT_EQ(lire("<O><Integer nom=\"a\" val=\"un\"/></O>"), "Valeur incorrecte : \"un\"");
  EXPECT_EQ(lire("<O><Boolean nom=\"a\" val=\"TRUE\"/></O>"), "rien");
}

TEST(SauvegardeurXML, UpdatesWhatTheReferenceKnows) {
  pugi::xml_document document;
  document.load_string("<O><Integer nom=\"a\" val=\"5\"/><Integer nom=\"inconnue\" val=\"6\"/></O>");
  TProprietes reference;
  reference.Ajouter("a", 1);
  reference.Ajouter("b", 2);
  const TProprietes inconnues = TSauvegardeurXML(document.first_child()).MettreAJour(reference);
  EXPECT_EQ(reference.Get("a", 0) * 10 + reference.Get("b", 0), 52);
  EXPECT_THAT(CheminsDe(inconnues), ElementsAre("inconnue"));
}

TEST(EncodageSetOf, RangesBothWays) {
  const auto encoder = [](const TypeByteSet& ensemble) { return TEncodageSetOf::EncoderSetOfEnChaine(ensemble); };
  EXPECT_EQ(encoder({1, 2, 3, 7}), "[1..3,7]");
  EXPECT_EQ(encoder({0, 254, 255}), "[0,254..255]");
  EXPECT_EQ(encoder({}), "[]");
  const auto decoder = [&](std::string_view chaine) {
    TypeByteSet ensemble;
    return TEncodageSetOf::DecoderChaineEnSetOf(chaine, ensemble) ? encoder(ensemble) : "faux";
  };
  EXPECT_EQ(decoder(" [1.. 3, 7] "), "[1..3,7]");
  EXPECT_EQ(decoder("[1 , 3]"), "[1,3]");
  EXPECT_EQ(decoder("[5..2]"), "[]");
  EXPECT_EQ(decoder("[]"), "[]");
  for (const char* faux : {"1,2", "[1 ..3]", "[1..2..3]", "[a]", "[1,,2]", "[0..2000000000]"}) {
    EXPECT_EQ(decoder(faux), "faux") << faux;
  }
}

}  // namespace
