/*
 * Builds small timetables, exports them as iCalendar text and reads that text back with libical.
 * The first fixture calls the exporter directly with a fixed clock; the second derives from it and
 * goes through the web request handler, where parameters choose resource, weeks and filter. Week 4
 * begins on Monday 26 September 2011, and a day starts at 08:00 in places of half an hour, from
 * which the expected dates and times follow.
 */
#include "publication/calendriers/export_ical.h"

#include <fmt/format.h>
#include <libical/ical.h>

#include "plateforme/fichiers/fichiers.h"
#include "publication/calendriers/fichier_calendrier.h"
#include "tests/application/dossier.h"
#include "tests/application/progression_notee.h"
#include "tests/publication/fuseau.h"
#include "tests/publication/navigateur.h"

namespace {

using enum TypeGenreRessource;
using enum TypeOptionFiltreCours;
using testing::HasSubstr;
using testing::Not;

// The values of one kind of line of all events, as libical reads them.
std::vector<std::string> valeurs(const std::string& calendrier, icalproperty_kind genre) {
  std::vector<std::string> valeurs;
  icalcomponent* lu = icalparser_parse_string(calendrier.c_str());
  EXPECT_NE(lu, nullptr);
  // Lines that libical could not parse show up here as errors, so each test that calls this
  // function also checks the syntax.
  EXPECT_EQ(icalcomponent_count_errors(lu), 0) << calendrier;
  for (icalcomponent* e = icalcomponent_get_first_component(lu, ICAL_VEVENT_COMPONENT); e;
       e = icalcomponent_get_next_component(lu, ICAL_VEVENT_COMPONENT)) {
    icalproperty* ligne = icalcomponent_get_first_property(e, genre);
    // An event without such a line adds an empty text, so positions in the result still match the
    // events. The text is copied here because libical owns the original.
    valeurs.emplace_back(ligne ? icalproperty_get_value_as_string(ligne) : "");
  }
  icalcomponent_free(lu);
  return valeurs;
}

struct ExportIcal : Navigateur {
  static constexpr TypeDomaine kSemaine4 = TypeDomaine::Intervalle(4, 4);

  ExportIcal() {
    base.ParametresTemps.Modifier([](auto& temps) { temps.JoursOuvres = {1, 2, 3, 4, 5}; });
    base.LibelleHeure.Initialiser();
    options.Domaine = kSemaine4;
    options.Rendu.FTD.Actif = true;
  }
  // Exports the grid of one subject and returns its text. The subject is a student's number when
  // EstEleve is set, otherwise a resource's number, and the filter has an effect only for
  // resources.
  std::string calendrier(Cardinal sujet, const TypeOptionsFiltreCours& filtre = {}) {
    // A fixed present keeps the exported text the same on every run, which the comparison with a
    // stored file needs.
    const TDateTime maintenant = EncoderDate({2011, 9, 21, 10, 15});
    const TypeRessourcesParGrille grilles =
        options.EstEleve ? RessourcesParGrilleDEleves(base, {sujet}, options.Domaine)
                         : RessourcesParGrilleDeRessources(base, {sujet}, filtre, Deploiement::SansEgard);
    return TExportIcalCX(base, options, maintenant).GenererFluxICAL(grilles).front().Texte;
  }
  // Replaces the label for the start or the end of one place; the exporter reads the hours of a
  // session from these labels.
  void libelle(TypePositionPlage position, Cardinal place, const std::string& heure) {
    base.LibelleHeure.Modifier([&](auto& libelles) { libelles.Heure(position, place).StrHeure = heure; });
  }

  FuseauDeParis fuseau;
  OptionsExportIcal options;
  // Members are initialised in the order of their declaration, so the class must stand before the
  // part that is made from it.
  Cardinal premiere = classe("Première A");
  Cardinal gr1 = partie(premiere, TD, "gr1", "Groupes");
  Cardinal martin = professeur("Martin");
  Cardinal b12 = salle("Salle B12");
  Cardinal maths = matiere("Maths");
};

TEST_F(ExportIcal, WritesTheCalendarThatPhonesRead) {
  base.Etablissement.FNumeroEtablissementPrincipal = base.Etablissement.CreerArticle({.Ident = 1, .Nom = "Lycée"});
  modifie(base.Ressource, gr1, [](auto& r) { r.Identifiant = "tdgr1"; });
  // Place 5 starts at 10:30, five half hours after 08:00. Number and identifier are set by hand
  // because the whole text is compared with a file.
  modifie(base.Cours, cours(maths, 5, {martin, gr1, b12}), [](auto& c) {
    c.Ident = 813;
    c.Duree = 3;
  });
  base.JourFerie.CreerArticle(
      {.Ident = 7, .DateDebut = EncoderDate({2011, 9, 28}), .DateFin = EncoderDate({2011, 10, 4})});

  options.NomFuseauHoraire = "Europe/Paris";
  const std::string texte = calendrier(gr1);
  // The path is relative, so the test has to run from the top folder of the sources.
  EXPECT_EQ(texte, LireFichier("tests/publication/icalendar/calendrier.ics"));
  EXPECT_THAT(valeurs(texte, ICAL_SUMMARY_PROPERTY), ElementsAre("Maths", "Vacances"));
  // The holiday is written as a date without an hour, unlike the course.
  EXPECT_THAT(valeurs(texte, ICAL_DTSTART_PROPERTY), ElementsAre("20110926T103000", "20110928"));
}

TEST_F(ExportIcal, ShowsEachSessionOnceAndOnlyThoseThatTakePlace) {
  options.Domaine = TypeDomaine::Intervalle(1, 2);
  // Names both the class and its part, yet it must appear once a week, not twice.
  cours(maths, 0, {premiere, gr1});
  // Runs in weeks 2 and 3, of which just week 2 lies in the exported range.
  cours(matiere("Latin"), 2, {gr1}, TypeDomaine::Intervalle(2, 3));
  // A course without a place in the grid has no hour and must not be exported.
  cours(maths, base.ParametresTemps->NONPLACE, {gr1});
  const Cardinal secrete = matiere("Surveillance");
  modifie(base.Matiere, secrete, [](auto& m) { m.EstPublie = false; });
  cours(secrete, 4, {gr1});

  // The second option adds courses that concern a part of the class. Without it Latin, given to
  // gr1 alone, disappears; without either, nothing is left.
  const TypeOptionsFiltreCours tout = {impAvecClassePourClasse, impAvecPartiePourClasse};
  EXPECT_THAT(valeurs(calendrier(premiere, tout), ICAL_SUMMARY_PROPERTY), ElementsAre("Maths", "Maths", "Latin"));
  EXPECT_THAT(valeurs(calendrier(premiere, {impAvecClassePourClasse}), ICAL_SUMMARY_PROPERTY),
              ElementsAre("Maths", "Maths"));
  EXPECT_THAT(valeurs(calendrier(premiere), ICAL_SUMMARY_PROPERTY), IsEmpty());
}

TEST_F(ExportIcal, TellsEachReaderWhatHeDoesNotKnow) {
  const Cardinal numero = cours(maths, 0, {martin, gr1, b12});
  // The second teacher comes in week 4, the middle one of the three exported weeks, so just the
  // second value below names him.
  assiste(professeur("Dupont"), numero, kSemaine4);  // that week only
  options.Domaine = TypeDomaine::Intervalle(3, 5);
  // Each reader is told about the others: the teacher sees the group, the room sees its teachers,
  // and the group finds them in the description.
  EXPECT_THAT(valeurs(calendrier(martin), ICAL_SUMMARY_PROPERTY), ElementsAre("gr1", "gr1", "gr1"));
  EXPECT_THAT(valeurs(calendrier(b12), ICAL_SUMMARY_PROPERTY),
              ElementsAre("Martin", "Dupont\\, Martin", "Martin"));  // libical escapes the comma
  EXPECT_THAT(valeurs(calendrier(gr1), ICAL_DESCRIPTION_PROPERTY)[1], HasSubstr("Enseignants : Dupont\\, Martin\\n"));
}

TEST_F(ExportIcal, TimesFollowFromTheLabelsOrTheGrid) {
  // Start and end labels, then the start hour followed by the full end. "M1" is no hour, so the
  // times come from the grid, 08:00 to 09:00. An end of 00h00 or 24h00 falls on the next day.
  struct Cas {
    const char *debut, *fin, *attendu;
  };
  for (const auto& [debut, fin, attendu] : std::initializer_list<Cas>{{"08h10", "09h05", "081000 20110926T090500"},
                                                                      {"8h", "9:05", "080000 20110926T090500"},
                                                                      {"0810", "0905", "081000 20110926T090500"},
                                                                      {"M1", "", "080000 20110926T090000"},
                                                                      {"22h00", "00h00", "220000 20110927T000000"},
                                                                      {"23h00", "24h00", "230000 20110927T000000"}}) {
    libelle(H_Debut, 0, debut);
    // The course fills places 0 and 1, so its end is the end label of place 1.
    libelle(H_Fin, 1, fin);
    // Created in the first turn only; later turns change the labels of the same course.
    if (base.Cours.NombreArticles() == 0) cours(maths, 0, {gr1});
    const std::string texte = calendrier(gr1);
    // Drops the nine characters "20110926T" of the start, so one text can hold the start hour and
    // the whole end.
    EXPECT_EQ(
        valeurs(texte, ICAL_DTSTART_PROPERTY).front().substr(9) + ' ' + valeurs(texte, ICAL_DTEND_PROPERTY).front(),
        attendu)
        << debut;
  }
}

TEST_F(ExportIcal, UtcTimesExistEvenWhenClocksChange) {
  options.GestionFuseauHoraire = true;
  // The clocks change on Sundays, so days 6 and 7 must be working days here.
  base.ParametresTemps.Modifier([](auto& temps) { temps.JoursOuvres = {1, 2, 3, 4, 5, 6, 7}; });
  // Sunday 30 October 2011: 02:30 comes twice. Sunday 25 March 2012: it never comes.
  libelle(H_Debut, 0, "02h30");
  libelle(H_Fin, 1, "03h30");
  // Six whole days after the first place of the week: the first place of Sunday.
  cours(maths, 6 * kParJour, {gr1}, TypeDomaine::Complet());
  options.Domaine = TypeDomaine::Intervalle(8, 9);
  // The doubled 02:30 is taken the first time, still in summer time: 02:30 - 2 h = 00:30 UTC. A
  // week later winter time gives 01:30 UTC.
  EXPECT_THAT(valeurs(calendrier(gr1), ICAL_DTSTART_PROPERTY), ElementsAre("20111030T003000Z", "20111106T013000Z"));
  options.Domaine = TypeDomaine::Intervalle(29, 30);
  // The missing 02:30 is counted with the winter offset: 02:30 - 1 h = 01:30 UTC, which clocks
  // show as 03:30. A week later summer time gives 00:30 UTC.
  EXPECT_THAT(valeurs(calendrier(gr1), ICAL_DTSTART_PROPERTY), ElementsAre("20120325T013000Z", "20120401T003000Z"));
}

TEST_F(ExportIcal, ControlCharactersOfMemosDoNoHarm) {
  options.Rendu.FMemo.Actif = true;
  // The bell inside the word and the DEL at the end must vanish. Line breaks must be escaped,
  // otherwise the second line of the memo would close the event early.
  const Cardinal memo = base.MemoCours.CreerArticle({.Ident = 1, .Texte = "Appor\x07ter\r\nEND:VEVENT\nla règle\x7F"});
  modifie(base.Cours, cours(maths, 0, {gr1}), [&](auto& c) { c.NumeroMemo = memo; });
  EXPECT_THAT(valeurs(calendrier(gr1), ICAL_DESCRIPTION_PROPERTY),
              ElementsAre(HasSubstr("Apporter\\nEND:VEVENT\\nla règle\\n")));
}

TEST_F(ExportIcal, StudentsSeeWhatTheyAttend) {
  const Cardinal eleve = base.Eleve.CreerArticle({.Ident = 300, .Identifiant = "jd", .Nom = "Durand", .Prenom = "Zoé"});
  for (const Cardinal ressource : {gr1, premiere, classe("Seconde")}) {
    base.RelationRessourceEleve.CreerArticle({.Ident = ++Ecole::ident,
                                              .GenreRessource = base.Ressource.Get(ressource).Genre,
                                              .NumeroRessource = ressource,
                                              .NumeroEleve = eleve});
  }
  cours(maths, 0, {premiere});
  cours(matiere("Latin"), 2, {gr1});
  // From here on the helper takes its number for a student's and gathers the courses of the groups
  // he belongs to.
  options.EstEleve = true;
  const std::string texte = calendrier(eleve);
  EXPECT_THAT(texte, HasSubstr(":CMX - Durand Zoé (Première A, <Première A> <Groupes> gr1) - du"));
  EXPECT_THAT(valeurs(texte, ICAL_SUMMARY_PROPERTY), ElementsAre("Maths", "Latin"));
}

TEST_F(ExportIcal, AFolderGetsAFileForEachResource) {
  cours(maths, 0, {martin, b12});
  const DossierDeTest dossier;
  const TExportIcalCX exportation(base, options, EncoderDate({2011, 9, 21}));
  ProgressionNotee progression;
  ASSERT_TRUE(exportation.GenererICALTableauRessource({martin, b12}, {}, dossier / "ical", {}, &progression));
  // The text ends with the number of files to write and one '+' for each file written.
  EXPECT_EQ(progression.Vu, "Export des emplois du temps des enseignants au format iCal en cours/2:++");
  for (const Cardinal sujet : {martin, b12}) {
    // The folder did not exist before, so the export has to create it. The same naming method
    // finds the file of each resource again.
    EXPECT_THAT(LireFichier(dossier / "ical" / exportation.NomFichierGenere(sujet, {})), HasSubstr("BEGIN:VEVENT"));
  }
  // No folder can be made below a device, not even by root, and the export answers false instead
  // of throwing.
  EXPECT_FALSE(exportation.GenererICALTableauRessource({martin}, {}, "/dev/null/ical", {}));
}

// --- By the web

struct FichierCalendrier : ExportIcal {
  // Lets every resource through, so no request in these tests is turned away by this check.
  static bool Toujours(const Publication&, const RessourceInternet&) { return true; }
  // Hands a request straight to the handler, without a network. The path stays the same for every
  // call, so what comes back depends on the parameters and the data.
  TReponseHttp demande(const std::string& parametres) {
    TQoConnexionHttp connexion({.Methode = "GET", .Chemin = "/Telechargements/ical/x.ics", .Parametres = parametres},
                               TIPAddress(), 1);
    TReponseHttp reponse(true);
    TTraitementRequeteFichierCalendrier(publication, Toujours).VerifierEtComposerReponse(connexion, reponse);
    return reponse;
  }
  std::string de(Cardinal ressource) { return "id=" + ident(base.Ressource, ressource); }
};

TEST_F(FichierCalendrier, IsServedUnderItsFolder) {
  // The folder must match in upper and lower case, while the extension may be written either way.
  const auto filtre = TTraitementRequeteFichierCalendrier::TFiltreRequeteFichierCalendrier;
  EXPECT_TRUE(filtre("/Telechargements/ical/Martin.ICS"));
  EXPECT_FALSE(filtre("/telechargements/ical/Martin.ics"));
  EXPECT_FALSE(filtre("/Telechargements/ical/Martin.txt"));
  EXPECT_FALSE(filtre("/"));
}

TEST_F(FichierCalendrier, ShowsTheWeeksAndResourcesThatWereAskedFor) {
  cours(maths, 0, {premiere});
  cours(matiere("Latin"), 2, {gr1});
  const auto resumes = [&](const std::string& parametres) {
    return valeurs(demande(parametres).Corps, ICAL_SUMMARY_PROPERTY);
  };
  // With f=000 the class gets its own course, once for each week of the range in d.
  EXPECT_THAT(resumes(de(premiere) + "&g=1&f=000&d=[3..4]"), ElementsAre("Maths", "Maths"));
  // The first digit set adds the courses of the parts of a class.
  EXPECT_THAT(resumes(de(premiere) + "&g=1&f=100&d=[4]"), ElementsAre("Maths", "Latin"));
  // The second digit set adds the course of the class to that of its part. Latin comes first
  // although it is later in the day, so the events are not sorted by hour.
  EXPECT_THAT(resumes(de(gr1) + "&g=4&f=010&d=[4]"), ElementsAre("Latin", "Maths"));
  // With one digit less, the course of the class is not added.
  EXPECT_THAT(resumes(de(gr1) + "&g=4&f=01&d=[4]"), ElementsAre("Latin"));
  EXPECT_EQ(resumes(de(gr1) + "&g=4").size(), 10u);

  std::string infos;
  // The parameters may also come as hexadecimal digits, two per character: "id=" becomes 69643D.
  for (const char c : de(gr1) + "&g=4&d=[2]") infos += fmt::format("{:02X}", c);
  EXPECT_THAT(resumes("info=" + infos), ElementsAre("Latin"));

  // One digit per week, 4 + 48 = 52 in all. Weeks 2 to 4 are open, so of the weeks 3 to 9 asked
  // for below, two remain.
  regle({{"PlanningGeneral", 0}}, "PeriodeConsultation", "0111" + std::string(48, '0'));
  EXPECT_EQ(resumes(de(gr1) + "&g=4&d=[3..9]").size(), 2u);
  EXPECT_EQ(demande(de(gr1) + "&g=4").TypeMime, "application/binary");
}

TEST_F(FichierCalendrier, NamesTheZoneOfItsHours) {
  cours(maths, 0, {gr1});
  const auto fuseau = [&](const char* tz, const std::string& parametres = "") {
    // Changes the zone of the whole process before the request, so the handler has to look it up
    // anew each time.
    setenv("TZ", tz, 1);
    const std::string calendrier = demande(de(gr1) + "&g=4" + parametres).Corps;
    const std::size_t ligne = calendrier.find("X-WR-TIMEZONE:");
    // Skips the 14 characters of the line's name and reads up to the line break. Without such a
    // line the result is empty, as for a zone that has no name to give.
    return ligne == std::string::npos ? "" : calendrier.substr(ligne + 14, calendrier.find("\r\n", ligne) - ligne - 14);
  };
  // Older or regional names become the one name expected in the calendar, and a leading colon is
  // dropped. A rule written out by hand, an unknown city, an empty value and the names of
  // universal time give no line.
  for (const auto& [tz, nom] :
       std::initializer_list<std::pair<const char*, const char*>>{{"Europe/Paris", "Europe/Paris"},
                                                                  {":Europe/Paris", "Europe/Paris"},
                                                                  {"Europe/Kyiv", "Europe/Kiev"},
                                                                  {"US/Eastern", "America/New_York"},
                                                                  {"CET-1CEST,M3.5.0,M10.5.0/3", ""},
                                                                  {"Nowhere/City", ""},
                                                                  {"", ""},
                                                                  {"UTC", ""},
                                                                  {"Zulu", ""},
                                                                  {"GMT", ""}}) {
    EXPECT_EQ(fuseau(tz), nom) << tz;
  }
  EXPECT_EQ(fuseau("Europe/Paris", "&fh=1"), "");  // its hours are told in UTC
}

}  // namespace
