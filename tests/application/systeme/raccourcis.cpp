/*
 * Checks that a desktop shortcut is created once in a given place, that its texts are escaped in
 * the file, and that each kind of failure has its own code.
 */
#include "application/systeme/raccourcis.h"

#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"

namespace {

using enum TypeRetourCreationRaccourci;
using enum TypeEmplacementRaccourci;

TEST(Raccourcis, AreCreatedOnce) {
  const DossierDeTest dossier;
  // The variable sends the shortcuts to the temporary folder instead of the user's real desktop.
  setenv("XDG_DESKTOP_DIR", (dossier / "").c_str(), 1);
  const TypeRaccourci raccourci{
      .nom = "/ignoré/Lycée", .cible = "/prog/Cx", .arguments = {"-P", "50 % \"$a\\"}, .description = "Ligne\nEvil=1"};
  EXPECT_EQ(CreerRaccourci(raccourci, ER_Bureau), ECR_OK);
  // Only the last part of the name is used for the file, so this one collides with /ignoré/Lycée.
  EXPECT_EQ(CreerRaccourci({.nom = "Lycée"}, ER_Bureau), ECR_RaccourciDejaExistant);
  // The line break in the comment is written as \n, so Evil=1 cannot become a key. In Exec, a
  // percent sign is doubled, and a quote is escaped twice: once for the argument, once for the
  // value in the file.
  EXPECT_EQ(LireFichier(dossier / "Lycée.desktop"),
            "[Desktop Entry]\nType=Application\nName=Lycée\nComment=Ligne\\nEvil=1\n"
            "Exec=\"/prog/Cx\" \"-P\" \"50 %% \\\\\"\\\\$a\\\\\\\\\"\n");
  EXPECT_EQ(CreerRaccourci(raccourci, ER_Bureau, "sous/dossier"), ECR_OK);
  EXPECT_TRUE(std::filesystem::exists(dossier / "sous/dossier/Lycée.desktop"));
  EXPECT_EQ(CreerRaccourci(raccourci, ER_EnvoyerVers), ECR_EchecCreation);
  // A plain file stands where a folder is needed, so the folder cannot be made.
  RemplacerFichier(dossier / "fichier", "");
  EXPECT_EQ(CreerRaccourci(raccourci, ER_Bureau, "fichier"), ECR_ErreurSysteme);
  unsetenv("XDG_DESKTOP_DIR");
}

}  // namespace
