/*
 * Asks the test site for iCal downloads and checks what comes back. The tests put teachers, rooms,
 * pupils or classes into the base, send a GET through Demander with a number id and a kind g, and
 * read status, type or body. Two of them change records or settings between requests, so the same
 * address has to be answered from the base as it stands at that moment.
 */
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
  Ressource(Professeur, 4711, "Martin");
  Cacher(base.Xi.Ressource, Ressource(Salle, 31, "B12"));
  Cacher(base.Xi.Eleve, Eleve(51, "Aubin", "Zoé"));
  // The good address comes first, so that the refusals below cannot stem from a broken request.
  EXPECT_EQ(statut("id=4711&g=0"), 200u);
  // In turn: a teacher asked for as another kind, an unknown number, no arguments, a hidden room
  // and a hidden pupil.
  for (const char* qui : {"id=4711&g=3", "id=4712&g=0", "", "id=31&g=3", "id=51&g=2"})
    EXPECT_EQ(statut(qui), 404u) << qui;
  Regler("Ressource", "AvecExportICAL", "false");
  EXPECT_EQ(statut("id=4711&g=0"), 404u);
}

TEST_F(SessionsDuSite, ACalendarLeavesOutWhatThePagesDo) {
  const Cardinal eleve = Eleve(51, "Aubin", "Zoé"), classe = Ressource(Classe, 12, "Première A");
  base.Xi.RelationRessourceEleve.CreerArticle({.Ident = 1, .NumeroRessource = classe, .NumeroEleve = eleve});
  Cours(61, {classe});
  const auto calendrier = [&] { return Demander("/Telechargements/ical/x.ics?id=51&g=2").Corps; };
  EXPECT_THAT(calendrier(), testing::HasSubstr("BEGIN:VEVENT"));
  // The course reaches the pupil only through this class, so hiding the class must take away both
  // the event and the name.
  Cacher(base.Xi.Ressource, classe);
  EXPECT_THAT(calendrier(), testing::Not(testing::ContainsRegex("BEGIN:VEVENT|Première A")));
}

}  // namespace
