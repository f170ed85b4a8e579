#include "tests/web/client.h"

using testing::HasSubstr;
using testing::Not;

namespace {

using enum TypeGenreRessource;
using Chemin = std::vector<std::pair<const char*, Cardinal>>;

class DroitsDesVisiteurs : public SessionsDuSite {
 protected:
  DroitsDesVisiteurs() {
    Ressource(Professeur, 11, "Martin");
    Ressource(Classe, 12, "Première A");
  }
  template <typename Changement>
  void Regler(const Chemin& chemin, Changement changement) {
    TXiPublicationSurInternet& reglages = base.Xi.PublicationSurInternet;
    Cardinal numero = 0;
    for (const auto& [nom, indice] : chemin) {
      numero = reglages.NumeroArticleDIdentPereNomEtIndice(reglages.NumeroEnIdent(numero), nom, indice);
    }
    TypePublicationSurInternet reglage = reglages.Get(numero);
    changement(reglage);
    reglages.ModifierCS(numero, reglage);
  }
  void PublierOnglet(TypeHttpEspace espace, Cardinal onglet) {
    const auto publier = [](auto& reglage) { reglage.Publie = true; };
    Regler({{"Espace", espace}, {"Onglet", onglet}}, publier);
    Regler({{"Espace", espace}, {"Onglet", onglet}, {"Onglet", onglet}}, publier);
  }
  // How many of the functions that tell of a timetable answer about this resource.
  static int Reponses(ClientDeTest& client, const std::string& ressource) {
    const std::string parametres =
        "<RessourceInternet " + ressource +
        "/><NumeroSemaine T=\"1\">3</NumeroSemaine><GenrePeriodeKRT T=\"1\">1</GenrePeriodeKRT>";
    int nombre = client.Appeler("FonctionRenvoyerFicheCours", parametres).find("Non autorisé") == std::string::npos;
    nombre += client.Appeler("FonctionDomaineDePresence", parametres).find("<NOMRESSOURCE") == std::string::npos;
    for (const char* fonction : {"FonctionEmploiDuTemps", "FonctionRenvoyerKRTCoursMultiple"}) {
      nombre += client.Appeler(fonction, parametres).find("<ListeCours") != std::string::npos;
    }
    return nombre;
  }
  static constexpr const char* kMartin = "G=\"0\" N=\"11\"";
  static constexpr const char* kClasse = "G=\"1\" N=\"12\"";
};

TEST_F(DroitsDesVisiteurs, TimetablesAreSeenWhereTheirTabIsPublished) {
  ClientDeTest client = Client(HttpEspace_Etudiants);
  EXPECT_EQ(Reponses(client, kMartin), 0);
  EXPECT_EQ(Reponses(client, kClasse), 4);
  PublierOnglet(HttpEspace_Etudiants, OngletInternetEnseignants);
  client.Ouvrir(HttpEspace_Etudiants);
  EXPECT_EQ(Reponses(client, kMartin), 4);

  // Before they sign in teachers see nothing, whatever is published.
  PublierOnglet(HttpEspace_Enseignants, OngletInternetEnseignants);
  PublierOnglet(HttpEspace_Enseignants, OngletInternetEtudiants);
  client.Ouvrir(HttpEspace_Enseignants);
  EXPECT_EQ(Reponses(client, kMartin), 0);
  EXPECT_EQ(Reponses(client, kClasse), 0);
}

TEST_F(DroitsDesVisiteurs, GuestsNeedThePasswordOfATab) {
  const Chemin onglet = {{"Espace", HttpEspace_Invites}, {"Onglet", OngletInternetDiplomes}};
  const auto regler = [&](const char* nom, const char* valeur) {
    Chemin chemin = onglet;
    chemin.emplace_back(nom, 0);
    Regler(chemin, [&](auto& reglage) { reglage.Valeur = valeur; });
  };
  regler("AvecMotDePasse", "true");
  regler("MotDePasse", "sésame");
  Publier("Espace", HttpEspace_Invites, true);
  ClientDeTest client = Client(HttpEspace_Invites);
  client.session = client.ordre = 0;
  const std::string defi =
      ClientDeTest::Variable(client.Appeler("FonctionParametres", "<Espace G=\"2\"/>"), "ChallengeBis");
  const auto ouvrir = [&](const std::string& challenge) {
    return client.Appeler(
        "FonctionMotDePasseOngletValide",
        "<NumeroGenreOnglet T=\"1\">3</NumeroGenreOnglet><Challenge T=\"3\">" + challenge + "</Challenge>");
  };
  const std::string noms =
      "<GenreRessource T=\"1\">1</GenreRessource><GenreRecherche T=\"1\" G=\"1\">1</GenreRecherche><NomRessource "
      "T=\"3\">*</NomRessource>";
  EXPECT_EQ(Reponses(client, kClasse), 0);
  for (const std::string& faux :
       {defi, CoderFlux(defi, "", TypeCodageFlux::AES), CoderFlux(defi, "autre", TypeCodageFlux::AES)}) {
    EXPECT_THAT(ouvrir(faux), HasSubstr("false"));
  }
  EXPECT_EQ(Reponses(client, kClasse), 0);
  EXPECT_THAT(client.Appeler("FonctionRenvoyerListeDeRessource", noms), Not(HasSubstr("Première A")));
  EXPECT_THAT(ouvrir(CoderFlux(defi, "sésame", TypeCodageFlux::AES)), HasSubstr("true"));
  EXPECT_EQ(Reponses(client, kClasse), 4);
  EXPECT_THAT(client.Appeler("FonctionRenvoyerListeDeRessource", noms), HasSubstr("Première A"));
}

TEST_F(DroitsDesVisiteurs, WeeksThatCannotBeRightAreRefused) {
  ClientDeTest client = Client(HttpEspace_Etudiants);
  const auto demander = [&](const std::string& parametres) {
    return client.Appeler("FonctionEmploiDuTemps", parametres + "<GenrePeriodeKRT T=\"1\">1</GenrePeriodeKRT>");
  };
  const std::string classe = std::string("<RessourceInternet ") + kClasse + "/>";
  EXPECT_THAT(demander(classe + "<NumeroSemaine T=\"1\">52</NumeroSemaine>"), HasSubstr("<ListeCours"));
  EXPECT_THAT(demander(classe + "<NumeroSemaine T=\"1\">53</NumeroSemaine>"), Not(HasSubstr("<ListeCours")));
  EXPECT_THAT(demander("<RessourceInternet G=\"1\" N=\"11\"/><NumeroSemaine T=\"1\">3</NumeroSemaine>"),
              Not(HasSubstr("<ListeCours")));
}

}  // namespace
