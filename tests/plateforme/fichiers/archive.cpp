/*
 * Writes small archives, then damages or overwrites them on disk to see what can still be read. An
 * absent entry gives an empty result, while unreadable content throws EFichier.
 */
#include "plateforme/fichiers/archive.h"

#include <gtest/gtest.h>

#include <fstream>

#include "plateforme/aleatoire.h"
#include "plateforme/fichiers/fichiers.h"
#include "tests/application/dossier.h"

namespace {

TEST(Archive, ADamagedEntryIsRefused) {
  const DossierDeTest dossier;
  const auto fichier = dossier / "archive.zip";
  EcrireArchive(fichier, {{"entree", "texte"}, {"vide", ""}});
  const Archive archive(fichier);
  EXPECT_EQ(archive.Lire("entree"), "texte");
  EXPECT_EQ(archive.Lire("vide"), "");
  EXPECT_FALSE(archive.Lire("absente"));

  Octets octets = LireFichier(fichier);  // so short a text is stored as it is
  // The new word has the same length, so sizes and positions in the archive still fit and just the
  // content is wrong.
  octets.replace(octets.find("texte"), 5, "tente");
  RemplacerFichier(fichier, octets);
  EXPECT_THROW(Archive(fichier).Lire("entree"), EFichier);
  EXPECT_EQ(Archive(fichier).Lire("vide"), "");
}

TEST(Archive, ServesItsEntriesAfterSomebodyWroteOverTheFile) {
  const DossierDeTest dossier;
  const auto fichier = dossier / "archive.zip";
  const Octets contenu = OctetsAleatoires(100'000);
  EcrireArchive(fichier, {{"entree", contenu}});
  const Archive archive(fichier);
  // Empties and rewrites the same file while the archive is open. The temporary stream closes at
  // the end of this statement, so the text is on disk before the next read.
  std::ofstream(fichier) << "no archive any more";
  EXPECT_TRUE(archive.Lire("entree") == contenu);
  EXPECT_THROW(Archive{fichier}, EFichier);
  try {
    const Archive absente(dossier / "absente.zip");
    ADD_FAILURE();
  } catch (const EFichier& erreur) {
    EXPECT_EQ(erreur.code(), std::errc::no_such_file_or_directory);
  }
}

}  // namespace
