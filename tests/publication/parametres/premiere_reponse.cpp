/*
 * Asks for the parameters that a browser gets first for its space, and checks which elements come,
 * in what order and with what values. Each test changes settings or tables in base, calls appelle
 * for one space and walks through the nodes it returns. Those nodes belong to the one document
 * that the fixture keeps, which the next call fills anew, so they must be read before appelle is
 * called again.
 */
#include "publication/parametres/premiere_reponse.h"

#include "tests/publication/navigateur.h"

namespace {

using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;

struct PremiereReponse : Navigateur {
  // Hides the appelle of Navigateur, hence the qualified call inside. The answer is a row of
  // elements side by side, so they are wrapped in one R to make a document that can be read.
  pugi::xml_node appelle(TypeHttpEspace espace) {
    session.Espace = espace;
    session.Numero = 12;
    session.ChallengeBis = "f3Kq";
    EXPECT_TRUE(TXmlDonneesProduit::LireDocument("<R>" + Navigateur::appelle(kFonctionParametres) + "</R>", reponse));
    return reponse.document_element();
  }
  // Repeated names are kept, so the lists below also fix how many tabs or resources there are.
  static std::vector<std::string> noms(pugi::xml_node pere) {
    std::vector<std::string> noms;
    for (const pugi::xml_node fils : pere.children()) noms.push_back(fils.name());
    return noms;
  }
  pugi::xml_document reponse;
};

TEST_F(PremiereReponse, HoldsWhatTheSpaceNeedsThenTheSession) {
  const pugi::xml_node etudiants = appelle(HttpEspace_Etudiants);
  EXPECT_THAT(noms(etudiants),
              ElementsAre("AvecDebug", "AvecFenetreDebug", "ParametreGeneral", "Divers", "Espace", "OngletGeneral",
                          "OngletGeneral", "OngletGeneral", "OngletGeneral", "OngletGeneral", "OngletGeneral",
                          "PlanningGeneral", "RechercheGenerale", "RechercheGenerale", "RechercheGenerale", "Ressource",
                          "Ressource", "Ressource", "Ressource", "Ressource", "Ressource", "Traductions",
                          "ChallengeBis", "NumeroSession"));
  EXPECT_EQ(TXmlDonneesProduit::GetGenre(etudiants.child("Espace")), HttpEspace_Etudiants);
  // The same publication has just served students, and teachers must still get the texts of their
  // own space.
  EXPECT_TRUE(appelle(HttpEspace_Enseignants).child("Traductions").child("Saisie.Enregistree")) << "after a student";

  EXPECT_THAT(noms(appelle(HttpEspace_Accueil)),
              ElementsAre("AvecDebug", "AvecFenetreDebug", "ParametreGeneral", "Divers", "PageAccueil", "Traductions",
                          "ChallengeBis", "NumeroSession"));
  // Here neither the settings nor the elements of the session follow the two debug flags.
  EXPECT_THAT(noms(appelle(HttpEspace_Administratifs)), ElementsAre("AvecDebug", "AvecFenetreDebug"));
}

TEST_F(PremiereReponse, HomePageNamesThePublishedSpaces) {
  const pugi::xml_node general = appelle(HttpEspace_Accueil).child("ParametreGeneral");
  std::string urls;
  // UrlEspace in Navigateur makes these: a slash, then the number of the space.
  for (const pugi::xml_node url : general.children("Url")) urls += std::string(url.attribute("L").value()) + ' ';
  EXPECT_EQ(urls, "/0 /1 /2 ");
  EXPECT_FALSE(appelle(HttpEspace_Etudiants).child("ParametreGeneral").child("Url"));
}

TEST_F(PremiereReponse, DescribesTheYearAndTheDay) {
  base.ParametresTemps.Modifier([](auto& temps) { temps.JoursOuvres = {1, 2, 4}; });
  base.LibelleHeure.Modifier([](auto& libelles) {
    for (Cardinal place = 0; place < kParJour; ++place) {
      // Only even places show their beginning, and only the last place shows its end.
      libelles.Heure(H_Debut, place) = {.StrHeure = std::to_string(place), .VisibleEcran = place % 2 == 0};
      libelles.Heure(H_Fin, place) = {.StrHeure = "f", .VisibleEcran = place == kParJour - 1};
    }
  });
  // From the second Monday to the Tuesday after it.
  const TDateTime lundi = base.ParametresTemps->PremiereDate + 7;
  // Both dates are included, which makes nine days.
  base.JourFerie.CreerArticle({.Ident = 1, .DateDebut = lundi, .DateFin = lundi + 8});
  base.Famille.CreerArticle({.Ident = 1, .Genres = {GF_Salles}, .Nom = "Équipement"});

  const pugi::xml_node general = appelle(HttpEspace_Etudiants).child("ParametreGeneral");
  const auto valeur = [&](const char* nom) { return std::string(general.child(nom).text().get()); };
  EXPECT_EQ(valeur("PremiereDate"), "05/09/2011");
  EXPECT_EQ(valeur("JoursOuvres"), "[1..2,4]");
  EXPECT_EQ(valeur("NombreJoursOuvres"), "3");
  // In week 3 the holiday takes working days 1 and 2 but leaves day 4, so only week 2 is closed
  // throughout.
  EXPECT_EQ(valeur("SemainesFeriees"), "[2]");
  // One digit for each day: 7 open, 9 closed and 349 open make 365.
  EXPECT_EQ(valeur("JoursFeries"), std::string(7, '0') + std::string(9, '1') + std::string(349, '0'));
  EXPECT_EQ(valeur("AvecFamilleDeSalle"), "true");
  // A hidden beginning leaves its entry empty: 0, nothing, 2, nothing. After the twenty beginnings
  // comes one more entry, the end of the last place.
  EXPECT_THAT(valeur("LibelleHeures"), testing::StartsWith("0!!!!2!!!!"));
  EXPECT_THAT(valeur("LibelleHeures"), testing::EndsWith("18!!!!f"));
  // This list ignores visibility, so 19 stands here although it is empty above.
  EXPECT_THAT(valeur("LibelleHeuresDebut"), testing::EndsWith("!!18!!19!!"));
}

TEST_F(PremiereReponse, PhonesLookLikeTheLargerSpaceAndShowItsTabs) {
  // Set on the larger space, and expected in the answer to the phone.
  regle({{"Espace", HttpEspace_Enseignants}}, "EnteteNom", "Enseignants du lycée");
  pugi::xml_node reponse = appelle(HttpMobile_Enseignants);
  EXPECT_THAT(noms(reponse.child("Espace")),
              ElementsAre("NumeroGenreEspace", "NumeroGenreRessource", "Onglet", "Onglet", "CouleurFond",
                          "CouleurTexte", "CouleurIntermediaire", "CouleurListe", "EnteteNom", "NumeroGenreRecherche"));
  EXPECT_STREQ(reponse.child("Espace").child_value("EnteteNom"), "Enseignants du lycée");
  EXPECT_STREQ(reponse.child("Traductions").child_value("Mobile.Connexion.SaisieNom"), "Saisissez votre identifiant");

  depublie({{"Espace", HttpEspace_Enseignants}, {"Onglet", 0}, {"Onglet", OngletInternetDebutDesCours}});
  // The node from the first call died with this one, so it has to be assigned again.
  reponse = appelle(HttpMobile_Enseignants);
  EXPECT_TRUE(TXmlDonneesProduit::GetCategorieParGenre(reponse.child("Espace"), "Onglet", OngletInternetEnseignants));
  EXPECT_FALSE(
      TXmlDonneesProduit::GetCategorieParGenre(reponse.child("Espace"), "Onglet", OngletInternetDebutDesCours));
}

TEST_F(PremiereReponse, SettingsThatAreNotPublishedOrNotReadableStayHere) {
  // This cannot be read as a colour: the answer falls back to black, and the journal names the
  // value.
  regle({{"Espace", HttpEspace_Etudiants}}, "CouleurFond", "bleu");
  // Takes away the tab of students, while that of classes stays.
  base.ParametresConfiguration.Modifier([](auto& configuration) { configuration.GestionParEleves = false; });
  const pugi::xml_node espace = appelle(HttpEspace_Etudiants).child("Espace");
  EXPECT_STREQ(espace.child_value("CouleurFond"), "#000000");
  EXPECT_THAT(journal, HasSubstr("bleu"));
  EXPECT_FALSE(TXmlDonneesProduit::GetCategorieParGenre(espace, "Onglet", OngletInternetEnseignants));  // hidden
  EXPECT_FALSE(TXmlDonneesProduit::GetCategorieParGenre(espace, "Onglet", OngletInternetEtudiants));
  EXPECT_TRUE(TXmlDonneesProduit::GetCategorieParGenre(espace, "Onglet", OngletInternetDiplomes));
}

}  // namespace
