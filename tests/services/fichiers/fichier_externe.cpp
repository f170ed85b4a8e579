#include "services/interfaces/fichiers/fichier_externe.h"

#include "moteur/fichiers/fichiers_base.h"
#include "plateforme/fichiers/fichiers.h"
#include "services/interfaces/fichiers/document_joint.h"
#include "services/interfaces/fichiers/fichier_parametre_utilisateur.h"
#include "services/interfaces/fichiers/format_impression.h"
#include "services/interfaces/pedagogie/programme.h"
#include "tests/services/creations.h"

namespace {

namespace fs = std::filesystem;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Key;
using testing::Pair;

struct ServiceFichiers : BancDeCreations {
  void pose(const std::string& chemin, const Octets& contenu) {
    fs::create_directories((dossier / "Ecole" / chemin).parent_path());
    RemplacerFichier(dossier / "Ecole" / chemin, contenu);
  }
  IServiceFichierExterne& fichiers = service<IServiceFichierExterne>();
};

TEST_F(ServiceFichiers, TheArticleFollowsTheContentAndTheName) {
  const Cardinal numero = fichiers.CreerFichier("7/a.pdf", GenreDocumentJoint, "abc");
  EXPECT_EQ(base.FichierExterne.Get(numero).Checksum, "900150983CD24FB0D6963F7D28E17F72");
  EXPECT_EQ(refuse([&] { fichiers.CreerFichier("7\\a.pdf", GenreDocumentJoint, "autre"); }), kDejaLa);
  fichiers.EcrireContenu(numero, "abcd", false);
  fichiers.RenommerFichier(numero, "7\\a.pdf");
  fichiers.RenommerFichier(numero, "7\\A.pdf");
  EXPECT_EQ(base.FichierExterne.GetStream(numero), "abcd");
  EXPECT_THAT(disque(),
              ElementsAre(Key("DocumentsJoints/"), Key("DocumentsJoints/7/"), Key("DocumentsJoints/7/A.pdf")));

  pose("DocumentsJoints/7/b.pdf", "inconnu");
  EXPECT_EQ(refuse([&] { fichiers.RenommerFichier(numero, "7\\b.pdf"); }),
            "Erreur lors du renommage du fichier physique");
  EXPECT_EQ(refuse([&] { fichiers.CreerFichier("7\\b.pdf\\c", GenreDocumentJoint, ""); }),
            "Erreur lors de la création des répertoires");
  EXPECT_NE(refuse([&] { fichiers.CreerFichier("7", GenreDocumentJoint, ""); }), "");
  EXPECT_TRUE(fichiers.SupprimerFichierPhysique(numero));
  EXPECT_EQ(refuse([&] { fichiers.SupprimerFichier(numero, false); }),
            "Erreur lors de la suppression du fichier physique");
  fichiers.SupprimerFichier(numero, true);
  EXPECT_EQ(refuse([&] { fichiers.SupprimerFichier(numero, true); }), "Article Inexistant");
}

TEST_F(ServiceFichiers, TheOutermostRollbackPutsEveryFileBack) {
  const Cardinal a = fichiers.CreerFichier("a", GenreLettreType, "A"),
                 b = fichiers.CreerFichier("b", GenreLettreType, "B");
  const auto avant = disque();
  const auto changer = [&] {
    fichiers.EcrireContenu(a, "A2", false);
    fichiers.SupprimerFichier(b, false);
    fichiers.RenommerFichier(a, "b");
    fichiers.CreerFichier("a", GenreLettreType, "C");
    fichiers.CreerFichier("x\\y\\z", GenreLettreEnvoyee, "Z");
  };
  for (const bool simulation : {false, true}) {
    const auto transaction = base.CreerTransaction(simulation);
    changer();
    transaction->Rollback();
    EXPECT_EQ(disque(), avant);
  }
  const auto transaction = base.CreerTransaction(false);
  changer();
  transaction->Commit();
  fs::remove_all(dossier / "Ecole/CourriersEnvoyes");
  EXPECT_THAT(disque(), ElementsAre(Key("LettresTypes/"), Pair("LettresTypes/a", "C"), Pair("LettresTypes/b", "A2")));
}

TEST_F(ServiceFichiers, NoNameLeavesTheFolderOfItsKind) {
  using namespace std::string_literals;
  const Cardinal perso = fichiers.CreerFichier("UTILISATEURS\\01_0000012C.imp", GenreDossierBase, "x");
  for (const std::string& nom : {""s, "..\\Ecole.cmx"s, "/etc/a"s, "C:\\a"s, "a\0b"s, "a\nb"s,
                                 "DocumentsJoints\\7\\a.pdf"s, "documentsjoints"s, "_SysTransaction\\3"s}) {
    EXPECT_EQ(refuse([&] { fichiers.CreerFichier(nom, GenreDossierBase, "y"); }), kHorsContexte) << nom;
    EXPECT_EQ(refuse([&] { fichiers.RenommerFichier(perso, nom); }), kHorsContexte) << nom;
    EXPECT_FALSE(fichiers.RenommerFichierPhysique("UTILISATEURS\\01_0000012C.imp", nom, GenreDossierBase)) << nom;
  }
  EXPECT_EQ(refuse([&] { fichiers.CreerFichier("a", 99, "y"); }), kHorsContexte);
  EXPECT_EQ(refuse([&] { fichiers.CreerFichier("DocumentsJoints2", GenreDossierBase, "y"); }), "");
}

TEST_F(ServiceFichiers, ThePurgeKeepsKnownFilesAndFollowsNoLink) {
  fichiers.CreerFichier("7\\a.pdf", GenreDocumentJoint, "A");
  for (const char* nom : {"DocumentsJoints/7/b.pdf", "DocumentsJoints/8/9/c.pdf", "LettresTypes/d", "client.js"})
    pose(nom, "");
  fs::create_directory_symlink(dossier / "Ecole/LettresTypes", dossier / "Ecole/DocumentsJoints/lien");
  base.FichierExterne.SetInstanciateurConfiguration([](const fs::path& nomBase) {
    TConfigurationFichierExterne configuration = ConfigurationFichierExterneCX(nomBase);
    for (const Cardinal genre : {GenreDocumentJoint, GenreDossierBase}) {
      configuration.Genres[genre].FOptions = {OGFEX_ASynchroniser, OGFEX_SuppressionFichiersObsoletes};
    }
    return configuration;
  });
  fichiers.ApresChargement();
  EXPECT_THAT(disque(), ElementsAre(Key("DocumentsJoints/"), Key("DocumentsJoints/7/"), Key("DocumentsJoints/7/a.pdf"),
                                    Key("LettresTypes/"), Key("LettresTypes/d"), Key("client.js")));
}

TEST_F(ServiceFichiers, UnsavedChangesOfFilesAreTakenBackByTheNextLoad) {
  const Cardinal a = fichiers.CreerFichier("a", GenreLettreType, "A"),
                 b = fichiers.CreerFichier("b", GenreLettreType, "B");
  net.ControleBase().SetSauverModifications(false);
  fichiers.EcrireContenu(a, "A2", false);
  fichiers.EcrireContenu(a, "A3", false);
  fichiers.SupprimerFichier(b, false);
  pose("_SysTransaction/1x", "");
  pose("LettresTypes/b/obstacle", "");
  net.FermerBase();
  net.LireBaseDepuisFichiers(dossier / "Ecole.cmx");
  InstallerServicesLocaux(net, utilisateur);
  EXPECT_THAT(disque(),
              ElementsAre(Key("LettresTypes/"), Pair("LettresTypes/a", "A"), Key("LettresTypes/b/"),
                          Key("LettresTypes/b/obstacle"), Key("_SysTransaction/"), Pair("_SysTransaction/2", "B")));
  net.EnregistrerBase();
  EXPECT_TRUE(fs::is_empty(dossier / "Ecole/_SysTransaction"));
}

TEST_F(ServiceFichiers, DocumentsComeAndGoWithTheirFilesOverTheLink) {
  const auto& documents = distant<IServiceDocumentJoint>();
  const Cardinal professeur = cree(Professeur, "Durand");
  const Cardinal programme = Cree(distant<IServiceProgramme>().Creer, professeur, "P");
  const Cardinal contenu = Cree(distant<IServiceProgrammeContenu>().Creer, programme, "C");
  EXPECT_NE(refuse(service<IServiceDocumentJoint>().Creer, professeur, "a.pdf", "", FluxDe("A"), 99, sortie), "");
  EXPECT_EQ(refuse(documents.Creer, professeur, "a.pdf", "", nullptr, 0, sortie), kHorsContexte);
  const Cardinal document = Cree(documents.Creer, professeur, "a.pdf", "C:\\a.pdf", FluxDe("A"), contenu);
  EXPECT_EQ(refuse(documents.AjouterAuProgrammeContenu, document, contenu), kDejaLa);
  documents.ModifierDocumentJoint(document, "D:\\b.pdf", FluxDe("B"));
  documents.ModifierNom(document, "b.pdf");
  const std::string chemin = "DocumentsJoints/" + std::to_string(base.Ressource.NumeroEnIdent(professeur)) + "/b.pdf";
  EXPECT_THAT(disque(), Contains(Pair(chemin, "B")));

  std::shared_ptr<TFluxSerialisable> flux;
  const auto lire = [&] { distant<IServiceDocumentJointServeur>().RecupererDocumentJointClient(document, flux); };
  lire();
  EXPECT_EQ(flux->Contenu, "B");
  pose(chemin, "C");
  EXPECT_EQ(refuse(lire), "Le fichier physique est desynchronisé des informations de la base");
  EXPECT_EQ(documents.SupprimerTableau({document}, kAnnulerSiErreur), nullptr);
  EXPECT_FALSE(disque().contains(chemin));
  EXPECT_EQ(base.RelationDocumentJoint.NombreArticles(), 0u);
}

TEST_F(ServiceFichiers, PrintModelsKeepTheirSuffixAndTheirDate) {
  const auto& formats = distant<IServiceFormatImpression>();
  formats.Creer("Bulletin", GFI_Modele, FluxDe("M"));
  formats.Creer("Bulletin", GFI_FormatPerso, FluxDe("P"));
  formats.ModifierNom(1, "Relevé");
  for (const Cardinal format : {1u, 2u}) {
    base.FormatImpression.Modifier(format, [](auto& article) { article.DateModification = TDateTime(1); });
    formats.ModifierStreamFichier(format, FluxDe("N"));
    EXPECT_EQ(base.FormatImpression.Get(format).DateModification == TDateTime(1), format == 2);
  }
  EXPECT_THAT(disque(), ElementsAre(Pair("Bulletin", "N"), Key("FormatImp/"), Pair("FormatImp/Relevé.mimp", "N")));
  bool synchrone = false;
  formats.VerifierStreamFichier(1, synchrone);
  EXPECT_TRUE(synchrone);
  formats.Supprimer(1);
  service<IServiceFormatImpression>().VerifierStreamFichier(1, synchrone);
  EXPECT_FALSE(synchrone);
  EXPECT_THAT(base.FichierExterne.GetListeFichiersExternesDuGenre(GenreFormatImpression), IsEmpty());
}

TEST_F(ServiceFichiers, TheSettingsOfAUserAreDeletedUnlessHeIsConnected) {
  const auto& reglages = service<IServiceFichierParametreUtilisateur>();
  const Cardinal moi = utilisateur.GetIdent();
  const auto fichier = [&](Cardinal ident) { return NomFichierImpressionUtilisateur(dossier / "Ecole.cmx", 0, ident); };
  std::filesystem::create_directories(fichier(moi).parent_path());
  for (const Cardinal ident : {moi, 7u}) RemplacerFichier(fichier(ident), "x");
  const auto supprimer = [&](const auto& operation, Cardinal ident) {
    bool connecte = false, inexistant = false;
    operation(ident, connecte, inexistant);
    return std::tuple(connecte, inexistant, std::filesystem::exists(fichier(ident)));
  };
  EXPECT_EQ(supprimer(reglages.SupprimerFichierParametreImpression, moi), std::tuple(true, false, true));
  EXPECT_EQ(supprimer(reglages.SupprimerFichierParametreUtilisateur, 7), std::tuple(false, true, true));
  {
    const auto essai = base.CreerTransaction(true);
    supprimer(reglages.SupprimerFichierParametreImpression, 7);
  }
  EXPECT_EQ(supprimer(reglages.SupprimerFichierParametreImpression, 7), std::tuple(false, false, false));
}

TEST_F(ServiceFichiers, APathOfEndlessFoldersIsRefused) {
  std::string chemin;
  for (int i = 0; i < 600; ++i) chemin += "a\\";
  EXPECT_EQ(refuse([&] { fichiers.CreerFichier(chemin + "b", GenreLettreType, "B"); }), kHorsContexte);
}

}  // namespace
