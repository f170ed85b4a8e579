/*
 * Checks how the server is installed as a systemd service: its identity, the text of its unit
 * file, the handover of credentials, and the files that installing and removing it leave on disk.
 * The first tests work on values and text alone. The later ones run a real TServiceControlManager
 * on temporary folders, with a shell script as its systemctl. Since that script answers from the
 * files present, the states the manager reports follow from what it has written or removed.
 */
#include "application/systeme/service_control_manager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <fstream>

#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"

using testing::HasSubstr;

namespace {

// The port is not set, so it keeps its default, the 49300 expected in the unit text.
TParametresReseauClientCx ReseauDirect() {
  TParametresReseauClientCx reseau{.ModeConnexion = TypeModeConnexion::MC_Serveur};
  reseau.ParametresConnexionAuServeur.AdresseIpServeur = "hote";
  return reseau;
}

TEST(ServiceNT, IdentityFollowsTheProfile) {
  EXPECT_EQ(ServiceServeurHttp("").Identifiant, ".NETCX80Service");
  EXPECT_EQ(ServiceServeurHttp("").Titre, "Serveur Http CX80");
  const auto service = ServiceServeurHttp("", {12, "Lycée"}, ReseauDirect());
  // The number of the profile goes into the identifier and its name into the title only, so
  // accents and spaces never reach the name of the unit.
  EXPECT_EQ(service.Identifiant, ".NETCX80Service12");
  EXPECT_EQ(service.Titre, "Serveur Http CX80 Lycée");
}

TEST(ServiceNT, NothingInAProfileNameReachesTheUnitFile) {
  // This name tries to close its quotes, add a switch, expand a variable and start a directive on
  // a new line.
  auto service = ServiceServeurHttp("Description", {12, "L\" -ST \"1\\ $HOME 5%\nExecStart=x"}, ReseauDirect());
  service.Secrets = {{"identifiants", "secret"}};
  const std::string unite = UniteSystemd(service, "/opt/a b%/CxServeurHttp", 1000, "/etc/secrets");
  // A description is not a command line: the percent sign is doubled and the line break becomes a
  // space, while quotes, backslash and dollar stay as they are.
  EXPECT_THAT(unite, HasSubstr("\nDescription=Orsolen - Serveur Http CX80 L\" -ST \"1\\ $HOME 5%% ExecStart=x\n"));
  // systemd splits this line into words and expands variables in it, so quotes and backslashes get
  // a backslash and the dollar is doubled as well. The profile name stays one argument.
  EXPECT_THAT(unite, HasSubstr("\nExecStart=\"/opt/a b%%/CxServeurHttp\" -P \"L\\\" -ST \\\"1\\\\ $$HOME 5%% "
                               "ExecStart=x\" -ST \"49300\" -SA \"hote\" -svc\n"));
  // The minus sign before the second path tells systemd to ignore it when it does not exist.
  EXPECT_THAT(unite, HasSubstr("\nReadOnlyPaths=\"/opt/a b%%/CxServeurHttp\" \"-/opt/a b%%/CxServeur\" "));
  // The unit gives the path of the secret and not its content, which the next check confirms.
  EXPECT_THAT(unite, HasSubstr("\nLoadCredential=identifiants:/etc/secrets/identifiants\n"));
  EXPECT_THAT(unite, Not(HasSubstr("secret\n")));
  // A backslash at the end of a line would make systemd join the following line to it, so a name
  // that ends with one must not end the description that way.
  EXPECT_THAT(UniteSystemd(ServiceServeurHttp("", {12, "L\\"}, ReseauDirect()), "/a", 1000, "/b"),
              Not(HasSubstr("\\\n")));
}

TEST(ServiceNT, CredentialsAreOneTextThatBeginsWithTheLengthOfTheLogin) {
  const IdentifiantsService cas[] = {{"jean dupont", "mot de passe"}, {"é𝄞", "x"}, {"", ""}};
  for (const auto& identifiants : cas) {
    EXPECT_EQ(LireIdentifiantsService(EcrireIdentifiantsService(identifiants)), identifiants);
  }
  // The length is counted in UTF-16 units: one for é and two for 𝄞 make 3, where UTF-8 bytes would
  // make 6.
  EXPECT_EQ(EcrireIdentifiantsService({"é𝄞", "x"}), "3 é𝄞x");
  // Without a number followed by a space there is no login to read, and the result is empty
  // instead of an error.
  for (const char* texte : {"", "12", "x y"}) EXPECT_EQ(LireIdentifiantsService(texte).Login, "") << texte;
  // A length beyond the end is cut to the text, so all of it becomes the login and nothing is left
  // for the password.
  EXPECT_EQ(LireIdentifiantsService("99 ab"), (IdentifiantsService{"ab", ""}));
}

TEST(ServiceNT, TheAccountReachesTheServiceAndNobodyElse) {
  const DossierDeTest dossier;
  // A toy cipher that writes the key and a bar before the text. Its counterpart returns an empty
  // text when the key does not match, so a wrong key shows up as missing credentials.
  const TCryptageService crypter = [](std::string_view texte, std::string_view cle) {
    return std::string(cle) + "|" + std::string(texte);
  };
  const TCryptageService decrypter = [](std::string_view texte, std::string_view cle) {
    return texte.starts_with(cle) ? std::string(texte.substr(cle.size() + 1)) : "";
  };
  const TCmdLine ligne({"CxServeurHttp", "-L", "partagée|4 jeanmdp", "-svc"});
  // With the key partagée removed, "4 jeanmdp" remains: four units of login, then the password.
  EXPECT_EQ(IdentifiantsRecus(ligne, "partagée", decrypter), (IdentifiantsService{"jean", "mdp"}));
  TServiceNTOrsolen service;
  ConfierIdentifiants(service, IdentifiantsService{"marie", "secret"}, crypter);
  // The test does here what systemd does for LoadCredential: it puts each secret in a file of its
  // own, in the folder named by CREDENTIALS_DIRECTORY.
  for (const auto& [nom, contenu] : service.Secrets) std::ofstream(dossier / nom) << contenu;
  setenv("CREDENTIALS_DIRECTORY", (dossier / "").c_str(), 1);
  // The line still carries the account of jean, so this shows that the credentials folder comes
  // first.
  EXPECT_EQ(IdentifiantsRecus(ligne, "partagée", decrypter), (IdentifiantsService{"marie", "secret"}));
  unsetenv("CREDENTIALS_DIRECTORY");
}

// A stand-in for systemctl: notes its orders and knows the units that have a file.
class GestionnaireServices : public testing::Test {
 protected:
  GestionnaireServices() {
    std::filesystem::create_directories(dossier / "unites");
    std::filesystem::create_directories(dossier / "programme");
    // When the tests run as root the folder would belong to root, and a program in root's /usr/bin
    // is refused further down. Giving the folder to another account lets the installations
    // succeed.
    if (geteuid() == 0) chown((dossier / "programme").c_str(), 65534, 65534);
    // The script logs its arguments first, so refused orders are logged too. enable fails while
    // the file refus exists, and show, whose third argument is the unit, prints a state only if
    // that unit has a file.
    std::ofstream(systemctl) << "#!/bin/sh\necho \"$*\" >> " << (dossier / "ordres").native()
                             << "\n[ \"$1\" = enable ] && [ -e " << (dossier / "refus").native() << " ] && exit 1\n"
                             << "[ \"$1\" = show ] && [ -e " << (dossier / "unites").native()
                             << "/$3 ] && printf 'LoadState=loaded\\nActiveState=active\\n'\nexit 0\n";
    // The stream above is a temporary, closed at the end of its statement, so the script is
    // complete before it can be run.
    chmod(systemctl.c_str(), 0700);
  }

  // Members are initialised in this order, and the paths and the manager below are built from
  // dossier.
  DossierDeTest dossier;
  std::filesystem::path systemctl = dossier / "systemctl";
  std::filesystem::path executable = dossier / "programme" / "CxServeurHttp";
  TServiceControlManager gestionnaire{{dossier / "unites", dossier / "secrets", systemctl}};
};

TEST_F(GestionnaireServices, InstallsFindsAndRemoves) {
  auto service = ServiceServeurHttp("", {12, "Lycée"}, ReseauDirect());
  service.Secrets = {{"identifiants", "secret"}};
  EXPECT_EQ(gestionnaire.EtatDuServiceNT(service.Identifiant), EtatServiceNT::Absent);
  ASSERT_EQ(gestionnaire.InstallerServiceNT(service, executable), nullptr);
  EXPECT_EQ(gestionnaire.EtatDuServiceNT(service.Identifiant), EtatServiceNT::Demarre);
  EXPECT_THAT(gestionnaire.SuiteDeLInstallation(service.Identifiant, "CxServeurHttp"),
              HasSubstr("systemctl restart orsolen.NETCX80Service12.service"));
  EXPECT_THAT(LireFichier(dossier / "ordres"), HasSubstr("enable orsolen.NETCX80Service12.service\n"));
  struct stat infos;
  ASSERT_EQ(stat((dossier / "secrets" / ".NETCX80Service12").c_str(), &infos), 0);
  // The folder of secrets is open to its owner alone.
  EXPECT_EQ(infos.st_mode & 0777, 0700u);

  ASSERT_EQ(gestionnaire.InstallerServiceNT(ServiceServeurHttp(""), dossier / "programme" / "autre"), nullptr);
  EXPECT_EQ(gestionnaire.ChercherServicesOrsolen("").size(), 2u);
  // Given an executable, the search keeps only the services that run it, so the second
  // installation is left out.
  EXPECT_EQ(gestionnaire.ChercherServicesOrsolen("", executable).at(0).titre, "Orsolen - Serveur Http CX80 Lycée");

  std::string compteRendu;
  const auto afficher = [&](std::string_view texte) { compteRendu = texte; };
  EXPECT_TRUE(gestionnaire.DesinstallerServicesOrsolen("Lycée", afficher));
  EXPECT_EQ(compteRendu,
            "Le service Orsolen - Serveur Http CX80 Lycée a été supprimé, il n'est plus enregistré comme service "
            "Windows ...");
  EXPECT_FALSE(std::filesystem::exists(dossier / "secrets" / ".NETCX80Service12"));
  // Removing what is already gone succeeds without a report; the callback fails the test if it is
  // called.
  EXPECT_TRUE(gestionnaire.DesinstallerServicesOrsolen("Lycée", [](std::string_view) { FAIL(); }));
  EXPECT_EQ(gestionnaire.ChercherServicesOrsolen("").size(), 1u);
}

TEST_F(GestionnaireServices, ARefusedInstallationLeavesNothing) {
  std::ofstream(dossier / "refus").flush();
  EXPECT_NE(gestionnaire.InstallerServiceNT(ServiceServeurHttp(""), executable), nullptr);
  EXPECT_NE(gestionnaire.InstallerServiceNT(ServiceServeurHttp(""), "/usr/bin/root"), nullptr);  // never as root
  // From here on enable would succeed, so the refusals below come from the file names alone.
  std::filesystem::remove(dossier / "refus");
  for (const char* nom : {"site de l'école", "\"site\"", "a\\b"}) {  // systemd would enable it and never start it
    EXPECT_NE(gestionnaire.InstallerServiceNT(ServiceServeurHttp(""), dossier / "programme" / nom), nullptr) << nom;
  }
  // This covers both the refusal by enable and those decided from the program's path.
  EXPECT_TRUE(std::filesystem::is_empty(dossier / "unites"));
}

TEST_F(GestionnaireServices, AnInstallationThatFailsLeavesTheServiceThatWasThere) {
  auto service = ServiceServeurHttp("");
  service.Secrets = {{"identifiants", "ancien"}};
  // The program must exist on disk for the service to count as taken when a neighbour asks for it.
  std::ofstream(executable).flush();
  ASSERT_EQ(gestionnaire.InstallerServiceNT(service, executable), nullptr);
  // Joins the unit and its secret into one text, a missing file counting as empty, so a single
  // comparison detects a change in either.
  const auto fichiers = [&] {
    return TryLireFichier(dossier / "unites/orsolen.NETCX80Service.service").value_or("") +
           TryLireFichier(dossier / "secrets/.NETCX80Service/identifiants").value_or("");
  };
  const std::string avant = fichiers();
  // One secret changes and another is added, so an incomplete return to the old state would show
  // as a new text or as a leftover file.
  service.Secrets = {{"identifiants", "nouveau"}, {"cle", "1"}};

  const std::filesystem::path voisin = dossier / "programme" / "autre école, 50 %";
  const IResultat refus = gestionnaire.InstallerServiceNT(service, voisin);
  ASSERT_NE(refus, nullptr);
  // Both programs would use the same identifier, so the second is refused with a message that
  // names the program already installed.
  EXPECT_THAT(refus->GetMessage(), HasSubstr(executable.native()));
  std::ofstream(dossier / "refus").flush();
  // This time the program is the right one and enable fails, so the previous unit and secret must
  // be in place afterwards.
  EXPECT_NE(gestionnaire.InstallerServiceNT(service, executable), nullptr);
  EXPECT_EQ(fichiers(), avant);
  EXPECT_FALSE(std::filesystem::exists(dossier / "secrets/.NETCX80Service/cle"));

  // A program that was moved takes its service along.
  std::filesystem::remove(dossier / "refus");
  // After the renaming the old path no longer exists, so the same request from the new path is
  // accepted and takes the service over.
  std::filesystem::rename(executable, voisin);
  EXPECT_EQ(gestionnaire.InstallerServiceNT(service, voisin), nullptr);
  EXPECT_EQ(gestionnaire.ChercherServicesOrsolen("", voisin).size(), 1u);
}

}  // namespace
