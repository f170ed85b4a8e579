#include <malloc.h>

#include "plateforme/chiffres.h"
#include "tests/web/client.h"

using testing::AllOf;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

using enum TypeGenreRessource;

// Call by call as it was worked out by hand. The server draws its keys and challenges from a list here.
TEST_F(SessionsDuSite, ASessionByHand) {
  Ressource(Professeur, 4711, "Martin", "Kd7vRt3MxPq8");
  Ressource(Professeur, 4802, "Marty", "autre");
  std::vector<std::string> aleas = {"Zk4Lq8Ws2Xc6Vb0N", "f3Kq9ZtB1mXw7Rsd", "0123456789abcdef"};
  Objet_AnalyseRequeteXML sessions({.Reponses = site->Reponses,
                                    .Parametres = site->Parametres,
                                    .Jetons = site->Jetons,
                                    .Saisies = site->Saisies,
                                    .Compresseur = site->Serveur.GestionnaireCompresseurs.Compresseur(),
                                    .Comptes = site->Serveur.Comptes,
                                    .GenererAleas = [&](std::size_t) {
                                      const std::string tires = aleas.back();
                                      aleas.pop_back();
                                      return tires;
                                    }});
  const auto appeler = [&](Cardinal session, const std::string& nom, const std::string& ordre,
                           const std::string& parametre) {
    const std::string octets =
        "POST /appelfonctionz" + std::to_string(100000 + session).substr(1) + "n" + ordre + "y HTTP/1.1\r\n\r\n";
    TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), adresse, 1, maintenant);
    sessions.SurEvenementPostSurCommunicationAvecServeur(connexion);
    EXPECT_EQ(connexion.Chemin, "/appelfonction") << nom;
    return sessions
        .Execute(session, {.Nom = nom,
                           .Parametre = parametre,
                           .NumeroOrdre = ordre,
                           .Cryptage = "Leger",
                           .SessionVerifiee = session,
                           .Adresse = adresse,
                           .Date = maintenant})
        ->Brut()
        .octets;
  };
  NavigateurDeTest client;
  const auto clair = [&](const std::string& nom, int ordre, const std::string& document) {
    return client.Lire(appeler(2, nom, CoderFlux(std::to_string(ordre), "", TypeCodageFlux::AES),
                               CoderFlux(document, "", TypeCodageFlux::ClientLeger)));
  };

  const std::string premiere =
      appeler(0, "FonctionParametres", "150B3DBDAD5ED7CE0669B78777F2BB7A0000000016F37BE5B577EA26179B1A9C001B28ECE0",
              "1E8D0CE50C9AB4A0E418B4E5865077650000000022=R?>Fuqcdg!I>$1$0@=1Q@##");
  EXPECT_THAT(client.Lire(premiere), AllOf(HasSubstr("<ChallengeBis T=\"3\">0123456789abcdef</ChallengeBis>"),
                                           HasSubstr("<NumeroSession T=\"1\">2</NumeroSession>")));
  EXPECT_EQ(client.ordre, 1u);
  EXPECT_THAT(clair("FonctionIdentificationSecurise", 2,
                    R"(<P><ModeJeton T="2">false</ModeJeton><GenreRessource T="1">0</GenreRessource>)"
                    R"(<GenreRecherche T="1" G="1">1</GenreRecherche><NomRessource T="3">mar</NomRessource></P>)"),
              AllOf(HasSubstr(">Martin!!Marty<"), HasSubstr(">4711!!4802<")));
  const std::string challenge = NavigateurDeTest::Challenge(
      clair("FonctionConfirmationIdentification", 3,
            R"(<P><RessourceInternet G="0" N="4711"/><NomRessource T="3">Martin</NomRessource></P>)"));
  EXPECT_EQ(DecoderFlux(challenge, "Kd7vRt3MxPq8", TypeCodageFlux::AES), "f3Kq9ZtB1mXw7Rsd");
  const std::string connexion =
      clair("FonctionAuthentificationSecurise", 4,
            R"(<P><RessourceInternet G="0" N="4711"/><Challenge T="3">48547A0F28BD84D6C5F3BF331D6464750000000032)"
            "CDDB3C284FEDC884E7FBF122F7053F58175B4E169BB47D0C7E287DD363A08E25</Challenge></P>");
  EXPECT_THAT(connexion,
              AllOf(HasSubstr("<IDENTIFICATION><ISIDENTIFIED T=\"2\">true</ISIDENTIFIED>"), HasSubstr("N=\"4711\"")));
  client.cle = DecoderFlux(NavigateurDeTest::Variable(connexion, "Cle"), "Kd7vRt3MxPq8", TypeCodageFlux::AES);
  EXPECT_EQ(client.cle, "Zk4Lq8Ws2Xc6Vb0N");

  const std::string emploiDuTemps = appeler(
      2, "FonctionEmploiDuTemps", "659A907C0E14B2FF39603B11A044E7E5000000001618DB203D5554F838092E482FE0A08793",
      "D3273F90CAF9D6644E0B83EE29293FFA0000000123=R?>SgtupwsefKovftogu\"H?#2#\"O?#6832$0@=IfpsgQgskpffMSV!V>$2$?3="
      "1HgotfRftjqegLTU@=PvoftpUfobkog!V>$2$?31>0PvoftpUfobkog?>0R?##");
  EXPECT_THAT(client.Lire(emploiDuTemps), HasSubstr("<FonctionEmploiDuTempsReponse><ListeCours>"));
  EXPECT_EQ(client.ordre, 5u);
}

// Everything that is known to have let strangers in, or that could. Nobody gets anywhere without the password.
class Intrus : public SessionsDuSite {
 protected:
  static constexpr const char* kVictime = "<RessourceInternet G=\"0\" N=\"4711\"/>";
  static constexpr const char* kMotDePasse = "Kd7vRt3MxPq8";

  Intrus() {
    victime = Ressource(Professeur, 4711, "Martin", kMotDePasse);
    Ressource(Professeur, 4802, "Marty", "le sien");
    Ressource(Salle, 31, "B12");
    Ressource(Classe, 32, "Première A");
    Ressource(Professeur, 33, "Sans");
  }
  // Who has the password, sends what he likes.
  std::string Confirmer(NavigateurDeTest& client, const std::string& ressource) {
    client.Appeler("FonctionIdentificationSecurise", "<NomRessource T=\"3\">mar</NomRessource>");
    return NavigateurDeTest::Challenge(client.Appeler("FonctionConfirmationIdentification", ressource));
  }
  // In the space of teachers everybody sees his own timetable.
  static bool VoitLaVictime(NavigateurDeTest& client) {
    return client.Appeler("FonctionDomaineDePresence", kVictime).find("N=\"4711\" L=\"Martin\"") != std::string::npos;
  }

  Cardinal victime;
};

TEST_F(Intrus, ASessionKeepsLittleOfWhatItIsSent) {
  const std::string texte(100'000, 'a');
  const auto visiter = [&] {
    NavigateurDeTest client = Client(HttpEspace_Enseignants);
    client.SeConnecter(kVictime, kMotDePasse);
    client.arguments = "&IDSaisie=" + texte;
    client.Appeler("SaisieMotDePasse", "<MotDePasseNouveau T=\"3\">" + texte + "</MotDePasseNouveau>");
    client.Appeler("AnnonceTransfertDeFichier", "<NomFichier T=\"3\">" + texte + "</NomFichier>");
  };
  const auto memoire = [] { return mallinfo2().uordblks + mallinfo2().hblkhd; };
  visiter();
  const std::size_t avant = memoire();
  for (int i = 0; i < 4; ++i) visiter();
  EXPECT_LT(memoire(), avant + texte.size());
}

TEST_F(Intrus, WhoKnowsThePasswordSignsIn) {
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  EXPECT_FALSE(VoitLaVictime(client));
  EXPECT_FALSE(client.SeConnecter(kVictime, "faux"));
  EXPECT_TRUE(client.SeConnecter(kVictime, kMotDePasse));
  EXPECT_TRUE(VoitLaVictime(client));
  // Another one takes the same place: nothing is left of the first, whether he fails or not.
  const std::string ancienne = client.cle;
  EXPECT_FALSE(client.SeConnecter("<RessourceInternet G=\"0\" N=\"4802\"/>", "faux"));
  client.cle.clear();
  EXPECT_FALSE(VoitLaVictime(client));
  EXPECT_TRUE(client.SeConnecter("<RessourceInternet G=\"0\" N=\"4802\"/>", "le sien"));
  EXPECT_FALSE(VoitLaVictime(client));
  EXPECT_NE(client.cle, ancienne);

  NavigateurDeTest mobile = Client(HttpMobile_Enseignants);
  EXPECT_TRUE(mobile.SeConnecter(kVictime, kMotDePasse));
  NavigateurDeTest etudiant = Client(HttpEspace_Etudiants);
  EXPECT_FALSE(etudiant.SeConnecter(kVictime, kMotDePasse));
}

TEST_F(Intrus, AChallengeSentBackAsItCameIsNoAnswer) {
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  EXPECT_FALSE(client.Authentifier(kVictime, Confirmer(client, kVictime), kMotDePasse));
  // Nor is one that another challenge brings, or the second sending of the same.
  const std::string premier = Confirmer(client, kVictime);
  Confirmer(client, kVictime);
  EXPECT_FALSE(client.Authentifier(kVictime, premier, kMotDePasse));
  EXPECT_FALSE(VoitLaVictime(client));
}

TEST_F(Intrus, AChallengeInClearIsNoAnswer) {
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  const std::string sien = Confirmer(client, "<RessourceInternet G=\"0\" N=\"4802\"/>");
  const std::string lu = DecoderFlux(sien, "le sien", TypeCodageFlux::AES);
  EXPECT_EQ(lu.size(), 16u);
  EXPECT_FALSE(client.Authentifier(kVictime, lu, kMotDePasse));
}

TEST_F(Intrus, TheKeyOfThePortalIsForThePortal) {
  const std::string cas = "&parametresCAS=4711";
  const auto tenter = [&](NavigateurDeTest& client) {
    const std::string challenge = NavigateurDeTest::Challenge(
        client.Appeler("FonctionIdentificationSecurise", "<NomRessource T=\"3\">mar</NomRessource>"));
    return client.Authentifier(kVictime, NavigateurDeTest::Repondre(challenge, "@ravine"), "@ravine");
  };
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  client.arguments = cas;
  EXPECT_FALSE(tenter(client));
  site->Parametres.Modifier([](auto& p) {
    p.ActiverLAccesENT = 1;
    p.ActiverEncryption = 0;
    p.IPAutorisees = {"192.0.2.99"};
  });
  EXPECT_FALSE(tenter(client));

  // After a token that does not exist, or after somebody else, it is no better.
  client.arguments.clear();
  client.Appeler("FonctionIdentificationSecurise", "<ModeJeton T=\"2\">true</ModeJeton><Utilisateur N=\"1\"/>");
  EXPECT_FALSE(tenter(client));
  EXPECT_TRUE(client.SeConnecter("<RessourceInternet G=\"0\" N=\"4802\"/>", "le sien"));
  EXPECT_FALSE(tenter(client));

  // The portal itself signs in whom it names, nobody else.
  NavigateurDeTest portail = Client(HttpEspace_Enseignants);
  portail.arguments = cas;
  const TIPAddress ailleurs = std::exchange(adresse, *TIPAddress::TryParse("192.0.2.99"));
  EXPECT_TRUE(tenter(portail));
  site->Parametres.Modifier([](auto& p) { p.ActiverLAccesENT = 0; });  // its address stays in the list
  EXPECT_FALSE(tenter(portail));
  site->Parametres.Modifier([](auto& p) { p.ActiverLAccesENT = 1; });
  portail.Ouvrir(HttpEspace_Enseignants);
  const std::string challenge = NavigateurDeTest::Challenge(portail.Appeler("FonctionIdentificationSecurise", ""));
  EXPECT_FALSE(portail.Authentifier("<RessourceInternet G=\"0\" N=\"4802\"/>",
                                    NavigateurDeTest::Repondre(challenge, "@ravine"), "@ravine"));

  // A stranger goes on where the portal has, in a session that he has opened.
  for (const char* suite : {"FonctionIdentificationSecurise", "FonctionAuthentificationSecurise"}) {
    adresse = ailleurs;
    portail.Ouvrir(HttpEspace_Enseignants);
    adresse = *TIPAddress::TryParse("192.0.2.99");
    EXPECT_THAT(portail.Appeler("FonctionIdentificationSecurise", ""), HasSubstr("Challenge"));
    adresse = ailleurs;
    const std::string recu = NavigateurDeTest::Challenge(portail.Appeler(suite, kVictime));
    EXPECT_FALSE(portail.Authentifier(kVictime, NavigateurDeTest::Repondre(recu, "@ravine"), "@ravine")) << suite;
  }

  // Who has a password himself can read a challenge: the name of the portal, before or after, is not for that one.
  adresse = *TIPAddress::TryParse("192.0.2.99");
  for (const char* ensuite : {"", cas.c_str()}) {
    portail.Ouvrir(HttpEspace_Enseignants);
    portail.arguments = cas;
    portail.Appeler("FonctionIdentificationSecurise", "");
    portail.arguments.clear();
    const std::string sien = NavigateurDeTest::Challenge(
        portail.Appeler("FonctionConfirmationIdentification", "<RessourceInternet G=\"0\" N=\"4802\"/>"));
    const std::string lu = DecoderFlux(sien, "le sien", TypeCodageFlux::AES);
    ASSERT_FALSE(lu.empty());
    portail.arguments = ensuite;
    EXPECT_FALSE(portail.Authentifier(kVictime, CoderFlux(lu, "@ravine", TypeCodageFlux::AES), "@ravine")) << ensuite;
  }
}

TEST_F(Intrus, RoomsClassesAndNobodyCannotSignIn) {
  const std::string vide =
      std::to_string(base.Xi.Ressource.NumeroEnIdent(base.Xi.Ressource.GetNumeroArticleVide(Professeur)));
  for (const std::string& attributs :
       {std::string("G=\"3\" N=\"31\""), std::string("G=\"0\" N=\"31\""), std::string("G=\"1\" N=\"32\""),
        std::string("G=\"0\" N=\"33\""), std::string("G=\"0\" N=\"0\""), "G=\"0\" N=\"" + vide + "\""}) {
    NavigateurDeTest client = Client(HttpEspace_Enseignants);
    EXPECT_FALSE(client.SeConnecter("<RessourceInternet " + attributs + "/>", "")) << attributs;
    EXPECT_FALSE(VoitLaVictime(client));
  }
}

TEST_F(Intrus, AnOpenSessionIsOfNoUseWithoutItsKey) {
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  ASSERT_TRUE(client.SeConnecter(kVictime, kMotDePasse));
  const std::string document = NavigateurDeTest::Echapper(std::string("<P>") + kVictime + "</P>");
  const std::string session = std::to_string(client.session);
  for (Cardinal n = client.ordre; n < client.ordre + 16; ++n) {
    for (const std::string& numero : {std::to_string(n), CoderFlux(std::to_string(n), "", TypeCodageFlux::AES)}) {
      const std::string formulaire = "nomdefonction=FonctionDomaineDePresence&cryptage=Aucun&parametre=" + document +
                                     "&session=" + session + "&numeroordrecommunication=" + numero;
      const std::string complet = "0000" + session + "n" + numero + std::string(74, '0');
      for (const std::string& chemin :
           {std::string("/appelfonction"), "/appelfonctionz" + complet.substr(0, 80) + "y",
            "/AppelFonctionz" + complet.substr(0, 80) + "y", "/appel%66onctionz" + complet.substr(0, 80) + "y",
            "\\appelfonctionz00000n" + CoderFlux("1", "", TypeCodageFlux::AES) + "y"}) {
        EXPECT_THAT(Poster(chemin, formulaire), Not(HasSubstr("Martin"))) << chemin;
      }
    }
  }
  EXPECT_TRUE(VoitLaVictime(client));
}

TEST_F(Intrus, ATokenLetsInItsOwnTeacherOnce) {
  const auto utiliser = [&](const TypeAccesJeton& acces, const char* espace, std::chrono::seconds age) {
    const auto textes = site->Jetons.CreerJetonHttp(acces, maintenant);
    const auto [entree, lu] = site->Jetons.UtiliserJetonHttp(textes.Identification, maintenant);
    maintenant += age;
    NavigateurDeTest client = Client(HttpEspace_Enseignants);
    const std::string jeton = "<ModeJeton T=\"2\">true</ModeJeton><Utilisateur N=\"" + std::to_string(entree) + "\"/>";
    const std::string challenge = NavigateurDeTest::Challenge(client.Appeler("FonctionIdentificationSecurise", jeton));
    const bool reconnu = client.Authentifier(espace, NavigateurDeTest::Repondre(challenge, textes.Authentification),
                                             textes.Authentification);
    EXPECT_EQ(VoitLaVictime(client), reconnu);
    EXPECT_EQ(site->Jetons.GetAcces(entree, maintenant).IdentUtilisateur, 0u);
    return reconnu;
  };
  const TypeAccesJeton acces{.IdentUtilisateur = 4711, .Modalite = ModaliteAcces_Jeton};
  EXPECT_TRUE(utiliser(acces, "", std::chrono::seconds(119)));
  EXPECT_FALSE(utiliser(acces, "", std::chrono::seconds(120)));
}

TEST_F(SessionsDuSite, CallsFollowOneAnother) {
  NavigateurDeTest client = Client(HttpEspace_Etudiants);
  const auto repond = [&](Cardinal avance) {
    const Cardinal avant = client.ordre;
    client.ordre += avance - 1;
    const std::string reponse = client.Appeler("FonctionSallesLibres", "");
    client.ordre = avant;
    return reponse.find("<FonctionSallesLibresReponse") != std::string::npos;
  };
  EXPECT_FALSE(repond(0));
  EXPECT_FALSE(repond(5));
  EXPECT_TRUE(repond(4));  // the number of the last answer grows by one
  EXPECT_FALSE(repond(1));
  EXPECT_TRUE(repond(2));
}

TEST_F(SessionsDuSite, StrangersDoNotMoveAVisitOn) {
  Ressource(Professeur, 4711, "Martin", "secret");
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  const auto appelerDAilleurs = [&](const std::string& chemin) {
    const TIPAddress sienne = std::exchange(adresse, *TIPAddress::TryParse("192.0.2.8"));
    NavigateurDeTest etranger = client;
    if (!chemin.empty()) {
      etranger.poster = [&](const std::string&, const std::string& formulaire) { return Poster(chemin, formulaire); };
    }
    const std::string reponse = etranger.Appeler("Inconnue", "");
    adresse = sienne;
    client.ordre = etranger.ordre;
    return reponse;
  };
  for (const char* chemin : {"", "/appelfonction"}) {
    const Cardinal ordre = client.ordre;
    for (int i = 0; i < 20; ++i) {
      EXPECT_THAT(appelerDAilleurs(chemin), HasSubstr("Erreur G=\"11\""));
      client.ordre = ordre;
    }
    EXPECT_THAT(client.Appeler("Inconnue", ""), HasSubstr("<InconnueReponse>"));
  }
  ASSERT_TRUE(client.SeConnecter("<RessourceInternet G=\"0\" N=\"4711\"/>", "secret"));
  EXPECT_THAT(appelerDAilleurs(""), HasSubstr("<InconnueReponse>"));  // only he has the key
}

// The numbers of sessions begin again with the program: behind one address an open page soon says that of another.
TEST_F(SessionsDuSite, PagesThatOutliveTheProgramDisturbNobody) {
  Ressource(Professeur, 4711, "Martin", "secret");
  const auto ouvrir = [&](const std::string& visite) {
    NavigateurDeTest page = Client(HttpEspace_Enseignants);
    page.arguments = "&visite=" + visite;
    page.Ouvrir(HttpEspace_Enseignants);
    return page;
  };
  const auto dire = [](NavigateurDeTest page, const std::string& arguments) {
    page.arguments = arguments;
    return page.Appeler("Inconnue", "");
  };
  const NavigateurDeTest ancienne = ouvrir("ancienne");
  site.emplace(*application, base.Xi);
  site->Publier("Ecole.cmx");
  NavigateurDeTest page = ouvrir("nouvelle");
  ASSERT_EQ(page.session, ancienne.session);
  for (int i = 0; i < 20; ++i) EXPECT_THAT(dire(ancienne, ancienne.arguments), HasSubstr("<Erreur G=\"11\">"));
  EXPECT_THAT(dire(page, ""), HasSubstr("<Erreur G=\"11\">"));
  EXPECT_THAT(page.Appeler("Inconnue", ""), HasSubstr("<InconnueReponse>"));

  site->Parametres.Modifier([](auto& p) {
    p.ActiverLAccesENT = 1;
    p.ActiverEncryption = 0;
    p.IPAutorisees = {"192.0.2.99"};
  });
  const TIPAddress sienne = std::exchange(adresse, *TIPAddress::TryParse("192.0.2.99"));
  EXPECT_THAT(dire(page, ""), HasSubstr("<Erreur G=\"11\">"));  // somebody else at the address of the portal
  EXPECT_THAT(dire(page, "&parametresCAS=4711"), HasSubstr("<InconnueReponse>"));  // it goes on where a page began
  adresse = sienne;
  ++page.ordre;
  ASSERT_TRUE(page.SeConnecter("<RessourceInternet G=\"0\" N=\"4711\"/>", "secret"));
  EXPECT_THAT(dire(page, ""), HasSubstr("<InconnueReponse>"));  // only he has the key
}

TEST_F(SessionsDuSite, AnIdleSessionEnds) {
  NavigateurDeTest client = Client(HttpEspace_Etudiants);
  maintenant += std::chrono::seconds(1800);
  EXPECT_THAT(client.Appeler("Inconnue", ""), HasSubstr("<InconnueReponse></InconnueReponse>"));
  maintenant += std::chrono::seconds(1801);
  EXPECT_THAT(client.Appeler("Inconnue", ""), HasSubstr("<ErreurReponse><Erreur G=\"11\">"));
}

TEST_F(SessionsDuSite, WhatMakesNoSenseIsRefused) {
  NavigateurDeTest client = Client(HttpEspace_Etudiants);
  EXPECT_THAT(client.Appeler("Nom<b>", ""), IsEmpty());
  EXPECT_THAT(Poster("/appelfonctionz1y", ""), HasSubstr("0##0&&"));
  client.session = 12345;
  EXPECT_THAT(client.Appeler("Inconnue", ""), HasSubstr("Erreur G=\"11\""));
  EXPECT_THAT(client.Lire(Poster("/appelfonction", "session=12345&nomdefonction=Inconnue")), HasSubstr("G=\"10\""));
  EXPECT_THAT(client.Lire(Poster("/appelfonction", "session=0&nomdefonction=Inconnue")), HasSubstr("G=\"12\""));
  EXPECT_THAT(Poster("/appelfonction", "nomdefonction=PageCommune"), HasSubstr("1##"));
  site->StopperPublicationUrgence = true;
  EXPECT_THAT(client.Lire(Poster("/appelfonction", "")), HasSubstr("<ErreurReponse><Erreur><Titre"));
}

TEST_F(SessionsDuSite, ForcingParametersTakesOnePass) {
  NavigateurDeTest client = Client(HttpEspace_Etudiants);
  std::string parametres;
  for (int i = 0; i < 30'000; ++i) parametres += "<a/>";
  const auto duree = [&](const char* element) {
    std::string tous = parametres;
    for (int i = 0; i < 10'000; ++i) tous += element;
    const TypeAppelFonction appel{.Nom = "Inconnue",
                                  .Parametre = CoderFlux("<P>" + tous + "</P>", "", TypeCodageFlux::ClientLeger),
                                  .SessionVerifiee = client.session,
                                  .Date = maintenant};
    const std::clock_t debut = std::clock();
    site->Sessions.Execute(client.session, appel);
    return std::clock() - debut;
  };
  EXPECT_LT(duree("<Espace/>"), 10 * duree("<Autres/>"));
}

TEST_F(SessionsDuSite, TheTableOfSessionsTellsWhoIsThere) {
  Ressource(Professeur, 4711, "<Martin>", "secret");
  ASSERT_TRUE(Client(HttpEspace_Enseignants).SeConnecter("<RessourceInternet G=\"0\" N=\"4711\"/>", "secret"));
  EXPECT_THAT(
      site->Sessions.RenvoyerListeDesSessionsHTML(maintenant),
      AllOf(HasSubstr("<TR><TD>2</TD><TD>192.0.2.7</TD>"), HasSubstr("<TD>4</TD><TD>0</TD><TD>&#60;Martin&#62;")));
}

TEST_F(Intrus, WhoTakesTheNumberOfADeletedTeacherIsNotSignedIn) {
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  ASSERT_TRUE(client.SeConnecter(kVictime, kMotDePasse));
  const auto jeton =
      site->Jetons.CreerJetonHttp({.IdentUtilisateur = 4711, .Modalite = ModaliteAcces_Directe}, maintenant);
  base.Xi.Ressource.DetruireCS(victime);
  ASSERT_EQ(Ressource(Professeur, 5000, "Nouveau"), victime);
  EXPECT_THAT(client.Appeler("FonctionDomaineDePresence", "<RessourceInternet G=\"0\" N=\"5000\"/>"),
              HasSubstr("<Erreur G=\"11\">"));
  EXPECT_THAT(Demander("/direct?FD=1&identifiant=" + jeton.Identification).Corps, HasSubstr("Page non publiée"));
}

TEST_F(Intrus, ANewPasswordShutsOutWhoKnewTheOldOne) {
  NavigateurDeTest voleur = Client(HttpMobile_Enseignants), lui = Client(HttpEspace_Enseignants);
  ASSERT_TRUE(voleur.SeConnecter(kVictime, kMotDePasse) && lui.SeConnecter(kVictime, kMotDePasse));
  const auto changer = [&](const char* motDePasse) {
    base.Xi.Ressource.Modifier(victime, [&](TypeRessource& r) { r.MotDePasse = motDePasse; });
  };
  const auto reste = [](NavigateurDeTest& client) {
    return client.Appeler("Inconnue", "").find("<InconnueReponse>") != std::string::npos;
  };
  site->Saisies.Activer();
  lui.Appeler("SaisieMotDePasse", "<MotDePasseNouveau T=\"3\">Nacelle-Topaze-91</MotDePasseNouveau>");
  EXPECT_TRUE(reste(voleur));  // the main server has not taken it yet
  changer("Nacelle-Topaze-91");
  EXPECT_TRUE(reste(lui));
  EXPECT_FALSE(reste(voleur));

  // Chosen elsewhere; but the portal sends whom it likes.
  const auto textes = site->Jetons.CreerJetonHttp({.IdentUtilisateur = 4711}, maintenant);
  NavigateurDeTest envoye = Client(HttpEspace_Enseignants);
  const std::string challenge = NavigateurDeTest::Challenge(
      envoye.Appeler("FonctionIdentificationSecurise", "<ModeJeton T=\"2\">true</ModeJeton><Utilisateur N=\"1\"/>"));
  ASSERT_TRUE(
      envoye.Authentifier("", NavigateurDeTest::Repondre(challenge, textes.Authentification), textes.Authentification));
  changer("nacelle-topaze-91");
  EXPECT_FALSE(reste(lui));
  EXPECT_TRUE(reste(envoye));
}

// He has gone for a moment, and somebody else sits down there.
TEST_F(Intrus, AnOpenPageGivesNobodyAPassword) {
  site->Saisies.Activer();
  NavigateurDeTest page = Client(HttpEspace_Enseignants);
  page.arguments = "&visite=sienne";
  page.Ouvrir(HttpEspace_Enseignants);
  ASSERT_TRUE(page.SeConnecter(kVictime, kMotDePasse));
  const auto choisir = [&](const std::string& actuel) {
    return NavigateurDeTest::Traitement(
        page.Appeler("SaisieMotDePasse", "<MotDePasseActuel T=\"3\">" + actuel +
                                             "</MotDePasseActuel><MotDePasseNouveau T=\"3\">Nacelle-Topaze-91"
                                             "</MotDePasseNouveau>"));
  };
  page.arguments.clear();
  for (const char* faux : {"", "faux"}) EXPECT_EQ(choisir(faux), 0u);
  EXPECT_NE(choisir(kMotDePasse), 0u);
  EXPECT_THAT(site->Saisies.LireRequete().Parametres, Not(HasSubstr(kMotDePasse)));
}

// Somebody else had its address: the school gives it a key, or closes it, while he is signed in.
TEST_F(Intrus, WhomThePortalSentStaysAsLongAsThePortal) {
  const std::function<void(TypeParametresServeurHttp&)> changements[] = {
      [](auto& p) { p.ActiverEncryption = 1; },
      [](auto& p) { p.SetCleDEncryption("Kd7vRt3MxPq8"); },
      [](auto& p) { p.IPAutorisees = {"192.0.2.98"}; },
      [](auto& p) { p.ActiverLAccesENT = 0; },
  };
  for (const auto& changer : changements) {
    site->Parametres.Modifier([](auto& p) {
      p.ActiverLAccesENT = 1;
      p.ActiverEncryption = 0;
      p.IPAutorisees = {"192.0.2.99"};
    });
    site->AppliquerParametres();
    adresse = *TIPAddress::TryParse("192.0.2.99");
    NavigateurDeTest voleur = Client(HttpEspace_Enseignants), lui = Client(HttpEspace_Enseignants);
    ASSERT_TRUE(lui.SeConnecter(kVictime, kMotDePasse));
    voleur.arguments = "&parametresCAS=4711";
    const std::string defi = NavigateurDeTest::Challenge(voleur.Appeler("FonctionIdentificationSecurise", ""));
    ASSERT_TRUE(voleur.Authentifier(kVictime, NavigateurDeTest::Repondre(defi, "@ravine"), "@ravine"));
    voleur.arguments.clear();
    const auto regler = [&](const auto& changement) {
      site->Parametres.Modifier(changement);
      site->AppliquerParametres();
    };
    const std::string jeton = site->Jetons.CreerJetonHttp({.IdentUtilisateur = 4711}, maintenant).Identification;
    regler([](auto& p) { p.KeepAlive = TypeGestionKeepAlive::MKA_ForcerKeepAlive; });
    EXPECT_TRUE(VoitLaVictime(voleur) && site->Jetons.EstJetonValide(jeton, maintenant));
    regler(changer);
    EXPECT_FALSE(VoitLaVictime(voleur) || site->Jetons.EstJetonValide(jeton, maintenant));
    EXPECT_TRUE(VoitLaVictime(lui));
  }
}

// What he sends while the new password is on its way comes behind it: only the main server can tell.
TEST_F(Intrus, WhoChoosesAPasswordTellsWhichOneHeHad) {
  site->Saisies.Activer();
  NavigateurDeTest voleur = Client(HttpEspace_Enseignants);
  ASSERT_TRUE(voleur.SeConnecter(kVictime, kMotDePasse));
  const auto choisir = [&](const std::string& motDePasse) {
    voleur.Appeler("SaisieMotDePasse",
                   "<MotDePasseConnus T=\"3\">invention</MotDePasseConnus>"
                   "<MotDePasseNouveau T=\"3\">" +
                       motDePasse + "</MotDePasseNouveau>");
  };
  choisir("Nacelle-Topaze-91");
  choisir("Nacelle-Topaze-92");
  const auto empreinte = [](const char* motDePasse) { return Md5().Ajouter(motDePasse).EnHexa(); };
  for (const std::string& suivant : {std::string(), empreinte("Nacelle-Topaze-91")}) {
    EXPECT_THAT(site->Saisies.LireRequete().Parametres,
                AllOf(HasSubstr(">" + empreinte(kMotDePasse) + " " + suivant + "</MotDePasseConnus>"),
                      Not(HasSubstr("invention"))));
    site->Saisies.SupprimerRequete();
  }

  Regler("Espace", "LongueurMotDePasse", "0");  // older bases have no rule: the main server has one of its own
  choisir("");                                  // opens nothing when the school takes his password away
  base.Xi.Ressource.Modifier(victime, [](TypeRessource& r) { r.MotDePasse.clear(); });
  EXPECT_THAT(voleur.Appeler("Inconnue", ""), Not(HasSubstr("<InconnueReponse>")));
}

TEST_F(Intrus, SessionsOutliveASuspensionButNotTheirBase) {
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  ASSERT_TRUE(client.SeConnecter(kVictime, kMotDePasse));
  const std::string jeton = site->Jetons.CreerJetonHttp({.IdentUtilisateur = 4711}, maintenant).Identification;
  site->Suspendre();
  EXPECT_THAT(client.Appeler("FonctionDomaineDePresence", kVictime), HasSubstr("Publication suspendue"));
  EXPECT_THAT(Demander("/enseignant").Corps, HasSubstr("Publication suspendue"));
  EXPECT_EQ(Demander("/Telechargements/ical/x.ics?id=4711&g=0").Statut, 503u);
  site->Publier("Ecole.cmx");
  EXPECT_TRUE(VoitLaVictime(client));
  EXPECT_TRUE(site->Jetons.EstJetonValide(jeton, maintenant));
  site->Publier("Autre.cmx");
  EXPECT_THAT(client.Appeler("FonctionDomaineDePresence", kVictime), HasSubstr("<Erreur G=\"11\">"));
  EXPECT_FALSE(site->Jetons.EstJetonValide(jeton, maintenant));
}

// Next year's base has the same name, and gives the Idents anew.
TEST_F(Intrus, NobodyIsSomebodyElseInTheNextBase) {
  const Cardinal autre = base.Xi.Ressource.IdentEnNumero(4802);
  const auto renommer = [&](Cardinal numero, std::string TypeRessource::*champ) {
    base.Xi.Ressource.Modifier(numero, [&](TypeRessource& r) { (r.*champ) += " bis"; });
  };
  const struct {
    std::function<void()> Changer;
    bool Victime, Autre;  // whether they are still themselves
  } cas[] = {
      {[&] { renommer(victime, &TypeRessource::Email); }, true, true},
      {[&] { renommer(victime, &TypeRessource::Nom); }, false, true},
      {[&] { renommer(victime, &TypeRessource::Prenom); }, false, true},
      {[&] { renommer(autre, &TypeRessource::Code); }, true, false},
      {[&] { base.Xi.ParametresTemps.Modifier([](auto& t) { t.PremiereDate = t.PremiereDate + 364; }); }, false, false},
  };
  site->Saisies.Activer();
  for (const auto& [changer, victimeReste, autreReste] : cas) {
    const auto connecter = [&](const char* qui, const char* motDePasse) {
      NavigateurDeTest client = Client(HttpEspace_Enseignants);
      EXPECT_TRUE(client.SeConnecter(qui, motDePasse));
      return client;
    };
    NavigateurDeTest clients[] = {connecter(kVictime, kMotDePasse),
                                  connecter("<RessourceInternet G=\"0\" N=\"4802\"/>", "le sien")};
    const std::string jeton = site->Jetons.CreerJetonHttp({.IdentUtilisateur = 4711}, maintenant).Identification;
    pugi::xml_document document;
    document.load_string("<P/>");
    const Cardinal saisie = site->Saisies.EcrireRequeteSaisie({.IdentAuteur = 4711}, document.document_element());
    site->Suspendre();
    changer();
    site->Publier("Ecole.cmx");
    const auto reste = [](NavigateurDeTest& client) {
      return client.Appeler("Inconnue", "").find("<InconnueReponse>") != std::string::npos;
    };
    EXPECT_EQ(reste(clients[0]), victimeReste);
    EXPECT_EQ(reste(clients[1]), autreReste);
    EXPECT_EQ(site->Jetons.EstJetonValide(jeton, maintenant), victimeReste);
    EXPECT_EQ(site->Saisies.UneRequeteSaisiesEstEnAttente(saisie) != nullptr, victimeReste);
  }
}

TEST(Jetons, LastAsLongAsTheyAreToldTo) {
  using std::chrono::seconds;
  THttpGestionJetonconnexionUtilisateur jetons;
  jetons.SetDureeVieJeton(seconds(10));
  const Boucle::Horloge::time_point debut;
  const std::string jeton = jetons.CreerJetonHttp({}, debut).Identification;
  EXPECT_TRUE(jetons.EstJetonValide(jeton, debut + seconds(9)));
  EXPECT_FALSE(jetons.EstJetonValide(jeton, debut + seconds(10)));
  jetons.UtiliserJetonHttp("", debut + seconds(10));
  EXPECT_EQ(jetons.GetNombreJetons(), 1u);
  jetons.UtiliserJetonHttp("", debut + seconds(11));
  EXPECT_EQ(jetons.GetNombreJetons(), 0u);
}

TEST(Jetons, TheirPageHasThePortBeforeThePath) {
  THttpGestionJetonconnexionUtilisateur jetons;
  jetons.Port_Public = "81";
  for (const auto& [site, cadre] :
       {std::pair("ecole", "http://ecole:81/framejeton"), {"ecole/a/b", "http://ecole:81/a/b/framejeton"}}) {
    jetons.IP_Publique = site;
    EXPECT_THAT(jetons.ComposerPageJeton({"I", "A"}), HasSubstr(cadre));
  }
}

}  // namespace
