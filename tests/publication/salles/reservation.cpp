/*
 * Sends XML requests to the room booking pages and compares the XML they answer. The fixture fills
 * a base with one subject, a teacher, a class and three rooms, and its helpers build request
 * elements from them. Each test adds what it needs, such as courses, availabilities or booking
 * requests, then calls a page through appelle and checks its counts, diagnostics, order or
 * emptiness. Records have to be stored before the call that should see them. Two tests also
 * compare the summed revisions around their calls, to show that asking for a page writes nothing.
 */
#include "publication/salles/reservation.h"

#include <fmt/format.h>

#include <ctime>

#include "tests/publication/navigateur.h"

using testing::HasSubstr;
using testing::StartsWith;

namespace {

// Works in the teachers' space with Bureau closed to reservations, which leaves Amphi and Labo as
// the two rooms behind a count such as 0|2.
struct Reservation : Navigateur {
  Reservation() {
    session.Espace = HttpEspace_Enseignants;
    // bureau already exists here, because member initializers run before the constructor body.
    modifie(base.Ressource, bureau, [](auto& r) { r.AccessibleALaReservation = false; });
  }
  // Runs after the test body, so anything left in the journal fails the test that caused it.
  ~Reservation() override { EXPECT_EQ(journal, ""); }

  std::string N(Cardinal ressource) { return "N=\"" + ident(base.Ressource, ressource) + '"'; }
  std::string nomme(const std::string& role, Cardinal ressource) { return '<' + role + ' ' + N(ressource) + "/>"; }
  static std::string nombre(const std::string& nom, Cardinal valeur) {
    return fmt::format("<{0} T=\"1\">{1}</{0}>", nom, valeur);
  }
  // Folds the tables and the parameter sets into one number, so taking it before and after a call
  // is enough to notice a write that raises a revision.
  std::uint64_t revisions() const {
    std::uint64_t somme = 0;
    for (const auto& table : base.Tables()) somme += table->Revision();
    for (const auto& ensemble : base.EnsemblesDeParametres()) somme += ensemble->Revision();
    return somme;
  }
  // Always asks for weeks 2 and 3 on behalf of prof; autres is appended unchanged and can add
  // participants, rooms or filters.
  std::string diagnostics(Cardinal duree, const std::string& autres = "") {
    return appelle(CreerPageReservationDeSalle,
                   "<AvecDiagnostic T=\"2\">true</AvecDiagnostic><Domaine T=\"8\">[2..3]</Domaine>" +
                       nomme("Professeur", prof) + nombre("Duree", duree) + autres);
  }

  const Cardinal maths = matiere("Maths"), prof = professeur("Dupont"), classeA = classe("A");
  const Cardinal amphi = salle("Amphi"), labo = salle("Labo"), bureau = salle("Bureau");
};

TEST_F(Reservation, EachPlaceTellsWhoIsHinderedAndHowManyRoomsAreFree) {
  // Week 3 is inside the requested domain, so this course blocks prof and Amphi. The next one, in
  // week 4, is outside it and must not put class A under diagnostic 1.
  cours(maths, 2, {prof, amphi}, TypeDomaine::Semaine(3));
  cours(maths, 2, {classeA}, TypeDomaine::Semaine(4));
  base.DisponibiliteRessource.CreerArticle({++Ecole::ident, classeA, GRDisponibilite, 3, 3, TypeDomaine::Semaine(2)});
  // A GRVoeu entry is no hindrance: place 0 is expected without a diagnostic although prof has one
  // there in week 2.
  base.DisponibiliteRessource.CreerArticle({++Ecole::ident, prof, GRVoeu, 0, 0, TypeDomaine::Semaine(2)});
  // One week and one day after the first date is the second day of week 2, which begins at place
  // 20 because a day has 20 places.
  const TDateTime mardi = base.ParametresTemps->PremiereDate + 8;
  base.JourFerie.CreerArticle({++Ecole::ident, mardi, mardi});
  const auto avant = revisions();

  const std::string page = diagnostics(2, nomme("Promotion", classeA) + nomme("Salle", amphi) + nomme("Salle", labo));
  EXPECT_THAT(page, StartsWith("<ListePlaces><Place L=\"0|2\"/>"));
  // Amphi is free in week 2 but taken in week 3, so it is not counted and Labo alone gives 3|1: a
  // room must be free in both weeks. The class is reported apart, under 8, for its unavailability
  // in week 2.
  EXPECT_THAT(page,
              HasSubstr(fmt::format(
                  R"(<Place L="3|1"><Diagnostic G="1"><Ressource G="0" {} L="Dupont"/><Ressource G="5" {} L="Amphi"/>)"
                  R"(</Diagnostic><Diagnostic G="8"><Ressource G="2" {} L="A"/></Diagnostic></Place>)",
                  N(prof), N(amphi), N(classeA))));
  // Two places from 19 would end at 21, past the 20 of a day, hence diagnostic 18; place 20 falls
  // on the holiday, hence 15. The free rooms are still counted.
  EXPECT_THAT(page,
              HasSubstr(R"(<Place L="19|2"><Diagnostic G="18"/></Place><Place L="20|2"><Diagnostic G="15"/></Place>)"));
  EXPECT_EQ(revisions(), avant);

  regle({{"Espace", 0}, {"ReservationDeSalle", 0}}, "AutoriserJourFerieInvalide", "false");
  // The expected count is 1: Bureau counts once though it is named twice and closed to
  // reservations, while the class and the unknown number are ignored.
  const std::string filtre = "<AvecFiltreSalle T=\"2\">true</AvecFiltreSalle>" + nomme("SalleFiltree", bureau) +
                             nomme("SalleFiltree", bureau) + nomme("SalleFiltree", classeA) +
                             "<SalleFiltree N=\"9999\"/>";
  EXPECT_THAT(diagnostics(2, filtre), HasSubstr("<Place L=\"20|1\"/>"));
  // Zero, one more than the 20 places of a day, and a huge value are each refused from place 0 on,
  // with no room count after the bar.
  for (const Cardinal duree : {0u, 21u, 2000000000u}) {
    EXPECT_THAT(diagnostics(duree), StartsWith("<ListePlaces><Place L=\"0|\"><Diagnostic G=\"18\"/></Place>")) << duree;
  }
  EXPECT_EQ(appelle(CreerPageReservationDeSalle, "<AvecDiagnostic T=\"2\">true</AvecDiagnostic>"), "");
}

TEST_F(Reservation, ASlotListsItsFreeRoomsByName) {
  cours(maths, 2, {prof, amphi}, TypeDomaine::Semaine(3));
  const std::string creneau = nombre("Place", 3) + nombre("Duree", 2) + nombre("NumeroSemaine", 3);
  // The pattern must match the whole answer, so Bureau has to open it, ahead of Labo, which was
  // created earlier. Unlike the counts of the diagnostics, this list includes Bureau.
  EXPECT_THAT(appelle(CreerSallesDeDemande, creneau + nomme("Professeur", prof)),
              testing::MatchesRegex("<Salle " + N(bureau) + ".*</Salle><Salle " + N(labo) + ".*</Salle>"));
  EXPECT_EQ(appelle(CreerSallesDeDemande, creneau), "");
}

TEST_F(Reservation, AColleagueCannotBeNamedAsAClassOrARoom) {
  const Cardinal collegue = professeur("Durand");
  // Keeps Durand busy, so that accepting him as a class or a room would add diagnostics to the
  // first page and make the two differ.
  cours(maths, 2, {collegue});
  EXPECT_EQ(diagnostics(2, nomme("Promotion", collegue) + nomme("Salle", collegue)), diagnostics(2));
}

TEST_F(Reservation, ACourseHasAHundredParticipantsAtTheMost) {
  std::string salles;
  // With the teacher these 99 rooms make exactly 100 participants. The class added further down is
  // the 101st and replaces the whole answer by an error.
  for (int i = 1; i < 100; ++i) salles += nomme("Salle", salle("S"));
  EXPECT_THAT(diagnostics(2, salles), testing::EndsWith("</ListePlaces>"));
  EXPECT_EQ(diagnostics(2, salles + nomme("Promotion", classeA)), R"(<Erreur T="1">0</Erreur>)");
}

TEST_F(Reservation, ImpossibleSlotsHaveNoRoomAndChangeNothing) {
  cours(maths, 2, {prof, amphi}, TypeDomaine::Complet());
  const auto avant = revisions();
  const auto salles = [&](Cardinal place, Cardinal duree, Cardinal semaine) {
    return appelle(CreerSallesDeDemande, nomme("Professeur", prof) + nombre("Place", place) + nombre("Duree", duree) +
                                             nombre("NumeroSemaine", semaine));
  };
  // The last slot that still fits: place 100 plus 20 ends exactly at 120, the end of the grid, in
  // the last week accepted.
  EXPECT_NE(salles(100, 20, 52), "");
  // The joined answers equal an empty string only if each one is empty.
  EXPECT_EQ(salles(119, 2, 1) + salles(0, 0, 1) + salles(0, 2, 0) + salles(0, 2, 53) + salles(0, 2, 65), "");
  // 120 is the first place after the grid. The largest values lie at the limits of signed and
  // unsigned 32-bit numbers, where 0xFFFFFFFF + 2 would wrap to 1 and look like an early end.
  for (const Cardinal trop : {120u, 145u, 0x7FFFFFFFu, 0x80000000u, 0xFFFFFFFFu}) {
    EXPECT_EQ(salles(trop, 2, 1) + salles(2, trop, 1) + salles(0, 2, trop), "") << trop;
    EXPECT_THAT(diagnostics(trop), testing::EndsWith(R"(<Place L="119|"><Diagnostic G="18"/></Place></ListePlaces>)"));
  }
  // None of these leaves a week to examine, so place 119 shows neither a count nor a diagnostic,
  // although two places from there would otherwise overrun the day.
  for (const std::string semaines : {"[]", "[0]", "[53..4294967295]", "[9..2]", "[-1]", "x"}) {
    EXPECT_THAT(appelle(CreerPageReservationDeSalle,
                        R"(<AvecDemande T="2">true</AvecDemande><AvecDiagnostic T="2">true</AvecDiagnostic>)"
                        R"(<Matiere N="4294967295"/><Salle N="-1"/><Promotion N="0"/><Domaine T="8">)" +
                            semaines + "</Domaine>" + nomme("Professeur", prof) + nombre("Duree", 2)),
                testing::EndsWith(R"(<Place L="119|"/></ListePlaces>)"))
        << semaines;
  }
  EXPECT_EQ(revisions(), avant);
}

TEST_F(Reservation, TheFormOffersHisPublicsAndSubjects) {
  const Cardinal td = partie(classeA, TypeGenreRessource::TD, "gr1", "Groupes");
  const Cardinal latin = partie(classeA, TypeGenreRessource::Option, "Latin", "Options"), sport = matiere("Sport");
  relie(td, latin);
  relie(latin, td);
  base.RelationRessourceMatiere.CreerArticle(
      {.Ident = ++Ecole::ident, .NumeroRessource = prof, .NumeroMatiere = sport});
  // Maths is taught twice but expected once, and the last subject is taught yet left out. Sport,
  // also tied to prof by the relation above, is expected before Maths despite the alphabet.
  for (const Cardinal enseignee : {maths, sport, maths, matiere("Réservation de salles")})
    cours(enseignee, 0, {prof, td});

  const std::string page =
      appelle(CreerPageReservationDeSalle, "<AvecDemande T=\"2\">true</AvecDemande>" + nomme("Professeur", prof));
  EXPECT_THAT(page, testing::ContainsRegex("<Ressource G=\"3\" " + N(td) + " P=\"[0-9]+\" L=\"gr1\"><Lien " + N(latin) +
                                           " P=\"[0-9]+\" L=\"Latin\"/><Pere " + N(classeA) +
                                           " P=\"[0-9]+\" L=\"A\"/></Ressource>"));
  EXPECT_THAT(page, testing::ContainsRegex(
                        R"(<ListeMatieres><Matiere N="[0-9]+" L="Sport"/><Matiere [^>]* L="Maths"/></ListeMatieres>)"));
  EXPECT_THAT(page, testing::AllOf(HasSubstr("Labo"), testing::Not(HasSubstr("Bureau"))));
}

TEST_F(Reservation, ATeacherSeesHisOwnRequests) {
  const auto demande = [&](Cardinal demandeur, Cardinal identDemande) {
    return base.DemandeReservation.CreerArticle({.Ident = identDemande,
                                                 .NumeroDemandeur = demandeur,
                                                 .DureeDemande = 2,
                                                 .DomaineDemande = TypeDomaine::Semaine(3),
                                                 .NumeroMatiere = maths,
                                                 .Effectif = 30,
                                                 .Place = 7,
                                                 .EtatLorsDemande = eld_Problemes,
                                                 .CommentaireDemandeur = "Partiel"});
  };
  demande(professeur("Durand"), 900);
  EXPECT_THAT(appelle(CreerPageDemandesReservation, nomme("Professeur", prof)), StartsWith("<Message "));

  const Cardinal numero = demande(prof, 901), td = partie(classeA, TypeGenreRessource::TD, "gr1", "Groupes");
  demande(prof, 902);
  // The first element spells out std::pair because the type of the list is deduced from it; the
  // bare braces then convert. The answer is expected to put Labo (0) before Amphi (1) and to leave
  // out Bureau, which is erd_Affectes.
  for (const auto& [ressource, etat] : {std::pair{amphi, erd_InitialProblemes},
                                        {labo, erd_InitialLibre},
                                        {bureau, erd_Affectes},
                                        {td, erd_InitialLibre}}) {
    base.DemandeReservationRessource.CreerArticle({++Ecole::ident, numero, ressource, TypeDomaine::Semaine(3), etat});
  }
  const Cardinal famille = base.Famille.CreerArticle({.Ident = 910, .Nom = "Matériel"});
  for (const auto& [nom, identSousFamille] : {std::pair{"Écran", 911u}, {"Micro", 912u}}) {
    TypeSousFamille sousFamille{.Ident = identSousFamille};
    sousFamille.Nom = nom;
    sousFamille.NumeroFamille = famille;
    base.DemandeReservationSousFamille.CreerArticle(
        {++Ecole::ident, numero, base.SousFamille.CreerArticle(sousFamille)});
  }
  // The dots in .3. stand for the brackets of the domain, which a regular expression would read as
  // a character set.
  EXPECT_THAT(
      appelle(CreerPageDemandesReservation, nomme("Professeur", prof) + "<Cours N=\"901\"/>"),
      testing::MatchesRegex(
          R"(<ListeDemandes><Demande G="1" N="901"><Etat T="1">0</Etat><HorsGrille T="2">false</HorsGrille><Duree T="1">2</Duree>)"
          R"(<Periode G="0" N="0"/><Domaine T="8">.3.</Domaine><Commentaire [^>]*>[^>]*Partiel[^/]*/Commentaire><Place T="1">7</Place>)"
          R"(<Matiere [^>]*"Maths"/><Capacite T="1">30</Capacite><Site N="0"/><Typologie N="0"/><Promotion G="0" [^>]*"A : gr1"/>)"
          R"(<Salle G="0" [^>]*"Labo"/><Salle G="1" [^>]*"Amphi"/><Famille N="910" L="Matériel"><SousFamille N="911" L="Écran"/>)"
          R"(<SousFamille N="912" L="Micro"/></Famille></Demande></ListeDemandes>)"));
  EXPECT_THAT(appelle(CreerPageDemandesReservation, nomme("Professeur", prof)), HasSubstr("N=\"902\""));
  // Request 900 belongs to Durand, so asking for it by number gives prof an empty list.
  EXPECT_EQ(appelle(CreerPageDemandesReservation, nomme("Professeur", prof) + "<Cours N=\"900\"/>"),
            "<ListeDemandes/>");
}

}  // namespace
