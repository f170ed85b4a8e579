#include <gmock/gmock.h>

#include "moteur/netbase/exceptions_net.h"
#include "tests/application/dossier.h"
#include "tests/moteur/base.h"

namespace {

struct TypeAncienneNote {
  Cardinal Ident = 0;
  std::string Texte;
};

TEST(FormatsAnciens, AHeaderTakesThePlaceOfTheFirstRecord) {
  using R = TypeAncienneNote;
  TBaseXiEssai xi;
  auto& notes = xi.AjouterTable<TXiClientServeur<R>>(Declare<R>("TXiNote", "NOTE")
                                                         .champ("Ident", &R::Ident)
                                                         .champ("Texte", &R::Texte, TexteCourt(197))
                                                         .fichier(".NOT"));
  TNetBaseEssai net(xi);
  const DossierDeTest dossier;
  RemplacerFichier(dossier / "Vieille.cmx", "\5" + Octets(23, '\0'));
  const auto lire = [&](const char* fichier, const Octets& contenu) {
    RemplacerFichier(dossier / fichier, contenu);
    return net.LireBaseDepuisFichiers(dossier / "Vieille.cmx");
  };
  const auto completer = [](Octets debut, std::size_t taille) { return debut.append(taille - debut.size(), '\0'); };
  Octets table = completer("\xBD\xAB\2", 400) + completer(Octets("\7\0\0\0\1\0A", 7), 400);

  EXPECT_FALSE(lire("Vieille.NOT", table));
  ASSERT_EQ(notes.NombreArticles(), 1u);
  EXPECT_EQ(notes.Get(notes.IdentEnNumero(7)).Texte, "A");
  EXPECT_THAT(TexteComplet(lire("Vieille.NOT", table.replace(276, 2, "\1x"))),
              testing::HasSubstr("IdentifiantBase différent"));
  EXPECT_EQ(notes.NombreArticles(), 1u);
  EXPECT_THROW(lire("Vieille.SIT", table), EExceptionLectureStream);  // a site is shorter than the header
  std::filesystem::remove(dossier / "Vieille.SIT");
  EXPECT_THROW(lire("Vieille.NOT", table.substr(0, 315)), EExceptionLectureStream);
}

}  // namespace
