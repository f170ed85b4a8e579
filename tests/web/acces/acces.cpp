#include "http/cryptage_internet.h"
#include "plateforme/fichiers/fichiers.h"
#include "tests/web/client.h"
#include "web/journaux/copies_requetes.h"
#include "web/pages/pages_erreur.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

namespace {

using enum TypeGenreRessource;

// Other ways to the pages than through the front door.
class AccesAuSite : public SessionsDuSite {
 protected:
  static constexpr const char* kPortail = "192.0.2.99";

  AccesAuSite() {
    Ressource(Professeur, 4711, "Martin", "secret");
    Ressource(Classe, 32, "PREA");
    Eleve(51, "Aubin", "Zoé");
  }
  std::string DemanderJeton(const TypeAccesJeton& acces) {
    return site->Jetons.CreerJetonHttp(acces, Boucle::Horloge::now()).Identification;
  }
  std::string DemanderAuPortail(const std::string& requete) {
    adresse = *TIPAddress::TryParse(kPortail);
    return Poster("/appelProxyCAS", "ParametresCAS=" + NavigateurDeTest::Echapper(requete));
  }
};

TEST_F(AccesAuSite, OtherSitesShowTheTimetablesOfTheKindsThatTheSchoolChose) {
  const std::string martin = "/krt?FD=1&genre=ENSEIGNANT&identifiant=Martin";
  EXPECT_EQ(Demander(martin).Corps, ComposerPageNonPublie());
  site->Parametres.Modifier([](auto& p) { p.IntegrerLesKRTPourLesEnseignants = p.IntegrerLesKRTPourLesEtudiants = 1; });
  EXPECT_THAT(Demander(martin).Corps, HasSubstr("Start (4, 0, 2, 0, 4711, 0, 0, '"));
  EXPECT_THAT(Demander("/krt?FD=1&genre=ETUDIANT&identifiant=Aubin").Corps,
              HasSubstr("Start (4, 0, 4, 0, 51, 0, 0, 'Aubin Zoé', 'Aubin')"));
  EXPECT_EQ(Demander("/krt?genre=DIPLOME&identifiant=PREA").Corps, ComposerPageNonPublie());
  EXPECT_EQ(Demander("/krt?genre=enseignant&identifiant=Martin").Corps, ComposerPageNonPublie());
  EXPECT_EQ(Demander("/krt?genre=ENSEIGNANT&identifiant=%3Cb%3E").Corps, ComposerPageRessourceNonTrouvee("<b>"));

  // The same holds for what the browser client asks from that page.
  NavigateurDeTest client = Client(HttpEspace_KRT);
  EXPECT_THAT(client.Appeler("FonctionDomaineDePresence", "<RessourceInternet G=\"0\" N=\"4711\"/>"),
              HasSubstr("L=\"Martin\""));
  EXPECT_THAT(client.Appeler("FonctionDomaineDePresence", "<RessourceInternet G=\"1\" N=\"32\"/>"),
              Not(HasSubstr("PREA")));
  EXPECT_THAT(client.Appeler("FonctionSallesLibres", ""), Not(HasSubstr("ListeSalles")));
}

TEST_F(AccesAuSite, ListsForOtherProgramsStayOnThisMachine) {
  const std::string professeurs = "/emploidutemps?nomdefonction=F&RequeteDirectePourEmploiDuTempsXSLT=";
  EXPECT_THAT(Corps(Demander(professeurs + "2")), HasSubstr("genre=ENSEIGNANT&identifiant=Martin"));
  EXPECT_EQ(Demander(professeurs + "9").Corps, "appel de fonction indefini");
  for (const char* genre : {"", "x", "99999999999"}) EXPECT_ANY_THROW(Demander(professeurs + genre)) << genre;
  EXPECT_THAT(Demander("/emploidutemps").Corps, HasSubstr("XSLT=3\">Salles</a>"));
  EXPECT_THAT(Corps(Demander("/krt?genre=LISTEETUDIANT&identifiant=PREA")), StartsWith("<?xml"));
  const TIPAddress ailleurs = *TIPAddress::TryParse("192.0.2.7");
  EXPECT_EQ(Demander(professeurs + "2", kFirefox, ailleurs).Corps, "404 Not Found");
  EXPECT_EQ(Demander("/krt?genre=LISTEETUDIANT&identifiant=PREA", kFirefox, ailleurs).Corps, ComposerPageNonPublie());
}

TEST_F(AccesAuSite, ATokenOpensThePageItWasMadeFor) {
  const auto ouvrir = [&](const std::string& page, const TypeAccesJeton& acces) {
    return Demander("/" + page + "?FD=1&identifiant=" + DemanderJeton(acces)).Corps;
  };
  TypeAccesJeton acces{.IdentUtilisateur = 4711, .Onglet = 0, .SousOnglet = 0, .Modalite = 3};
  EXPECT_THAT(ouvrir("direct", acces), HasSubstr("Start (0, 3, 0, 0, 4711, 0, 0, '"));
  EXPECT_THAT(ouvrir("enseignant", acces), HasSubstr("Start (0, 3, 0, 0, 2, 0, 0, '', '')"));  // the second token
  acces.SousOnglet = 1;
  EXPECT_EQ(ouvrir("direct", acces), ComposerPageNonPublie());
  acces.Modalite = ModaliteAcces_Directe;
  const std::string unique = "/direct?FD=1&identifiant=" + DemanderJeton(acces);
  EXPECT_THAT(Demander(unique).Corps, HasSubstr("Start (0, 1, 0, 1, 4711,"));
  EXPECT_EQ(Demander(unique).Corps, ComposerPageNonPublie());
  EXPECT_EQ(ouvrir("direct", {}), ComposerPageNonPublie());
  const std::string cadre = "/enseignant?FD=1&identifiant=" + DemanderJeton(acces);
  EXPECT_THAT(Demander(cadre).Corps, HasSubstr("Start (0, 1, 0, 1, "));
  EXPECT_EQ(Demander(cadre).Corps, ComposerPageQuittee());
  acces = {.IdentUtilisateur = 51, .Genre = RessourceInternetEtudiants, .Onglet = 4, .SousOnglet = 4};
  EXPECT_THAT(ouvrir("direct", acces), HasSubstr("Start (1, 0, 4, 4, 51, 0, 0, 'Aubin Zoé', 'Aubin')"));

  // In their table a student may have the Ident of a teacher.
  acces.IdentUtilisateur = 4711;
  const auto textes = site->Jetons.CreerJetonHttp(acces, maintenant);
  const Cardinal jeton = site->Jetons.UtiliserJetonHttp(textes.Identification, maintenant).Entree;
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  const std::string challenge = NavigateurDeTest::Challenge(
      client.Appeler("FonctionIdentificationSecurise",
                     "<ModeJeton T=\"2\">true</ModeJeton><Utilisateur N=\"" + std::to_string(jeton) + "\"/>"));
  EXPECT_FALSE(
      client.Authentifier("", NavigateurDeTest::Repondre(challenge, textes.Authentification), textes.Authentification));
}

TEST_F(AccesAuSite, ThePortalFindsItsUsersAndGetsTokens) {
  const std::string demande =
      "<CAS_DemandeJeton><Utilisateur G=\"0\" N=\"4711\"/><Acces T=\"1\">4</Acces></CAS_DemandeJeton>";
  EXPECT_THAT(DemanderAuPortail(demande), HasSubstr("<CodeErreur G=\"7\"/>"));
  site->Parametres.Modifier([](auto& p) {
    p.ActiverLAccesENT = 1;
    p.SetCleDEncryption("clé");
  });
  EXPECT_THAT(DemanderAuPortail(demande), HasSubstr("<CodeErreur G=\"1\"/>"));
  site->Parametres.Modifier([](auto& p) { p.IPAutorisees = {kPortail}; });
  EXPECT_THAT(DemanderAuPortail(demande), HasSubstr("<CodeErreur G=\"12\"/>"));
  const std::string code = DemanderAuPortail(TCryptageInternet::FluxCrypteStringUtf8(demande, "clé"));
  const std::string jeton = TCryptageInternet::FluxDecrypteStringUtf8(code, "clé");
  EXPECT_THAT(jeton, HasSubstr("<CodeErreur G=\"0\"/></CAS_DemandeJetonReponse>"));
  const auto texte = [&](const std::string& nom) {
    return jeton.substr(jeton.find("<" + nom + ">") + nom.size() + 2, 16);
  };
  EXPECT_THAT(Demander("/enseignant?FD=1&identifiant=" + texte("Identification")).Corps,
              HasSubstr("Start (0, 4, 0, 0, 1, 0, 0, '', '')"));
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  const std::string challenge = NavigateurDeTest::Challenge(
      client.Appeler("FonctionIdentificationSecurise", "<ModeJeton T=\"2\">true</ModeJeton><Utilisateur N=\"1\"/>"));
  const std::string cle = texte("Authentification");
  EXPECT_TRUE(client.Authentifier("", NavigateurDeTest::Repondre(challenge, cle), cle));

  site->Parametres.Modifier([](auto& p) { p.ActiverEncryption = 0; });
  Ressource(Professeur, 4712, "Martin");
  struct Cas {
    const char* requete;
    const char* reponse;
  };
  const Cas cas[] = {
      {R"(<login>Aubin</login><Espaces><Espace G="1"/></Espaces>)",
       R"(<Espace G="1"><User N="51" L="Aubin Zoé"><Identifiant>Aubin</Identifiant></User><CodeErreur G="0"/></Espace><CodeErreur G="0"/>)"},
      {R"(<nom>Aubin</nom><prenom>Zo&#233;</prenom><Espaces><Espace G="1"/><Espace G="2"/></Espaces>)",
       R"(</User><CodeErreur G="0"/></Espace><CodeErreur G="3"/>)"},
      {R"(<nom>Aubin</nom><Espaces><Espace/></Espaces>)",
       R"(<Espace G="0"><CodeErreur G="5"/></Espace><CodeErreur G="2"/>)"},
      {R"(<Espaces/>)", R"(Reponse><CodeErreur G="6"/>)"},
  };
  for (const auto& [requete, reponse] : cas) {
    EXPECT_THAT(DemanderAuPortail("<CAS_FederationIdentites>" + std::string(requete) + "</CAS_FederationIdentites>"),
                HasSubstr(reponse));
  }
  const std::string initialisation = "ParametresCAS=" + NavigateurDeTest::Echapper("<CAS_Initialisation/>");
  EXPECT_THAT(Poster("/appelInitCAS", initialisation), HasSubstr(R"(<Url G="1" N="0" L="etudiant"/>)"));
  EXPECT_THAT(Poster("/appelInitCAS", "ParametresCAS=" + NavigateurDeTest::Echapper(demande)), IsEmpty());
  EXPECT_FALSE(std::filesystem::is_empty(dossier / "journaux/CAS"));
}

// Who shares its address has the site write a request under a key that he does not know, and brings it.
TEST_F(AccesAuSite, AnAnswerInTheKeyOfThePortalIsNoRequest) {
  site->Parametres.Modifier([](auto& p) {
    p.ActiverLAccesENT = 1;
    p.SetCleDEncryption("clé");
    p.IPAutorisees = {kPortail};
  });
  adresse = *TIPAddress::TryParse(kPortail);
  std::string recue;
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  client.poster = [&](const std::string& chemin, const std::string& formulaire) {
    return recue = Poster(chemin, formulaire);
  };
  client.arguments = "&parametresCAS=1";
  client.Appeler("FonctionConfirmationIdentification",
                 "<RessourceInternet G=\"0\" N=\"4711\"/><NomRessource T=\"3\">a;A@Q^Bdk`lccIcsmm-=</NomRessource>");
  ASSERT_THAT(TCryptageInternet::FluxDecrypteStringUtf8(recue, "clé"), HasSubstr("<CAS_DemandeJeton/>"));
  EXPECT_ANY_THROW(DemanderAuPortail(recue));
  EXPECT_EQ(site->Jetons.GetNombreJetons(), 0u);
}

// It waits for the main server by the number of him whom the portal was told of, who may be somebody else by then.
TEST_F(AccesAuSite, ALoginOfThePortalIsForNobodyElse) {
  site->Parametres.Modifier([](auto& p) {
    p.ActiverLAccesENT = 1;
    p.ActiverEncryption = 0;
    p.IPAutorisees = {kPortail};
  });
  site->Saisies.Activer();
  const Cardinal professeur = Ressource(Professeur, 4712, "Aubin");
  base.Xi.Ressource.Modifier(professeur, [](auto& r) { r.Prenom = "Zoé"; });
  for (const char* espace : {"0", "1"}) {
    DemanderAuPortail(
        "<CAS_FederationIdentites><login>zaubin</login><nom>Aubin</nom><prenom>Zo&#233;</prenom><Espaces>"
        "<Espace G=\"" +
        std::string(espace) + "\"/></Espaces></CAS_FederationIdentites>");
  }
  const auto suspendre = [&](const auto& changer) {
    site->Suspendre();
    changer();
    site->Publier("Ecole.cmx");
    return site->Saisies.NombreRequetes();
  };
  const auto renommer = [](auto& personne) { personne.Nom = "Petit"; };
  EXPECT_EQ(suspendre([] {}), 2u);
  EXPECT_EQ(suspendre([&] { base.Xi.Eleve.Modifier(base.Xi.Eleve.IdentEnNumero(51), renommer); }), 1u);
  EXPECT_EQ(suspendre([&] { base.Xi.Ressource.Modifier(professeur, renommer); }), 0u);
}

TEST_F(AccesAuSite, AnAnnouncedFileComesBeforeAnythingElse) {
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  ASSERT_TRUE(client.SeConnecter("<RessourceInternet G=\"0\" N=\"4711\"/>", "secret"));
  const auto envoyer = [&](const std::string& nom) {
    const std::string numero = CoderFlux(std::to_string(++client.ordre), client.cle, TypeCodageFlux::AES);
    const std::string session = std::to_string(client.session);
    return client.Lire(Poster("/uploadfichierz0000" + session + "n" + numero + "y",
                              "NumeroDeSession=" + session + "&NumeroOrdreCommunication=" + numero + "&NomFichier=" +
                                  NavigateurDeTest::Echapper(CoderFlux(nom, client.cle, TypeCodageFlux::ClientLeger))));
  };
  EXPECT_THAT(envoyer("cours.pdf"), IsEmpty());
  client.Appeler("AnnonceTransfertDeFichier", "<NomFichier T=\"3\">cours.pdf</NomFichier>");
  EXPECT_EQ(envoyer("cours.pdf"), "cours.pdf");
  EXPECT_THAT(envoyer("autre.pdf"), IsEmpty());
  EXPECT_THAT(client.Appeler("Inconnue", ""), IsEmpty());
  client.Appeler("ConfirmationTransfertDeFichier", "");
  EXPECT_THAT(client.Appeler("Inconnue", ""), HasSubstr("<InconnueReponse>"));
}

TEST_F(AccesAuSite, DevelopersSeeDocumentsWithoutPasswords) {
  const std::filesystem::path ailleurs = dossier / "ailleurs";
  EnregistrerDocument(ailleurs, "<Saisie><Sous><MotDePasseNouveau T=\"3\">secret</MotDePasseNouveau></Sous></Saisie>");
  EXPECT_THAT(LireFichier(ailleurs / "wwwroot/requetes/Saisie.xml"),
              AllOf(HasSubstr("<MotDePasseNouveau T=\"3\">*</MotDePasseNouveau>"), Not(HasSubstr("secret"))));
  EnregistrerDocument(ailleurs, "aucun document");
}

TEST_F(AccesAuSite, OnlyWhoHasSignedInMaySendALargeBody) {
  const auto kilooctets = [&](const NavigateurDeTest& client) {
    const std::string numero = CoderFlux(std::to_string(client.ordre + 1), client.cle, TypeCodageFlux::AES);
    std::vector<std::size_t> tailles;
    for (const char* page : {"/appelfonction", "/uploadfichier"}) {
      const std::string chemin = client.Chemin(page, numero);
      TQoConnexionHttp connexion({.Methode = "POST", .Chemin = chemin}, adresse, 1, maintenant);
      site->Serveur.SurEvenementPostSurCommunicationAvecServeur(connexion);
      tailles.push_back(
          site->Serveur.Aiguilleur.GetTraitementRequeteHttp(TypeGenreRequeteHttp::GRH_Post, connexion.Chemin)
              ->TailleMaximaleCorps(connexion) >>
          10);
    }
    return tailles;
  };
  NavigateurDeTest client = Client(HttpEspace_Enseignants);
  EXPECT_THAT(kilooctets({}), ElementsAre(64, 64));
  EXPECT_THAT(kilooctets(client), ElementsAre(64, 64));
  ASSERT_TRUE(client.SeConnecter("<RessourceInternet G=\"0\" N=\"4711\"/>", "secret"));
  EXPECT_THAT(kilooctets(client), ElementsAre(1024, 16384));
  client.cle.clear();
  EXPECT_THAT(kilooctets(client), ElementsAre(64, 64));
}

TEST_F(AccesAuSite, TheSettingsNameTheProxiesOfOtherMachines) {
  EXPECT_FALSE(site->Serveur.EstUnProxy(adresse));
  site->Parametres.Modifier([&](auto& p) { p.ProxysAutorises = adresse.EnChaine(); });
  site.emplace(*application, base.Xi);
  EXPECT_TRUE(site->Serveur.EstUnProxy(adresse));
}

}  // namespace
