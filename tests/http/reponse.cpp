#include "http/reponse.h"

#include <gtest/gtest.h>

#include "types/temps/dates.h"

namespace {

TEST(Reponse, HeaderLinesKeepTheirOrder) {
  TReponseHttp reponse(true);
  reponse.Corps = "abc";
  EXPECT_EQ(ComposerEntete("HTTP/1.1", reponse, 3),
            "HTTP/1.1 200 OK\r\nContent-Type: text/html; charset=UTF-8\r\nContent-Length: 3\r\nPragma: no-cache\r\n"
            "Cache-Control: no-cache\r\nConnection: Keep-Alive\r\n\r\n");

  const TDateTime date = EncoderDate({2001, 1, 1, 11, 11, 11, 11});
  reponse.Unauthorized("Basic");
  reponse.Boundary = "b";
  reponse.Cadres = "DENY";
  reponse.Ouvreurs = "same-origin";
  reponse.ConnexionProxy = "p";
  reponse.FormatCompression = "deflate";
  reponse.LastModified = reponse.Date = date;
  reponse.Cachable(date + 31);
  EXPECT_EQ(ComposerEntete("HTTP/1.0", reponse, 9),
            "HTTP/1.0 401 Unauthorized\r\nContent-Type: text/html; boundary=b\r\nContent-Length: 9\r\n"
            "Connection: Keep-Alive\r\nProxy-Connection: p\r\nContent-Encoding: deflate\r\n"
            "Last-Modified: Mon, 01 Jan 2001 11:11:11\r\nDate: Mon, 01 Jan 2001 11:11:11\r\n"
            "Expires: Thu, 01 Feb 2001 11:11:11\r\nWWW-Authenticate: Basic\r\n"
            "X-Frame-Options: DENY\r\nCross-Origin-Opener-Policy: same-origin\r\n\r\n");
}

TEST(Reponse, AnAnswerWithoutBodyHasNoType) {
  TReponseHttp reponse(false);
  reponse.Corps = "page";
  reponse.CorpsStream = std::make_shared<TContenuHttp>("fichier");
  reponse.NotModified();
  EXPECT_FALSE(reponse.CorpsStream);
  EXPECT_EQ(ComposerEntete("HTTP/1.1", reponse.Cachable(), 0),
            "HTTP/1.1 304 Not Modified\r\nContent-Length: 0\r\nConnection: Close\r\n\r\n");
}

TEST(Reponse, StatusPages) {
  TReponseHttp reponse(true);
  reponse.CorpsStream = std::make_shared<TContenuHttp>("fichier");
  EXPECT_EQ(reponse.NotFound().Corps,
            "<HTML><HEAD><TITLE>Not Found</TITLE></HEAD><BODY><H1>Not Found</H1>The server has not found anything "
            "matching the requested address (URI) ( not found ).<P></BODY></HTML>");
  EXPECT_EQ(reponse.Statut, 404u);
  EXPECT_FALSE(reponse.CorpsStream);
  const std::string page = reponse.InternalServerError("Division par zéro <script>").Corps;
  EXPECT_NE(page.find("request.<BR>Division par zéro &#60;script&#62;<P>"), std::string::npos) << page;
}

TEST(Reponse, DatesAreReadAsTheyAreWritten) {
  const std::pair<std::string_view, bool> cas[] = {
      {"Sat, 29 Feb 2020 23:59:59", true},  {"Sat, 29 Feb 2020 23:59:59 GMT", true}, {"Sat, 29 Feb 2020 23:5", false},
      {"Sun, 29 Feb 2021 23:59:59", false}, {"Sat, 29 Abc 2020 23:59:59", false},    {"", false}};
  for (const auto& [texte, lisible] : cas) {
    const auto date = LireDateHttp(texte);
    EXPECT_EQ(date.has_value(), lisible) << texte;
    if (date) EXPECT_EQ(DateHttp(*date), texte.substr(0, 25));
  }
}

}  // namespace
