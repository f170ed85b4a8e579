#include "domaine/documents/fichier_externe.h"

#include "domaine/documents/fichiers_physiques.h"
#include "domaine/documents/resultat_fichier_externe.h"
#include "domaine/domaine.h"
#include "plateforme/fichiers/fichiers.h"
#include "tests/domaine/base.h"
#include "tests/domaine/octets.h"

namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;

// Documents and letter templates of a base that lies in a folder of its own.
struct FichiersExternes : ArticlesStockes {
  FichiersExternes() {
    fs::create_directories(dossier / "Documents" / "42");
    fichiers.SetInstanciateurConfiguration([](const fs::path& nomBase) {
      TConfigurationFichierExterne configuration;
      configuration.Genres[GenreDocumentJoint] = {nomBase.parent_path(), "Documents", {OGFEX_ASynchroniser}};
      configuration.Genres[GenreLettreType] = {nomBase.parent_path(), "Lettres", {}};
      return configuration;
    });
    fichiers.ResetConfiguration(dossier / "Lycee.cmx");
  }
  ~FichiersExternes() override { fs::remove_all(dossier); }

  Cardinal Fichier(const std::string& cheminRelatif, std::string_view contenu = "abc") {
    return fichiers.Creer([&](auto& r) {
      r.Genre = GenreDocumentJoint;
      r.CheminRelatif = cheminRelatif;
      r.Taille = static_cast<std::int64_t>(contenu.size());
      r.Checksum = "900150983CD24FB0D6963F7D28E17F72";
    });  // of "abc"
  }
  TypeCompteRenduActionFichierExterne Echec(Cardinal numero) {
    try {
      fichiers.GetStream(numero);
      return CRFEX_OK;
    } catch (const EResultat& erreur) {
      return dynamic_cast<const TResultatFichierExterne&>(*erreur.GetResultat()).GetCompteRendu();
    }
  }

  TXiFichierExterne& fichiers = base.FichierExterne;
  fs::path dossier = fs::path(testing::TempDir()) / ("fichierexterne" + std::to_string(getpid()));
};

TEST_F(FichiersExternes, PathsStayInTheFolderOfTheirKind) {
  EXPECT_EQ(fichiers.CheminComplet(GenreDocumentJoint, "42\\cours.pdf"), dossier / "Documents/42/cours.pdf");
  EXPECT_EQ(fichiers.CheminComplet(GenreDocumentJoint, "a/b..c"), dossier / "Documents/a/b..c");
  for (const char* chemin : {"", "/etc/passwd", "\\\\serveur\\x", "C:\\x", "C:x", "..", "42\\..\\..\\x", "42/../x",
                             "42\\", "42//x", ".", "42/./x"}) {
    EXPECT_EQ(fichiers.CheminComplet(GenreDocumentJoint, chemin), fs::path()) << chemin;
    EXPECT_EQ(fichiers.CheminRelatif(Fichier(chemin), TXiFichierExterne::TypeRepertoireGenre::Avec), fs::path());
  }
  EXPECT_EQ(fichiers.CheminComplet(9, "cours.pdf"), fs::path());  // no folder for that kind
  EXPECT_EQ(fichiers.NomFichier(Fichier("42\\cours.pdf")), "cours.pdf");
}

TEST_F(FichiersExternes, ContentsMustBeWhatTheBaseKnows) {
  const Cardinal cours = Fichier("42\\cours.pdf"), absent = Fichier("42\\absent.pdf");
  const Cardinal autre = Fichier("42\\autre.pdf"), dossierSeul = Fichier("42");
  RemplacerFichier(dossier / "Documents/42/cours.pdf", "abc");
  RemplacerFichier(dossier / "Documents/42/autre.pdf", "abd");
  EXPECT_EQ(fichiers.GetStream(cours), "abc");
  EXPECT_EQ(Echec(99), CRFEX_ArticleInexistant);
  EXPECT_EQ(Echec(absent), CRFEX_FichierInexistant);
  EXPECT_EQ(Echec(autre), CRFEX_FichierDesynchroniseBase);
  EXPECT_EQ(Echec(dossierSeul), CRFEX_FichierVerrouille);

  EXPECT_EQ(fichiers.FichierSynchroneBase(cours), true);
  EXPECT_EQ(fichiers.FichierSynchroneBase(autre), false);
  EXPECT_EQ(fichiers.FichierSynchroneBase(absent), false);
  EXPECT_THAT(fichiers.GetListeFichiersExternesObsoletesDuGenre(GenreDocumentJoint), ElementsAre(absent, dossierSeul));
  EXPECT_TRUE(fichiers.EstUnFichierExterneASynchroniser(cours));
}

TEST_F(FichiersExternes, KnownFilesAreLookedForInOneFolder) {
  const fs::path racine = dossier / "Documents";
  for (const char* nom : {"42/a.pdf", "42/inconnu.pdf", "b.pdf", "../c.pdf"}) RemplacerFichier(racine / nom, "abc");
  const std::set<std::string> connus = {"42\\a.pdf", "42\\absent.pdf", "b.pdf", "..\\c.pdf"};
  EXPECT_THAT(GetListeFichiersPhysiquesExistantsEnBase(connus, racine), ElementsAre("42\\a.pdf", "b.pdf"));
  EXPECT_THAT(GetListeFichiersPhysiquesExistantsEnBase(connus, racine, racine / "42"), ElementsAre("42\\a.pdf"));
}

TEST_F(FichiersExternes, OnlyOtherContentsAreModifications) {
  const Cardinal numero = Fichier("42\\cours.pdf");
  TypeFichierExterne nouveau = fichiers.Get(numero);
  nouveau.CheminRelatif = "42\\COURS.PDF";
  EXPECT_FALSE(fichiers.LeFichierPhysiqueExterneAEteModifie(numero, nouveau));
  EXPECT_TRUE(fichiers.LeFichierPhysiqueExterneAEteRenomme(numero, nouveau));
  nouveau = {.CheminRelatif = "42\\plan.pdf", .Taille = 0, .Checksum = "0"};
  EXPECT_FALSE(fichiers.LeFichierPhysiqueExterneAEteModifie(numero, nouveau));
  EXPECT_TRUE(fichiers.LeFichierPhysiqueExterneAEteRenomme(numero, nouveau));
  nouveau.Taille = 3;
  EXPECT_TRUE(fichiers.LeFichierPhysiqueExterneAEteModifie(numero, nouveau));
}

TEST(ResultatFichierExterne, Travels) {
  DeclarerClassesDomaine();
  const auto copie =
      std::dynamic_pointer_cast<TResultatFichierExterne>(TSingletonMetaInfo::CreerInstance("TResultatFichierExterne"));
  TBinaryFormatter formatter;
  TResultatFichierExterne(CRFEX_ErreurCopieFlux).SerialiserTout(formatter, {});
  Lecteur lecteur(formatter.Contenu());
  copie->DeserialiserTout(lecteur, {});
  EXPECT_EQ(copie->GetMessage(), "Erreur de copie de flux");
}

TEST(FichierExterne, LiesWhereTheNameOfTheBaseSays) {
  BaseCX base;
  base.Xi.FichierExterne.SetInstanciateurConfiguration(ConfigurationFichierExterneCX);
  base.Net.SetNomBase("/bases/Lycee.cmx");
  EXPECT_EQ(base.Xi.FichierExterne.GetRepertoireRacinePourGenre(GenreFormatImpression), "/bases/Lycee/FormatImp");
  base.Net.SetNomBase("/bases/College.cmx");
  EXPECT_EQ(base.Xi.FichierExterne.GetRepertoireRacinePourGenre(GenreFormatImpression), "/bases/College/FormatImp");
}

}  // namespace
