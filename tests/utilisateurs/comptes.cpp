/*
 * Runs a server's accounts against a real file, closing and reopening it to see what was written
 * rather than what memory holds. Access goes in two steps: Identifier finds the candidate that
 * matches the logins, then Accorder judges it against the profile, the groups and the caller's
 * address. The other tests cover failed writes, unusable files, the lock that keeps a second
 * opener out, and replacement by another file.
 */
#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"
#include "tests/utilisateurs/base.h"
#include "utilisateurs/comptes_serveur.h"

namespace {

namespace fs = std::filesystem;

struct Comptes : testing::Test {
  void Rouvrir(std::string_view profil = "Demo") {
    // The file is held as long as the object lives, so the old one goes before the new one opens
    // it.
    comptes.reset();
    comptes.emplace(fichier, profil);
  }
  // Opens the same file through a second manager and gives the text of the error, empty when the
  // opening succeeds.
  std::string RefusOuverture() { return TexteComplet(TGestionBaseUtilisateurs(modeSrv, fichier).Ouvrir(false)); }
  TBaseXiUtilisateurs& Base() { return comptes->Gestion().GetBaseXiUTI(); }
  std::optional<TypeCandidat> Candidat(std::string_view login, std::string_view etendu) {
    return comptes->Identifier([&](std::string_view a, std::string_view b) { return a == login && b == etendu; });
  }
  // Throws when no candidate matches, so it suits logins that are known but may be refused.
  TypeResultatReponseLogin Acces(std::string_view login, std::string_view etendu,
                                 TIPAddress pair = TIPAddress::Loopback()) {
    return comptes->Accorder(Candidat(login, etendu).value(), comptes->IdentProfil(), pair).Resultat;
  }

  // Members are destroyed in reverse order, so comptes lets go of its file before dossier goes.
  DossierDeTest dossier;
  const fs::path fichier = dossier / "Demo.profils";
  std::optional<TComptesServeur> comptes{std::in_place, fichier, "Demo"};
};

TEST_F(Comptes, SontGardesDansUnFichierQueSeulSonProprietaireLit) {
  EXPECT_TRUE(comptes->DefinirAdministrateur("web", "un"));
  // False tells that the login, whatever its case, already had an account; its password is
  // replaced all the same, as DEUX shows below.
  EXPECT_FALSE(comptes->DefinirAdministrateur("WEB", "deux"));
  comptes->MettreEnService("Demo.cmx", 50000);
  EXPECT_EQ(fs::status(fichier).permissions(), fs::perms::owner_read | fs::perms::owner_write);
  // The name given on reopening does not rename the profile, which keeps Demo and its port, while
  // being in service does not survive.
  Rouvrir("Renommee");
  EXPECT_EQ(std::tuple(comptes->Profil().Nom, comptes->Profil().PortTcpEcoute, comptes->Profil().EnService),
            std::tuple("Demo", "50000", false));
  EXPECT_EQ(Base().GroupeUtilisateurs.NombreArticles(), 3u);
  // The guest carries the real account as its extended login: its own password is empty, DEUX is
  // that of web, and IdentCompte leads to web rather than to the guest.
  const TypeCandidat web = Candidat("INV", "WEB").value();
  EXPECT_EQ(std::tuple(web.Genre, web.MotDePasse, web.MotDePasseEtendu), std::tuple(GU_Invite, "", "DEUX"));
  EXPECT_TRUE(Base().AffectationUtilisateur.LUtilisateurEstAdministrateurDuProfilServeur(
      Base().Utilisateur.IdentEnNumero(web.IdentCompte()), 1));
}

TEST_F(Comptes, NeLaissentEntrerQueCeuxDuProfil) {
  const TIPAddress ailleurs(0x0A000001);
  comptes->DefinirAdministrateur("web", "secret");
  EXPECT_EQ(Acces("INV", "WEB", ailleurs), LoginOk);
  EXPECT_EQ(Acces("WEB", "", ailleurs), LoginOk);
  EXPECT_EQ(Acces("INV", "SPR"), LoginOk);
  // SPR is accepted from the same machine but not from elsewhere, unlike the administrator web
  // above.
  EXPECT_EQ(Acces("INV", "SPR", ailleurs), ConnexionInternetInterdite);
  EXPECT_EQ(Acces("INV", ""), ConnexionRefusee);
  EXPECT_EQ(Acces("INV", "INV"), ConnexionRefusee);
  EXPECT_FALSE(Candidat("WEB", "SPR"));
  const TypeCandidat web = Candidat("INV", "WEB").value();
  EXPECT_EQ(comptes->Accorder(web, comptes->IdentProfil() + 1, ailleurs).Resultat, GroupeInconnu);
  // A candidate found earlier is judged against the base as it now stands: moving assignment 1 to
  // Consultation lowers its status, and a changed password makes the one it carries wrong.
  Base().AffectationUtilisateur.Modifier(
      1, [&](auto& a) { a.NumeroGroupeUtilisateurs = Base().GroupeUtilisateurs.NumeroDeNom("Consultation"); });
  EXPECT_EQ(comptes->Accorder(web, comptes->IdentProfil(), ailleurs).Statut, AutoriseConsult);
  Base().AffectationUtilisateur.DetruireCS(1);
  EXPECT_EQ(Acces("INV", "WEB"), GroupeInconnu);
  comptes->DefinirAdministrateur("web", "autre");
  EXPECT_EQ(comptes->Accorder(web, comptes->IdentProfil(), ailleurs).Resultat, MotDePasseIncorrect);
}

TEST_F(Comptes, RefusentCeQuiSeraitCoupeEtLInvite) {
  // These are thirteen characters, one more than the twelve accepted on the last line of this
  // test.
  EXPECT_THROW(comptes->DefinirAdministrateur("web", "treize signes"), EResultat);
  EXPECT_THROW(comptes->DefinirAdministrateur(std::string(33, 'a'), "x"), EResultat);
  EXPECT_THROW(comptes->DefinirAdministrateur(" ", "x"), EResultat);
  EXPECT_THROW(comptes->DefinirAdministrateur("inv", "x"), EResultat);
  EXPECT_TRUE(comptes->DefinirAdministrateur("superviseur", "douze signes"));
}

TEST_F(Comptes, UnChangementQuiNEstPasEcritNEstNiGardeNiAnnonce) {
  int annonces = 0;
  const auto abonnement = Base().Utilisateur.SurChangement.Add([&](TypeGenreModif, Cardinal) { ++annonces; });
  // Without its folder the file cannot be written; the new user must then be gone from memory too,
  // and the subscriber must hear nothing.
  fs::remove_all(fichier.parent_path());
  EXPECT_THROW(comptes->DefinirAdministrateur("web", "x"), EResultat);
  EXPECT_FALSE(Candidat("WEB", ""));
  EXPECT_EQ(annonces, 0);
}

TEST_F(Comptes, UnFichierInutilisableEstRefuseEtLaisseTelQuel) {
  // The fixture's own object still holds the file here, and has to release it before other
  // contents can be tried.
  EXPECT_EQ(RefusOuverture(), "Le fichier Demo.profils est en cours d'utilisation.");
  comptes.reset();
  const Octets image = LireFichier(fichier);
  Octets ulterieure = image;
  ulterieure[264] = 1;
  const std::pair<Octets, const char*> cas[] = {{"", "Fichier invalide"},
                                                {image.substr(0, 400), "impossible"},
                                                {ulterieure, "Lecture de base ultérieure impossible"}};
  for (const auto& [contenu, message] : cas) {
    RemplacerFichier(fichier, contenu);
    EXPECT_THAT(RefusOuverture(), testing::HasSubstr(message));
    EXPECT_EQ(LireFichier(fichier), contenu);
  }
  fs::permissions(fichier, fs::perms::owner_read);
  EXPECT_EQ(RefusOuverture(), "Le fichier Demo.profils est en lecture seule.");
  fs::permissions(fichier, fs::perms::owner_all);
  // With a valid image back in place, the last refusal can come from the lock alone, whose file
  // cannot be opened where a directory bears its name.
  RemplacerFichier(fichier, image);
  fs::remove(dossier / ".Demo.profils.lock");
  fs::create_directory(dossier / ".Demo.profils.lock");  // as where nothing may be written
  EXPECT_EQ(RefusOuverture(), "Vous ne possédez pas les droits permettant d'écrire le fichier Demo.profils");
}

TEST_F(Comptes, DejaTenusNeSOuvrentQuAQuiSeContenteDeLesLire) {
  Rouvrir();
  const Octets image = LireFichier(fichier);
  TGestionBaseUtilisateurs lecteur(modeSrv, fichier);
  // Lets this reader in although comptes holds the file; RefusOuverture shows the refusal met
  // without it.
  lecteur.GetNetBaseUTI().FAutoriseVerrouillageLectureSeule = true;
  EXPECT_EQ(TexteComplet(lecteur.Ouvrir(true)), "");
  EXPECT_EQ(lecteur.GetBaseXiUTI().ProfilServeur.Get(1).Nom, "Demo");
  // The new user stays in the reader's memory: the file must keep its bytes.
  lecteur.Modifier([&] { lecteur.GetBaseXiUTI().Utilisateur.Creer([](auto& u) { u.NomUtilisateur = "web"; }); });
  EXPECT_EQ(LireFichier(fichier), image);
}

TEST_F(Comptes, SontRemplacesParCeuxDUnAutreFichierSIlEstLisible) {
  // The temporary object ends with this statement and releases Autre.profils, which can then be
  // read below.
  TComptesServeur(dossier / "Autre.profils", "Autre").DefinirAdministrateur("autre", "x");
  comptes->DefinirAdministrateur("web", "x");
  EXPECT_NE(comptes->Gestion().RemplacerParFichier(dossier / "Absent.profils"), nullptr);
  EXPECT_TRUE(Candidat("WEB", ""));
  EXPECT_EQ(comptes->Gestion().RemplacerParFichier(dossier / "Autre.profils"), nullptr);
  // Reopening proves that the replacement reached the file and not just memory.
  Rouvrir();
  EXPECT_TRUE(Candidat("AUTRE", ""));
  EXPECT_FALSE(Candidat("WEB", ""));
}

}  // namespace
