/*
 * Checks the decoding of what a browser sends: paths, query strings, and forms in both encodings.
 * Paths are brought to one form so that different spellings meet the same handler, while values
 * keep their case. Each function is called directly on text, and most cases are about malformed,
 * doubled or incomplete input.
 */
#include "http/arguments.h"

#include <gtest/gtest.h>

namespace {

TEST(Arguments, PathsHaveOneForm) {
  // Letters become small, but the Kelvin sign U+212A stays and doesn't turn into "k". A "%"
  // without hexadecimal digits is kept, while a single digit at the end counts: "%4" gives \x04.
  const std::pair<std::string_view, std::string_view> cas[] = {
      {"", "/"},
      {"\\Log.HTML", "/log.html"},
      {"/mobile%2Eenseignant", "/mobile.enseignant"},
      {"/a%2Fb%5Cc+d", "/a/b/c d"},
      {"/%C3%89t%C3%A9", "/été"},
      {"/%C9t%E9", "/été"},  // code page 1252
      {"/%E2%84%AArt", "/\u212Art"},
      {"/100%", "/100%"},
      {"/%zz%4", "/%zz\x04"},
  };
  for (const auto& [chemin, forme] : cas) EXPECT_EQ(NormaliserChemin(chemin), forme) << chemin;
}

TEST(Arguments, ValuesOfTheQueryStringAndOfForms) {
  // Names are compared without regard to case and the first match wins, so "nom=2" isn't reached.
  EXPECT_EQ(ExtraireParametre("a=1&Nom=%C3%A9+b&nom=2", "nom"), "é b");
  EXPECT_EQ(ExtraireParametre("a&b", "a"), "");
  EXPECT_EQ(ExtraireParametre("ab=1", "a"), std::nullopt);

  EXPECT_EQ(Formulaire("utilisateur=a%41+b").ExtraireArgumentUrlEncode("UTILISATEUR"), "aA b");
  EXPECT_EQ(Formulaire("x=é%E9%C3%A9").ExtraireArgumentUrlEncode("x"), "ééÃ©");  // escapes are characters, not bytes
  EXPECT_EQ(Formulaire("x=1").ExtraireArgumentUrlEncode("y"), std::nullopt);
  // Two characters are taken at a time: c3, A9, then "-1", which gives 1, then 41. The last 4 has
  // no partner and is dropped.
  EXPECT_EQ(DecoderHexa("c3A9-1414"), "é\x01\x41");
}

TEST(Arguments, PartsOfAMultipartForm) {
  const std::string corps =
      "--F\r\nContent-Disposition: form-data; name=\"a\"\r\n\r\nun\r\n"
      "--F\r\ncontent-disposition: form-data; name=\"fichierX\"; filename=\"é.txt\"\r\nContent-Type: text/plain\r\n\r\n"
      "l1\r\n--G\r\nl2\r\n--F--\r\n";
  EXPECT_EQ(Formulaire(corps, "F").ExtraireArgumentMultipart("a").Contenu, "un");
  // The beginning of the name is enough: "fichier" finds "fichierX".
  const TArgumentMultipart fichier = Formulaire(corps, "F").ExtraireArgumentMultipart("fichier");
  EXPECT_EQ(fichier.NomFichier, "é.txt");
  EXPECT_EQ(fichier.Contenu, "l1\r\n--G\r\nl2");
  EXPECT_EQ(Formulaire(corps, "F").ExtraireArgumentMultipart("b").Contenu, "");
  EXPECT_EQ(Formulaire(corps.substr(0, corps.find("un") + 2), "F").ExtraireArgumentMultipart("a").Contenu,
            "");  // cut short

  const auto lire = [](const std::string& frontiere) {
    const std::string partie =
        "--" + frontiere + "\r\nContent-Disposition: form-data; name=\"a\"\r\n\r\nun\r\n--" + frontiere;
    return std::string(Formulaire(partie, frontiere).ExtraireArgumentMultipart("a").Contenu);
  };
  // A boundary of 70 characters is accepted and one of 71 finds nothing.
  EXPECT_EQ(lire(std::string(70, '-')), "un");
  EXPECT_EQ(lire(std::string(71, '-')), "");
}

}  // namespace
