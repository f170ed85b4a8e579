#include <gtest/gtest.h>

#include <fstream>

#include "fondation/options/options_librairies.h"
#include "plateforme/fichiers/fichiers.h"

namespace {

enum class NiveauDEssai : std::uint8_t { Bas, Moyen, Haut };

struct TableDOptionsDEssai : TOptionsWrapper {
  TableDOptionsDEssai() : TOptionsWrapper("TableDOptionsDEssai", "Options essai") {}
  TOption<Cardinal> Taille{*this, "reseau.taille", 64, "taille"};
  TOption<bool> Debug{*this, "debug", false, "mode"};
  TOption<NiveauDEssai> Niveau{*this, "niveau", NiveauDEssai::Bas, "niveau"};
  TOption<EnsembleDe<NiveauDEssai>> Niveaux{*this, "niveaux", {}, "niveaux"};
};

class Options : public testing::Test {
 protected:
  Options() { std::filesystem::create_directory(dossier); }
  ~Options() override { std::filesystem::remove_all(dossier); }

  const std::filesystem::path dossier = testing::TempDir() + "options_" +
                                        testing::UnitTest::GetInstance()->current_test_info()->name() + "_" +
                                        std::to_string(getpid());
  const std::function<bool(const std::string&)> oui = [](const std::string&) { return true; };
};

TEST_F(Options, EditedByNumberOnACopy) {
  TableDOptionsDEssai options;
  options.Initialiser();
  const auto refuser = [](auto&, auto&, auto) { return false; };
  options.EditerOptionNumero(0, refuser);
  EXPECT_FALSE(options.Debug);
  options.EditerOptionNumero(1, [](TypeValeurProp& valeur, const std::string& titre, auto noms) {
    EXPECT_EQ(titre, "Modification de niveau (NiveauDEssai)");
    EXPECT_EQ(noms.size(), 3u);
    valeur = 2;
    return true;
  });
  EXPECT_EQ(options.GetTexteValeurOption(1), "Haut");
  EXPECT_FALSE(options.EstValeurParDefaut(1));
  options.Valider();
  EXPECT_TRUE(options.Debug);
  EXPECT_EQ(options.Niveau, NiveauDEssai::Haut);

  options.Niveaux = {NiveauDEssai::Bas, NiveauDEssai::Haut};
  options.Initialiser();
  EXPECT_EQ(options.GetTexteValeurOption(2), "[Bas, Haut]");
  EXPECT_EQ(options.GetTexteValeurOption(3), "64");
  EXPECT_EQ(options.GetNomTypeOption(3), "Cardinal");
  EXPECT_EQ(options.NbOptions(), 4u);
  options.AffecterValeurParDefautAOptionNumero(0);
  options.Valider();
  EXPECT_FALSE(options.Debug);
}

TEST_F(Options, ComeBackFromTheirFileWhenConfirmed) {
  TableDOptionsDEssai options;
  options.Taille = 8;
  options.Niveaux = {NiveauDEssai::Moyen};
  options.Initialiser();
  options.ToFile(dossier);
  TableDOptionsDEssai autres;
  autres.FromFile(dossier, [](const std::string&) { return false; });
  EXPECT_EQ(autres.Taille, 64u);
  autres.FromFile(dossier, oui);
  EXPECT_EQ(autres.Taille, 8u);
  EXPECT_EQ(autres.Niveaux, EnsembleDe<NiveauDEssai>{NiveauDEssai::Moyen});
}

TEST_F(Options, AFileMayHoldOneOptionAlone) {
  TOptionsWrapperLibrairies options;
  std::ofstream(options.FichierSauvegarde(dossier))
      << "<Options><Proprietes nom=\"xi\"><Boolean nom=\"checkIndexes\" val=\"-1\"/></Proprietes></Options>";
  options.FromFile(dossier, oui);
  EXPECT_TRUE(options.XiCheckIndexes);
  EXPECT_TRUE(options.XiIgnoreCheckCurrent);
  EXPECT_EQ(options.ReseauTaillePaquetsFlux, 64u);
}

TEST_F(Options, ABadFileIsDeleted) {
  for (const char* contenu : {"<Options>", "<Options><String nom=\"debug\">oui</String></Options>"}) {
    TableDOptionsDEssai options;
    std::ofstream(options.FichierSauvegarde(dossier)) << contenu;
    options.FromFile(dossier, oui);
    EXPECT_FALSE(options.Debug);
    EXPECT_FALSE(std::filesystem::exists(options.FichierSauvegarde(dossier))) << contenu;
  }
}

}  // namespace
