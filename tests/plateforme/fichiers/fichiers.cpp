/*
 * Checks what replacing, appending to and locking files leave on disk, above all after a failure.
 * A replacement takes effect wholly or not at all and keeps mode and owner; new files and folders
 * take the owner of the folder around them. Lines that change the owner work for root alone, so
 * the tests compare with what stat reports instead of fixed numbers.
 */
#include "plateforme/fichiers/fichiers.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>
#include <tuple>

#include "plateforme/fichiers/fichier_en_ajout.h"
#include "plateforme/fichiers/verrou.h"
#include "tests/application/dossier.h"

namespace {

TEST(Fichiers, ReplacementKeepsTheOldFileWhenItFails) {
  const DossierDeTest dossier;
  const auto fichier = dossier / "base";
  EXPECT_FALSE(TryLireFichier(fichier));
  EXPECT_THROW(LireFichier(fichier), EFichier);
  RemplacerFichier(fichier, "un");
  chmod(fichier.c_str(), 0640);
  RemplacerFichier(fichier, "deux");
  EXPECT_EQ(LireFichier(fichier), "deux");
  struct stat infos;
  ASSERT_EQ(stat(fichier.c_str(), &infos), 0);
  EXPECT_EQ(infos.st_mode & 0777, 0640u);

  std::filesystem::create_directory(dossier / "occupe");
  EXPECT_THROW(RemplacerFichier(dossier / "occupe", "trois"), EFichier);
  // The two are "base" and "occupe"; a temporary file left by the failed replacement would be a
  // third.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(fichier.parent_path()), {}), 2);  // nothing left beside
}

TEST(Fichiers, WhatDoesNotFitAtTheEndLeavesNothing) {
  const DossierDeTest dossier;
  FichierEnAjout fichier(dossier / "journal");
  fichier.Ajouter("ligne\n");
  // By default this signal kills a process that writes beyond the limit. Ignored, it lets the
  // write fail with an error.
  const auto gestion = std::signal(SIGXFSZ, SIG_IGN);
  rlimit avant;
  getrlimit(RLIMIT_FSIZE, &avant);
  // The file already holds 6 bytes, so 2 of the 12 to come still fit, and that piece must be taken
  // back. The hard limit stays as it was, so the soft one can be raised again below.
  const rlimit plein{8, avant.rlim_max};
  setrlimit(RLIMIT_FSIZE, &plein);
  EXPECT_THROW(fichier.Ajouter("trop longue\n"), EFichier);
  setrlimit(RLIMIT_FSIZE, &avant);
  std::signal(SIGXFSZ, gestion);
  fichier.Ajouter("suite\n");
  EXPECT_EQ(LireFichier(dossier / "journal"), "ligne\nsuite\n");
}

TEST(Fichiers, ReplacementKeepsTheOwnerAndTakesTheLongestName) {
  const DossierDeTest dossier;
  // 255 bytes is the usual limit for a name on Linux, so a temporary name made by lengthening this
  // one would be refused.
  const auto fichier = dossier / std::string(255, 'n');
  RemplacerFichier(fichier, "un");
  std::ignore = chown(fichier.c_str(), 4242, 4243);  // for root alone
  struct stat avant, apres;
  ASSERT_EQ(stat(fichier.c_str(), &avant), 0);
  RemplacerFichier(fichier, "deux");
  ASSERT_EQ(stat(fichier.c_str(), &apres), 0);
  EXPECT_EQ(std::tie(apres.st_uid, apres.st_gid, apres.st_mode), std::tie(avant.st_uid, avant.st_gid, avant.st_mode));
}

TEST(Fichiers, WhatRootCreatesBelongsToTheOwnerOfTheFolder) {
  const DossierDeTest dossier;
  const std::filesystem::path service = dossier / "service";
  std::filesystem::create_directory(service);
  std::ignore = chown(service.c_str(), 4242, 4243);  // for root alone
  struct stat attendu, infos;
  ASSERT_EQ(stat(service.c_str(), &attendu), 0);
  RemplacerFichier(service / "reglages", "");
  // Creates the folder "journaux" on the way, whose owner is checked below too.
  FichierEnAjout(service / "journaux/jour");
  EXPECT_TRUE(VerrouFichier::Prendre(service / "base", Prise::Exclusive, Prise::Exclusive));
  for (const char* nom : {"reglages", "journaux", "journaux/jour", ".base.lock"}) {
    ASSERT_EQ(stat((service / nom).c_str(), &infos), 0) << nom;
    EXPECT_EQ(std::tie(infos.st_uid, infos.st_gid), std::tie(attendu.st_uid, attendu.st_gid)) << nom;
  }
}

}  // namespace
