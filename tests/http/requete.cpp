#include "http/requete.h"

#include <gtest/gtest.h>

#include <string>

namespace {

TRequeteHttp Lire(std::string_view octets) {
  const TLectureRequete lecture = LireRequete(octets);
  EXPECT_TRUE(std::holds_alternative<TRequeteHttp>(lecture)) << octets;
  return std::get<TRequeteHttp>(lecture);
}

TEST(Requete, LinesThatOldClientsSend) {
  struct Cas {
    std::string ligne;
    std::string_view chemin, parametres, version;
    bool keepAlive;
  };
  const Cas cas[] = {
      {"GET /a/b?c=1&d HTTP/1.1", "/a/b", "c=1&d", "HTTP/1.1", true},
      {"GET /ical/x#.ics?id=1 HTTP/1.1", "/ical/x", "", "HTTP/1.1", true},
      {"GET \\log.html HTTP/1.0", "\\log.html", "", "HTTP/1.0", false},
      {"GET  /deux  HTTP/1.1", "/deux", "", "HTTP/1.1", true},
      {"GET /sans", "/sans", "", "HTTP/1.0", false},
      {"GET / HTTP/1.1x", "/", "", "HTTP/1.0", false},
      {"GET / HTTP/2.0", "/", "", "HTTP/2.0", false},
      {"GET / HTTP/1.1\r\nconnection: Close", "/", "", "HTTP/1.1", false},
      {"GET / HTTP/1.0\r\nConnection:keep-alive", "/", "", "HTTP/1.0", true},
      {"GET / HTTP/1.1\r\nConnection: upgrade", "/", "", "HTTP/1.1", true},
  };
  for (const Cas& c : cas) {
    for (const std::string fin : {"\r\n\r\n", "\n\n"}) {
      const std::string octets = c.ligne + fin;
      const TRequeteHttp requete = Lire(octets);
      EXPECT_EQ(requete.Methode, "GET");
      EXPECT_EQ(requete.Chemin, c.chemin) << c.ligne;
      EXPECT_EQ(requete.Parametres, c.parametres) << c.ligne;
      EXPECT_EQ(requete.Version, c.version) << c.ligne;
      EXPECT_EQ(requete.KeepAlive, c.keepAlive) << c.ligne;
      EXPECT_EQ(requete.Taille, octets.size()) << c.ligne;
    }
  }
}

TEST(Requete, HeadersAreFoundInAnyLetterCase) {
  const TRequeteHttp requete =
      Lire("\r\nPOST / HTTP/1.1\r\nHost: srv:8080\r\nsans valeur\r\nhost: b\r\nX-Vide:\r\n\r\ncorps");
  EXPECT_EQ(requete.Entete("HOST"), "srv:8080");
  EXPECT_EQ(requete.Entete("X-Vide"), "");
  EXPECT_EQ(requete.Entete("Hos"), "");
  EXPECT_EQ(requete.Entetes, (std::vector<std::string_view>{"Host: srv:8080", "sans valeur", "host: b", "X-Vide:"}));
}

TEST(Requete, LengthsAndWhatHidesASecondRequest) {
  using enum TypeRefusRequete;
  const std::pair<std::string, std::variant<std::size_t, TypeRefusRequete>> cas[] = {
      {"Content-Length: 12", 12u},
      {"Content-Length: abc", 0u},
      {"Content-Length: 5\r\nContent-Length: 5", 5u},
      {"Content-Length: 5\r\nContent-Length: 6", BadRequest},
      {"Content-Length: -5", BadRequest},
      {"Content-Length: 99999999999999999999999", RequestEntityTooLarge},
      {"Content-Length : 5", BadRequest},
      {"X: 1\r\n Content-Length: 5", BadRequest},
      {"Transfer-Encoding: chunked\r\nContent-Length: 5", LengthRequired},
      {"X: " + std::string(8200, 'x'), RequestEntityTooLarge},
  };
  for (const auto& [entetes, attendu] : cas) {
    const std::string octets = "POST / HTTP/1.1\r\n" + entetes + "\r\n\r\n";
    const TLectureRequete lecture = LireRequete(octets);
    if (const auto* refus = std::get_if<TypeRefusRequete>(&attendu)) {
      ASSERT_TRUE(std::holds_alternative<TypeRefusRequete>(lecture)) << entetes;
      EXPECT_EQ(std::get<TypeRefusRequete>(lecture), *refus) << entetes;
    } else {
      EXPECT_EQ(Lire(octets).LongueurCorps, std::get<std::size_t>(attendu)) << entetes;
    }
  }
}

TEST(Requete, ReadingGoesOnWhereItStopped) {
  const std::string octets = "\r\nGET / HTTP/1.1\r\nA: 1\r\nB: 2\r\n\r\nGET";
  std::size_t reprise = 0;
  for (std::size_t taille = 0; taille < octets.size() - 3; ++taille) {
    const TLectureRequete lecture = LireRequete(std::string_view(octets).substr(0, taille), reprise);
    ASSERT_TRUE(std::holds_alternative<TEnteteIncomplet>(lecture)) << taille;
    reprise = std::get<TEnteteIncomplet>(lecture).reprise;
  }
  EXPECT_EQ(std::get<TRequeteHttp>(LireRequete(octets, reprise)).Taille, octets.size() - 3);
}

TEST(Requete, EndlessHeadersAreRefusedBeforeTheyEnd) {
  const auto refus = [](const std::string& octets) { return std::get<TypeRefusRequete>(LireRequete(octets)); };
  EXPECT_EQ(refus("GET /" + std::string(9000, 'a')), TypeRefusRequete::RequestUriTooLong);
  EXPECT_EQ(refus("GET / HTTP/1.1\r\nX: " + std::string(9000, 'a')), TypeRefusRequete::RequestEntityTooLarge);
  EXPECT_EQ(refus(std::string(9000, '\n')), TypeRefusRequete::BadRequest);
  std::string lignes = "GET / HTTP/1.1\r\n";
  while (lignes.size() < 70000) lignes += "X: 1\r\n";
  EXPECT_EQ(refus(lignes), TypeRefusRequete::RequestEntityTooLarge);
}

}  // namespace
