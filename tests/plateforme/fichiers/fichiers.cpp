#include "plateforme/fichiers/fichiers.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <tuple>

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
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(fichier.parent_path()), {}), 2);  // nothing left beside
}

TEST(Fichiers, WhatIsWrittenAtTheEndReplacesWhatStoodThere) {
  const DossierDeTest dossier;
  const auto fichier = dossier / "fin";
  RemplacerFichier(fichier, "base, coupee net");
  EcrireALaFin(fichier, 4, " et commande");
  EcrireALaFin(fichier, 16, "s");
  EXPECT_EQ(LireFichier(fichier), "base et commandes");
  EXPECT_THROW(EcrireALaFin(fichier.string() + ".absent", 0, "x"), EFichier);
}

TEST(Fichiers, ReplacementKeepsTheOwnerAndTakesTheLongestName) {
  const DossierDeTest dossier;
  const auto fichier = dossier / std::string(255, 'n');
  RemplacerFichier(fichier, "un");
  std::ignore = chown(fichier.c_str(), 4242, 4243);  // for root alone
  struct stat avant, apres;
  ASSERT_EQ(stat(fichier.c_str(), &avant), 0);
  RemplacerFichier(fichier, "deux");
  ASSERT_EQ(stat(fichier.c_str(), &apres), 0);
  EXPECT_EQ(std::tie(apres.st_uid, apres.st_gid, apres.st_mode), std::tie(avant.st_uid, avant.st_gid, avant.st_mode));
}

}  // namespace
