#include "domaine/parametres/configuration.h"
#include "plateforme/fichiers/fichiers.h"
#include "tests/web/site.h"
#include "web/pages/page_espace.h"
#include "web/pages/pages_erreur.h"

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

using PagesDuSite = SiteDeTest;

constexpr std::string_view kInconnu = "Navigateur/1.0";

// Ranks of the files that a page loads, and how many of them the progress bar counts.
std::string FichiersCharges(const TSiteWeb& site, const std::string& page) {
  std::string rangs;
  for (std::size_t i = 0; (i = page.find("=\"", i)) != std::string::npos;) {
    i += 2;
    const auto* infos = site.Fichiers->GetInfosFichier(page.substr(i, page.find('"', i) - i));
    const auto* fichier = dynamic_cast<const TInfosPublicationFichierEspaces*>(infos);
    if (fichier) rangs += std::to_string(fichier->Rang) + " ";
  }
  constexpr std::string_view kNombre = "var GNbFichiersSources = ";
  return rangs + "/ " + page[page.find(kNombre) + kNombre.size()];
}

TEST_F(PagesDuSite, EachSpaceLoadsItsFilesAndStartsTheClient) {
  Publier("Espace", HttpEspace_Etudiants, true);
  struct Cas {
    const char* url;
    const char* fichiers;
    int espace;
    bool mobile;
  };
  const Cas cas[] = {
      {"/", "1 2 83 84 85 92 / 5", 3, false},
      {"/enseignant", "1 2 3 4 5 83 84 86 93 / 8", 0, false},
      {"/etudiant", "1 2 3 4 5 83 84 87 94 / 8", 1, false},
      {"/Invite", "1 2 3 4 5 83 84 88 95 / 8", 2, false},
      {"/mobile.enseignant", "1 2 5 83 84 91 98 / 6", 5, true},
      {"/mobile.etudiant", "1 2 5 83 84 90 97 / 6", 6, true},
  };
  for (const auto& [url, fichiers, espace, mobile] : cas) {
    const TReponseHttp reponse = Demander(url);
    EXPECT_EQ(FichiersCharges(*site, reponse.Corps), fichiers) << url;
    EXPECT_THAT(reponse.Corps,
                HasSubstr("onload=\"Start (" + std::to_string(espace) + ", 0, 15, 15, 0, 0, 0, '', '')"));
    EXPECT_THAT(reponse.Corps, StartsWith(mobile ? "<!DOCTYPE html PUBLIC \"-//W3C//DTD XHTML 1.0 Transitional//EN\""
                                                 : "<!DOCTYPE HTML PUBLIC \"-//W3C//DTD HTML 4.0 Transitional//EN\">"));
    EXPECT_EQ(reponse.Corps.find("name=\"viewport\"") != std::string::npos, mobile);
    EXPECT_EQ(reponse.CacheControl, "no-store, no-cache, must-revalidate");
  }
  const std::string balises = Demander("/enseignant").Corps;
  EXPECT_THAT(balises, HasSubstr("<link rel=\"stylesheet\" type=\"text/css\" "
                                 "href=\"css/objetmessageinformatif-62945.css\" />\r\n"));
  EXPECT_THAT(balises, HasSubstr("<script type=\"text/javascript\">GMessageInformatifChargement.Progresser "
                                 "(\"espace/css/impression-52430.css\");</script><link rel=\"stylesheet\" "
                                 "type=\"text/css\" href=\"espace/css/impression-52430.css\"  media=\"print\"/>\r\n"));
}

TEST_F(PagesDuSite, DevelopersMayHaveAnotherDoctypeAndAWindow) {
  application->Options.HttpCX.DoctypeSurEspaces = true;
  application->Options.HttpCX.FenetreDebug = true;
  const std::string page = Demander("/").Corps;
  EXPECT_THAT(page, AllOf(StartsWith("<!DOCTYPE html PUBLIC"), HasSubstr("<div id=\"fenetre_Debug\""),
                          HasSubstr("content=\"index\" />"), Not(HasSubstr("viewport"))));
}

TEST_F(PagesDuSite, NamesCannotLeaveTheirPlace) {
  Regler("Divers", "NomEtablissement", "Lycée </title><script>");
  TReponseHttp reponse(true);
  const std::string octets = "GET /?FD=1 HTTP/1.1\r\n\r\n";
  const TQoConnexionHttp connexion(std::get<TRequeteHttp>(LireRequete(octets)), TIPAddress::Loopback(), 1);
  const std::string page = ComposerPageEspace(*site, connexion, reponse,
                                              {.GenreEspace = HttpEspace_KRT,
                                               .Onglet = 4,
                                               .SousOnglet = 0,
                                               .Ident = 4294967295u,
                                               .Libelle = "\\\"><b>",
                                               .Nom = "O'Brien & Fils"});
  EXPECT_THAT(page,
              HasSubstr(R"(Start (4, 0, 4, 0, 4294967295, 0, 0, '\x5C\x22\x3E\x3Cb\x3E', 'O\x27Brien \x26 Fils'))"));
  EXPECT_THAT(page, HasSubstr("Lycée &#60;/title&#62;&#60;script&#62;</title>"));
  EXPECT_THAT(ComposerPageRessourceNonTrouvee("<b>"), HasSubstr("\"&#60;b&#62;\""));
}

TEST_F(PagesDuSite, WhatTheSchoolDoesNotPublishIsNotShown) {
  const std::string nonPublie = ComposerPageNonPublie();
  const auto estPublie = [&](const std::string& url) {
    const TReponseHttp reponse = Demander(url);
    EXPECT_EQ(reponse.Statut, 200u);
    return reponse.Corps != nonPublie;
  };
  EXPECT_FALSE(estPublie("/administratif"));
  Publier("Espace", HttpEspace_Enseignants, false);
  EXPECT_FALSE(estPublie("/enseignant"));
  EXPECT_TRUE(estPublie("/mobile.enseignant"));
  EXPECT_FALSE(estPublie("/enseignant?identifiant=inconnu"));
  Publier("Espace", HttpEspace_Enseignants, true);

  site->Parametres.Modifier([](auto& p) {
    p.ActiverLAccesENT = 1;
    p.PermettreAccesEtudiant = 1;
  });
  EXPECT_FALSE(estPublie("/enseignant"));
  EXPECT_EQ(Demander("/enseignant?identifiant=inconnu").Corps, ComposerPageQuittee());
  EXPECT_TRUE(estPublie("/etudiant"));
  EXPECT_TRUE(estPublie("/mobile.enseignant"));

  EXPECT_TRUE(estPublie("/mobile.etudiant"));
  base.Xi.ParametresConfiguration.Modifier([](auto& v) { v.GestionParEleves = false; });
  EXPECT_FALSE(estPublie("/mobile.etudiant"));

  base.Net.FermerBase();
  EXPECT_FALSE(estPublie("/"));
}

TEST_F(PagesDuSite, StoppedOrBusyThereIsNoPageOfTheProduct) {
  application->SuivreModeExclusif([] { return true; });
  EXPECT_THAT(Demander("/").Corps, HasSubstr(ErreurModeExclusif().Message));
  EXPECT_THAT(ComposerPageNonPublie(), HasSubstr("location.reload()"));
  EXPECT_THAT(ComposerPageQuittee(), Not(HasSubstr("<script"))) << "only what passes is worth another attempt";
  site->StopperPublicationUrgence = true;
  for (const char* url : {"/", "/framejeton", "/navigateurnoncompatible", "/testmobileetudiant.html"}) {
    EXPECT_THAT(Demander(url).Corps, HasSubstr(ErreurFichiersModifies().Message)) << url;
  }
  EXPECT_THAT(Demander("/test.html").Corps, StartsWith("<u>Information sur votre navigateur</u> :<br>"));
}

TEST_F(PagesDuSite, OtherBrowsersAreToldWhichOnesToTake) {
  const std::string accueil = Demander("/", kInconnu).Corps;
  for (const char* espace : {"enseignant", "etudiant", "invite"}) {
    EXPECT_THAT(accueil, HasSubstr("<a href=\"/" + std::string(espace) + "?FD=1\">")) << espace;
  }
  EXPECT_THAT(accueil, HasSubstr("<tr height=\"150px\" bgcolor=\"#990000\">"));
  EXPECT_EQ(accueil, Demander("/navigateurnoncompatible").Corps);

  const std::string etudiant = Demander("/etudiant", "Mozilla/5.0 (X11; Linux) Gecko/2008 Firefox/1.5").Corps;
  EXPECT_THAT(etudiant, AllOf(HasSubstr("?FD=1\">Espace Étudiants</a>"), HasSubstr("Firefox"),
                              Not(HasSubstr("/enseignant?FD=1"))));
  EXPECT_THAT(Demander("/etudiant?FD=1", kInconnu).Corps, HasSubstr("Start (1,"));
}

TEST_F(PagesDuSite, SettingsNameThePages) {
  site->Parametres.Modifier([](auto& p) {
    p.PreciserNomEspaceEnseignants = 1;
    p.NomEspaceEnseignants = "Profs";
    p.PreciserNomEspaceInvites = 1;
    p.NomEspaceInvites = "log.html";
    p.NomEspaceEtudiants = "eleves";  // not asked for
  });
  site->AppliquerParametres();
  EXPECT_THAT(Demander("/profs").Corps, HasSubstr("Start (0,"));
  EXPECT_THAT(Demander("/mobile.profs").Corps, HasSubstr("Start (5,"));
  EXPECT_EQ(Demander("/enseignant").Statut, 404u);
  EXPECT_THAT(Demander("/etudiant").Corps, HasSubstr("Start (1,"));
  EXPECT_THAT(Demander("/invite").Corps, HasSubstr("Start (2,"));
  EXPECT_THAT(Demander("/testmobileenseignant.html").Corps, HasSubstr("src=\"/mobile.Profs\""));
  site.emplace(*application, base.Xi);
  site->Reprendre();
  EXPECT_THAT(Demander("/profs").Corps, HasSubstr("Start (0,"));
  site->Parametres.Modifier([](auto& p) { p.PreciserNomEspaceEnseignants = 0; });
  site->AppliquerParametres();
  EXPECT_THAT(Demander("/enseignant").Corps, HasSubstr("Start (0,"));
}

TEST_F(PagesDuSite, APageMayTakeTheNameThatAnotherGivesUp) {
  struct Cas {
    const char *enseignants, *invites;  // as the settings name them
    const char *urlEnseignants, *urlInvites;
  };
  for (const Cas& cas :
       {Cas{"invite", "public", "/invite", "/public"}, Cas{"invite", "enseignant", "/invite", "/enseignant"},
        Cas{"invite", "log.html", "/enseignant", "/invite"}, Cas{"Enseignant", "etudiant", "/Enseignant", "/invite"}}) {
    site->Parametres.Modifier([&](auto& p) {
      p.PreciserNomEspaceEnseignants = p.PreciserNomEspaceInvites = 1;
      p.NomEspaceEnseignants = cas.enseignants;
      p.NomEspaceInvites = cas.invites;
    });
    site.emplace(*application, base.Xi);
    site->Publier("Ecole.cmx");
    EXPECT_EQ(site->UrlEspace(HttpEspace_Enseignants), cas.urlEnseignants);
    EXPECT_THAT(Demander(cas.urlEnseignants).Corps, HasSubstr("Start (0,"));
    EXPECT_THAT(Demander(cas.urlInvites).Corps, HasSubstr("Start (2,"));
  }
}

TEST_F(PagesDuSite, AnAlteredClientIsNotPublished) {
  std::filesystem::remove(dossier / "wwwroot");
  std::filesystem::copy(WWWROOT, dossier / "wwwroot", std::filesystem::copy_options::recursive);
  EXPECT_NO_THROW(TSiteWeb(*application, base.Xi));
  RemplacerFichier(dossier / "wwwroot/favicon.ico", "autre");
  std::filesystem::remove(dossier / "wwwroot/mobile/images/fond vierge.png");
  try {
    TSiteWeb altere(*application, base.Xi);
    FAIL();
  } catch (const std::runtime_error& erreur) {
    EXPECT_THAT(erreur.what(), AllOf(HasSubstr(" : /favicon.ico. "), HasSubstr(" : /mobile/images/fond vierge.png. ")));
  }
}

}  // namespace
