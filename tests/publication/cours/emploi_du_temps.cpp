#include "publication/cours/emploi_du_temps.h"

#include "publication/cours/http_cours.h"
#include "tests/publication/navigateur.h"

namespace {

using testing::HasSubstr;
using testing::Not;
using namespace THttpDonneesEmploiDuTemps;

// The boxes of an answer: "week place>duration count", "*" for a course within a multiple box.
std::string Boites(const std::string& reponse) {
  pugi::xml_document document;
  document.load_string(("<R>" + reponse + "</R>").c_str());
  std::string boites;
  for (const auto& noeud : document.select_nodes("//Cours")) {
    std::istringstream champs(noeud.node().attribute("L").value());
    std::array<std::string, 5> lus;  // place>duration, request, state, count, multiple
    for (std::string& champ : lus) std::getline(champs, champ, '|');
    boites += (boites.empty() ? "" : ", ") + std::string(noeud.node().attribute("G").value()) + ' ' + lus[0] + ' ' +
              lus[3] + (lus[4] == "true" ? "*" : "");
  }
  return boites;
}

struct EmploiDuTemps : Navigateur {
  std::string ressource(TypeHttpRessourceInternet genre, Cardinal numero) {
    return "<RessourceInternet G=\"" + std::to_string(genre) + "\" N=\"" + ident(base.Ressource, numero) + "\"/>";
  }
  static std::string nombre(const std::string& nom, Cardinal valeur) {
    return "<" + nom + " T=\"1\">" + std::to_string(valeur) + "</" + nom + ">";
  }
  static std::string affichage(Cardinal genre) { return nombre("GenreAffichageKRT", genre); }
  static std::string oui(const std::string& nom) { return "<" + nom + " T=\"2\">true</" + nom + ">"; }
  static std::string domaine(const std::string& semaines) {
    return nombre("GenrePeriodeKRT", 2) + "<Domaine T=\"8\">" + semaines + "</Domaine>";
  }
  static std::string semaine(Cardinal numero) { return nombre("GenrePeriodeKRT", 1) + nombre("NumeroSemaine", numero); }
};

TEST_F(EmploiDuTemps, AWeekOfAClass) {
  const Cardinal maths = matiere("Maths"), martin = professeur("Martin"), classeA = classe("A"), b12 = salle("B12");
  modifie(base.Matiere, maths, [](auto& m) { m.CouleurMatiere = 0xA0E0FF; });
  const Cardinal deux = cours(maths, 22, {martin, classeA, b12});
  cours(maths, 40, {classeA}, TypeDomaine::Semaine(7));
  const auto n = [&](Cardinal numero) { return ident(base.Ressource, numero); };
  EXPECT_EQ(appelle(THttpDonneesEmploiDuTemps::ListeCours, ressource(RessourceInternetDiplomes, classeA) + semaine(3)),
            "<ListeCours><Contenu G=\"0\"/><Contenu G=\"1\"/><Contenu G=\"13\"/><Contenu G=\"12\"/><Contenu G=\"14\"/>"
            "<Contenu G=\"15\"/><Contenu G=\"3\"/><Cours G=\"3\" N=\"" +
                ident(base.Cours, deux) + "\" L=\"22>2|false|2|1|false|#FFE0A0|#000000|false|Maths#N#" +
                ident(base.Matiere, maths) + "?!Martin#N#" + n(martin) + "#P#true?!?!?!?!?!B12#N#" + n(b12) +
                "#P#true?!\"/></ListeCours><ListeDemandes/>");
}

TEST_F(EmploiDuTemps, CoursesThatOverlapShareABox) {
  const Cardinal maths = matiere("Maths"), classeA = classe("A");
  const std::string a = ressource(RessourceInternetDiplomes, classeA);
  cours(maths, 4, {classeA});  // 4 and 5, then 5 and 6, then 6 and 7
  cours(maths, 6, {classeA});
  cours(maths, 5, {classeA});
  cours(maths, 8, {classeA});
  cours(maths, 24, {classeA});
  const std::string grille = appelle(ListeCours, a + semaine(3));
  EXPECT_EQ(Boites(grille), "3 4>4 3, 3 24>2 1, 3 8>2 1");
  EXPECT_THAT(grille, HasSubstr("N=\"0\" L=\"4>4|false|2|3|false|#99FFFF|#000000|false|de 10h00 à 12h00\""));
  EXPECT_EQ(Boites(appelle(ListeCours, a + semaine(3) + affichage(1))),
            "3 4>4 3, 3 4>2 1*, 3 6>2 1*, 3 5>2 1*, 3 24>2 1, 3 8>2 1");

  const std::string boite = a + semaine(3) + nombre("Debut", 4) + nombre("Fin", 7);
  EXPECT_EQ(Boites(appelle(ListeCoursSurIntervalle, boite)), "3 4>2 1*, 3 6>2 1*, 3 5>2 1*");
  EXPECT_THAT(appelle(ListeCoursSurIntervalle, boite), testing::StartsWith("<ListeCours><Contenu G=\"0\"/>"));
  EXPECT_THAT(appelle(ListeCoursSurIntervalle, boite + affichage(1)), testing::StartsWith("<Cours "));
}

TEST_F(EmploiDuTemps, ABoxLastsUntilAllItsCoursesAreOver) {
  const Cardinal maths = matiere("Maths"), classeA = classe("A");
  modifie(base.Cours, cours(maths, 4, {classeA}), [](auto& c) { c.Duree = 6; });
  cours(maths, 5, {classeA});
  EXPECT_EQ(Boites(appelle(ListeCours, ressource(RessourceInternetDiplomes, classeA) + semaine(3))), "3 4>6 2");
}

TEST_F(EmploiDuTemps, WeeksStandTogetherInAGridOnly) {
  const Cardinal maths = matiere("Maths"), classeA = classe("A");
  const std::string a = ressource(RessourceInternetDiplomes, classeA);
  cours(maths, 0, {classeA}, TypeDomaine::Intervalle(2, 4));
  cours(maths, 20, {classeA}, TypeDomaine::Intervalle(4, 5));
  EXPECT_EQ(Boites(appelle(ListeCours, a + domaine("[3..4]"))), "3 0>2 1, 4 20>2 1");
  EXPECT_EQ(Boites(appelle(ListeCours, a + domaine("[3..4]") + affichage(1))), "3 0>2 1, 4 0>2 1, 4 20>2 1");
  // Tuesday 27 September 2011.
  EXPECT_EQ(Boites(appelle(ListeCours, a + "<Date T=\"7\">27/09/2011</Date>")), "4 20>2 1");
  base.ParametresTemps.Modifier([](auto& temps) { temps.JoursOuvres = {1, 3, 4, 5}; });
  EXPECT_EQ(Boites(appelle(ListeCours, a + "<Date T=\"7\">27/09/2011</Date>")), "");
}

// Whatever way the weeks are told, visitors see those that the school opened.
TEST_F(EmploiDuTemps, WeeksAreCutToTheConsultationPeriod) {
  const Cardinal maths = matiere("Maths"), martin = professeur("Martin");
  cours(maths, 0, {martin}, TypeDomaine::Intervalle(1, 5));
  regle({{"PlanningGeneral", 0}}, "PeriodeConsultation", "0011");
  const std::string annee = ressource(RessourceInternetEnseignants, martin) + domaine("[1..52]") + affichage(1);
  EXPECT_EQ(Boites(appelle(ListeCours, annee)), "3 0>2 1, 4 0>2 1");
  const std::string reservation = annee + "<SousOnglet G=\"8\"/>";
  EXPECT_EQ(Boites(appelle(ListeCours, reservation)), "3 0>2 1, 4 0>2 1");
  session.Espace = HttpEspace_Enseignants;
  session.Etape = TypeEtapeSession::Authentifiee;
  EXPECT_EQ(Boites(appelle(ListeCours, reservation)), "3 0>2 1, 4 0>2 1");
  session.Droits[AccesSurSiteOnglet_DemanderUneSalle] = Droit_Lecture;
  EXPECT_EQ(Boites(appelle(ListeCours, reservation)), "1 0>2 1, 2 0>2 1, 3 0>2 1, 4 0>2 1, 5 0>2 1");
}

TEST_F(EmploiDuTemps, SomeCoursesAreNotShown) {
  const Cardinal maths = matiere("Maths"), prive = matiere("Réunion"), classeA = classe("A");
  const std::string a = ressource(RessourceInternetDiplomes, classeA) + semaine(3);
  modifie(base.Matiere, prive, [](auto& m) { m.EstPublie = false; });
  cours(prive, 0, {classeA});
  modifie(base.Cours, cours(maths, 2, {classeA}), [](auto& c) { c.ParenteCours = TypeParenteCours::CoursPere; });
  modifie(base.Cours, cours(maths, 139, {classeA}), [](auto& c) { c.Etat = TypeEtatCours::Pose; });
  cours(maths, base.ParametresTemps->NONPLACE, {classeA});
  EXPECT_EQ(Boites(appelle(ListeCours, a)), "");
  EXPECT_EQ(Boites(appelle(ListeCours, a + affichage(1))), "3 120>2 1");

  // A request for any place of the week has no box.
  const Cardinal demande = cours(maths, base.ParametresTemps->NONPLACE, {classeA});
  const Cardinal numero = base.DemandeReservation.CreerArticle({.Ident = ++Ecole::ident,
                                                                .DureeDemande = 3,
                                                                .Place = TypeDemandeReservation::kSansCreneau,
                                                                .DateDemande = EncoderDate({2011, 9, 7}),
                                                                .NumeroCours = demande});
  EXPECT_EQ(Boites(appelle(ListeCours, a + oui("AvecCoursDemande"))), "");
  modifie(base.DemandeReservation, numero, [](auto& d) { d.Place = 44; });
  EXPECT_EQ(Boites(appelle(ListeCours, a)), "");
  EXPECT_THAT(appelle(ListeCours, a + oui("AvecCoursDemande")),
              HasSubstr("N=\"" + ident(base.DemandeReservation, numero) +
                        "\" L=\"44>3|true|3|1|false|#00FF00|#000000|false|Demande du 07/09/11?!\""));
}

TEST_F(EmploiDuTemps, ContentsFollowTheSettings) {
  const Cardinal maths = matiere("Maths"), classeA = classe("A"), martin = professeur("Martin");
  const Cardinal numero = cours(maths, 0, {martin, classeA, groupe("LV2", {classeA})});
  const Cardinal memo = base.MemoCours.CreerArticle({.Ident = ++Ecole::ident, .Texte = "Livre ?!\nCahier"});
  modifie(base.Cours, numero, [&](auto& c) { c.NumeroMemo = memo; });
  const std::string prof = ressource(RessourceInternetEnseignants, martin) + semaine(3);
  const Navigateur::Chemin affichages = {{"Ressource", 0}, {"Affichage", 0}};
  const auto genre = [&](Cardinal contenu) {
    auto chemin = affichages;
    chemin.emplace_back("Genre", contenu);
    return reglage(chemin);
  };
  for (const Cardinal contenu : {ContenuMemo, ContenuNumeroSeance, ContenuDatesSeances}) {
    modifie(base.PublicationSurInternet, genre(contenu), [](auto& r) { r.Publie = true; });
  }
  for (const Cardinal contenu : {ContenuMatiere, ContenuSalles}) {
    modifie(base.PublicationSurInternet, genre(contenu), [](auto& r) { r.Publie = false; });
  }
  const std::string reponse = appelle(ListeCours, prof);
  EXPECT_THAT(reponse, HasSubstr("<ListeCours><Contenu G=\"8\"/><Contenu G=\"1\"/><Contenu G=\"13\"/>"
                                 "<Contenu G=\"12\"/><Contenu G=\"14\"/><Contenu G=\"15\"/><Contenu G=\"5\"/>"
                                 "<Contenu G=\"6\"/><Cours"));
  // The group stands for its class, the teacher is not told to himself.
  EXPECT_THAT(reponse, HasSubstr("|05 sept. - 07 nov.?!?!?!LV2#N#"));
  EXPECT_THAT(reponse, HasSubstr("?!?!?!Livre ? !&#10;Cahier?!N°3?!\""));
  EXPECT_THAT(appelle(ListeCours, prof + affichage(3)), HasSubstr("Maths#N#"));
  EXPECT_THAT(appelle(ListeCours, prof + affichage(3)), HasSubstr("Martin#N#"));
  EXPECT_THAT(appelle(ListeCours, prof + affichage(2)), HasSubstr("|Maths#N#" + ident(base.Matiere, maths) + "\""));
}

// A class may know a subject under a name of its own, in every display.
TEST_F(EmploiDuTemps, SubjectsHaveTheNameThatTheClassKnows) {
  const Cardinal maths = matiere("Maths"), algebre = matiere("Algèbre"), classeA = classe("A");
  cours(maths, 0, {classeA});
  base.RelationRessourceMatiere.CreerArticle({.Ident = ++Ecole::ident,
                                              .GenreRessource = TypeGenreRessource::Classe,
                                              .NumeroRessource = classeA,
                                              .NumeroMatiere = maths,
                                              .NumeroMatierePerso = algebre});
  for (const Cardinal genre : {0, 1, 2, 3}) {
    EXPECT_THAT(appelle(ListeCours, ressource(RessourceInternetDiplomes, classeA) + semaine(3) + affichage(genre)),
                HasSubstr("Algèbre#N#" + ident(base.Matiere, maths)))
        << genre;
  }
}

TEST_F(EmploiDuTemps, LinksLeadToPagesThatMayBeOpened) {
  const Cardinal maths = matiere("Maths"), classeA = classe("A"), martin = professeur("Martin");
  cours(maths, 0, {martin, professeur("Durand"), classeA, salle("Salles", 3)});
  modifie(base.Ressource, martin, [](auto& r) { r.EstPublie = false; });
  const std::string reponse = appelle(ListeCours, ressource(RessourceInternetDiplomes, classeA) + semaine(3));
  EXPECT_THAT(reponse, HasSubstr("Martin#N#" + ident(base.Ressource, martin) + "#P#false[+]Durand#N#"));
  EXPECT_THAT(reponse, testing::ContainsRegex("Durand#N#[0-9]+#P#true"));
  EXPECT_THAT(reponse, testing::ContainsRegex("Salles#N#[0-9]+#P#false"));
}

// Visitors would see two links, neither of which leads anywhere.
TEST_F(EmploiDuTemps, NamesDoNotLookLikeTheSeparators) {
  const Cardinal classeA = classe("A");
  cours(matiere("Maths [+]"), 0, {classeA, professeur("[-][+]")});
  EXPECT_THAT(appelle(ListeCours, ressource(RessourceInternetDiplomes, classeA) + semaine(3)),
              AllOf(HasSubstr("Maths [ +]#N#"), HasSubstr("?![ -][ +]#N#")));
}

TEST_F(EmploiDuTemps, UnavailabilitiesOfAResource) {
  const Cardinal martin = professeur("Martin");
  for (const auto genre : {GRVoeu, GRDisponibilite}) {
    base.DisponibiliteRessource.CreerArticle({.Ident = ++Ecole::ident,
                                              .NumeroArticle = martin,
                                              .Genre = genre,
                                              .PlaceDebut = 10u * genre,
                                              .PlaceFin = 19,
                                              .DomaineDisponibilite = TypeDomaine::Semaine(3)});
  }
  const std::string demande =
      ressource(RessourceInternetEnseignants, martin) + semaine(3) + oui("AvecIndisponibilites");
  EXPECT_THAT(appelle(ListeCours, demande),
              HasSubstr("<ListeDemandes/><Disponibilites><Disponibilite L=\"10 > 19\"/></Disponibilites>"));
  regle({{"Ressource", 0}}, "AfficherZonesIndisponibilites", "false");
  EXPECT_THAT(appelle(ListeCours, demande), Not(HasSubstr("Disponibilite")));
}

}  // namespace
