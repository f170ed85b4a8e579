#include <gmock/gmock.h>

#include "moteur/netbase/enregistrer_sous.h"
#include "moteur/netbase/exceptions_net.h"
#include "plateforme/fichiers/archive.h"
#include "tests/application/dossier.h"
#include "tests/moteur/base.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace fs = std::filesystem;

namespace {

struct FichiersDeBase : testing::Test {
  FichiersDeBase() {
    fs::create_directories(dossier);
    base.Remplir();
  }
  std::vector<std::string> Noms() const {
    std::vector<std::string> noms;
    for (const auto& entree : fs::recursive_directory_iterator(dossier)) {
      const std::string nom = entree.path().filename();
      if (entree.is_regular_file() && nom.front() != '.') noms.push_back(fs::relative(entree.path(), dossier));
    }
    std::ranges::sort(noms);
    return noms;
  }
  static std::string Message(const std::function<void()>& action) {
    try {
      action();
    } catch (const std::exception& erreur) {
      return erreur.what();
    }
    return "";
  }

  static void ModifierUnSite(BaseEssai& de) {
    de.Net.GestionCommande(de.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::M, 1));
  }

  // Version 5.0.5.2; a site is its Ident, 30 characters of code page 1252, an unused byte and its colour.
  void EcrireVieille() const {
    TBinaryFormatter reglages;
    for (const std::uint16_t mot : {5, 0, 5, 20, 10, 0, 126, 0, 0, 0, 0, 2}) reglages.Write(mot);
    RemplacerFichier(dossier / "Vieille.cmx", reglages.Prendre() + "réglages");
    RemplacerFichier(dossier / "Vieille.SIT", Octets(40, '\xFF') + Octets("\x07\0\0\0\x03\xC9t\xE9", 8) +
                                                  Octets(27 + 1, '\0') + Octets("\x05\0\0\0", 4));
    RemplacerFichier(dossier / "Vieille.TSI", Octets(16, '\xFF'));
  }

  const DossierDeTest provisoire;
  const fs::path dossier = provisoire / "bases";
  BaseEssai base, autre;
};

TEST_F(FichiersDeBase, AreReadBackWithTheCommandsWrittenSince) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  base.Net.GestionCommande(base.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::S, 2));
  base.Net.TerminerTraitementServeur();
  EXPECT_THAT(Message([&] { autre.Net.LireBaseDepuisFichiers(dossier / "Lycee.cmx"); }),
              HasSubstr("Impossible d'ouvrir"));
  EXPECT_EQ(
      autre.Net.LireBaseDepuisFichiers(dossier / "Lycee.cmx", {.Strategies = {GOF_LectureEcriture, GOF_LectureSeule}}),
      nullptr);
  EXPECT_EQ(autre.Net.GetModeOuvertureFichier(), GOF_LectureSeule);
  EXPECT_EQ(autre.Xi.Sites.NombreArticles(), 1u);
  EXPECT_THAT(Noms(), ElementsAre("Lycee.cmx"));
}

TEST_F(FichiersDeBase, ACommandCutShortGivesWayToTheNext) {
  const fs::path fichier = dossier / "Lycee.cmx";
  base.Net.EnregistrerSous(fichier);
  const auto commande = [&](Cardinal numero) {
    return base.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::S, numero);
  };
  base.Net.GestionCommande(commande(1));
  fs::resize_file(fichier, fs::file_size(fichier) - 1);
  base.Net.FermerFichiers();

  EXPECT_NE(autre.Net.LireBaseDepuisFichiers(fichier), nullptr);
  EXPECT_EQ(autre.Xi.Sites.NombreArticles(), 2u);
  EXPECT_THAT(autre.Net.Journal.Descriptions, ElementsAre("Commande incomplète ignorée"));
  autre.Net.GestionCommande(commande(2));
  autre.Net.FermerFichiers();
  EXPECT_EQ(base.Net.LireBaseDepuisFichiers(fichier), nullptr);
  EXPECT_EQ(base.Xi.Sites.Get(1).Nom, "Été");
  EXPECT_EQ(base.Xi.Sites.NombreArticles(), 1u);
}

TEST_F(FichiersDeBase, SaveAsTakesWhatStandsBesideAndLeavesTheOldOnes) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  const fs::path utilisateur = NomFichierInfosUtilisateur(base.Net.NomBase(), 1, 300);
  fs::create_directories(utilisateur.parent_path());
  for (const fs::path& fichier : {utilisateur, dossier / "Lycee.txt", dossier / "Lycee.BAK"})
    RemplacerFichier(fichier, "x");
  const TypeSelectionFichiers tout{kExtensionsIgnorees, true, true};
  base.Net.EnregistrerSous(dossier / "Copie.cmx", tout);
  EXPECT_EQ(base.Net.NomBase(), dossier / "Copie.cmx");
  EXPECT_THAT(Noms(), ElementsAre("Copie.cmx", "Copie.txt", "Copie/UTILISATEURS/01_0000012C.util", "Lycee.BAK",
                                  "Lycee.cmx", "Lycee.txt", "Lycee/UTILISATEURS/01_0000012C.util"));
  base.Net.ZipperBase(dossier / "base.zip", tout);
  EXPECT_EQ(Archive(dossier / "base.zip").Lire("Copie/UTILISATEURS/01_0000012C.util"), "x");
  EXPECT_TRUE(base.Net.SupprimerBase());
  EXPECT_THAT(Noms(), ElementsAre("Copie.txt", "Lycee.BAK", "Lycee.cmx", "Lycee.txt",
                                  "Lycee/UTILISATEURS/01_0000012C.util", "base.zip"));
}

TEST_F(FichiersDeBase, WhatCannotBeSavedElsewhereStaysWhereItWas) {
  const fs::path fichier = dossier / "Lycee.cmx", prise = dossier / "Prise.cmx";
  base.Net.EnregistrerSous(fichier);
  autre.Remplir();
  autre.Net.EnregistrerSous(prise);
  EXPECT_THAT(Message([&] { base.Net.EnregistrerSous(prise); }), HasSubstr("Impossible de créer"));
  EXPECT_THAT(Message([&] { base.Net.EnregistrerSous(dossier / "absent" / "Lycee.cmx"); }),
              HasSubstr("Impossible de créer"));
  EXPECT_EQ(base.Net.NomBase(), fichier);
  base.Net.GestionCommande(base.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::S, 1));
  base.Net.FermerFichiers();
  autre.Net.LireBaseDepuisFichiers(fichier);
  EXPECT_EQ(autre.Xi.Sites.NombreArticles(), 1u);
}

TEST_F(FichiersDeBase, FilesThatAreNoBaseAreRefused) {
  const fs::path fichier = dossier / "Lycee.cmx";
  const auto lire = [&] { base.Net.LireBaseDepuisFichiers(fichier); };
  EXPECT_EQ(Message(lire), "Le fichier n'existe pas !");
  RemplacerFichier(fichier, "?");
  EXPECT_EQ(Message(lire), "Fichier invalide");
  Octets future = base.Image();
  future[260] = 9;
  RemplacerFichier(fichier, future);
  EXPECT_EQ(Message(lire), "Lecture de base ultérieure impossible");
  fs::remove(fichier);
  fs::create_directory(fichier);
  EXPECT_EQ(Message(lire), "Un dossier est attendu à la place d'un fichier, ou l'inverse");
  EXPECT_TRUE(base.Net.EstChargee());
}

TEST_F(FichiersDeBase, OldBasesOfManyFilesBecomeOne) {
  EcrireVieille();
  const IResultat erreurs = base.Net.LireBaseDepuisFichiers(dossier / "Vieille.cmx");
  EXPECT_EQ(erreurs, nullptr);
  EXPECT_EQ(VersionEnChaine(base.Net.GetVersionLue(), false, 4), "5.0.5.2");
  ASSERT_EQ(base.Xi.Sites.NombreArticles(), 1u);
  EXPECT_EQ(base.Xi.Sites.Get(1).Nom, "Été");
  EXPECT_EQ(base.Xi.Sites.Get(1).Ident, 7u);
  EXPECT_THAT(Noms(), ElementsAre("Vieille.SIT", "Vieille.TSI", "Vieille.cmx"));
  base.Net.EnregistrerBase();
  EXPECT_THAT(Noms(), ElementsAre("Vieille.cmx"));
  base.Net.FermerFichiers();
  EXPECT_EQ(autre.Net.LireBaseDepuisFichiers(dossier / "Vieille.cmx"), nullptr);
  EXPECT_EQ(autre.Xi.Sites.Get(1).Nom, "Été");
}

TEST_F(FichiersDeBase, AnOldBaseStaysWholeUntilItIsSavedItself) {
  EcrireVieille();
  base.Net.LireBaseDepuisFichiers(dossier / "Vieille.cmx");
  base.Net.EnregistrerSous(dossier / "Neuve.cmx", {.ExclureExtensions = true});
  EXPECT_THAT(Noms(), ElementsAre("Neuve.cmx", "Vieille.SIT", "Vieille.TSI", "Vieille.cmx"));
  base.Net.LireBaseDepuisFichiers(dossier / "Vieille.cmx");
  base.Net.LireBaseDepuisFichiers(dossier / "Neuve.cmx");
  base.Net.EnregistrerBase();
  EXPECT_THAT(Noms(), ElementsAre("Neuve.cmx", "Vieille.SIT", "Vieille.TSI", "Vieille.cmx"));
}

TEST_F(FichiersDeBase, AnotherExtensionKeepsWhatStandsBeside) {
  const fs::path nom = dossier / "Lycee.cmx", utilisateur = NomFichierInfosUtilisateur(nom, 1, 300);
  base.Net.EnregistrerSous(nom);
  fs::create_directories(utilisateur.parent_path());
  for (const fs::path& fichier : {utilisateur, dossier / "Lycee.old"}) RemplacerFichier(fichier, "x");
  base.Net.EnregistrerSous(dossier / "Lycee.old", {.AvecUtilisateurs = true});
  DeplacerFichiersBase(nom, dossier / "Lycee.old", {utilisateur});
  EXPECT_THAT(Noms(), ElementsAre("Lycee.cmx", "Lycee.old", "Lycee/UTILISATEURS/01_0000012C.util"));
}

TEST(EnregistrerSous, ProposesTheNameOfTheBaseAsOneOfToday) {
  struct : TDialogueSansFenetre {
    std::optional<fs::path> ChoisirFichierPourSauvegarde(std::string_view, const fs::path& proposition,
                                                         std::string_view) override {
      return proposition;
    }
  } accepte;
  EXPECT_EQ(ChoisirFichierEnregistrerSous(accepte, "/bases/Lycee.old"), "/bases/Lycee.cmx");
  EXPECT_EQ(ChoisirFichierEnregistrerSous(accepte, "/bases/Lycee.cmx", "/copies"), "/copies/Lycee.cmx");
}

TEST(NomDeBaseRecu, NeverLeavesTheFolderOfTheServer) {
  BaseEssai base;
  const struct {
    const char* recu;
    const char* fichier;
  } cas[] = {{"D:\\Bases\\Lycee.cmx", "/donnees/Lycee.cmx"},
             {"/srv/Lycee", "/donnees/Lycee.cmx"},
             {"..\\..", nullptr},
             {"D:\\Bases\\", nullptr},
             {".cmx", nullptr}};
  for (const auto& [recu, fichier] : cas) {
    EXPECT_EQ(base.Net.SetNomBaseRecu(recu, "/donnees"), fichier != nullptr) << recu;
    if (fichier) EXPECT_EQ(base.Net.NomBase(), fichier);
  }
}

TEST_F(FichiersDeBase, AClosedBaseIsNotSavedOverItsFile) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  const Octets avant = LireFichier(dossier / "Lycee.cmx");
  base.Net.FermerBase();
  EXPECT_THROW(base.Net.EnregistrerBase(), EExceptionEcritureFichier);
  EXPECT_THROW(base.Net.EnregistrerUneCopieSous(dossier / "Copie.cmx"), EExceptionEcritureFichier);
  EXPECT_EQ(LireFichier(dossier / "Lycee.cmx"), avant);
  EXPECT_EQ(base.Net.GetTailleBase(), avant.size());
}

TEST_F(FichiersDeBase, ABaseThatWasEmptiedForOtherSettingsIsNotSavedOverItsFile) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  const Octets avant = LireFichier(dossier / "Lycee.cmx");
  base.Net.LireParametresSeulement(dossier / "Lycee.cmx");
  EXPECT_THROW(base.Net.EnregistrerBase(), EExceptionEcritureFichier);
  EXPECT_EQ(LireFichier(dossier / "Lycee.cmx"), avant);
}

TEST_F(FichiersDeBase, WhatMayStillBeTakenBackIsNotSaved) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  for (const bool essai : {false, true}) {
    base.Net.ControleBase().SetSauverModifications(!essai);
    const auto transaction = base.Xi.CreerTransaction(essai);
    EXPECT_THROW(base.Net.EnregistrerBase(), ETransactionOuverte);
    EXPECT_THROW(base.Net.EnregistrerSous(dossier / "Autre.cmx"), ETransactionOuverte);
  }
}

TEST_F(FichiersDeBase, AnOlderFileTakesNoCommandBeforeItIsSaved) {
  const fs::path fichier = dossier / "Lycee.cmx";
  base.Net.CreerBaseMemoire(nullptr, true);  // without articles, all versions look alike
  Octets ancienne = base.Image();
  ancienne.replace(4, sizeof(TypeVersion), [] {
    TBinaryFormatter version;
    version.Write(TypeVersion{"CORMALEX", 8, 0, 5, 0});
    return version.Prendre();
  }());
  RemplacerFichier(fichier, ancienne);
  base.Net.LireBaseDepuisFichiers(fichier);
  const Cardinal site = base.Xi.Sites.Creer([](auto& r) { r.Nom = "Nord"; });
  const auto commande = base.Net.NetXiParNom("SITE")->CreerCommande(T_NetCommande::C, site);
  EXPECT_THROW(base.Net.GestionCommande(commande), EExceptionArretServeurNecessaire);
  EXPECT_EQ(LireFichier(fichier), ancienne);
  base.Net.EnregistrerBase();
  EXPECT_NO_THROW(base.Net.GestionCommande(commande));
}

TEST_F(FichiersDeBase, AFailedSaveAsGivesAReaderNoRightToWrite) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  base.Net.FermerFichiers();
  autre.Net.LireBaseDepuisFichiers(dossier / "Lycee.cmx", {.Strategies = {GOF_LectureSeule}});
  fs::create_directory(dossier / "Dossier.cmx");
  EXPECT_THROW(autre.Net.EnregistrerSous(dossier / "Dossier.cmx"), EExceptionEcritureFichier);
  EXPECT_THROW(autre.Net.EnregistrerBase(), EExceptionEcritureFichier);
}

TEST_F(FichiersDeBase, NobodyWritesOverAFileThatAnotherHolds) {
  const fs::path fichier = dossier / "Lycee.cmx";
  base.Net.EnregistrerSous(fichier);
  const Octets avant = LireFichier(fichier);
  fs::create_symlink("Lycee.cmx", dossier / "Lien.cmx");
  BaseEssai autre;
  EXPECT_THROW(autre.Net.LireBaseDepuisFichiers(dossier / "Lien.cmx"), EExceptionVerrouillageFichier);
  autre.Net.LireBaseDepuisFichiers(fichier, {.Strategies = {GOF_LectureSeule}});
  autre.Xi.Sites.Creer([](auto& site) { site.Nom = "Intrus"; });
  EXPECT_THROW(autre.Net.EnregistrerBase(), EExceptionEcritureFichier);
  autre.Net.EnregistrerSous(dossier / "Autre.cmx");
  EXPECT_THROW(autre.Net.EnregistrerUneCopieSous(fichier), EFichier);
  EXPECT_THROW(autre.Net.CopierBase(fichier), EFichier);
  EXPECT_EQ(LireFichier(fichier), avant);

  base.Net.FermerFichiers();
  autre.Net.EnregistrerUneCopieSous(dossier / "Lien.cmx");
  EXPECT_TRUE(fs::is_symlink(dossier / "Lien.cmx"));
  EXPECT_EQ(LireFichier(fichier), autre.Image());
}

TEST_F(FichiersDeBase, ARenameNeverReplaces) {
  RemplacerFichier(dossier / "a", "a");
  RemplacerFichier(dossier / "b", "b");
  EXPECT_FALSE(RenommerSansRemplacer(dossier / "a", dossier / "b"));
  EXPECT_TRUE(RenommerSansRemplacer(dossier / "a", dossier / "a"));
  EXPECT_TRUE(RenommerSansRemplacer(dossier / "a", dossier / "c"));
  EXPECT_EQ(LireFichier(dossier / "b") + LireFichier(dossier / "c"), "ba");
  EXPECT_THROW(std::ignore = RenommerSansRemplacer(dossier / "a", dossier / "d"), EFichier);
}

TEST_F(FichiersDeBase, ABackupPutInThePlaceOfAnOpenFileIsLeftWhole) {
  autre.Remplir();
  autre.Xi.Sites.Creer([](auto& site) { site.Nom = "Nord"; });
  for (const Octets& sauvegarde : {autre.Image(), base.Image().substr(0, 300), base.Image()}) {
    base.Net.EnregistrerSous(dossier / "Lycee.cmx");
    RemplacerFichier(dossier / "Lycee.cmx", sauvegarde);
    EXPECT_THROW(ModifierUnSite(base), EExceptionArretServeurNecessaire);
    EXPECT_EQ(LireFichier(dossier / "Lycee.cmx"), sauvegarde);
  }
}

TEST_F(FichiersDeBase, TheJournalTellsWhyAFileTakesNoCommands) {
  RemplacerFichier(dossier / "Lycee.cmx", "?");
  base.Net.SetNomBase(dossier / "Lycee.cmx");
  base.Net.ControleBase().OuvrirFichier(GOF_LectureEcriture);
  EXPECT_THROW(ModifierUnSite(base), EExceptionArretServeurNecessaire);
  EXPECT_THAT(base.Net.Journal.Descriptions, testing::SizeIs(1));
}

TEST_F(FichiersDeBase, AReaderWhoClosedHisFileDoesNotOpenItAgainToWrite) {
  base.Net.EnregistrerUneCopieSous(dossier / "Lycee.cmx");
  autre.Net.LireBaseDepuisFichiers(dossier / "Lycee.cmx", {.Strategies = {GOF_LectureSeule}});
  autre.Net.FermerFichiers();
  EXPECT_THROW(ModifierUnSite(autre), EExceptionArretServeurNecessaire);
  autre.Net.FermerFichiers();
  EXPECT_THROW(autre.Net.EnregistrerBase(), EExceptionEcritureFichier);
}

TEST_F(FichiersDeBase, WhatComesFromAStreamLeavesTheFileOfTheBaseBeforeWhole) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  const Octets avant = base.Image();
  autre.Net.CreerBaseMemoire(nullptr, true);
  autre.Xi.Sites.Creer([](auto& site) { site.Nom = "Nord"; });
  base.Lire(autre.Image());
  ModifierUnSite(base);
  base.Net.SetNomBase(dossier / "Recue.cmx");
  base.Net.EnregistrerBase();
  EXPECT_TRUE(LireFichier(dossier / "Lycee.cmx").starts_with(avant));
  EXPECT_EQ(LireFichier(dossier / "Recue.cmx"), autre.Image());
}

TEST_F(FichiersDeBase, DamagedCommandsAreNotDroppedInSilence) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  const std::size_t fin = base.Image().size();
  ModifierUnSite(base);
  ModifierUnSite(base);
  const Octets saine = LireFichier(dossier / "Lycee.cmx");
  for (const auto& [octet, valeur] : {std::pair(9, '\1'), std::pair(0, '\0')}) {
    Octets image = saine;
    image[fin + static_cast<std::size_t>(octet)] = valeur;
    EXPECT_THAT(TexteComplet(autre.Lire(image)), HasSubstr("LireCommande")) << octet;
  }
  EXPECT_EQ(autre.Lire(saine + Octets(5000, '\0')), nullptr);
}

TEST_F(FichiersDeBase, WhatIsNoCharacterDoesNotComeInByATextOfTheFile) {
  base.Xi.Ressources.Modifier(1, [](auto& salle) { salle.Nom = "Amphi"; });
  Octets image = base.Image();
  image.replace(image.find("Amphi"), 5, "Amp\xC3i");
  image.replace(image.find("Lyc"), 3, "Ly\xC3");
  EXPECT_EQ(autre.Lire(image), nullptr);
  EXPECT_EQ(autre.Xi.Grille->Nom, "Ly\uFFFDée");
  EXPECT_EQ(autre.Xi.Ressources.Get(1).Nom, "Amp\uFFFDi");
}

TEST_F(FichiersDeBase, OnlyTheirOwnerReadsTheBaseAndItsCopies) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  base.Net.EnregistrerUneCopieSous(dossier / "Copie.cmx");
  base.Net.CopierBase(dossier / "copies" / "Lycee.cmx");
  base.Net.ZipperBase(dossier / "Lycee.zip");
  for (const char* nom : {"Lycee.cmx", "Copie.cmx", "copies/Lycee.cmx", "Lycee.zip"}) {
    EXPECT_EQ(fs::status(dossier / nom).permissions(), fs::perms::owner_read | fs::perms::owner_write) << nom;
  }
}

TEST_F(FichiersDeBase, AGaugeFollowsTheReadingTableByTable) {
  struct : IProgression {
    void Commencer(const std::string& t, std::size_t maximum) override {
      titre = t;
      reste = maximum;
      pas = 0;
    }
    void Avancer() override {
      --reste;
      ++pas;
    }
    std::string titre;
    std::size_t reste = 0, pas = 0;
  } jauge;
  TBinaryFormatter flux;
  base.Net.SerialiserBase(flux);
  Lecteur lecteur(flux.Contenu());
  autre.Net.SetNomBase(dossier / "Lycee.cmx");
  autre.Net.LireBaseDepuisStream(lecteur, &jauge);
  EXPECT_EQ(jauge.titre, "Lecture de la base Lycee.cmx");
  EXPECT_EQ(jauge.pas, 7u);
  EXPECT_EQ(jauge.reste, 0u);
  EcrireVieille();
  autre.Net.LireBaseDepuisFichiers(dossier / "Vieille.cmx", {.Progression = &jauge});
  EXPECT_EQ(jauge.titre,
            "Conversion de la base de 5.0.5 en " + VersionEnChaine(autre.Net.GetVersionEcriture(), false, 3));
}

TEST_F(FichiersDeBase, SettingsOfTheSameSizeAreWrittenAlone) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  base.Xi.Sites.Creer([](auto& site) { site.Nom = "Nord"; });
  for (const auto& [nom, sites] : {std::pair("Musée", 2u), std::pair("Université", 3u)}) {
    base.Xi.Grille.Modifier([n = nom](auto& v) { v.Nom = n; });
    EXPECT_FALSE(base.Net.ControleBase().EcrireParametresBases());
    autre.Lire(LireFichier(dossier / "Lycee.cmx"));
    EXPECT_EQ(autre.Xi.Grille->Nom, nom);
    EXPECT_EQ(autre.Xi.Sites.NombreArticles(), sites);
  }
}

TEST_F(FichiersDeBase, WhatStandsBesideIsNeverCopiedOverTheNewBase) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  RemplacerFichier(dossier / "Lycee.old", "x");
  base.Net.EnregistrerUneCopieSous(dossier / "Copie.old", {.ExclureExtensions = true});
  base.Net.CopierBase(dossier / "Double.old", {.ExclureExtensions = true});
  base.Net.EnregistrerSous(dossier / "Neuve.old", {.ExclureExtensions = true});
  for (const char* nom : {"Copie.old", "Double.old", "Neuve.old"})
    EXPECT_EQ(LireFichier(dossier / nom), base.Image()) << nom;
  EXPECT_EQ(AvecSuffixeDeVersion("/bases/Lycee.cmx", {"", 7, 0, 98}), "/bases/Lycee_V_7_0_98.cmx");
}

TEST_F(FichiersDeBase, ACopyOverAnotherBaseLeavesItsUsersBehindWhenAsked) {
  const fs::path siens = NomFichierInfosUtilisateur(dossier / "Copie.cmx", 0, 7);
  fs::create_directories(siens.parent_path());
  RemplacerFichier(siens, "x");
  using enum TNetBaseMonoFichier::Residuels;
  for (const auto residuels : {Gardes, Supprimes}) {
    base.Net.EnregistrerUneCopieSous(dossier / "Copie.cmx", {}, residuels);
    EXPECT_EQ(fs::exists(siens), residuels == Gardes);
  }
}

TEST_F(FichiersDeBase, ANameWithoutExtensionGetsThatOfTheBase) {
  base.Net.EnregistrerSous(dossier / "Lycee.cmx");
  base.Net.EnregistrerUneCopieSous(dossier / "Copie");
  const fs::path siens = NomFichierInfosUtilisateur(dossier / "Copie.cmx", 0, 7);
  fs::create_directories(siens.parent_path());
  RemplacerFichier(siens, "x");
  base.Net.EnregistrerSous(dossier / "Copie");
  EXPECT_THAT(Noms(), ElementsAre("Copie.cmx", "Lycee.cmx"));
}

TEST_F(FichiersDeBase, TheSettingsOfAUserGoWithABaseThatKeepsThem) {
  struct AvecReglages : TNetBaseEssai {
    using TNetBaseEssai::TNetBaseEssai;
    bool GestionParametresUtilisateur(bool) const override { return true; }
    IResultat InitialiserInfosUtilisateur() override { return zoom = 100, nullptr; }
    IResultat LireInfosUtilisateur(Lecteur& lecteur) override { return zoom = lecteur.Read<Cardinal>(), nullptr; }
    IResultat EcrireInfosUtilisateur(IFormatter& formatter) override { return formatter.Write(zoom), nullptr; }
    Cardinal zoom = 0;
  };
  TBaseXiEssai xi;
  AvecReglages net(xi);
  net.CreerBaseAvecFichiers(dossier / "Lycee.cmx", {}, {.Utilisateur = {1, 300}});
  EXPECT_THAT(Noms(), ElementsAre("Lycee.cmx", "Lycee/UTILISATEURS/01_0000012C.util"));
  net.zoom = 150;
  net.FermerBaseAvecGestionParamUser({1, 300});
  for (const auto& [ident, zoom] : {std::pair(7u, 100u), std::pair(300u, 150u)}) {
    net.LireBaseDepuisFichiers(dossier / "Lycee.cmx", {.Utilisateur = {1, ident}});
    EXPECT_EQ(net.zoom, zoom);
  }
}

}  // namespace
