/*
 * Checks how a path finds its handler, which addresses a handler answers, and what a connection
 * offers of its request and writes to the journal. Requests are written out as text and go through
 * LireRequete, so the reading of headers is tested along with the rest. The router and the address
 * ranges are also called directly, without a connection. No socket is opened: the address of the
 * visitor is simply given to the connection.
 */
#include "http/aiguilleur.h"

#include <gtest/gtest.h>

namespace {

using enum TypeGenreRequeteHttp;

// It sets a body and leaves the status alone, so the body shows whether ComposerReponse was
// reached.
class TraitementVide : public TTraitementRequeteHttp {
 protected:
  void ComposerReponse(TQoConnexionHttp&, TReponseHttp& reponse) override { reponse.Corps = "composé"; }
};

// What a handler answers to a request from `adresse` with that X-Forwarded-For.
Cardinal Demander(TTraitementRequeteHttp& traitement, std::string_view adresse, const std::string& transmise = "") {
  // `transmise` is inserted as it is, so a test can put a line break in it and send a second
  // header line.
  const std::string octets =
      "GET / HTTP/1.1\r\n" + (transmise.empty() ? "" : "x-forwarded-for: " + transmise + "\r\n") + "\r\n";
  TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), *TIPAddress::TryParse(adresse), 1);
  TReponseHttp reponse(true);
  traitement.VerifierEtComposerReponse(connexion, reponse);
  // The body is there exactly when the status is 200: a refused visitor never gets as far as
  // ComposerReponse.
  EXPECT_EQ(reponse.Corps == "composé", reponse.Statut == 200);
  return reponse.Statut;
}

TEST(Aiguilleur, ExactPathsThenFiltersThenTheDefault) {
  TAiguilleurHttp aiguilleur;
  const auto accueil = std::make_shared<TraitementVide>(), journal = std::make_shared<TraitementVide>(),
             filtre = std::make_shared<TraitementVide>(), defaut = std::make_shared<TraitementVide>();
  // The empty path stands for "/", and "Log.HTML" is kept in its normal form "/log.html".
  aiguilleur.Associer(GRH_Get, "", accueil);
  aiguilleur.Associer(GRH_Get, "Log.HTML", journal);
  // In its normal form this is "/log.html" again. The first handler keeps the path, as the
  // searches below show.
  aiguilleur.Associer(GRH_Get, "\\log.html", accueil);  // taken
  aiguilleur.Filtrer(
      GRH_Get, [](std::string_view chemin) { return chemin.ends_with("%2Eics"); }, filtre);
  const auto chercher = [&](std::string_view chemin) { return aiguilleur.GetTraitementRequeteHttp(GRH_Get, chemin); };

  EXPECT_EQ(chercher("/"), accueil);
  for (const std::string_view chemin : {"/log.html", "/LOG.html", "\\log.html", "/log%2Ehtml"}) {
    EXPECT_EQ(chercher(chemin), journal) << chemin;
  }
  EXPECT_EQ(chercher("/a%2Eics"), filtre);  // a filter sees the path as it was sent
  // The last slash makes it another path, and without a default nothing is found.
  EXPECT_EQ(chercher("/log.html/"), nullptr);
  aiguilleur.SetTraitementParDefaut(GRH_Get, defaut);
  EXPECT_EQ(chercher("/log.html/"), defaut);
  // The default was set for GET alone and doesn't answer a POST.
  EXPECT_EQ(aiguilleur.GetTraitementRequeteHttp(GRH_Post, "/"), nullptr);

  // "/" belongs to `accueil`, so the move is refused and the handler keeps its old path. A move
  // that succeeds gives the old path up, which then falls to the default.
  EXPECT_FALSE(aiguilleur.ModifierUrlRequeteHttp(*journal, GRH_Get, "/"));
  EXPECT_EQ(aiguilleur.GetUrlDuTraitement(*journal), "/log.html");
  EXPECT_TRUE(aiguilleur.ModifierUrlRequeteHttp(*journal, GRH_Get, "Journal"));
  EXPECT_EQ(aiguilleur.GetUrlDuTraitement(*journal), "/journal");
  EXPECT_EQ(chercher("/log.html"), defaut);
  EXPECT_EQ(chercher("/journal"), journal);
}

TEST(Aiguilleur, AddressRanges) {
  TPlagesAdressesIp plages;
  const auto contient = [&](std::string_view adresse) { return plages.Contient(*TIPAddress::TryParse(adresse)); };
  EXPECT_TRUE(plages.Initialiser("127.0.0.1; 10.0.0.1 - 10.0.1.255;"));
  EXPECT_TRUE(contient("127.0.0.1") && contient("10.0.0.200") && contient("10.0.1.7"));
  EXPECT_FALSE(contient("10.0.2.1"));
  EXPECT_EQ(plages.EnChaine(), "127.0.0.1;10.0.0.1-10.0.1.255;");
  EXPECT_FALSE(plages.Initialiser("10.0.0.1-10.0.0.300;127.0.0.1"));
  EXPECT_FALSE(contient("127.0.0.1"));
  // An empty text is valid and contains nobody. A handler that was never given a list, on the
  // other hand, answers everybody, as the next test shows.
  EXPECT_TRUE(plages.Initialiser(""));
  EXPECT_FALSE(contient("127.0.0.1"));
}

TEST(Aiguilleur, WhoMayAskAndThroughWhichProxy) {
  TraitementVide traitement;
  EXPECT_EQ(Demander(traitement, "8.8.8.8"), 200u);
  EXPECT_TRUE(traitement.SetIpsAutorisees("127.0.0.1"));
  EXPECT_EQ(Demander(traitement, "127.0.0.1"), 200u);
  EXPECT_EQ(Demander(traitement, "10.0.0.1"), 403u);
  // The sender isn't this machine, so what it claims to forward doesn't help it.
  EXPECT_EQ(Demander(traitement, "10.0.0.1", "127.0.0.1"), 403u);
  // Behind a proxy of this machine everybody is 127.0.0.1, and the first address may be invented.
  EXPECT_EQ(Demander(traitement, "127.0.0.1", "8.8.8.8"), 403u);
  EXPECT_EQ(Demander(traitement, "127.0.0.1", "127.0.0.1, 8.8.8.8"), 403u);
  // A proxy may add a line of its own.
  EXPECT_EQ(Demander(traitement, "127.0.0.1", "127.0.0.1\r\nX-Forwarded-For: 8.8.8.8"), 403u);
  EXPECT_EQ(Demander(traitement, "127.0.0.1", "8.8.8.8\r\nX-Forwarded-For: 127.0.0.1"), 200u);
  // A header without an address is refused; it doesn't fall back to the address of the proxy.
  EXPECT_EQ(Demander(traitement, "127.0.0.1", " "), 403u);
}

TEST(Aiguilleur, ArgumentsAndTrackingOfARequest) {
  const std::string octets =
      "POST /p?a=68C3A9&b=query HTTP/1.1\r\nHost: srv:8080\r\nUser-Agent: <b>\\\"curl\r\nContent-Type: "
      "application/x-www-form-urlencoded; "
      "charset=UTF-8\r\n\r\n";
  TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), TIPAddress::Loopback(), 7);
  // The literal is split because "b" is a hexadecimal digit and would otherwise belong to the
  // escape \xBF.
  connexion.Corps =
      "\xEF\xBB\xBF"
      "b=corps&c=%41+d";
  // With true the value is read as hexadecimal: 68 is "h" and C3A9 is "é" in UTF-8.
  EXPECT_EQ(connexion.GetArgument("a", true), "hé");
  // The query string wins over the body, which is asked for "c" because the query has none.
  EXPECT_EQ(connexion.GetArgument("b"), "query");
  EXPECT_EQ(connexion.GetArgument("c"), "A d");
  EXPECT_EQ(connexion.GetArgument("d"), "");
  EXPECT_EQ(connexion.NomHote(), "srv");
  EXPECT_EQ(connexion.PortHote(), "8080");
  EXPECT_EQ(connexion.TypeContenuRequete(), "application/x-www-form-urlencoded");

  connexion.AjouterErreurAuSuivi("</script>");
  EXPECT_EQ(connexion.SuiviConnexion, R"("", "", "", "&#60;/script&#62;")");
  // The four fields are written anew, so the error added before is gone. An error added afterwards
  // goes into the last field, behind "<br>" and before the closing quote.
  connexion.EcrireDansLogEvenements(1234, "", "Fonction", "");
  EXPECT_EQ(connexion.SuiviConnexion, R"("1234_", "Inconnu ", "", "Fonction<LI>&#60;b&#62;&#92;&#34;curl")");
  connexion.AjouterErreurAuSuivi("Erreur");
  EXPECT_TRUE(connexion.SuiviConnexion.ends_with("curl<br>Erreur\""));
}

TEST(Aiguilleur, JournalsKeepTheBeginningOfWhatVisitorsWrite) {
  // Each "<" becomes the five characters "&#60;", so four uncut texts of 5000 would take 100,000
  // characters.
  const std::string longue(5000, '<'), octets = "GET / HTTP/1.1\r\nUser-Agent: " + longue + "\r\n\r\n";
  TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), TIPAddress::Loopback(), 7);
  connexion.EcrireDansLogEvenements(1, "", longue, longue);
  connexion.AjouterErreurAuSuivi(longue);
  EXPECT_LT(connexion.SuiviConnexion.size(), 6000u);
  // The "é" fills bytes 256 and 257. It is dropped whole, so the text stays valid UTF-8.
  EXPECT_EQ(PourJournal(std::string(255, 'a') + "éb"), std::string(255, 'a') + "...");
}

}  // namespace
