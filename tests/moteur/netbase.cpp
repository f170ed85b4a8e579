#include <gmock/gmock.h>

#include "base.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

TEST(NetBase, IsReadAsItWasWritten) {
  BaseEssai base, copie;
  base.Remplir();
  const Octets image = base.Image();
  const IResultat erreurs = copie.LireImage(image);
  ASSERT_TRUE(erreurs);  // the local course
  EXPECT_TRUE(copie.net.EstChargee());
  EXPECT_EQ(copie.xi.Grille->Nom, "Lycée");
  EXPECT_EQ(copie.xi.Cours.NombreArticles(), 1u);
  EXPECT_EQ(copie.xi.Sites.Get(copie.xi.Cours.Get(1).NumeroSite).Nom, "Été");
  EXPECT_EQ(copie.xi.Relations.Get(1).Genre, TypeGenreRessource::Salle);
  copie.xi.Cours.SetCompteurIdent(base.xi.Cours.GetCompteurIdent());
}

}  // namespace
