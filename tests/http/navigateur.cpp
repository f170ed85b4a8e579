#include "http/navigateur.h"

#include <gtest/gtest.h>

namespace {

using enum TypeGenreNomNavigateur;
using enum TypeGenreNomSysteme;
using enum TypeGenreNiveauCompatibilite;

TEST(Navigateur, UserAgentsAndTheSpacesThatTheyMayEnter) {
  struct Cas {
    std::string_view agent, navigateur, systeme;
    TypeGenreNiveauCompatibilite ordinaire, mobile;
  };
  const Cas cas[] = {
      {"", "", "Inconnu ", Incompatible, Incompatible},
      {"Mozilla/4.0 (compatible; MSIE 8.0; Windows NT 5.1; Trident/4.0)", "Internet Explorer 8", "Windows XP",
       Compatible, Compatible},
      {"Mozilla/4.0 (compatible; MSIE 6.0; Windows NT 5.1)", "Internet Explorer 6", "Windows XP", Incompatible,
       Incompatible},
      {"Mozilla/5.0 (Windows; U; Windows NT 6.1; fr; rv:1.9.2.13) Gecko/20101203 Firefox/3.6.13", "Firefox 3,6",
       "Windows Seven", Compatible, Compatible},
      {"Mozilla/5.0 (X11; U; Linux i686; fr; rv:1.9.1.16) Gecko/20101130 Iceweasel/3.5.16", "Iceweasel 3,5", "Linux ",
       Compatible, Compatible},
      {"Mozilla/5.0 (Windows; U; Windows NT 6.1; en-US) AppleWebKit/534.16 (KHTML, like Gecko) Chrome/10.0.648.204 "
       "Safari/534.16",
       "Chrome 10", "Windows Seven", Compatible, Compatible},
      {"Mozilla/5.0 (Macintosh; U; Intel Mac OS X 10_6_6; fr-fr) AppleWebKit/533.19.4 (KHTML, like Gecko) "
       "Version/5.0.3 Safari/533.19.4",
       "Safari 5", "Macintosh ", Compatible, Compatible},
      {"Mozilla/5.0 (Linux; U; Android 2.2; fr-fr) AppleWebKit/533.1 (KHTML, like Gecko) Version/4.0 Mobile "
       "Safari/533.1",
       "Safari 4", "Android ", Incompatible, Compatible},
      {"Opera/9.80 (Windows NT 6.1; U; fr) Presto/2.7.62 Version/11.00", "Opera 9,8", "Windows Seven", Incompatible,
       Compatible},
      {"Mozilla/5.0 (Windows; U; Windows NT 5.1; fr; rv:1.7.12) Gecko/20050915", "Mozilla 1,7", "Windows XP",
       Incompatible, Incompatible},
      {"Mozilla/4.79 [fr] (Windows NT 5.01; U)", "Netscape", "Windows 2000 SP1", Incompatible, Incompatible},
      // Today's.
      {"Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0.0.0 Mobile "
       "Safari/537.36",
       "Chrome 126", "Android ", Compatible, Compatible},
      {"Mozilla/5.0 (Android 14; Mobile; rv:127.0) Gecko/127.0 Firefox/127.0", "Firefox 127", "Android ", Compatible,
       Compatible},
      {"Mozilla/5.0 (X11; CrOS x86_64 14541.0.0) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0.0.0 "
       "Safari/537.36",
       "Chrome 126", "Unix ", Compatible, Compatible},
      {"Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) "
       "CriOS/126.0.6478.54 Mobile/15E148 Safari/604.1",
       "Safari 17", "Macintosh ", Compatible, Compatible},
      {"Mozilla/5.0 (iPad; CPU OS 16_1 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148",
       "Safari 16", "Macintosh ", Compatible, Compatible},
  };
  for (const Cas& c : cas) {
    const TypeUserAgent agent = THttpNavigateur::GetUserAgent(c.agent);
    EXPECT_EQ(THttpNavigateur::GetNavigateur(agent), c.navigateur) << c.agent;
    EXPECT_EQ(THttpNavigateur::GetSysteme(agent), c.systeme) << c.agent;
    EXPECT_EQ(THttpNavigateur::GetNiveauCompatibilite(agent, 3), c.ordinaire) << c.agent;
    EXPECT_EQ(THttpNavigateur::GetNiveauCompatibilite(agent, 5), c.mobile) << c.agent;
  }
}

TEST(Navigateur, ListOfCompatibleBrowsers) {
  const std::string liste = THttpNavigateur::ComposeLigneNavigateurCompatible(3, Mac, Compatible, "Titre");
  EXPECT_TRUE(
      liste.starts_with("<TABLE width=\"100%\" border=\"0\" cellspacing=\"0\" cellpadding=\"0\">\r\n"
                        " <TR><TD class=\"Texte12 Gras\">Titre</TD></TR>\r\n <TR><TD class=\"Texte12\">\r\n"
                        "&nbsp;-&nbsp;<A HREF=\""))
      << liste;
  EXPECT_NE(liste.find(">Camino</A> version 1,5 et suivantes (à partir de Mac OS 10.2)\r\n<BR>\r\n"),
            std::string::npos);
  EXPECT_TRUE(liste.ends_with("<BR>\r\n </TD></TR>\r\n</TABLE>\r\n"));
  EXPECT_EQ(THttpNavigateur::ComposeLigneNavigateurCompatible(3, Android, Compatible, ""), "");
}

}  // namespace
