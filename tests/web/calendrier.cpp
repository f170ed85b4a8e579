#include "domaine/ressources/ressource.h"
#include "tests/web/site.h"

namespace {

TEST_F(SiteDeTest, CalendarsStandUnderTheirFolder) {
  TXiRessource& ressources = base.Xi.Ressource;
  TypeRessource martin;
  ressources.InitialiserRessource(martin, TypeGenreRessource::Professeur);
  martin.Ident = 4711;
  martin.Nom = "Martin";
  ressources.CreerArticle(martin);
  const TReponseHttp reponse = Demander("/Telechargements/ical/Martin.ics?id=4711&g=0");
  EXPECT_THAT(reponse.Corps, testing::StartsWith("BEGIN:VCALENDAR\r\n"));
  EXPECT_EQ(reponse.TypeMime, "application/binary");
  EXPECT_EQ(Demander("/Telechargements/ical/Martin.ics?id=4712&g=0").Statut, 404u);
}

}  // namespace
