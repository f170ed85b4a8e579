#include "tests/web/client.h"

namespace {

using enum TypeGenreRessource;

TEST_F(SessionsDuSite, CalendarsStandUnderTheirFolder) {
  Ressource(Professeur, 4711, "Martin");
  const TReponseHttp reponse = Demander("/Telechargements/ical/Martin.ics?id=4711&g=0");
  EXPECT_THAT(reponse.Corps, testing::StartsWith("BEGIN:VCALENDAR\r\n"));
  EXPECT_EQ(reponse.TypeMime, "application/binary");
}

TEST_F(SessionsDuSite, NobodyWhoIsNotPublishedHasACalendar) {
  const auto statut = [&](const std::string& qui) { return Demander("/Telechargements/ical/x.ics?" + qui).Statut; };
  const auto cacher = [](auto& table, Cardinal numero) {
    auto article = table.Get(numero);
    article.EstPublie = false;
    table.ModifierCS(numero, article);
  };
  Ressource(Professeur, 4711, "Martin");
  cacher(base.Xi.Ressource, Ressource(Salle, 31, "B12"));
  cacher(base.Xi.Eleve, Eleve(51, "Aubin", "Zoé"));
  EXPECT_EQ(statut("id=4711&g=0"), 200u);
  for (const char* qui : {"id=4711&g=3", "id=4712&g=0", "", "id=31&g=3", "id=51&g=2"})
    EXPECT_EQ(statut(qui), 404u) << qui;
  Regler("Ressource", "AvecExportICAL", "false");
  EXPECT_EQ(statut("id=4711&g=0"), 404u);
}

}  // namespace
