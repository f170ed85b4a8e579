#include <gmock/gmock.h>
#include <sys/fsuid.h>

#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"
#include "web/journaux/liste_journaux_http.h"
#include "web/parametres_serveur_http.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace fs = std::filesystem;

namespace {

class FichierParametres : public testing::Test {
 protected:
  // Starts the program anew.
  TParametresServeurHttp& Lire() {
    persistance.emplace(fichier, [&](const std::string& message) { signalements.push_back(message); });
    return parametres.emplace(*persistance);
  }
  TParametresServeurHttp& LireTexte(const std::string& contenu) {
    RemplacerFichier(fichier, contenu);
    return Lire();
  }

  DossierDeTest dossier;
  fs::path fichier = dossier / "Prog.xcfg";
  std::vector<std::string> signalements;
  std::optional<TPersistanceParametresApplicatif> persistance;
  std::optional<TParametresServeurHttp> parametres;
};

TEST_F(FichierParametres, BeginsWithTheUsualValuesAndKeepsChanges) {
  TParametresServeurHttp& premiers = Lire();
  EXPECT_EQ(premiers->Port, "80");
  EXPECT_EQ(premiers->NomEspaceInvites, "invite");
  EXPECT_FALSE(fs::exists(fichier));

  EXPECT_TRUE(premiers.Modifier([](auto& p) {
    p.Port = "8080";
    p.KeepAlive = TypeGestionKeepAlive::MKA_ForcerDeconnexion;
    p.OptionActiverLesLogs = 0;
    p.OptionENTLog = 0;
    p.SetCleDEncryption("Clé & <x>");
    p.IPAutorisees = {"10.0.0.2", "10.0.0.10", "10.0.0.2"};
  }));
  const Octets contenu = LireFichier(fichier);
  EXPECT_THAT(contenu, testing::StartsWith("<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<ROOT>\n"
                                           "  <PARAMETRESSERVEURHTTP>\n    <PORT>8080</PORT>\n"));
  EXPECT_THAT(contenu, testing::Not(HasSubstr("Cl")));

  const TParametresServeurHttp& relus = Lire();
  EXPECT_EQ(relus->Port, "8080");
  EXPECT_EQ(relus->KeepAlive, TypeGestionKeepAlive::MKA_ForcerDeconnexion);
  EXPECT_EQ(relus->OptionActiverLesLogs, 0);
  EXPECT_EQ(relus->OptionActiverCompression, 1);
  EXPECT_EQ(relus->OptionENTLog, 0);
  EXPECT_EQ(relus->GetCleDEncryption(), "Clé & <x>");
  EXPECT_THAT(relus->IPAutorisees, ElementsAre("10.0.0.10", "10.0.0.2", "10.0.0.2"));
  EXPECT_THAT(signalements, ElementsAre());
}

TEST_F(FichierParametres, WrongAndMissingValues) {
  const TParametresServeurHttp& lus = LireTexte(
      "<ROOT><PARAMETRESSERVEURHTTP><AUTOPUBLICATION>2</AUTOPUBLICATION><OPTIONACTIVERLESLOGS>oui</"
      "OPTIONACTIVERLESLOGS>"
      "<KEEPALIVE>x</KEEPALIVE><CLEDENCRYPTION>" +
      std::string(56, 'a') + "</CLEDENCRYPTION></PARAMETRESSERVEURHTTP><AUTRE>1</AUTRE></ROOT>");
  EXPECT_EQ(lus->Port, "");
  EXPECT_EQ(lus->AutoPublication, 2);
  EXPECT_EQ(lus->OptionActiverLesLogs, 1);
  EXPECT_EQ(lus->KeepAlive, TypeGestionKeepAlive::MKA_Automatique);
  EXPECT_EQ(lus->GetCleDEncryption(), "");
  parametres->Modifier([](auto&) {});
  EXPECT_THAT(LireFichier(fichier), HasSubstr("<AUTRE>1</AUTRE>\n  <PARAMETRESSERVEURHTTP>\n    <PORT />"));
}

TEST_F(FichierParametres, AnUnreadableFileIsPutAsideAndReported) {
  for (const std::string contenu : {"<root><PORT/></root>", "<ROOT><PORT>80</ROOT>", ""}) {
    signalements.clear();
    EXPECT_EQ(LireTexte(contenu)->Port, "80");
    ASSERT_EQ(signalements.size(), 1u) << contenu;
    EXPECT_FALSE(fs::exists(fichier));
    const std::string cote = signalements[0].substr(signalements[0].rfind(fichier.native()));
    const fs::path ancien = cote.substr(0, cote.find('"'));
    EXPECT_EQ(LireFichier(ancien), contenu);
    fs::remove(ancien);
    EXPECT_TRUE(parametres->Modifier([](auto&) {}));
  }
}

// Put back from a backup by root, say.
TEST_F(FichierParametres, AFileThatMayNotBeReadEndsTheStartAndStays) {
  RemplacerFichier(fichier, "<ROOT/>");
  fs::permissions(fichier, fs::perms::none);
  const int compte = setfsuid(65534);  // root may read everything
  EXPECT_THROW(Lire(), EFichier);
  setfsuid(static_cast<uid_t>(compte));
  fs::permissions(fichier, fs::perms::owner_read);
  EXPECT_EQ(LireFichier(fichier), "<ROOT/>");
  EXPECT_THAT(signalements, ElementsAre());
}

TEST_F(FichierParametres, AFolderThatRefusesLeavesTheOldFile) {
  const auto retenir = [&](const std::string& message) { signalements.push_back(message); };
  EXPECT_FALSE(TPersistanceParametresApplicatif(dossier / "absent/Prog.xcfg", retenir).EcrireFichier());
  EXPECT_THAT(signalements, ElementsAre(HasSubstr("n'existe pas")));
}

TEST_F(FichierParametres, RemembersWhichJournalsAreActive) {
  struct Journal : TJournalFichiers {
    explicit Journal(std::string nom) : TJournalFichiers({}), nom(std::move(nom)) {}
    bool GetActif() const override { return actif; }
    void SetActif(bool valeur) override { actif = valeur; }
    std::string GetNom() const override { return nom; }
    std::string GetTypeMime() const override { return ""; }
    std::string nom;
    bool actif = false;
  };
  for (const bool actif : {true, false}) {
    Lire();
    Journal saisie("Saisie"), traces("Traces");
    TListeJournauxHttp liste(*persistance);
    liste.AjouterJournal(saisie, "TRACES");
    liste.AjouterJournal(traces);
    EXPECT_EQ(saisie.actif, !actif);
    liste.Activer("Saisie", actif);
    liste.Activer("Traces", true);
    liste.Activer("Inconnu", true);
  }
  EXPECT_THAT(LireFichier(fichier), HasSubstr("<ROOT>\n  <TRACES />\n</ROOT>"));
}

}  // namespace
