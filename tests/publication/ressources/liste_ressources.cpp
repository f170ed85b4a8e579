/*
 * Searches for teachers, rooms, classes and students by the beginning of a name or code, and
 * compares the lists that come back. The fixture creates people in base and turns a search into
 * the parameters of the page; cherche then returns the names alone, joined by !!. Some tests
 * repeat a search after changing a name or a setting, so that a list kept from before would show.
 */
#include "publication/ressources/liste_ressources.h"

#include "domaine/eleves/eleve.h"
#include "publication/parametres/http_parametres.h"
#include "tests/publication/navigateur.h"
#include "types/temps/dates.h"

namespace {

struct ListeRessources : Navigateur {
  // The values travel as GenreRecherche and come back as the genre of Recherche, so their order
  // must stay as it is.
  enum Par { Code, Nom, LibelleLong };

  static Fonction liste(void (*page)(Appel&)) {
    return {.Nom = "Liste", .Ecrire = page, .Sujet = THttpDonneesListeRessources::Sujet, .Droit = PourTous};
  }
  // What the page shows: "Martin=12 Dupont=13".
  std::string cherche(TypeHttpRessourceInternet genre, Par par, const std::string& debut,
                      const std::string& parametres = "", void (*page)(Appel&) = THttpDonneesListeRessources::Page) {
    // The extra parameters come last. R is needed because Recherche stands beside ListeRessources,
    // not inside it.
    const std::string reponse =
        appelle(liste(page), "<GenreRessource T=\"1\">" + std::to_string(genre) +
                                 "</GenreRessource><GenreRecherche T=\"1\">" + std::to_string(par) +
                                 "</GenreRecherche><NomRessource T=\"3\">" + debut + "</NomRessource>" + parametres);
    pugi::xml_document document;
    document.load_string(("<R>" + reponse + "</R>").c_str());
    const pugi::xml_node liste = document.child("R").child("ListeRessources");
    // The page must repeat what was asked, text and kind of search.
    EXPECT_EQ(liste.child("Libelle").text().get(), debut);
    EXPECT_EQ(document.child("R").child("Recherche").attribute("G").as_int(), par);
    return liste.child("Nom").text().get();
  }
  Cardinal personne(const std::string& nom, const std::string& prenom, const std::string& code) {
    const Cardinal numero = professeur(nom);
    modifie(base.Ressource, numero, [&](auto& r) {
      r.Prenom = prenom;
      r.Code = code;
    });
    return numero;
  }
  Cardinal eleve(const std::string& nom, Cardinal classe) {
    const Cardinal eleve = base.Eleve.CreerArticle({.Ident = ++Ecole::ident, .Nom = nom});
    base.RelationRessourceEleve.CreerArticle(
        {.Ident = ++Ecole::ident, .NumeroRessource = classe, .NumeroEleve = eleve});
    return eleve;
  }
};

TEST_F(ListeRessources, TheBeginningOfANameFindsWhoIsPublished) {
  personne("Martin", "Paul", "MPA");
  personne("DURAND", "", "");
  personne("Dupont", "Léa", "Dur");
  personne("Adu", "", "");
  personne("Martin", "Anne", "MAN");
  modifie(base.Ressource, personne("Dubois", "", ""), [](auto& r) { r.EstPublie = false; });
  const auto trouve = [&](Par par, const char* debut) { return cherche(RessourceInternetEnseignants, par, debut); };
  // Case does not count, and Adu is left out because only the beginning is compared. Dubois
  // matches but is not published.
  EXPECT_EQ(trouve(Nom, "du"), "Dupont!!DURAND");
  // The first name and code are added only where two people share a name; Dupont above stands
  // without hers.
  EXPECT_EQ(trouve(Nom, "mar"), "Martin Anne (MAN)!!Martin Paul (MPA)");
  // A star asks for everyone, but those without a code are left out. An empty text, by contrast,
  // finds nobody.
  EXPECT_EQ(trouve(Code, "*"), "Dur!!MAN!!MPA");
  EXPECT_EQ(trouve(Nom, ""), "");

  // Only who signs in may ask for the others.
  const std::string forcee = "<AvecPublicationForcee T=\"2\">true</AvecPublicationForcee>";
  // The ordinary page ignores the request for unpublished people; PageIdentification grants it.
  EXPECT_EQ(cherche(RessourceInternetEnseignants, Nom, "dub", forcee), "");
  EXPECT_EQ(cherche(RessourceInternetEnseignants, Nom, "dub", forcee, THttpDonneesListeRessources::PageIdentification),
            "Dubois");
}

TEST_F(ListeRessources, NumbersStandInTheOrderOfNames) {
  // Created in reverse, so that names and numbers must be sorted together. Since !! separates
  // names, a space follows each ! that has another after it or ends the name: Salle!!!B! becomes
  // "Salle! ! !B! ".
  const Cardinal b = salle("Salle!!!B!"), a = salle("Salle A");
  salle("Salles", 3);
  EXPECT_EQ(appelle(liste(THttpDonneesListeRessources::Page),
                    "<GenreRecherche T=\"1\">1</GenreRecherche><GenreRessource T=\"1\">3</GenreRessource>"
                    "<NomRessource T=\"3\">*</NomRessource>"),
            "<ListeRessources><Nom T=\"3\">Salle A!!Salle! ! !B! </Nom><Numero T=\"3\">" + ident(base.Ressource, a) +
                "!!" + ident(base.Ressource, b) +
                "</Numero><Libelle T=\"3\">*</Libelle></ListeRessources><Recherche G=\"1\"/>");
  // Needs no parameters: an empty list for a star, without Recherche.
  EXPECT_EQ(appelle(THttpDonneesListeRessources::PageSurEchec),
            "<ListeRessources><Nom T=\"3\"></Nom><Numero T=\"3\"></Numero><Libelle T=\"3\">*</Libelle>"
            "</ListeRessources>");
}

TEST_F(ListeRessources, StudentsAreFoundByTheNamesThatTheyBearNow) {
  const Cardinal a = classe("A"), alix = eleve("Alix", a);
  eleve("Durand", a);
  EXPECT_EQ(cherche(RessourceInternetEtudiants, Nom, "*"), "Alix!!Durand");
  // The first search already listed Alix, so the next must notice the new name. Both are now
  // Durand, and only the one who has a first name and a birth date shows them.
  modifie(base.Eleve, alix, [](auto& e) {
    e.Nom = "Durand";
    e.Prenom = "Léa";
    e.InfoNaissance.Date = EncoderDate({1995, 9, 5});
  });
  EXPECT_EQ(cherche(RessourceInternetEtudiants, Nom, "dur"), "Durand Léa (05/09/1995)!!Durand");
  // Students have no code to be found by.
  EXPECT_EQ(cherche(RessourceInternetEtudiants, Code, "*"), "");
}

TEST_F(ListeRessources, TeachersMayBeShownTheirOwnStudentsOnly) {
  session.Espace = HttpEspace_Enseignants;
  const Cardinal martin = professeur("Martin"), a = classe("A"), b = classe("B");
  eleve("Alix", a);
  eleve("Benoît", b);
  // Martin teaches only a group of B. Once the filter is on, that is enough for him to see the
  // class B and Benoît, who is linked to the class and not to the group.
  cours(matiere("Maths"), 0, {martin, partie(b, TypeGenreRessource::TD, "gr1", "Groupes")});
  const std::string utilisateur = "<Utilisateur G=\"0\" N=\"" + ident(base.Ressource, martin) + "\"/>";
  // Ties the session to Martin, whose courses the filter then goes by.
  session.IdentUtilisateur = base.Ressource.NumeroEnIdent(martin);
  EXPECT_EQ(cherche(RessourceInternetEtudiants, Nom, "*"), "Alix!!Benoît");
  regle({{"Espace", 0}, {"Onglet", OngletInternetEtudiants}}, "AvecFiltre", "true");
  regle({{"Espace", 0}, {"Onglet", OngletInternetDiplomes}}, "AvecFiltre", "true");
  EXPECT_EQ(cherche(RessourceInternetEtudiants, Nom, "*"), "Benoît");
  EXPECT_EQ(cherche(RessourceInternetDiplomes, Nom, "*"), "B");
  // With PourRessource the answer is the user named in the call, not the students.
  EXPECT_EQ(cherche(RessourceInternetEtudiants, Nom, "*", utilisateur + "<PourRessource T=\"2\">true</PourRessource>"),
            "Martin");
}

}  // namespace
