/*
 * Exercises deletion, copying, counting, comparison and dating of files on a real folder tree,
 * then the joining of path names and the matching of names against masks. The fixture gives a test
 * its own root and Ecrire fills it, so a test can check both the value returned and what is left
 * on disk. Deletions of folders answer an empty result on success and a failure that holds a
 * message otherwise, hence EXPECT_FALSE where all went well. TFile::Delete works the other way
 * round and answers true on success.
 */
#include "types/fichiers/directory.h"

#include <gmock/gmock.h>

#include <cstdlib>

#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"
#include "types/fichiers/file.h"
#include "types/fichiers/path.h"
#include "types/temps/dates.h"

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// A folder of its own for each test.
class Repertoires : public testing::Test {
 protected:
  Repertoires() { fs::create_directories(FRacine); }

  fs::path Ecrire(const fs::path& nom, std::string_view contenu = "x") {
    // Creates the folders in between, so a name such as "a/b/c" needs no preparation.
    fs::create_directories((FRacine / nom).parent_path());
    // A second call with the same name replaces the content, which FilesAreComparedAndDated uses
    // to turn "abc" into "abd".
    RemplacerFichier(FRacine / nom, contenu);
    return FRacine / nom;
  }

  // Must stay declared before FRacine: members are initialised in that order, and the root's path
  // is built from this one.
  const DossierDeTest FDossier;
  const fs::path FRacine = FDossier / "racine";
};

TEST_F(Repertoires, DeletionNeverFollowsALink) {
  Ecrire("dehors/precieux");
  Ecrire("a/b/c");
  Ecrire("a/d.txt");
  fs::create_directory_symlink(FRacine / "dehors", FRacine / "a/b/lien");
  EXPECT_FALSE(TDirectory::DeleteContent(FRacine / "a", "*.TXT"));
  // The mask ignored case, so "*.TXT" took d.txt away; the subfolder b stays because the mask does
  // not fit it.
  EXPECT_THAT(TDirectory::GetFiles(FRacine / "a", "*.*", TDirectory::TypeEntrees::FichiersEtDossiers),
              ElementsAre("b"));
  // Asked for directly, the link is refused with a failure. Met inside the tree on the next line
  // it goes away with its folder, while the file it leads to survives.
  EXPECT_TRUE(TDirectory::Delete(FRacine / "a/b/lien", TDirectory::TypeSuppression::AvecContenu));
  EXPECT_FALSE(TDirectory::Delete(FRacine / "a", TDirectory::TypeSuppression::AvecContenu));
  EXPECT_FALSE(fs::exists(FRacine / "a"));
  EXPECT_TRUE(fs::exists(FRacine / "dehors/precieux"));
}

TEST_F(Repertoires, FailedDeletionsTellWhatStayed) {
  Ecrire("a/fichier");
  const IResultat plein = TDirectory::Delete(FRacine / "a", TDirectory::TypeSuppression::DossierVide);
  ASSERT_TRUE(plein);
  // The text after the colon is not compared.
  EXPECT_THAT(plein->GetMessage(),
              HasSubstr("Impossible de supprimer le dossier \"" + (FRacine / "a").string() + "\" : "));
  // A missing folder is a failure for Delete, but for DeleteContent there is simply nothing to
  // empty.
  EXPECT_TRUE(TDirectory::Delete(FRacine / "absent", TDirectory::TypeSuppression::AvecContenu));
  EXPECT_FALSE(TDirectory::DeleteContent(FRacine / "absent"));
}

TEST_F(Repertoires, CopyAddsWhatIsMissing) {
  Ecrire("a/un", "nouveau");
  Ecrire("a/b/deux");
  fs::create_directories(FRacine / "a/vide");
  // This link leads back to its own ancestor: a copy or a count that followed it would go round in
  // circles.
  fs::create_directory_symlink(FRacine / "a", FRacine / "a/b/boucle");
  Ecrire("copie/un", "ancien");
  int copies = 0;
  TDirectory::CopyDirectory(FRacine / "a", FRacine / "copie", TDirectory::TypeDossiersVides::Non, [&] { ++copies; });
  EXPECT_EQ(copies, 2);
  // A file already at the destination keeps its content. The empty folder "vide" is not created
  // either, since TypeDossiersVides::Non was asked, which leaves "b" alone in the list below.
  EXPECT_EQ(LireFichier(FRacine / "copie/un"), "ancien");
  EXPECT_THAT(TDirectory::GetDirectories(FRacine / "copie"), ElementsAre("b"));
  // The recursive count finds un and b/deux, without passing through the link; FilesCount stays at
  // the first level and finds un alone.
  EXPECT_EQ(TDirectory::AllFilesCount(FRacine, "a"), 2);
  EXPECT_EQ(TDirectory::FilesCount(FRacine / "a"), 1);
}

TEST_F(Repertoires, FilesAreComparedAndDated) {
  const fs::path un = Ecrire("Été.txt", "abc");
  EXPECT_TRUE(TFile::SameFile(un, Ecrire("deux", "abc")));
  // Same length, one letter apart: comparing sizes would not be enough.
  EXPECT_FALSE(TFile::SameFile(un, Ecrire("deux", "abd")));
  EXPECT_FALSE(TFile::SameFile(un, FRacine / "absent"));
  EXPECT_EQ(TFile::GetSize(un), 3);
  // The tolerance is in days: 0.01 is a little over 14 minutes.
  EXPECT_NEAR(TFile::CreationTime(un).jours, Maintenant().jours, 0.01);
  EXPECT_NEAR(TFile::LastWriteTime(un).jours, Maintenant().jours, 0.01);
  EXPECT_EQ(TFile::CreationTime(FRacine / "absent"), TDateTime());
  // Case is ignored for accented letters too, but the accent itself counts: "ete.txt" finds
  // nothing and gives an empty path.
  EXPECT_EQ(TFile::ExactFileCase(FRacine / "éTÉ.TXT"), un);
  EXPECT_EQ(TFile::ExactFileCase(FRacine / "ete.txt"), "");
  EXPECT_FALSE(TFile::Delete(FRacine));
  EXPECT_TRUE(TFile::Delete(un));
  EXPECT_FALSE(TFile::Exists(un));
  EXPECT_FALSE(TQoPartition::EstDisqueDistant(""));
}

TEST(Chemins, NamesAreJoinedAndExpanded) {
  EXPECT_EQ(TPath::Make("/a", "b.txt"), "/a/b.txt");
  EXPECT_EQ(TPath::Make("/a/", "b.txt"), "/a/b.txt");
  EXPECT_EQ(TPath::Make("/a", "/x/b.txt"), "/x/b.txt");
  EXPECT_EQ(TPath::Make("", "b.txt"), "b.txt");
  EXPECT_EQ(TPath::Make("/a/./b", "../c", TypeDevelopperChemin::Oui), "/a/c");
  // The third argument adds characters to those replaced. The é takes two bytes in UTF-8 yet
  // becomes one underscore.
  EXPECT_EQ(TFile::ReplaceIllegalChars("a:b?cé", "_", "é"), "a_b_c_");

  setenv("CHEMINS_TEST", "/tmp", 1);
  // In "%%" the first sign stays as text and the second opens CHEMINS_TEST. An unknown name is
  // kept with its opening sign, and its closing sign is free to open the next name.
  EXPECT_EQ(TPath::SubstituerVariablesDEnvironnement("100%%CHEMINS_TEST%/%INCONNUE_TEST%CHEMINS_TEST%%"),
            "100%/tmp/%INCONNUE_TEST/tmp%");
}

TEST(Chemins, Masks) {
  struct Cas {
    const char *nom, *masque;
    bool correspond;
  };
  for (const auto& [nom, masque, correspond] : std::vector<Cas>{{"sans_point", "*.*", true},
                                                                {"Été.TXT", "été.*", true},
                                                                {"éa", "??", true},
                                                                {"a", "??", false},
                                                                {"aXbXbc", "a*bc", true},
                                                                {"abcd", "a*bc", false},
                                                                {"Base [2].cor", "base [2]*", true},
                                                                {"Base 2.cor", "base [2]*", false},
                                                                {"", "*", true}}) {
    EXPECT_EQ(CorrespondAuMasque(nom, masque), correspond) << nom << " " << masque;
  }
}

TEST(Path, AnEmptyNameStaysEmpty) {
  EXPECT_EQ(TPath::GetFullPath(""), "");
  EXPECT_EQ(TFile::ExpandName(""), "");
}

}  // namespace
