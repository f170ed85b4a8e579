/*
 * Checks the translation of the program's texts, from XML entities and the table of keys to the
 * choice, loading and update of a language module. The fixture writes a Config.lng, which ties
 * locales to modules, and archives whose entry CHAINES holds the texts. Charger picks the module
 * for a locale and passes it to the dictionary, where Texte objects and TraduireCle then find
 * their words. Its result is empty on success and otherwise holds the error, so EXPECT_FALSE means
 * that it worked.
 */
#include "application/langues/traductions.h"

#include <gmock/gmock.h>

#include <chrono>

#include "application/langues/entites.h"
#include "application/langues/table_traductions.h"
#include "plateforme/chiffres.h"
#include "plateforme/fichiers/fichiers.h"
#include "plateforme/reseau/prises.h"
#include "tests/application/dossier.h"

namespace fs = std::filesystem;

namespace {

using testing::HasSubstr;

// A key and the text used when no translation fits.
constexpr Texte kBonjour{"Essai_RS_Bonjour", "Bonjour %s, %d messages"};
constexpr Texte kIntact{"Essai_RS_Intact", "100 %"};

TEST(Entites, ReadAndWrite) {
  const TEntitesXml xml;
  EXPECT_EQ(RemplacerEntitesParCaracteres("a&amp;b&#233;&#128512;", xml, false), "a&bé😀");
  // With true, &amp; stays and &#60; becomes &lt;, so the result can go back into XML, while é is
  // still decoded.
  EXPECT_EQ(RemplacerEntitesParCaracteres("a&amp;b&#233;&#60;&#65;", xml, true), "a&amp;bé&lt;&#65;");
  // Numbers get a name only where XML has one: 60 does, 65 doesn't. An unknown name and a lone "&"
  // pass unchanged.
  EXPECT_EQ(xml.RemplacerCodesEntitesParNoms("&#60;&#65;&quot;&eacute; &"), "&lt;&#65;&quot;&eacute; &");
  EXPECT_EQ(xml.RemplacerNomsEntitesParCodes("&apos;&#233;"), "&#39;&#233;");
  EXPECT_EQ(TEntitesSgml().EntiteDuCaractere('\''), "&#39;");
  // Windows-1252 has é and € but not the emoji, which becomes its decimal code. The question mark
  // is the text's own.
  EXPECT_EQ(RemplacerCaracteresNonEncodables("é€😀?", TypeEncodage::Cp1252, xml), "é€&#128512;?");
  EXPECT_EQ(EchapperCaracteresXml("<a b=\"&\">", true), "&lt;a b=&quot;&amp;&quot;&gt;");
  EXPECT_EQ(EchapperCaracteresXml("\"", false), "\"");
}

TEST(Entites, WrongOnesThrow) {
  // If nothing is thrown, the converted text comes back, and the comparison fails as well.
  const auto message = [](std::string_view chaine) -> std::string {
    try {
      return RemplacerEntitesParCaracteres(chaine, TEntitesXml(), false);
    } catch (const EConvertError& erreur) {
      return erreur.what();
    }
  };
  EXPECT_EQ(message("&eacute;"), "L'entité '&eacute;' est inconnue");
  // Positions count characters from 1: the "é" takes two bytes in UTF-8, yet "&" is at 2 and not
  // 3.
  EXPECT_EQ(message("é&lt"), "Une entité n'est pas terminée dans la chaîne 'é&lt' à la position 2");
  EXPECT_EQ(message("&#x;"), "L'entité '&#x;' est invalide, chaîne '&#x;', position 1");
  // Beyond the last Unicode character, 1114111.
  EXPECT_EQ(message("&#99999999;"), "L'entité '&#99999999;' est invalide, chaîne '&#99999999;', position 1");
}

class Langue : public testing::Test {
 protected:
  Langue() { RemplacerFichier(dossier / "Config.lng", "fr-FR=fr.langue\r\nen=en.langue\r\nDefaut=fr.langue\r\n"); }

  void EcrireModule(std::string_view nom, std::string_view chaines) const {
    EcrireArchive(dossier / nom, {{"CHAINES", Octets(chaines)}});
  }
  // The dictionary outlives the call, so a load that fails can be seen to leave the former texts
  // in place.
  IResultat Charger(std::string_view locale) {
    TChangementDeLangue langue(dossier / "");
    langue.EnregistrerNotifiable(dictionnaire);
    return langue.ChargerModulePourLaLocale(locale);
  }

  const DossierDeTest dossier;
  TDictionnaire dictionnaire;
};

TEST_F(Langue, FromConfigToATranslatedText) {
  // Placeholders may name their argument, counted from 0: %1:d takes the 3 and %0:s takes "Anne".
  // The last two keys are the same once their entities are decoded and their case is ignored; the
  // first one wins.
  EcrireModule("en.langue",
               "<chaine cle=\"Essai_RS_Bonjour\">%1:d messages for %0:s</chaine>\n"
               "<chaine cle=\"SupConst&amp;1\">a\nb &lt;c&gt;</chaine><chaine cle=\"supconst&#38;1\">second</chaine>");
  // No line for "en-GB", so the one for "en" serves.
  EXPECT_FALSE(Charger("en-GB"));
  EXPECT_TRUE(TraductionsChargees());
  EXPECT_EQ(kBonjour("Anne", 3), "3 messages for Anne");
  EXPECT_EQ(kIntact(), "100 %");
  // A line feed in the module becomes "\r\n".
  EXPECT_EQ(TraduireCle("SUPCONST&1"), "a\r\nb <c>");
  EXPECT_EQ(TraduireCle("absente"), "");

  // A module that can't be used leaves everything as it is.
  EcrireModule("fr.langue", "aucun texte");
  EXPECT_TRUE(Charger("fr-FR"));
  EcrireModule("fr.langue", "<chaine cle=\"a\">b</chaine><chaine cle=\"c\">&inconnue;</chaine>");
  ASSERT_TRUE(Charger("fr-FR"));
  // A single unknown entity refuses the whole module, even the good text before it.
  EXPECT_THAT(Charger("fr-FR")->GetMessage(), HasSubstr("&inconnue;"));
  RemplacerFichier(dossier / "fr.langue", "ni archive ni texte");
  ASSERT_TRUE(Charger("fr-FR"));
  EXPECT_THAT(Charger("fr-FR")->GetMessage(), HasSubstr("Le fichier est endommagé"));
  EXPECT_EQ(kBonjour("Anne", 3), "3 messages for Anne");

  EcrireModule("fr.langue", "<chaine cle=\"Essai_RS_Bonjour\">%d %d</chaine>");
  EXPECT_FALSE(Charger("fr-FR"));
  EXPECT_EQ(kBonjour(std::string("Anne"), 3u), "Bonjour Anne, 3 messages");  // the translator's "%d" took a name
}

TEST(TableTraductions, AccentedKeysIgnoreTheirCaseToo) {
  // The keys differ only in the case of accented letters, which take two bytes in UTF-8, so
  // folding ASCII alone would miss them. The first value stays.
  const TTableTraductions table("<chaine cle=\"ÉtéDéfaut\">1</chaine><chaine cle=\"étédéfaut\">2</chaine>");
  for (const char* cle : {"ÉtéDéfaut", "étédéfaut", "ÉTÉDÉFAUT"}) {
    EXPECT_THAT(table.ChercherTraduction(cle), testing::Pointee(testing::StrEq("1"))) << cle;
  }
}

TEST_F(Langue, FirstFittingLineWins) {
  // "Defaut" fits any locale and comes before "fr-FR", so it wins. The line without "=" is passed
  // over.
  RemplacerFichier(dossier / "Config.lng",
                   "MenuChangementDeLangue=Visible\nabsent\nDefaut=defaut.langue\nfr-FR=france.langue\nfr=fr.langue\n");
  EcrireModule("fr.langue", "");
  const TChangementDeLangue langue(dossier / "");
  EXPECT_EQ(langue.NomModulePourLaLocale("fr-FR", false), dossier / "defaut.langue");
  // With true, only modules that exist count: "defaut" and "france" have no file here, "fr" has
  // one.
  EXPECT_EQ(langue.NomModulePourLaLocale("fr-FR", true), dossier / "fr.langue");
  EXPECT_EQ(langue.NomModulePourLaLocale("en", true), "");
  EXPECT_FALSE(langue.MenuChangementDeLangueAutorise());  // on the first line it does not count
}

TEST(LireAdresse, ASilentServerHoldsNobodyForLong) {
  // Port 0 lets the system choose a free one. The kernel completes the connection although nobody
  // accepts it, so the request gets no answer.
  const Descripteur muet = EcouterTcp(TIPAddress::Loopback(), 0, 1);
  const auto depart = std::chrono::steady_clock::now();
  EXPECT_FALSE(LireAdresse("http://127.0.0.1:" + std::to_string(PortLocal(muet)) + "/fr.langue.md5"));
  EXPECT_LT(std::chrono::steady_clock::now() - depart, std::chrono::seconds(15));
}

TEST_F(Langue, UpdateReplacesOnlyByWhatWasAnnounced) {
  // Stands in for the place that updates come from: a plain folder does as well as an address.
  const fs::path depot = dossier / "depot";
  fs::create_directories(depot);
  RemplacerFichier(dossier / "Config.lng", "fr=fr.langue\nCheminMiseAJour=" + (depot / "").string() + "\n");
  EcrireModule("fr.langue", "<chaine cle=\"version\">1</chaine>");
  EcrireArchive(depot / "fr.langue", {{"CHAINES", "<chaine cle=\"version\">2</chaine>"}});
  // The depot has a newer module but no checksum beside it, so the local one stays.
  EXPECT_FALSE(Charger("fr"));
  EXPECT_EQ(TraduireCle("version"), "1");
  // Shaped like a checksum, but not that of the module.
  RemplacerFichier(depot / "fr.langue.md5", std::string(32, '0'));
  EXPECT_FALSE(Charger("fr"));
  EXPECT_EQ(TraduireCle("version"), "1");
  // Checksum, two spaces and name, as md5sum writes them.
  RemplacerFichier(depot / "fr.langue.md5", Md5().Ajouter(LireFichier(depot / "fr.langue")).EnHexa() + "  fr.langue\n");
  EXPECT_FALSE(Charger("fr"));
  EXPECT_EQ(TraduireCle("version"), "2");
  // Without a local module the load must fetch the one from the depot.
  fs::remove(dossier / "fr.langue");
  EXPECT_FALSE(Charger("fr"));
  EXPECT_TRUE(fs::exists(dossier / "fr.langue"));
}

}  // namespace
