// Bases of older versions, brought to today's from the command line.
#include <fmt/ranges.h>

#include <random>

#include "application/information_application.h"
#include "ecole.h"
#include "moteur/fichiers/formats.h"
#include "moteur/moteur.h"
#include "tests/application/dossier.h"
#include "tests/serveur/base_ancienne.h"
#include "tests/serveur/disque_plein.h"
#include "tests/serveur/processus.h"

using testing::HasSubstr;

namespace fs = std::filesystem;

namespace {

struct Conversion : testing::TestWithParam<NumeroVersion> {
  Conversion() { DeclarerClassesMoteur(); }

  // What a school would miss: who meets when, and what its curricula are made of.
  static std::multiset<std::string> Resume(const TBaseXiCX& base) {
    std::multiset<std::string> lignes;
    for (const Cardinal numero : base.Cours.Numeros()) {
      const TypeCours& cours = base.Cours.Get(numero);
      std::set<std::string> noms;
      for (const Cardinal relation : base.RelationCours.RelationsDuCours(numero)) {
        const TypeRelationCours& lien = base.RelationCours.Get(relation);
        noms.insert(base.Ressource.Get(lien.NumeroRessource).Nom +
                    fmt::format(" {:x}", lien.DomaineRelation.EnInt64()));
      }
      lignes.insert(fmt::format("{} {} {} {} {}", base.Matiere.Get(cours.NumeroMatiere).Libelle,
                                static_cast<int>(cours.Etat), cours.Place, cours.Duree, fmt::join(noms, ", ")));
    }
    for (const Cardinal numero : base.ApportCursus.Numeros()) {
      const TypeApportCursus& apport = base.ApportCursus.Get(numero);
      const TypeMatiereCursus& matiere = base.MatiereCursus.Get(apport.NumeroMatiereCursus);
      const bool duCursus = matiere.GenreApport == TypeGenreApport::ApportCursus;
      lignes.insert(fmt::format(
          "{}, {} : {} x {}", base.Matiere.Get(matiere.NumeroMatiere).Libelle,
          (duCursus ? base.Cursus.Get(matiere.NumeroElement).Libelle : base.Module.Get(matiere.NumeroElement).Libelle)
              .substr(0, 28),  // the oldest ones had room for 30 letters
          base.TypologieCours.Get(apport.NumeroType).Nom, apport.QuotiteMatiere));
    }
    for (const Cardinal numero : base.RessourceCursus.Numeros()) {
      const TypeRessourceCursus& suivi = base.RessourceCursus.Get(numero);
      lignes.insert(base.Ressource.Get(suivi.NumeroRessource).Nom + " : " +
                    base.Cursus.Get(suivi.NumeroCursus).Libelle.substr(0, 28));
    }
    return lignes;
  }

  // Answers what stands in it.
  std::multiset<std::string> Ecrire(const NumeroVersion& version, bool journal = false) {
    Ecole ecole({.PremiereDate = TDateTime(45537)}, fichier);
    BaseAncienne(ecole.Net, version).Ecrire(fichier, journal);
    return Resume(ecole.Xi);
  }
  std::multiset<std::string> Lire() const {
    TBaseXiCX xi(0);
    TNetBaseCX net(xi,
                   {.VersionEcriture = GetInformationApplicationCX().Version, .Formats = &ListeNetFormatterClassCX()});
    EXPECT_EQ(TexteComplet(net.LireBaseDepuisFichiers(fichier)), "");
    return Resume(xi);
  }
  int Lancer(std::vector<std::string> parametres, const std::string& entree = "\n") {
    parametres.insert(parametres.begin(), {SERVEUR, fichier});
    Processus programme({parametres, dossier / "serveur", entree});
    const int code = programme.Arreter(0);
    sortie = programme.Sortie();
    return code;
  }
  // Everything beside the base, with its content.
  std::map<fs::path, Octets> Fichiers() const {
    std::map<fs::path, Octets> contenus;
    for (const auto& entree : fs::directory_iterator(dossier / "")) {
      if (entree.path().filename().native().starts_with("Ecole") && entree.is_regular_file() &&
          entree.path().extension() != ".profils")
        contenus.emplace(entree.path().filename(), LireFichier(entree.path()));
    }
    return contenus;
  }

  const DossierDeTest dossier;
  const fs::path fichier = dossier / "Ecole.cmx";
  std::string sortie;
};

TEST_P(Conversion, KeepsTheTimetableAndTheOriginal) {
  const std::multiset<std::string> avant = Ecrire(GetParam());
  const std::map<fs::path, Octets> originaux = Fichiers();
  EXPECT_EQ(Lancer({"--port", "0"}), 1);
  EXPECT_THAT(sortie, HasSubstr("--convertir"));
  ASSERT_EQ(Lancer({"--convertir", "SPR"}), 0) << sortie;
  EXPECT_THAT(sortie, testing::Not(HasSubstr("pas pu")));
  EXPECT_THAT(sortie, HasSubstr("100 %"));
  const std::multiset<std::string> apres = Lire();
  std::vector<std::string> perdues;
  std::ranges::set_difference(avant, apres, std::back_inserter(perdues));
  EXPECT_THAT(perdues, testing::IsEmpty());
  EXPECT_EQ(apres.size(), avant.size());
  std::map<fs::path, Octets> fichiers = Fichiers();
  const auto [version, sousVersion, release] = GetParam();
  for (const auto& [nom, contenu] : originaux) {
    const std::string garde =
        fmt::format("Ecole_V_{}_{}_{}{}", version, sousVersion, release, nom.extension().native());
    EXPECT_TRUE(fichiers[garde] == contenu) << garde;
    EXPECT_EQ(fichiers.contains(nom), nom == "Ecole.cmx") << nom;
  }
  EXPECT_EQ(Lancer({"--convertir", "SPR"}), 0);
  EXPECT_THAT(sortie, HasSubstr("rien n'est changé"));
}

using ConversionInterrompue = Conversion;

TEST_F(ConversionInterrompue, AFullDiskLeavesTheOriginalAlone) {
  Ecrire({7, 0, 98});
  EXPECT_EQ(Lancer({"--port", "0"}), 1);  // which makes the accounts
  const std::map<fs::path, Octets> avant = Fichiers();
  {
    const DisquePlein plein(fs::file_size(fichier) * 3 / 4);
    EXPECT_EQ(Lancer({"--convertir", "SPR"}), 1);
  }
  EXPECT_TRUE(Fichiers() == avant);
  EXPECT_EQ(Lancer({"--convertir", "SPR"}), 0) << sortie;
}

TEST_F(ConversionInterrompue, WhatOnlyTheJournalHoldsIsConvertedToo) {
  const std::multiset<std::string> ecole = Ecrire({7, 0, 98}, true);
  EXPECT_EQ(Lancer({"--port", "0"}), 1);  // which makes the accounts
  EXPECT_EQ(Lancer({"--convertir", "SPR"}), 0) << sortie;
  EXPECT_THAT(Lire(), testing::ContainerEq(ecole));
}

TEST_F(ConversionInterrompue, LentAKillLeavesTheOriginalOrTheNewBaseAndTheOriginalBesideIt) {
  const unsigned graine = std::random_device()();
  SCOPED_TRACE(graine);
  std::mt19937 hasard(graine);
  for (const NumeroVersion& version : {NumeroVersion{5, 0, 9}, NumeroVersion{7, 0, 98}}) {
    const std::multiset<std::string> ecole = Ecrire(version);
    const std::map<fs::path, Octets> originaux = Fichiers();
    for (int tour = 0; tour < 6; ++tour) {
      for (const auto& [nom, _] : Fichiers()) fs::remove(dossier / nom.native());
      for (const auto& [nom, contenu] : originaux) RemplacerFichier(dossier / nom.native(), contenu);
      Processus programme({{SERVEUR, fichier, "--convertir", "SPR"}, dossier / "serveur", "\n"});
      std::this_thread::sleep_for(std::chrono::microseconds(hasard() % 400'000));
      programme.Arreter(SIGKILL);
      const std::map<fs::path, Octets> apres = Fichiers();
      const bool faite = apres.at("Ecole.cmx") != originaux.at("Ecole.cmx");
      if (faite) EXPECT_TRUE(Lire() == ecole);
      for (const auto& [nom, contenu] : originaux) {
        const bool gardee = std::ranges::any_of(
            apres, [&](const auto& f) { return f.first.extension() == nom.extension() && f.second == contenu; });
        ASSERT_TRUE(faite ? gardee : apres.at(nom) == contenu) << nom;
      }
    }
  }
}

TEST_F(ConversionInterrompue, OnlyAnAdministratorConverts) {
  Ecrire({7, 0, 98});
  const Octets original = LireFichier(fichier);
  for (const auto& [login, motDePasse] : {std::pair("SPR", "faux\n"), std::pair("INV", "\n"), std::pair("?", "\n")}) {
    EXPECT_EQ(Lancer({"--convertir", login}, motDePasse), 1) << login;
  }
  EXPECT_THAT(sortie, HasSubstr("incorrect"));
  EXPECT_EQ(Lancer({"--convertir", "SPR"}, ""), 1);
  EXPECT_TRUE(LireFichier(fichier) == original);
}

TEST_F(ConversionInterrompue, RootFollowsNoLinkThatTheOwnerOfTheFolderMay) {
  if (geteuid() != 0) return;
  Ecrire({8, 0, 5});
  const fs::path autrui = dossier / "autrui", original = dossier / "Ecole_V_8_0_5.cmx";
  fs::create_directory(autrui);
  create_symlink(autrui / "nouveau", original);
  for (const fs::path& sien : {dossier / "", fichier}) ASSERT_EQ(chown(sien.c_str(), 4242, 4243), 0);
  EXPECT_EQ(Lancer({"--convertir", "SPR"}), 1);
  EXPECT_TRUE(fs::is_empty(autrui));
  fs::remove(original);
  EXPECT_EQ(Lancer({"--convertir", "SPR"}), 0) << sortie;
}

TEST_F(ConversionInterrompue, TwoFilesThatDifferByCaseAreNotChosenFrom) {
  Ecrire({5, 0, 9});
  RemplacerFichier(dossier / "ecole.CRS", "");
  const std::map<fs::path, Octets> avant = Fichiers();
  EXPECT_EQ(Lancer({"--convertir", "SPR"}), 1);
  EXPECT_THAT(sortie, HasSubstr("ecole.CRS"));
  EXPECT_TRUE(Fichiers() == avant);
  fs::remove(dossier / "ecole.CRS");
  EXPECT_EQ(Lancer({"--convertir", "SPR"}), 0) << sortie;
}

INSTANTIATE_TEST_SUITE_P(Versions, Conversion,
                         testing::ValuesIn(std::vector<NumeroVersion>{{5, 0, 0},
                                                                      {5, 0, 3},
                                                                      {5, 0, 9},
                                                                      {5, 0, 99},
                                                                      {6, 0, 99},
                                                                      {7, 0, 0},
                                                                      {7, 0, 2},
                                                                      {7, 0, 5},
                                                                      {7, 0, 98},
                                                                      {8, 0, 0},
                                                                      {8, 0, 2},
                                                                      {8, 0, 4},
                                                                      {8, 0, 5}}),
                         [](const auto& cas) { return fmt::format("{}", fmt::join(cas.param, "_")); });

}  // namespace
