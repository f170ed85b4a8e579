/*
 * Tests the logs that the site writes and the page /log.html, where they are read, switched and
 * cleared. Requests enter through Demander or go straight to the Journaux object, and Lire then
 * turns the loop until the lines have reached the file. Consulter asks as a browser coming from
 * the site's own page, which switching and clearing require. Lines of earlier requests stay in the
 * file of the day, so the checks look at its end, at a part of it or at how often something
 * occurs.
 */
#include <chrono>
#include <thread>

#include "plateforme/fichiers/fichiers.h"
#include "tests/web/site.h"
#include "types/temps/dates.h"

using testing::AllOf;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

class JournauxDuSite : public SiteDeTest {
 protected:
  // The file of today, once everything is written.
  Octets Lire(const std::string& nom) {
    Boucle& boucle = application->GetBoucle();
    for (int i = 0; i < 10; ++i) boucle.Tourner(false);
    bool ecrit = false;
    // The flag only says that 100 ms have passed in a running loop, which gives delayed writes
    // their time. The subscription is held in a variable so that the timer stands until it fires.
    const Boucle::Abonnement attente = boucle.Minuterie(std::chrono::milliseconds(100), false, [&] { ecrit = true; });
    boucle.AttendreQue([&] { return ecrit; });
    return LireFichier(site->ListeJournaux.GetJournal(nom)->GetNomFichierCourant());
  }
  std::string Consulter(const std::string& arguments) {
    return Demander("/log.html" + arguments, std::string(kFirefox) + "\r\nSec-Fetch-Site: same-origin").Corps;
  }

  const std::string jour = FormaterDate("yyyy-mm-dd", Maintenant());
};

TEST_F(JournauxDuSite, EachAnswerIsALineOfThePage) {
  Demander("/enseignant");
  Demander("/absent\\\"<b>&'");
  const Octets page = Lire("Evenements");
  EXPECT_THAT(page, StartsWith("\xEF\xBB\xBF<HTML>\r\n"));
  // The slash of the path is written as two backslashes, which a script string reads as one.
  EXPECT_THAT(page, HasSubstr("\", \"127.0.0.1 (#7)\", \"GET\", \"\\\\enseignant\", \"200\", \"\", \"\", \"\", \"\");"
                              "</SCRIPT>\r\n<SCRIPT>AjouterEvenement (\""));
  // The visitor's own backslash, quote and angle brackets become numeric references, so they can
  // neither end the script string nor open a tag.
  EXPECT_THAT(page, EndsWith("\"\\\\absent&#92;&#34;&#60;b&#62;&#38;&#39;\", \"404\", \"\", \"\", \"\", \"\");"
                             "</SCRIPT>\r\n"));
  site.emplace(*application, base.Xi);  // a restart during the day
  Demander("/");
  const Octets suite = Lire("Evenements");
  EXPECT_GT(suite.size(), page.size());
  // First and last place are the same, so the head of the page is not written a second time when
  // the log goes on in the same file.
  EXPECT_EQ(suite.find("<BODY onload"), suite.rfind("<BODY onload"));
}

TEST_F(JournauxDuSite, ALineNamesTheVisitorInPlaceOfTheProxy) {
  struct {
    // The address that connects, the X-Forwarded-For it sends, and the address the line must name.
    const char *pair, *annonce, *nomme;
  } const cas[] = {
      {"127.0.0.1", "203.0.113.7", "203.0.113.7"},
      {"127.0.0.1", "10.0.0.1, 203.0.113.8", "203.0.113.8"},  // he has invented the first
      {"127.0.0.1", "\"</SCRIPT><b>", "0.0.0.0"},
      {"203.0.113.9", "10.0.0.1", "203.0.113.9"},  // no proxy
  };
  for (const auto& [pair, annonce, nomme] : cas) {
    Demander("/", std::string(kFirefox) + "\r\nX-Forwarded-For: " + annonce, *TIPAddress::TryParse(pair));
    EXPECT_THAT(Lire("Evenements"),
                EndsWith("\", \"" + std::string(nomme) +
                         " (#7)\", \"GET\", \"\\\\\", \"200\", \"\", \"\", \"\", \"\");</SCRIPT>\r\n"));
  }
}

TEST_F(JournauxDuSite, ALineIsShortWhateverWasAskedFor) {
  // A quote grows to five characters as &#34;, é takes two bytes and a is plain. Unshortened, the
  // quotes alone would make a line of about 10,000 characters.
  for (const char* motif : {"\"", "é", "a"}) {
    std::string chemin = "/";
    while (chemin.size() < 2000) chemin += motif;
    Demander(chemin);
  }
  std::istringstream page(Lire("Evenements"));
  for (std::string ligne; std::getline(page, ligne);) {
    if (!ligne.starts_with("<SCRIPT>AjouterEvenement")) continue;
    EXPECT_LT(ligne.size(), 400u);
    // The cut has to fall behind a whole reference or a whole letter; half of &#34; or one byte of
    // é before the dots would not match.
    EXPECT_THAT(ligne, testing::ContainsRegex("(;|a|é)\\.\\.\\.\", \"404\""));
  }
}

TEST_F(JournauxDuSite, TracesHoldWhatPassed) {
  const std::string octets =
      "POST /p?a=1 HTTP/1.1\r\nHost: h\r\n"
      "Content-Length: 3\r\n\r\n";
  TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), TIPAddress::Loopback(), 7);
  connexion.Corps = "h\xC3\xA9";
  TReponseHttp reponse(true);
  reponse.CorpsStream = std::make_shared<TContenuHttp>("réponse");
  const auto passer = [&] {
    site->Serveur.Journaux->SurEnteteRequete(connexion);
    site->Serveur.Journaux->SurDonneesRequete(connexion);
    site->Serveur.Journaux->SurReponse(connexion, reponse, "HTTP/1.1 200 OK\r\n\r\n");
  };
  // Passed once while the traces are off, and this round must leave nothing behind.
  passer();
  site->ListeJournaux.Activer("Traces", true);
  passer();
  const Octets traces = Lire("Traces");
  // Bytes outside ASCII are traced as dots: the é of the form has two bytes and gives "h..".
  EXPECT_THAT(traces, HasSubstr("(#7), " + std::string(49, '<') +
                                "\r\nPOST /p?a=1 HTTP/1.1\r\nHost: h\r\nContent-Length: 3\r\n\r\nh..\r\n"));
  EXPECT_THAT(traces, EndsWith("(#7), " + std::string(49, '>') + "\r\nHTTP/1.1 200 OK\r\n\r\n\r\nr.ponse\r\n"));
  // The request stands there once, from the second round.
  EXPECT_EQ(traces.find("POST"), traces.rfind("POST"));
}

TEST_F(JournauxDuSite, TracesHoldNoNewPassword) {
  const std::string octets = "POST /appelfonction HTTP/1.1\r\n\r\n";
  TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), TIPAddress::Loopback(), 7);
  // The parameter comes before the name of the function, so it cannot be held back by reading the
  // form from left to right and waiting for the name.
  connexion.Corps = "parametre=tgdtfv&nomdefonction=SaisieMotDePasse";
  site->ListeJournaux.Activer("Traces", true);
  site->Serveur.Journaux->SurDonneesRequete(connexion);
  EXPECT_THAT(Lire("Traces"), AllOf(HasSubstr("SaisieMotDePasse"), Not(HasSubstr("tgdtfv"))));
}

TEST_F(JournauxDuSite, TheSupportReadsThemOnlyWhileItIsAllowed) {
  const auto statut = [&](const char* adresse) {
    return Demander("/log.html", kFirefox, *TIPAddress::TryParse(adresse)).Statut;
  };
  site->Persistance.GetNodeRoot().append_child("ADRESSESASSISTANCE").text().set("10.0.0.1-10.0.0.9");
  for (const bool permis : {true, false}) {
    site->Parametres.Modifier([&](auto& p) { p.OptionAutoriserOrsolen = permis; });
    // Repeated in each round, after the option has changed, so that the running site takes it
    // over.
    site->AppliquerParametres();
    EXPECT_EQ(statut("10.0.0.5"), permis ? 200u : 403u);
    EXPECT_EQ(statut("10.0.0.10"), 403u);
    // The machine itself may read the logs whether the support is allowed or not.
    EXPECT_EQ(statut("127.0.0.1"), 200u);
  }
}

TEST_F(JournauxDuSite, AClearedDayIsNotKeptOpen) {
  Demander("/test.html");
  Lire("Evenements");
  std::this_thread::sleep_for(std::chrono::milliseconds(30));  // a file that has just changed is not kept anyway
  // The answer dies at the end of this statement. If the content is still alive on the next line,
  // the site itself is holding it.
  const std::weak_ptr<TContenuHttp> contenu = Demander("/log.html?n=Evenements&d=" + jour).CorpsStream;
  // Without this, the last check would also pass if nothing had ever been kept.
  ASSERT_FALSE(contenu.expired());
  Consulter("?n=Evenements&a=effacer&d=" + jour);
  EXPECT_TRUE(contenu.expired());
}

TEST_F(JournauxDuSite, TheViewerSwitchesShowsAndClears) {
  EXPECT_THAT(Consulter(""), AllOf(StartsWith("<B>Journaux disponibles : </B><BR>- <a href=/log.html?n=Evenements>"),
                                   HasSubstr("<a href=/log.html?n=Traces&a=activer>ici</a> pour l'activer.<BR>")));
  // The answer to the switch already shows the new state, with the link that turns it off again.
  EXPECT_THAT(Consulter("?n=Traces&a=activer"), HasSubstr("<a href=/log.html?n=Traces&a=desactiver>ici</a> pour le "));
  EXPECT_TRUE(site->ListeJournaux.GetJournal("Traces")->GetActif());

  // Has the earlier requests written, so that there is a file to show for today.
  Lire("Evenements");
  const TReponseHttp page = Demander("/log.html?n=Evenements&d=" + jour);
  ASSERT_TRUE(page.CorpsStream);
  EXPECT_EQ(page.TypeMime + page.Charset, "text/htmlUTF-8");
  EXPECT_THAT(page.CorpsStream->Brut().octets, HasSubstr("\\\\log.html"));

  const std::string lien = "<a href=/log.html?n=Evenements&d=" + jour + ">log du " + jour + "</a>";
  EXPECT_THAT(Consulter("?n=Evenements"), HasSubstr(lien));
  // This path would lead to the very same file, but it is not a day, so nothing is cleared and the
  // link remains.
  EXPECT_THAT(Consulter("?n=Evenements&a=effacer&d=../Evenements/" + jour), HasSubstr(lien));
  EXPECT_THAT(Consulter("?n=Evenements&a=effacer&d=" + jour), HasSubstr("Aucun fichier trouvé"));

  // An unknown log, a climb with an encoded backslash, a climb with slashes, and a proper day
  // without a file.
  const std::pair<const char*, Cardinal> refus[] = {
      {"?n=Inconnu", 404},
      {"?n=Evenements&d=..%5CTraces%5Cx", 404},
      {"?n=Evenements&d=../../../../CxServeurHttp", 404},
      {"?n=Evenements&d=2011-02-23", 404},
  };
  for (const auto& [arguments, statut] : refus)
    EXPECT_EQ(Demander("/log.html" + std::string(arguments)).Statut, statut);
  // curl may act on the logs, so this refusal is due to the unknown action and not to the sender.
  EXPECT_EQ(Demander("/log.html?n=Evenements&a=archiver", "curl/7.88").Statut, 406u);
  // The page is closed to other addresses, even for a mere look.
  EXPECT_EQ(Demander("/log.html", kFirefox, *TIPAddress::TryParse("10.0.0.1")).Statut, 403u);
}

// A link to them may stand anywhere; what acts is for their own pages, and for programs that are no browsers.
TEST_F(JournauxDuSite, NoPageOfAnotherSiteSwitchesOrClearsThem) {
  const std::string ici = "Host: edt.ecole.fr:8080\r\n", firefox = std::string(kFirefox) + "\r\n";
  // Each text begins with the name of the program and goes on with further header lines; the flag
  // says whether the switch must work.
  const std::pair<std::string, bool> cas[] = {
      {"curl/7.88", true},
      {firefox + ici + "Sec-Fetch-Site: same-origin", true},
      {firefox + ici + "Sec-Fetch-Site: none", false},       // also when another site has sent the browser on
      {firefox + ici + "Sec-Fetch-Site: same-site", false},  // another port of this machine
      {firefox + ici + "Sec-Fetch-Site: cross-site", false},
      {firefox + ici + "Referer: http://edt.ecole.fr:8080/log.html?n=Traces", true},
      {firefox + ici + "Referer: http://ailleurs.example/?http://edt.ecole.fr:8080/", false},
      {firefox + ici, false},
  };
  for (const auto& [entetes, agit] : cas) {
    // Switched off each time, or a case that worked would hide a failure in the next one.
    site->ListeJournaux.Activer("Traces", false);
    EXPECT_EQ(Demander("/log.html?n=Traces", entetes).Statut, 200u);
    EXPECT_EQ(Demander("/log.html?n=Traces&a=activer", entetes).Statut, agit ? 200u : 403u) << entetes;
    EXPECT_EQ(site->ListeJournaux.GetJournal("Traces")->GetActif(), agit) << entetes;
  }
}

}  // namespace
