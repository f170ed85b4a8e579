/*
 * Takes two locks on one path and checks which pairs can be held together. Prendre returns an
 * empty result when another holder is in the way and throws when the folder is missing.
 */
#include "plateforme/fichiers/verrou.h"

#include <gtest/gtest.h>

#include "tests/application/dossier.h"

namespace {

using enum Prise;

TEST(VerrouFichier, KeepsOthersAwayUntilItIsLetGo) {
  const DossierDeTest dossier;
  const auto fichier = dossier / "base";
  const struct {
    Prise acces, ecriture, autreAcces, autreEcriture;
    bool ensemble;
  } cas[] = {{Partagee, Partagee, Partagee, Partagee, true},
             {Partagee, Exclusive, Partagee, Aucune, true},
             {Partagee, Exclusive, Partagee, Partagee, false},
             {Exclusive, Exclusive, Partagee, Aucune, false}};
  for (const auto& [acces, ecriture, autreAcces, autreEcriture, ensemble] : cas) {
    // Let go at the end of each turn, so the next case starts afresh.
    const auto verrou = VerrouFichier::Prendre(fichier, acces, ecriture);
    ASSERT_TRUE(verrou);
    EXPECT_EQ(VerrouFichier::Prendre(fichier, autreAcces, autreEcriture).has_value(), ensemble);
    // Asked again, because the first attempt, granted or refused, must leave nothing behind.
    EXPECT_EQ(VerrouFichier::Prendre(fichier, autreAcces, autreEcriture).has_value(), ensemble);
  }
  EXPECT_FALSE(std::filesystem::exists(fichier));
  EXPECT_THROW(VerrouFichier::Prendre(dossier / "absent" / "base", Partagee, Aucune), EFichier);
}

}  // namespace
