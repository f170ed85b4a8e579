#include "publication/cours/fiche_cours.h"

#include "http/cryptage_internet.h"
#include "publication/cours/http_cours.h"
#include "publication/cours/liste_seances.h"
#include "tests/publication/navigateur.h"

namespace {

using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

struct FicheCours : Navigateur {
  std::string demande(Cardinal ressource, Cardinal cours) {
    return "<RessourceInternet G=\"1\" N=\"" + ident(base.Ressource, ressource) + "\"/><Cours N=\"" +
           ident(base.Cours, cours) + "\"/><NumeroSemaine T=\"1\">3</NumeroSemaine>";
  }
  void publie(Cardinal affichage, Cardinal contenu) {
    modifie(base.PublicationSurInternet, reglage({{"Ressource", 1}, {"Affichage", affichage}, {"Genre", contenu}}),
            [](auto& r) { r.Publie = true; });
  }
};

TEST_F(FicheCours, TellsWhatTheSchoolShowsThenTheTime) {
  const Cardinal classeA = classe("A"), maths = matiere("Maths");
  modifie(base.Matiere, maths, [](auto& m) { m.CouleurMatiere = 0x800000; });
  const Cardinal td = partie(classeA, TypeGenreRessource::TD, "gr1", "Groupes");
  const Cardinal numero = cours(maths, 22, {professeur("Martin"), classe("B"), td, salle("B12"), salle("B13")});
  const Cardinal moitie = base.Ponderation.CreerArticle({.Ident = ++Ecole::ident, .Valeur = 18000});
  modifie(base.Cours, numero, [&](auto& c) { c.NumeroPonderation = moitie; });
  publie(1, ContenuPonderation);
  publie(1, ContenuNumeroSeance);
  EXPECT_EQ(appelle(CreerFicheCours, demande(classeA, numero)),
            "<FicheCours><Matiere T=\"3\">Maths</Matiere><Enseignant T=\"3\">Martin</Enseignant>"
            "<Diplome T=\"3\">B</Diplome><TD T=\"3\">&lt;A&gt; gr1</TD><Salle T=\"3\">B12[+]B13</Salle>"
            "<Ponderation T=\"3\">1/2</Ponderation><Seance T=\"3\">3</Seance>"
            "<CouleurFond T=\"4\">#000080</CouleurFond><CouleurTexte T=\"4\">#FFFFFF</CouleurTexte>"
            "<Duree T=\"3\"> 1H00</Duree><Date T=\"7\">20/09/2011</Date>"
            "<Horaire T=\"3\">le 20 septembre 2011 de 09h00 à 10h00</Horaire></FicheCours>");
  EXPECT_EQ(appelle(CreerFicheCours, demande(classeA, 0)), "");
  EXPECT_EQ(appelle(CreerFicheCoursNonAutorisee), "<FicheCours><Duree T=\"3\">Non autorisé</Duree></FicheCours>");

  assiste(groupe("LV2", {classeA}), numero, TypeDomaine::Semaine(3));
  EXPECT_THAT(appelle(CreerFicheCours, demande(classeA, numero)),
              AllOf(HasSubstr("<Groupe T=\"3\">LV2</Groupe>"), Not(HasSubstr("Diplome")), Not(HasSubstr("TD"))));
}

TEST_F(FicheCours, ListsTheSessionsOfTheSameSeries) {
  const Cardinal classeA = classe("A"), maths = matiere("Maths"), martin = professeur("Martin"), b12 = salle("B12");
  const Cardinal lundi = cours(maths, 0, {martin, classeA, b12}, TypeDomaine::Intervalle(3, 4));
  const Cardinal mardi = cours(maths, 20, {martin, classeA}, TypeDomaine::Intervalle(4, 5));
  cours(maths, 40, {classeA}, TypeDomaine::Semaine(3));
  regle({{"PlanningGeneral", 0}}, "PeriodeConsultation", "0011");
  const std::string reponse =
      appelle(ComposerListeDeSeances, demande(classeA, lundi) + "<Domaine T=\"8\">[3..10]</Domaine>");
  EXPECT_THAT(reponse, StartsWith("<Service><Contenu G=\"0\" L=\"Maths#N#"));
  EXPECT_THAT(reponse, HasSubstr("<Contenu G=\"13\"/><Contenu G=\"14\"/><Contenu G=\"15\"/>"
                                 "<NbrSeancesPubliees T=\"1\">4</NbrSeancesPubliees></Service>"
                                 "<ListeCours><Contenu G=\"3\"/><Cours"));
  const auto seance = [&](Cardinal cours, const std::string& semaine) {
    return "<Cours G=\"" + semaine + "\" N=\"" + ident(base.Cours, cours) + "\"";
  };
  EXPECT_THAT(reponse, AllOf(HasSubstr(seance(lundi, "3")), HasSubstr(seance(lundi, "4")),
                             HasSubstr(seance(mardi, "4")), Not(HasSubstr(seance(mardi, "5")))));
  EXPECT_EQ(appelle(ComposerListeDeSeances, demande(classeA, 0)), "");
}

TEST_F(FicheCours, CoursesThatNoTimetableOfAClassShowsAreNotToldThere) {
  const Cardinal classeA = classe("A"), maths = matiere("Maths");
  const Cardinal duTD = cours(maths, 0, {partie(classeA, TypeGenreRessource::TD, "gr1", "Groupes")});
  const Cardinal autre = cours(maths, 2, {classe("B")});
  const auto refuse = [&](Cardinal numero) {
    const std::string appel = demande(classeA, numero) + "<Domaine T=\"8\">[3]</Domaine>";
    const bool fiche = appelle(CreerFicheCours, appel) == appelle(CreerFicheCoursNonAutorisee);
    EXPECT_EQ(appelle(ComposerListeDeSeances, appel).empty(), fiche);
    return fiche;
  };
  EXPECT_FALSE(refuse(duTD));
  EXPECT_TRUE(refuse(autre));
  EXPECT_TRUE(refuse(cours(maths, 4, {classeA}, TypeDomaine::Semaine(30))));  // not by naming a week that is open
  modifie(base.Matiere, maths, [](auto& m) { m.EstPublie = false; });
  EXPECT_TRUE(refuse(duTD));
}

TEST_F(FicheCours, ThePasswordOpensATabOfTheGuests) {
  session.ChallengeBis = "f3Kq9ZtB1mXw7Rsd";
  const auto ouvre = [&](const std::string& challenge) {
    return appelle(ValiderMotDePasseOnglet, "<NumeroGenreOnglet T=\"1\">3</NumeroGenreOnglet><Challenge T=\"3\">" +
                                                challenge + "</Challenge>") ==
           "<PARAMETRE><VALIDE T=\"2\">true</VALIDE></PARAMETRE>";
  };
  const auto code = [&](const std::string& cle) {
    return TCryptageInternet::FluxCrypteStringUtf8(session.ChallengeBis + "##ABCDEFHJKMNPQR", cle);
  };
  EXPECT_FALSE(ouvre(code("")));  // a tab without password has none to know
  regle({{"Espace", HttpEspace_Invites}, {"Onglet", OngletInternetDiplomes}}, "MotDePasse", "Kd7v");
  for (const std::string& faux : {code("Kd7w"), session.ChallengeBis, std::string()}) EXPECT_FALSE(ouvre(faux)) << faux;
  EXPECT_TRUE(session.MotsDePasseOnglets.empty());
  EXPECT_TRUE(ouvre(code("Kd7v")));
  EXPECT_EQ(session.MotsDePasseOnglets.at(OngletInternetDiplomes), "Kd7v");
}

}  // namespace
