#include "plateforme/fichiers/archive.h"

#include <gtest/gtest.h>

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
  octets.replace(octets.find("texte"), 5, "tente");
  RemplacerFichier(fichier, octets);
  EXPECT_THROW(Archive(fichier).Lire("entree"), EFichier);
  EXPECT_EQ(Archive(fichier).Lire("vide"), "");
}

}  // namespace
