#include <set>

#include "tests/web/client.h"
#include "web/sessions/fonctions.h"

using testing::HasSubstr;
using testing::Not;

namespace {

using enum TypeGenreRessource;
using Chemin = std::vector<std::pair<const char*, Cardinal>>;

class DroitsDesVisiteurs : public SessionsDuSite {
 protected:
  DroitsDesVisiteurs() {
    Ressource(Professeur, 11, "Martin", "secret");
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
  void PublierChemin(const Chemin& chemin, bool publie) {
    Regler(chemin, [&](auto& reglage) { reglage.Publie = publie; });
  }
  NavigateurDeTest Connecte(const std::string& professeur, TypeHttpEspace espace = HttpEspace_Enseignants) {
    NavigateurDeTest client = Client(espace);
    EXPECT_TRUE(client.SeConnecter("<RessourceInternet " + professeur + "/>", "secret"));
    return client;
  }
  static std::string Liste(NavigateurDeTest& client, TypeHttpRessourceInternet genre) {
    return NavigateurDeTest::Variable(
        client.Appeler(
            "FonctionRenvoyerListeDeRessource",
            R"(<GenreRecherche T="1">1</GenreRecherche><NomRessource T="3">*</NomRessource><GenreRessource T="1">)" +
                std::to_string(genre) + "</GenreRessource>"),
        "Nom");
  }
  // How many of the functions that tell of a timetable answer about this resource.
  static int Reponses(NavigateurDeTest& client, const std::string& ressource) {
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
  NavigateurDeTest client = Client(HttpEspace_Etudiants);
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
  NavigateurDeTest client = Client(HttpEspace_Invites);
  client.session = client.ordre = 0;
  const std::string defi =
      NavigateurDeTest::Variable(client.Appeler("FonctionParametres", "<Espace G=\"2\"/>"), "ChallengeBis");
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
  regler("MotDePasse", "autre");
  EXPECT_EQ(Liste(client, RessourceInternetDiplomes), "");
}

TEST_F(DroitsDesVisiteurs, WeeksThatCannotBeRightAreRefused) {
  NavigateurDeTest client = Client(HttpEspace_Etudiants);
  const auto demander = [&](const std::string& parametres) {
    return client.Appeler("FonctionEmploiDuTemps", parametres + "<GenrePeriodeKRT T=\"1\">1</GenrePeriodeKRT>");
  };
  const std::string classe = std::string("<RessourceInternet ") + kClasse + "/>";
  EXPECT_THAT(demander(classe + "<NumeroSemaine T=\"1\">52</NumeroSemaine>"), HasSubstr("<ListeCours"));
  EXPECT_THAT(demander(classe + "<NumeroSemaine T=\"1\">53</NumeroSemaine>"), Not(HasSubstr("<ListeCours")));
  EXPECT_THAT(demander("<RessourceInternet G=\"1\" N=\"11\"/><NumeroSemaine T=\"1\">3</NumeroSemaine>"),
              Not(HasSubstr("<ListeCours")));
}

// Each function, in each space, asked for a student in every way that a parameter can name one.
TEST_F(DroitsDesVisiteurs, ASchoolThatHidesItsStudentsNamesNone) {
  Eleve(51, "Aubin", "Zoé");
  const std::string recherche =
      R"(<GenreRecherche T="1" G="1">1</GenreRecherche><NomRessource T="3">*</NomRessource>)"
      R"(<AvecPublicationForcee T="2">true</AvecPublicationForcee><NumeroSemaine T="1">3</NumeroSemaine>)";
  const std::string seule = R"(<PourRessource T="2">true</PourRessource><Utilisateur G="2" N="51"/>)";
  const std::string questions[] = {
      R"(<GenreRessource T="1">2</GenreRessource>)", R"(<GenreRessource T="1">258</GenreRessource>)",
      R"(<GenreRessource T="1">0</GenreRessource>)" + seule, R"(<GenreRessource T="1">1</GenreRessource>)" + seule,
      R"(<GenreRessource T="1">1</GenreRessource><RessourceInternet G="2" N="51"/>)"};
  const auto bavardes = [&](TypeHttpEspace espace, bool connecte = false) {
    std::set<std::string_view> noms;
    for (const Fonction& fonction : Fonctions()) {
      NavigateurDeTest client = Client(espace);
      if (connecte) EXPECT_TRUE(client.SeConnecter(std::string("<RessourceInternet ") + kMartin + "/>", "secret"));
      for (const std::string& question : questions) {
        if (client.Appeler(std::string(fonction.Nom), recherche + question).find("Aubin") != std::string::npos)
          noms.insert(fonction.Nom);
      }
    }
    return noms;
  };
  Publier("Espace", HttpEspace_Invites, true);
  PublierOnglet(HttpEspace_Invites, OngletInternetEtudiants);
  PublierOnglet(HttpEspace_Invites, OngletInternetDiplomes);
  EXPECT_THAT(bavardes(HttpEspace_Invites),
              testing::IsSupersetOf({"FonctionRenvoyerListeDeRessource", "FonctionListeDeTDEtOptionDuDiplome"}));

  Regler({{"Espace", HttpEspace_Invites}, {"Onglet", OngletInternetEtudiants}, {"AvecMotDePasse", 0}},
         [](auto& reglage) { reglage.Valeur = "true"; });
  Publier("Espace", HttpEspace_Etudiants, false);
  Publier("Espace", HttpMobile_Etudiants, false);
  Regler({{"Espace", HttpEspace_Enseignants}, {"Onglet", OngletInternetEtudiants}, {"Onglet", OngletInternetEtudiants}},
         [](auto& reglage) { reglage.Publie = false; });
  for (std::uint8_t espace = 0; espace < kNombreEspaces; ++espace) {
    EXPECT_THAT(bavardes(static_cast<TypeHttpEspace>(espace)), testing::IsEmpty()) << int{espace};
  }
  EXPECT_THAT(bavardes(HttpMobile_Enseignants, true), testing::IsEmpty());
}

TEST_F(DroitsDesVisiteurs, ATeacherWhoSeesOnlyHimselfSeesNoColleague) {
  Ressource(Professeur, 13, "Durand");
  const auto publier = [&](Cardinal onglet, Cardinal sousOnglet, bool publie) {
    Regler({{"Espace", HttpEspace_Enseignants}, {"Onglet", onglet}, {"Onglet", sousOnglet}},
           [&](auto& reglage) { reglage.Publie = publie; });
  };
  publier(OngletInternetMesDonnees, OngletInternetSaisieProgramme, true);
  publier(OngletInternetEnseignants, OngletInternetEnseignants, false);
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  ASSERT_TRUE(client.SeConnecter("<RessourceInternet G=\"0\" N=\"11\"/>", "secret"));
  const auto nommer = [&](const std::string& ident) {
    return client.Appeler("FonctionRenvoyerListeDeRessource",
                          R"(<GenreRecherche T="1">1</GenreRecherche><PourRessource T="2">true</PourRessource>)"
                          "<Utilisateur G=\"0\" N=\"" +
                              ident + "\"/><Professeur N=\"" + ident + "\"/>");
  };
  EXPECT_THAT(nommer("11"), HasSubstr("Martin"));
  EXPECT_THAT(nommer("13"), Not(HasSubstr("Durand")));
  const std::string semaine = "<NumeroSemaine T=\"1\">3</NumeroSemaine><GenrePeriodeKRT T=\"1\">1</GenrePeriodeKRT>";
  EXPECT_THAT(client.Appeler("PageProgramme", semaine + "<RessourceInternet G=\"0\" N=\"11\"/>"),
              HasSubstr("<ListeCours"));
  EXPECT_THAT(client.Appeler("PageProgramme", semaine + "<RessourceInternet G=\"0\" N=\"13\"/>"),
              Not(HasSubstr("<ListeCours")));
}

TEST_F(DroitsDesVisiteurs, ThePageOfBookingsNeedsItsTabAndShowsNoColleague) {
  Ressource(Professeur, 13, "Durand");
  const auto publier = [&](const Chemin& onglet, bool publie) {
    Chemin chemin = {{"Espace", HttpEspace_Enseignants}};
    chemin.insert(chemin.end(), onglet.begin(), onglet.end());
    Regler(chemin, [&](auto& reglage) { reglage.Publie = publie; });
  };
  const auto page = [&](const std::string& identMontre) {
    NavigateurDeTest client = Client(HttpEspace_Enseignants);
    EXPECT_TRUE(client.SeConnecter("<RessourceInternet G=\"0\" N=\"11\"/>", "secret"));
    return client.Appeler("PageReservationDeSalle",
                          "<AvecCours T=\"2\">true</AvecCours><NumeroSemaine T=\"1\">3</NumeroSemaine>"
                          "<GenrePeriodeKRT T=\"1\">1</GenrePeriodeKRT><RessourceInternet G=\"0\" N=\"" +
                              identMontre + "\"/>");
  };
  const Chemin reserver = {{"Onglet", OngletInternetMesDemandes}, {"Onglet", OngletInternetSaisieReserverSalle}};
  publier({{"Onglet", OngletInternetEnseignants}, {"Onglet", OngletInternetEnseignants}}, false);
  publier({reserver.front()}, true);
  publier(reserver, true);
  EXPECT_THAT(page("11"), HasSubstr("<ListeCours"));
  EXPECT_THAT(page("13"), Not(HasSubstr("<ListeCours")));
  publier(reserver, false);
  EXPECT_THAT(page("11"), Not(HasSubstr("<ListeCours")));
}

TEST_F(DroitsDesVisiteurs, WhoIsNotPublishedIsNotFoundByHisIdent) {
  const Cardinal aubin = Eleve(51, "Aubin", "Zoé");
  PublierOnglet(HttpEspace_Etudiants, OngletInternetEnseignants);
  PublierChemin(
      {{"Espace", HttpEspace_Etudiants}, {"Onglet", OngletInternetEtudiants}, {"Onglet", OngletInternetReleveAbsence}},
      true);
  NavigateurDeTest client = Client(HttpEspace_Etudiants);
  const auto reponsesSurAubin = [&] {
    return std::ranges::count_if(Fonctions(), [&](const Fonction& fonction) {
      const std::string reponse = client.Appeler(
          std::string(fonction.Nom),
          R"(<RessourceInternet G="2" N="51"/><Utilisateur G="2" N="51"/><PourRessource T="2">true</PourRessource>)"
          R"(<GenreRecherche T="1">1</GenreRecherche>)");
      return testing::Value(reponse, testing::ContainsRegex("Aubin|<ListeCours|<ListeAbsences"));
    });
  };
  EXPECT_EQ(reponsesSurAubin(), 6);
  Cacher(base.Xi.Eleve, aubin);
  EXPECT_EQ(reponsesSurAubin(), 0);

  Cacher(base.Xi.Ressource, base.Xi.Ressource.IdentEnNumero(11));
  EXPECT_EQ(Reponses(client, kMartin), 0);
  for (const TypeHttpEspace espace : {HttpEspace_Enseignants, HttpMobile_Enseignants}) {
    NavigateurDeTest martin = Connecte(kMartin, espace);
    EXPECT_EQ(Reponses(martin, kMartin), 4);
  }
}

TEST_F(DroitsDesVisiteurs, WhatTheSchoolClosesIsClosedToThoseWhoAreThere) {
  NavigateurDeTest etudiant = Client(HttpEspace_Etudiants), martin = Connecte(kMartin);
  EXPECT_EQ(Reponses(martin, kClasse), 4);
  PublierChemin({{"Espace", HttpEspace_Enseignants}, {"Onglet", OngletInternetDiplomes}}, false);  // not those in it
  EXPECT_EQ(Reponses(martin, kClasse), 0);
  EXPECT_EQ(Reponses(martin, kMartin), 4);
  EXPECT_EQ(Liste(etudiant, RessourceInternetDiplomes), "Première A");
  Publier("Espace", HttpEspace_Etudiants, false);
  EXPECT_EQ(Liste(etudiant, RessourceInternetDiplomes), "");
}

TEST_F(DroitsDesVisiteurs, ATabForReadingOnlyTakesNoEntries) {
  const struct {
    const char* Saisie;
    Cardinal Onglet;
    std::vector<Cardinal> SousOnglets;
  } saisies[] = {
      {"SaisieIndisponibilites", OngletInternetMesDonnees, {OngletInternetSaisieIndisponibilites}},
      {"SaisieProgramme", OngletInternetMesDonnees, {OngletInternetSaisieProgramme}},
      {"SaisieAbsences", OngletInternetMesDonnees, {OngletInternetSaisieAbsence}},
      {"SaisieReservationDeSalle",
       OngletInternetMesDemandes,
       {OngletInternetSaisieReserverSalle, OngletInternetDemandesEnCours}},
  };
  site->Saisies.Activer();
  NavigateurDeTest martin = Connecte(kMartin);
  for (const auto& [saisie, onglet, sousOnglets] : saisies) {
    Chemin chemin{{"Espace", HttpEspace_Enseignants}, {"Onglet", onglet}};
    PublierChemin(chemin, true);
    for (const Cardinal sousOnglet : sousOnglets) {
      chemin.resize(2);
      chemin.emplace_back("Onglet", sousOnglet);
      PublierChemin(chemin, true);
    }
    for (const Cardinal sousOnglet : sousOnglets) {
      EXPECT_THAT(martin.Appeler(saisie, ""), HasSubstr("<Traitement")) << saisie;
      Regler({{"Espace", HttpEspace_Enseignants}, {"Onglet", onglet}, {"Onglet", sousOnglet}, {"AvecSaisie", 0}},
             [](auto& reglage) { reglage.Valeur = "false"; });
    }
    EXPECT_THAT(martin.Appeler(saisie, ""), Not(HasSubstr("<Traitement"))) << saisie;
  }
}

TEST_F(DroitsDesVisiteurs, AHiddenTabKeepsNoBookingsOpen) {
  const Chemin demandes = {{"Espace", HttpEspace_Enseignants}, {"Onglet", OngletInternetMesDemandes}};
  const auto sousOnglet = [&](Cardinal numero) { return Chemin{demandes[0], demandes[1], {"Onglet", numero}}; };
  PublierChemin(demandes, true);
  PublierChemin(sousOnglet(OngletInternetSaisieReserverSalle), true);
  PublierChemin(sousOnglet(OngletInternetDemandesEnCours), false);
  site->Saisies.Activer();
  NavigateurDeTest martin = Connecte(kMartin);
  EXPECT_THAT(martin.Appeler("SaisieReservationDeSalle", ""), HasSubstr("<Traitement"));
  Chemin saisie = sousOnglet(OngletInternetSaisieReserverSalle);
  saisie.emplace_back("AvecSaisie", 0);
  Regler(saisie, [](auto& reglage) { reglage.Valeur = "false"; });
  EXPECT_THAT(martin.Appeler("SaisieReservationDeSalle", ""), Not(HasSubstr("<Traitement")));
}

TEST_F(DroitsDesVisiteurs, StudentsAreNotNamedBehindATabThatNobodySees) {
  Eleve(51, "Aubin", "Zoé");
  const auto liste = [&](TypeHttpEspace espace) {
    NavigateurDeTest client = Client(espace);
    return Liste(client, RessourceInternetEtudiants);
  };
  const Chemin onglet = {{"Espace", HttpEspace_Etudiants}, {"Onglet", OngletInternetEtudiants}};
  EXPECT_EQ(liste(HttpMobile_Etudiants), "Aubin");
  PublierChemin(onglet, false);
  EXPECT_EQ(liste(HttpMobile_Etudiants), "");
  PublierChemin(onglet, true);
  base.Xi.ParametresConfiguration.Modifier([](auto& configuration) { configuration.GestionParEleves = false; });
  EXPECT_EQ(liste(HttpEspace_Etudiants), "");
}

TEST_F(DroitsDesVisiteurs, FirstSessionsMayBePublishedWithoutTheTimetables) {
  Cours(61, {base.Xi.Ressource.IdentEnNumero(12)});
  const auto cacher = [&](Cardinal onglet) {
    PublierChemin({{"Espace", HttpEspace_Enseignants}, {"Onglet", OngletInternetDiplomes}, {"Onglet", onglet}}, false);
  };
  NavigateurDeTest martin = Connecte(kMartin);
  const auto debuts = [&] {
    return martin.Appeler(
        "FonctionDateDebutCours",
        R"(<RessourceInternet G="1" N="12"/><AvecDetailSeance/><AvecTdOption/><AvecPromotion/><AvecLien/>)");
  };
  cacher(OngletInternetDiplomes);
  EXPECT_THAT(debuts(), HasSubstr("<Element"));
  cacher(OngletInternetDebutDesCours);
  EXPECT_THAT(debuts(), Not(HasSubstr("<Element")));
}

TEST_F(DroitsDesVisiteurs, FreeRoomsAreToldWhereTheirTabIsPublished) {
  NavigateurDeTest martin = Connecte(kMartin), etudiant = Client(HttpEspace_Etudiants);
  const auto apprend = [](NavigateurDeTest& client) {
    return client.Appeler("FonctionSallesLibres", "").find("<ListeSalles") != std::string::npos;
  };
  const Chemin salles = {{"Espace", HttpEspace_Enseignants}, {"Onglet", OngletInternetSalles}};
  PublierChemin({salles[0], salles[1], {"Onglet", OngletInternetSallesLibres}}, true);
  EXPECT_TRUE(apprend(martin));
  EXPECT_FALSE(apprend(etudiant));
  PublierChemin(salles, false);
  EXPECT_FALSE(apprend(martin));
}

// What the site keeps of an answer goes with what it was made from.
TEST_F(DroitsDesVisiteurs, KeptAnswersTellWhatTheBaseHoldsNow) {
  const Cardinal salle = Ressource(Salle, 14, "A101");
  PublierChemin(
      {{"Espace", HttpEspace_Enseignants}, {"Onglet", OngletInternetSalles}, {"Onglet", OngletInternetSallesLibres}},
      true);
  NavigateurDeTest martin = Connecte(kMartin);
  const auto libres = [&] { return martin.Appeler("FonctionSallesLibres", R"(<Domaine T="8">[3]</Domaine>)"); };
  EXPECT_THAT(libres(), HasSubstr("L=\"0>14\""));
  Cours(61, {salle});
  EXPECT_THAT(libres(), Not(HasSubstr("L=\"0>14\"")));

  const auto classes = [&] {
    return martin.Appeler("FonctionRenvoyerListeDeRessource",
                          R"(<GenreRecherche T="1">2</GenreRecherche><NomRessource T="3">*</NomRessource>)"
                          R"(<GenreRessource T="1">1</GenreRessource>)");
  };
  classes();
  base.Xi.LibelleClasse.CreerArticle(
      {.Ident = 1, .NumeroClasse = base.Xi.Ressource.IdentEnNumero(12), .NomComplet = "Première année"});
  EXPECT_THAT(classes(), HasSubstr("Première année"));
}

// Martin teaches the class of Aubin, Durand does not.
class DroitsDesCollegues : public DroitsDesVisiteurs {
 protected:
  DroitsDesCollegues() {
    Ressource(Professeur, 13, "Durand", "secret");
    const Cardinal classe = base.Xi.Ressource.IdentEnNumero(12);
    base.Xi.RelationRessourceEleve.CreerArticle(
        {.Ident = 1, .NumeroRessource = classe, .NumeroEleve = Eleve(51, "Aubin", "Zoé")});
    Cours(61, {base.Xi.Ressource.IdentEnNumero(11), classe});
  }
  static constexpr const char* kDurand = "G=\"0\" N=\"13\"";
};

TEST_F(DroitsDesCollegues, RollCallsAndAvailabilitiesAreOnesOwn) {
  for (const Cardinal onglet : {OngletInternetSaisieAbsence, OngletInternetSaisieIndisponibilites}) {
    PublierChemin({{"Espace", HttpEspace_Enseignants}, {"Onglet", OngletInternetMesDonnees}, {"Onglet", onglet}}, true);
  }
  const std::string deMartin = R"(<RessourceInternet G="0" N="11"/><Cours N="61"/><Date T="7">)" +
                               DateEnChaine(base.Xi.ParametresTemps->PremiereDate) + "</Date>";
  NavigateurDeTest martin = Connecte(kMartin), durand = Connecte(kDurand);
  for (const auto& [fonction, contenu] :
       {std::pair("PageSaisieAbsence", "Aubin"), {"FonctionDisponibilite", "<ListeJour"}}) {
    EXPECT_THAT(martin.Appeler(fonction, deMartin), HasSubstr(contenu));
    EXPECT_THAT(durand.Appeler(fonction, deMartin), Not(HasSubstr(contenu)));
  }
  // While a course only asks for a room, its class is whichever he has named.
  base.Xi.DemandeReservation.CreerArticle({.Ident = 1, .NumeroCours = base.Xi.Cours.IdentEnNumero(61)});
  EXPECT_THAT(martin.Appeler("PageSaisieAbsence", deMartin), Not(HasSubstr("Aubin")));
}

TEST_F(DroitsDesVisiteurs, TheNameOfAPartFollowsItsClass) {
  const Cardinal classe = base.Xi.Ressource.IdentEnNumero(12);
  const Cardinal partie = Ressource(TD, 14, "gr1");
  NavigateurDeTest client = Client(HttpEspace_Etudiants);
  const auto nom = [&] {
    return NavigateurDeTest::Variable(
        client.Appeler("FonctionRenvoyerListeDeRessource",
                       R"(<GenreRecherche T="1">2</GenreRecherche><PourRessource T="2">true</PourRessource>)"
                       R"(<Utilisateur G="4" N="14"/>)"),
        "Nom");
  };
  EXPECT_EQ(nom(), "gr1");
  base.Xi.RelationRessourcePartition.CreerArticle(
      {.Ident = 1,
       .NumeroRessource = partie,
       .NumeroPartition = base.Xi.Partition.CreerArticle({.Ident = 1, .Nom = "Langues", .NumeroClasse = classe})});
  EXPECT_THAT(nom(), HasSubstr("Première A"));
}

TEST_F(DroitsDesCollegues, AKeptListFollowsTheNamesAndWhenFilteredTheCoursesOfItsTeacher) {
  PublierOnglet(HttpEspace_Enseignants, OngletInternetEtudiants);
  NavigateurDeTest martin = Connecte(kMartin), durand = Connecte(kDurand);
  EXPECT_EQ(Liste(durand, RessourceInternetEtudiants), "Aubin");
  const Cardinal eleve = base.Xi.Eleve.NumerosArticles().front();
  TypeEleve aubin = base.Xi.Eleve.Get(eleve);
  aubin.Nom = "Aubry";
  base.Xi.Eleve.ModifierCS(eleve, aubin);
  EXPECT_EQ(Liste(durand, RessourceInternetEtudiants), "Aubry");

  Regler({{"Espace", HttpEspace_Enseignants}, {"Onglet", OngletInternetEtudiants}, {"AvecFiltre", 0}},
         [](auto& reglage) { reglage.Valeur = "true"; });
  EXPECT_EQ(Liste(martin, RessourceInternetEtudiants), "Aubry");
  EXPECT_EQ(Liste(durand, RessourceInternetEtudiants), "");
  Cours(62, {base.Xi.Ressource.IdentEnNumero(13), base.Xi.Ressource.IdentEnNumero(12)});
  EXPECT_EQ(Liste(durand, RessourceInternetEtudiants), "Aubry");
}

}  // namespace
