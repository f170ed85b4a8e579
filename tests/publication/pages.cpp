/*
 * Calls the pages for availability, absences, first and last sessions, parts of classes, free
 * rooms and exports, and compares the XML they answer. Each test creates its resources, courses
 * and settings in base, then asks through Navigateur, naming articles by their identifiers.
 * Expected texts are often whole answers, so order and separators count as much as values. Places
 * run on through the week from 0, with 20 to a day: kParJour + 4 is place 24, the fifth of the
 * second day.
 */
#include <fmt/format.h>

#include "plateforme/encodages.h"
#include "publication/cours/date_debut_cours.h"
#include "publication/pedagogie/absences.h"
#include "publication/ressources/disponibilites.h"
#include "publication/ressources/exports_directs.h"
#include "publication/ressources/parties_diplome.h"
#include "publication/salles/page_salles_libres.h"
#include "tests/publication/navigateur.h"

namespace {

using enum TypeGenreRessource;
using testing::HasSubstr;
using testing::Not;

struct Pages : Navigateur {
  // Students are looked up in base.Eleve and the other kinds in base.Ressource, so genre must fit
  // the table that numero comes from, or another article is named.
  std::string ressourceInternet(TypeHttpRessourceInternet genre, Cardinal numero) {
    // The conditional needs one common type: with the first table cast to the base, the second
    // converts by itself.
    const TXiClientServeur_& table =
        genre == RessourceInternetEtudiants ? static_cast<const TXiClientServeur_&>(base.Eleve) : base.Ressource;
    return "<RessourceInternet G=\"" + std::to_string(genre) + "\" N=\"" + ident(table, numero) + "\"/>";
  }
  // Links the student to each resource given, a class or a part of one. The genre is read from the
  // resource, so the relation cannot disagree with it.
  Cardinal eleve(const std::string& nom, const TCardinalDynArray& ressources) {
    // The counter needs its Ecole:: because the function ident of Navigateur hides it.
    const Cardinal eleve = base.Eleve.CreerArticle({.Ident = ++Ecole::ident, .Nom = nom});
    for (const Cardinal ressource : ressources) {
      base.RelationRessourceEleve.CreerArticle({.Ident = ++Ecole::ident,
                                                .GenreRessource = base.Ressource.Get(ressource).Genre,
                                                .NumeroRessource = ressource,
                                                .NumeroEleve = eleve});
    }
    return eleve;
  }
};

// --- When a teacher is available

struct Disponibilites : Pages {
  // Both ends are included: 0 to 3, then 4 to 7, close eight places in a row.
  void ferme(Cardinal debut, Cardinal fin, TypeDomaine semaines) {
    base.DisponibiliteRessource.CreerArticle({.Ident = ++Ecole::ident,
                                              .NumeroArticle = martin,
                                              .Genre = GRDisponibilite,
                                              .PlaceDebut = debut,
                                              .PlaceFin = fin,
                                              .DomaineDisponibilite = semaines});
  }
  // "[closed] [partly closed] [work]" of each half-day of that day.
  std::vector<std::string> jour(int jour) {
    pugi::xml_document document;
    const std::string texte = appelle(PageDisponibilite, ressourceInternet(RessourceInternetEnseignants, martin));
    EXPECT_TRUE(TXmlDonneesProduit::LireDocument(texte, document)) << texte;
    std::vector<std::string> demiJours;
    // Days count from 1. A day that the answer lacks has no children, which gives an empty vector
    // rather than a failure.
    for (const pugi::xml_node demiJour :
         TXmlDonneesProduit::GetCategorieParGenre(document.document_element(), "Jour", static_cast<Cardinal>(jour))) {
      demiJours.push_back(std::string(demiJour.attribute("L").value()) + ' ' + demiJour.child_value("Indisponibilite") +
                          ' ' + demiJour.child_value("PartiellementIndisponible") + ' ' +
                          demiJour.child_value("Travail"));
    }
    return demiJours;
  }
  Cardinal martin = professeur("Martin");
};

TEST_F(Disponibilites, TellsWhichHalfDaysAreClosedAndWhichAreTaught) {
  base.LibelleHeure.Initialiser();
  // Without the break the day has two halves, and place 8 opens the afternoon.
  base.DemiPension.Modifier([](auto& pause) {
    pause.Activation = false;
    pause.PlaceDemiJournee = 8;
  });
  ferme(0, 3, TypeDomaine::Intervalle(1, 4));
  ferme(4, 7, TypeDomaine::Intervalle(1, 2));  // with the one before, the whole morning until 12h00
  cours(matiere("Maths"), 6, {martin}, TypeDomaine::Intervalle(5, 6));
  cours(matiere("Latin"), 7, {martin}, TypeDomaine::Intervalle(7, 7));  // ends on the first place of the afternoon
  cours(matiere("Grec"), 8, {martin}, TypeDomaine::Intervalle(8, 8));
  // Weeks 1 and 2 have both closures, so places 0 to 7 are all closed; weeks 3 and 4 have the
  // first alone and are partly closed. Latin runs over into place 8, yet week 7 counts for the
  // morning only: a course belongs to the half-day where it begins.
  EXPECT_THAT(jour(1), ElementsAre("Matin [1..2] [3..4] [5..7]", "ApresMidi [] [] [8]"));
  EXPECT_THAT(jour(2), ElementsAre("Matin [] [] []", "ApresMidi [] [] []"));
  // Day 7 has no element at all, unlike day 2, which is there with empty sets.
  EXPECT_THAT(jour(7), IsEmpty());
}

TEST_F(Disponibilites, TheLunchBreakOfTeachersIsAHalfDayOfItsOwn) {
  base.DemiPension.Modifier([](auto& pause) {
    pause.Activation = true;
    pause.GenresRessources = {TypeGenreRessourceEx::ProfesseurEx};
    pause.Debut = 8;
    pause.Fin = 12;
  });
  // Fin is the first place after the break, so closing places 8 to 11 is enough to close Midi
  // wholly in week 1.
  ferme(kParJour + 8, kParJour + 11, TypeDomaine::Intervalle(1, 1));
  cours(matiere("Maths"), kParJour + 10, {martin}, TypeDomaine::Intervalle(2, 2));
  EXPECT_THAT(jour(2), ElementsAre("Matin [] [] []", "Midi [1] [] [2]", "ApresMidi [] [] []"));
}

// --- Absences

TEST_F(Pages, TeachersSeeWhoWasAbsentThatDay) {
  // Durand is in the class and in its group, and the course below has both, yet he must be listed
  // once.
  const Cardinal premiere = classe("Première A"), gr1 = partie(premiere, TD, "gr1", "Groupes");
  const Cardinal durand = eleve("Durand", {premiere, gr1});
  eleve("Petit", {gr1});
  const Cardinal maths = cours(matiere("Maths"), kParJour, {premiere, gr1});
  const auto absent = [&](Cardinal place) {
    base.AbsenceEleve.CreerArticle({.Ident = place,
                                    .SemaineDebut = 2,
                                    .PlaceDebut = place,
                                    .SemaineFin = 2,
                                    .PlaceFin = place + 1,
                                    .NumeroEleve = durand,
                                    .Reglee = true});
  };
  // Place 24 comes after the course, which takes places 20 and 21. The absence is listed all the
  // same, because the page looks at the whole day.
  absent(kParJour + 4);
  absent(2 * kParJour);  // the next day
  // The year begins on 05/09/2011, so 13/09 is the Tuesday of week 2, with places 20 to 39. That
  // keeps absence 24 and drops absence 40.
  const std::string appel = ressourceInternet(RessourceInternetEtudiants, durand) + "<Cours N=\"" +
                            ident(base.Cours, maths) + "\"/><Date T=\"7\">13/09/2011</Date>";
  // Petit was created right after Durand, hence durand + 1. A student without an absence is still
  // listed, as an empty element.
  EXPECT_EQ(appelle(THttpDonneesAbsence::Page, appel),
            "<ListeEleves><Eleve N=\"" + ident(base.Eleve, durand) +
                "\" L=\"Durand\"><Absence N=\"24\" L=\"2|24|2|25|true\"/></Eleve><Eleve N=\"" +
                ident(base.Eleve, durand + 1) + "\" L=\"Petit\"/></ListeEleves>");
  EXPECT_EQ(appelle(THttpDonneesAbsence::Page, ""), "<Erreur T=\"1\">0</Erreur>");
  // Two students of the same name are told apart by the birth date.
  base.Eleve.Modifier(durand + 1, [](auto& petit) {
    petit.Nom = "Durand";
    petit.InfoNaissance.Date = EncoderDate({1995, 9, 5});
  });
  EXPECT_THAT(appelle(THttpDonneesAbsence::Page, appel), HasSubstr("L=\"Durand (05/09/1995)\""));

  // The report takes no date, so it holds the absences of both days.
  const std::string releve =
      appelle(THttpDonneesAbsence::PageReleve, ressourceInternet(RessourceInternetEtudiants, durand));
  EXPECT_THAT(releve, HasSubstr("<Absence N=\"24\" L=\"2|24|2|25|true\"/><Absence N=\"40\" L=\"2|40|2|41|true\"/>"));
  EXPECT_EQ(appelle(THttpDonneesAbsence::PageReleve, ressourceInternet(RessourceInternetDiplomes, premiere)), "");
}

TEST_F(Pages, ReportsTellWhatEachAbsenceTook) {
  const Cardinal premiere = classe("Première A"), durand = eleve("Durand", {premiere});
  cours(matiere("Maths"), 0, {premiere});
  // The course takes places 0 and 1 and the absence begins at 1, so a course missed in part is
  // still named. Reglee is not given, hence the false in the label.
  base.AbsenceEleve.CreerArticle(
      {.Ident = 5, .SemaineDebut = 2, .PlaceDebut = 1, .SemaineFin = 2, .PlaceFin = 6, .NumeroEleve = durand});
  EXPECT_THAT(appelle(THttpDonneesAbsence::PageReleve, ressourceInternet(RessourceInternetEtudiants, durand)),
              HasSubstr("<Absence N=\"5\" L=\"2|1|2|6|false\"><Matiere L=\"Maths|0|1|0|1\"/></Absence>"));
}

// --- When subjects begin and end

TEST_F(Pages, SubjectsBeginAndEndWithTheirFirstAndLastSession) {
  const Cardinal premiere = classe("Première A"), gr1 = partie(premiere, TD, "gr1", "Groupes");
  // The choir's name holds ?!, which also separates the fields of a label. The page must write it
  // as "? !" so that the fields still come apart.
  const Cardinal chorale = groupe("Chorale?!", {premiere}), martin = professeur("Martin"), maths = matiere("Maths");
  const Cardinal numero = cours(maths, 2, {martin, premiere}, TypeDomaine::Intervalle(1, 4));
  // This splits the teacher's four sessions: weeks 1 and 2 go to the choir, 3 and 4 stay with the
  // class.
  assiste(chorale, numero, TypeDomaine::Intervalle(1, 2));
  cours(maths, 0, {gr1, partie(premiere, TD, "gr2", "Groupes")}, TypeDomaine::Intervalle(4, 4));
  // A course without a place has no session and must not change the counts below.
  cours(maths, base.ParametresTemps->NONPLACE, {gr1});
  const auto demande = [&](TypeHttpRessourceInternet genre, Cardinal ressource, const std::string& detail) {
    std::string appel =
        ressourceInternet(genre, ressource) + "<AvecDetailSeance T=\"2\">" + detail + "</AvecDetailSeance>";
    for (const std::string nom : {"AvecTdOption", "AvecPromotion", "AvecLien"}) {
      appel += "<" + nom + " T=\"2\">true</" + nom + ">";
    }
    return appelle(THttpDonneesDateDebutDesCours::Donnees, appel);
  };
  const auto element = [](int genre, const std::string& n, const std::string& libelle, int nombre) {
    return fmt::format("<Element G=\"{}\" N=\"{}\" L=\"{}\"><NbSeances T=\"1\">{}</NbSeances></Element>", genre, n,
                       libelle, nombre);
  };
  // Four sessions of the class and one of its groups make 5. The last is at place 2 of week 4,
  // since the groups have place 0 that week, which comes earlier.
  EXPECT_EQ(demande(RessourceInternetDiplomes, premiere, "false"),
            element(0, ident(base.Matiere, maths), "Maths?!1?!2?!3?!2?!4?!2?!3?!2", 5));
  // In the weeks of the group the class does not count.
  EXPECT_EQ(demande(RessourceInternetEnseignants, martin, "false"),
            element(2, ident(base.Ressource, premiere), "Première A - Maths?!3?!2?!3?!2?!4?!2?!3?!2", 2) +
                element(2, ident(base.Ressource, chorale), "Chorale? ! - Maths?!1?!2?!3?!2?!2?!2?!3?!2", 2));
  // The groups' session at place 0 comes first although it is in week 4, then the four of the
  // class, which gr1 follows as a part of it: place sorts before week.
  EXPECT_THAT(demande(RessourceInternetTD, gr1, "true"),
              testing::ContainsRegex("<ListeCours><Cours G=\"4\" [^>]*\"0>2[^>]*>(<Cours G=\"[1-4]\" N=\"" +
                                     ident(base.Cours, numero) + "\" L=\"2>2[^>]*>){4}</ListeCours>"));
  EXPECT_EQ(demande(RessourceInternetSalles, salle("B12"), "false"), "");
  EXPECT_EQ(appelle(THttpDonneesDateDebutDesCours::Donnees, ressourceInternet(RessourceInternetTD, gr1)), "");
}

// --- TDs and options

TEST_F(Pages, PartsOfAClassStandByPartition) {
  const Cardinal premiere = classe("Première A");
  const Cardinal gr1 = partie(premiere, TD, "gr1", "Groupes"), latin = partie(premiere, Option, "Latin", "");
  // The only part of this partition is not published, so its heading must vanish too.
  modifie(base.Ressource, partie(premiere, TD, "gr2", "Cachés"), [](auto& r) { r.EstPublie = false; });
  const Cardinal durand = eleve("Durand", {premiere, latin});
  const auto demande = [&](TypeHttpRessourceInternet genre, Cardinal numero) {
    return appelle(THttpDonneesListeDeTDEtOptionDuDiplome::Page,
                   ressourceInternet(genre, numero) + "<GenreRecherche T=\"1\" G=\"1\">1</GenreRecherche>");
  };
  const auto ressource = [&](Cardinal numero, const std::string& suite) {
    return "N=\"" + ident(base.Ressource, numero) + "\" L=\"" + suite;
  };
  // An option without a partition name falls under the common heading Options, which stands before
  // Groupes.
  const std::string options =
      "<Cumul G=\"5\" L=\"Options\"><Ressource G=\"5\" " + ressource(latin, "Latin\"/></Cumul>");
  const std::string classeEntiere = "<Ressource G=\"1\" " + ressource(premiere, "Première A\">") + options +
                                    "<Cumul G=\"4\" L=\"Groupes\"><Ressource G=\"4\" " +
                                    ressource(gr1, "gr1\"/></Cumul></Ressource>");
  EXPECT_EQ(demande(RessourceInternetDiplomes, premiere), classeEntiere);
  // Asking for one group gives the tree of its whole class.
  EXPECT_EQ(demande(RessourceInternetTD, gr1), classeEntiere);
  EXPECT_THAT(demande(RessourceInternetEtudiants, durand), HasSubstr("L=\"Durand\"/><Ressource G=\"1\""));
  // Durand is not in gr1: under a student, the class shows only the parts that he belongs to.
  EXPECT_THAT(demande(RessourceInternetEtudiants, durand), Not(HasSubstr("gr1")));
  EXPECT_EQ(demande(RessourceInternetSalles, salle("B12")), "<Erreur T=\"1\">0</Erreur>");

  // A class that is not published becomes a plain heading without a number, so that its parts
  // still have a parent. Without AfficherPartition the heading Options goes, and the option stands
  // right below the class.
  modifie(base.Ressource, premiere, [](auto& r) { r.EstPublie = false; });
  regle({{"Ressource", RessourceInternetDiplomes}}, "AfficherPartition", "false");
  EXPECT_THAT(demande(RessourceInternetDiplomes, premiere),
              testing::StartsWith("<Cumul G=\"1\" L=\"Première A\"><Ressource G=\"5\""));
}

// --- Free rooms

TEST_F(Pages, RoomsAreFreeWhenNobodyHasThemInAnyOfTheWeeks) {
  const Cardinal a1 = salle("A1"), b12 = salle("B12");
  const Cardinal maths = cours(matiere("Maths"), 3, {b12}, TypeDomaine::Intervalle(2, 2));
  const std::string tous = ident(base.Ressource, a1) + "|" + ident(base.Ressource, b12);
  const auto places = [&](const std::string& semaines) {
    return appelle(THttpDonneesSallesLibres::Page, "<Domaine T=\"8\">" + semaines + "</Domaine>");
  };
  // The course takes the end of one hour and the beginning of the next.
  EXPECT_THAT(places("[1..2]"),
              HasSubstr("<ListePlaces><Place L=\"0>" + tous + "\"/><Place L=\"2>" + ident(base.Ressource, a1) +
                        "\"/><Place L=\"4>" + ident(base.Ressource, a1) + "\"/><Place L=\"6>" + tous));
  // The course is in week 2, so for week 1 alone both rooms are free.
  EXPECT_THAT(places("[1]"), HasSubstr("<Place L=\"2>" + tous));
  // Places 8 and 9 make one hour, so that entry alone changes. The answer given before the move
  // must not be served again.
  modifie(base.Cours, maths, [](auto& cours) { cours.Place = 8; });
  EXPECT_THAT(places("[1..2]"), HasSubstr("<Place L=\"2>" + tous));
  EXPECT_THAT(places("[1..2]"), HasSubstr("<Place L=\"8>" + ident(base.Ressource, a1) + "\"/>"));
  // Six days of 20 places make 120 and an hour takes two, so the last begins at 118. With no week
  // asked, no room is named there, but the place remains.
  EXPECT_THAT(places("[]"), HasSubstr("<Place L=\"118>\"/></ListePlaces>"));
  EXPECT_THAT(places("[]"), HasSubstr("<ListeSalles>"));
}

// --- Lists for other programs

TEST_F(Pages, ExportsAreXmlWhateverNamesHold) {
  // The name holds ]]>, which would end a CDATA section too early.
  const Cardinal premiere = classe("Première ]]> œuvre");
  modifie(base.Ressource, premiere, [](auto& r) { r.Identifiant = "1A"; });
  eleve("Durand", {premiere});
  eleve("Petit", {});
  // Loading empties the document first, so nodes of an earlier reading are dead: diplome must be
  // checked before the next call.
  const auto lire = [](const std::string& texte, pugi::xml_document& document) {
    EXPECT_TRUE(document.load_buffer(texte.data(), texte.size(), pugi::parse_default | pugi::parse_doctype)) << texte;
    return document.document_element();
  };
  pugi::xml_document document;
  const pugi::xml_node diplome = lire(ComposerExportDirect(base, 0), document).child("DIPLOME");
  std::string nom;
  // The text may be split over several sections, so the pieces are joined before comparing.
  for (const pugi::xml_node morceau : diplome.child("MATIERE")) nom += morceau.value();
  EXPECT_EQ(nom, "Première ]]> œuvre");
  EXPECT_STREQ(diplome.child_value("IDENTIFIANTCORMALEX"), "krt?genre=DIPLOME&identifiant=1A");
  EXPECT_STREQ(lire(ComposerExportDirect(base, 4), document).child("DIPLOME").child_value("IDENTIFIANTCORMALEX"),
               "krt?genre=LISTEETUDIANT&identifiant=1A");

  const auto eleves = [&](std::string_view identifiant) {
    std::vector<std::string> noms;
    for (const pugi::xml_node e :
         lire(CreerListeXmlElevesDeDiplome(base, identifiant), document).children("ETUDIANT")) {
      noms.emplace_back(e.child_value("NOM"));
    }
    return noms;
  };
  EXPECT_THAT(eleves("1A"), ElementsAre("Durand"));
  // An empty identifier finds nobody, not even Petit, who has no class.
  EXPECT_THAT(eleves(""), IsEmpty());
  EXPECT_EQ(ComposerExportDirect(base, 6), "");
}

}  // namespace
