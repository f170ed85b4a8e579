#include "domaine/net_base.h"

#include "domaine/anciens/apport_matiere.h"
#include "domaine/parametres/parametrage_creation_base.h"
#include "moteur/controle/sql_tables.h"
#include "moteur/fichiers/pertes.h"
#include "moteur/modifications/etat_passager.h"
#include "tests/application/dossier.h"
#include "tests/domaine/base.h"
#include "tests/domaine/octets.h"

using testing::ElementsAre;

namespace fs = std::filesystem;

namespace {

// In the hands of someone who may convert old bases.
struct NetBaseAdministrateur : TNetBaseCX {
  using TNetBaseCX::TNetBaseCX;
  bool PeutConvertir() const override { return true; }
  bool AccepterFichiersManquants(std::size_t) override { return true; }
};

struct NetBaseCX : testing::Test {
  NetBaseCX() { fs::create_directories(dossier); }
  void Remplir() {
    base.Xi.ParametresTemps.Modifier([](auto& v) { v.PremiereDate = TDateTime(40784); });
    const Cardinal nord = base.Xi.Site.Creer([&](auto& r) { r.Nom = "Nord"; });
    const Cardinal salle = base.Xi.Ressource.Creer(TypeGenreRessource::Salle, [&](auto& r) {
      r.Nom = "Amphi";
      r.NumeroSite = nord;
    });
    base.Xi.LibelleSalle.Creer([&](auto& r) {
      r.NumeroSalle = salle;
      r.NomComplet = "Amphithéâtre";
    });
  }
  std::string Refus(TNetBaseCX& netBase, const fs::path& fichier) {
    try {
      netBase.LireBaseDepuisFichiers(fichier);
      return "";
    } catch (const EExceptionNet& erreur) {
      return erreur.what();
    }
  }

  const DossierDeTest provisoire;
  const fs::path dossier = provisoire / "bases";
  BaseCX base, copie;
};

TEST_F(NetBaseCX, IsWrittenAsItWasRead) {
  EXPECT_EQ(copie.Lire(base.Image()), nullptr);
  EXPECT_EQ(copie.Net.NetTables().size(), copie.Xi.Tables().size());
  EXPECT_EQ(copie.Image(), base.Image());
  Remplir();
  EXPECT_EQ(copie.Lire(base.Image()), nullptr);
  EXPECT_EQ(copie.Xi.ParametresTemps->PremiereDate, TDateTime(40784));
  EXPECT_EQ(copie.Xi.LibelleSalle.Get(1).NomComplet, "Amphithéâtre");
  EXPECT_EQ(copie.Image(), base.Image());
}

TEST_F(NetBaseCX, KeepsToTheVersionsThatItMayOpen) {
  const fs::path fichier = dossier / "Lycee.cmx";
  base.Net.CreerBaseAvecFichiers(fichier, TSupParametrageCreationBase{.PlacesParHeure = 4, .HeuresParJour = 12});
  base.Net.FermerFichiers();
  EXPECT_EQ(Refus(copie.Net, fichier), "");
  EXPECT_EQ(copie.Xi.ParametresTemps->PlacesParJour, 48u);
  EXPECT_EQ(copie.Xi.LibelleHeure->Heure(H_Debut, 1).StrHeure, "08h15");
  EXPECT_EQ(copie.Xi.DemiPension->PlaceDemiJournee, 16u);
  copie.Net.FermerFichiers();

  const auto changerVersion = [&](Cardinal release) {
    Octets image = LireFichier(fichier);
    image.replace(4 + 256 + 8, 4, Net(release));
    RemplacerFichier(fichier, image);
  };
  const Cardinal release = copie.Net.GetVersionEcriture().NoRelease;
  changerVersion(release + 1);
  EXPECT_EQ(Refus(copie.Net, fichier), "Lecture de base ultérieure impossible");
  changerVersion(release);
  TypeEnvironnementNetBase suivant = copie.Net.Environnement();
  ++suivant.VersionEcriture.NoRelease;
  TNetBaseCX programmeSuivant(copie.Xi, suivant);
  EXPECT_EQ(Refus(programmeSuivant, fichier),
            "Après une mise à jour, seul un administrateur en modification peut convertir une base.");
  NetBaseAdministrateur administrateur(copie.Xi, suivant);
  EXPECT_EQ(Refus(administrateur, fichier), "");
}

TEST_F(NetBaseCX, TakesItsDocumentsAlongWhenItReplacesAnotherBase) {
  base.Net.CreerBaseAvecFichiers(dossier / "Lycee.cmx");
  for (const char* nom : {"Lycee", "Autre"}) {
    fs::create_directories(dossier / nom / "DocumentsJoints");
    RemplacerFichier(dossier / nom / "DocumentsJoints" / "Cours.pdf", nom);
  }
  base.Net.EnregistrerSous(dossier / "Autre.cmx");
  EXPECT_EQ(LireFichier(dossier / "Autre" / "DocumentsJoints" / "Cours.pdf"), "Lycee");
  fs::create_directories(dossier / "Barree" / "DocumentsJoints" / "Cours.pdf" / "obstacle");
  EXPECT_THROW(base.Net.EnregistrerSous(dossier / "Barree.cmx"), EFichier);
}

TEST_F(NetBaseCX, ReadsTheSettingsOfVersion6) {
  const auto mots = [](std::initializer_list<std::uint16_t> valeurs) {
    Octets octets;
    for (const std::uint16_t valeur : valeurs) octets += Net(valeur);
    return octets;
  };
  const auto heure = [](const char* texte) { return Ansi(texte, 6) + Net(true, false); };
  const Octets bloc =
      mots({6, 0, 5, 4, 0, 2, 0x3E, 2, 0, 3, 4, 7}) +
      mots({0, 0, 1, 0, 10, 1, 1, 3, 1, 1, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0}) + Net(11, 12, 13, 14, 15, 16, 17, 40784.0) +
      SeptOctets(TypeDomaine::Semaine(52)) + Octets(20, 'v') + heure("08h00") + heure("08h30") + heure("08h30") +
      heure("09h00") + heure("09h00") + heure("09h30") + heure("09h30") + heure("10h00") + Octets(168, '?') +
      Net('\x24', " ", true) +
      Ansi(
          "Lyc\xE9"
          "e",
          255) +
      Net(true, 0u, "sauve", 1.0) + Net(false, 0.5, 3u, "archive", 2.0) + Net(true, true, 9u) +
      Net(2u, 1u, 1u, 0u, 2u, 1u, 3u, 4u, 5u) + Net(true) + Net("export", true, '\x01', 0.5, 6, '\0') + Net(true, true);
  RemplacerFichier(dossier / "Vieille.cmx", bloc);
  NetBaseAdministrateur netBase(copie.Xi, copie.Net.Environnement());
  ASSERT_EQ(Refus(netBase, dossier / "Vieille.cmx"), "");

  const TBaseXiCX& xi = copie.Xi;
  EXPECT_EQ(xi.ParametresTemps->PlacesParSemaine, 20u);
  EXPECT_EQ(xi.ParametresTemps->DomaineVerrouillage, TypeDomaine::Semaine(52));
  EXPECT_EQ(xi.LibelleHeure->Heure(H_Fin, 3).StrHeure, "10h00");
  EXPECT_THAT((std::array{xi.DemiPension->Debut, xi.DemiPension->Fin, xi.DemiPension->Duree,
                          xi.DemiPension->PlaceDemiJournee, xi.DemiPension->EspacementMinimumProfesseur}),
              ElementsAre(1, 3, 1, 2, 4));
  EXPECT_EQ(Cardinal(xi.DemiPension->GenresRessources), 0b10100u);
  EXPECT_EQ(xi.ParametresSite->MaxChangementEleves, 5);
  EXPECT_EQ(xi.ParametresStatutProfesseur->T3Min, 17);
  EXPECT_EQ(xi.ParametresStatutProfesseur->NbMoisParDefaut, 10u);
  EXPECT_EQ(xi.ParametresConfiguration->NomEtablissementSPR, "Lycée");
  EXPECT_TRUE(xi.ParametresConfiguration->FichierRacineHTML.ends_with("/Dossier_HTML/Vieille/index.htm"));
  EXPECT_FALSE(xi.ParametresConfiguration->GestionParEleves);
  EXPECT_TRUE(xi.ParametresConfiguration->CFAActive);
  EXPECT_EQ(xi.ParametresTaches->ArchivageServeur.RepertoireArchivage, "archive");
  EXPECT_EQ(xi.ParametresTaches->ExportationAutoVespalis.GestionGroupe, GGEP_Suppression);
  // The table of establishments is younger than this base.
  EXPECT_EQ(xi.Etablissement.Get(xi.Etablissement.FNumeroEtablissementPrincipal).Nom, "Lycée");
  EXPECT_EQ(xi.PublicationSurInternet
                .Filtrer([](const auto& r) { return r.Nom == "NomEtablissement" && r.Valeur == "Lycée"; })
                .size(),
            1u);
}

TEST_F(NetBaseCX, HasTheContributionsOfOldBasesWhileItReadsOne) {
  copie.Net.SetVersion({"", 7, 0, 98}, true);
  auto* const apports = copie.Xi.TableDeClasse<TXiApportMatiere>();
  auto* const relations = copie.Xi.TableDeClasse<TXiRelationApportPeriode>();
  ASSERT_TRUE(apports && relations);
  EXPECT_TRUE(copie.Net.NetXiParNom("RELATIONAPPORTPERIODE"));
  ContexteLecture contexte{.version = {7, 0, 98}};
  const auto charger = [&](TXiClientServeur_& table, const Octets& octets) {
    Lecteur lecteur(octets);
    return table.ChargerArticle(lecteur, contexte);
  };
  const Cardinal matiere = copie.Xi.Matiere.Creer([&](auto& r) { r.Libelle = "Chimie"; });
  const Cardinal professeur =
      copie.Xi.Ressource.Creer(TypeGenreRessource::Professeur, [&](auto& r) { r.Nom = "Curie"; });
  const Cardinal identMatiere = copie.Xi.Matiere.NumeroEnIdent(matiere);
  charger(*apports,
          Net(7u, 3600, identMatiere, '\x02', copie.Xi.Module.NumeroEnIdent(copie.Xi.Module.Creer([](auto&) {})), 0u));
  EXPECT_EQ(apports->Get(1).NumeroElement, 1u);
  charger(*relations, Net(9u, copie.Xi.Ressource.NumeroEnIdent(professeur), 7u, 99u, 2u, true));
  EXPECT_EQ(relations->Get(1).NoApportMatiere, 1u);
  EXPECT_EQ(relations->Get(1).IndicePeriode, 0u);  // without a calendar
  EXPECT_FALSE(contexte.erreurs);
  charger(*apports, Net(8u, 3600, identMatiere, '\x01', 5u, 0u));
  ASSERT_TRUE(contexte.erreurs);
  EXPECT_EQ(contexte.erreurs->Descendants().back()->GetMessage(), "Plus d'apport de classe dans RelationApportMatiere");

  copie.Net.SetVersion(copie.Net.GetVersionEcriture(), true);
  EXPECT_FALSE(copie.Xi.TableDeClasse<TXiApportMatiere>());
  EXPECT_EQ(copie.Xi.Tables().size(), base.Xi.Tables().size());
}

TEST_F(NetBaseCX, GetsAnotherTimeGridWhileItIsRead) {
  base.Xi.LibelleHeure.RemplirLibelleHeures(0, H_Debut, false, false, "7h45");
  TypeParametresTemps nouvelle;
  nouvelle.PlacesParJour = 48;
  nouvelle.HeuresParJour = 12;
  nouvelle.JoursOuvres = {1, 2, 4, 5};
  copie.Net.CommencerConversionGrilleHoraire(nouvelle);
  ASSERT_EQ(copie.Lire(base.Image()), nullptr);
  EXPECT_EQ(copie.Xi.ParametresTemps->PlacesParSemaine, 192u);
  const auto heure = [&](TypePositionPlage position, Cardinal place) {
    return copie.Xi.LibelleHeure->Heure(position, place).StrHeure;
  };
  EXPECT_THAT(
      (std::array{heure(H_Debut, 1), heure(H_Debut, 2), heure(H_Fin, 39), heure(H_Debut, 40), heure(H_Fin, 47)}),
      ElementsAre("08h00", "08h15", "17h45", "17h45", "19h45"));
  EXPECT_EQ(copie.Xi.DemiPension->Fin, 24u);

  // Places of the old week, 20 a day from Monday to Saturday, and what becomes of them.
  const TConversionGrille& conversion = *copie.Xi.ConversionGrille;
  struct {
    Cardinal debut, fin, nouveauDebut, nouvelleFin;
  } const cas[] = {
      {20, 39, 48, 87},   // the whole of Tuesday
      {21, 21, 50, 51},   // one place
      {40, 65, 96, 107},  // from Wednesday, now free, to Thursday
      {25, 45, 58, 95},   // from Tuesday to Wednesday
      {0, 119, 0, 191},   // the week
  };
  for (const auto& [debut, fin, nouveauDebut, nouvelleFin] : cas) {
    Cardinal a = debut, b = fin;
    EXPECT_TRUE(conversion.ConvertirIntervalleAncienneGrille(a, b));
    EXPECT_THAT((std::array{a, b}), ElementsAre(nouveauDebut, nouvelleFin)) << debut;
  }
  Cardinal debut = 40, fin = 59;
  EXPECT_FALSE(conversion.ConvertirIntervalleAncienneGrille(debut, fin));  // Wednesday alone
  Cardinal semaineDebut = 3, semaineFin = 4;
  debut = 110;
  fin = 5;  // from Saturday to Monday
  EXPECT_TRUE(conversion.ConvertirIntervalleAncienneGrille(semaineDebut, debut, semaineFin, fin));
  EXPECT_THAT((std::array{semaineDebut, debut, semaineFin, fin}), ElementsAre(4, 0, 4, 11));
  copie.Net.TerminerConversionGrilleHoraire();
  EXPECT_FALSE(copie.Xi.ConversionGrille);
}

TEST_F(NetBaseCX, RefusesATimeGridThatNothingFits) {
  const TSupParametrageCreationBase tropFine{.PlacesParHeure = 12, .HeuresParJour = 13};
  EXPECT_THROW(base.Net.CreerBaseMemoire(tropFine, true), std::invalid_argument);
  EXPECT_FALSE(base.Net.EstChargee());
  EXPECT_THROW(copie.Net.CommencerConversionGrilleHoraire({.PlacesParJour = 0}), std::invalid_argument);
  EXPECT_FALSE(copie.Xi.ConversionGrille);
}

TEST_F(NetBaseCX, AHolderWhoIsNobodyIsToldAndCostsNothing) {
  base.Xi.Cours.Creer([](auto&) {});
  base.Xi.ProtectionCours.CreerArticle({.Ident = base.Xi.ProtectionCours.GetIdentValide(), .NumeroCours = 1});
  Octets image;
  const IResultat erreurs = base.Net.ControleBase().EcrireImage(image);
  EXPECT_THAT(TexteComplet(erreurs), testing::HasSubstr("Numero d'administré invalide !"));
  EXPECT_FALSE(TraduitUnePerte(erreurs));
  EXPECT_EQ(TexteComplet(copie.Lire(image)), "");
  EXPECT_EQ(copie.Xi.ProtectionCours.NombreArticles(), 1u);
}

TEST_F(NetBaseCX, RepairsCoursesOfTheMainServerOnly) {
  base.Xi.Cours.Creer([](auto& cours) { cours.Duree = 0; });
  RemplacerFichier(dossier / "Lycee.cmx", base.Image());
  copie.Net.LireBaseDepuisFichiers(dossier / "Lycee.cmx");
  EXPECT_EQ(copie.Xi.Cours.Get(1).Duree, 0u);
  copie.Lire(base.Image());
  EXPECT_EQ(copie.Xi.Cours.Get(1).Duree, 20u);
}

TEST_F(NetBaseCX, ANewRowHasItsDefaultsAndItsCopiedFields) {
  const Cardinal salle = base.Xi.Ressource.Creer(TypeGenreRessource::Salle, [](auto& r) { r.Nom = "Amphi"; });
  const Cardinal cours = base.Xi.Cours.Creer([](auto&) {});
  const Cardinal lien = base.Xi.RelationCours.Creer([&](auto& r) {
    r.NumeroCours = cours;
    r.NumeroRessource = salle;
  });
  EXPECT_EQ(base.Xi.Cours.Get(cours).Place, base.Xi.ParametresTemps->NONPLACE);
  EXPECT_EQ(base.Xi.Ressource.Get(salle).NumeroSite, base.Xi.Site.FNumeroSitePrincipal);
  EXPECT_THAT(base.Xi.RelationCours.NumerosArticlesDeCoursEtGenre(cours, TypeGenreRessource::Salle), ElementsAre(lien));
  try {
    base.Xi.RelationCours.Creer([](auto&) {});
    ADD_FAILURE();
  } catch (const EExceptionReferencementInvalide& erreur) {  // not in the order of the stored fields
    EXPECT_THAT(erreur.what(), testing::ContainsRegex("NumeroCours.*NumeroRessource"));
  }
}

TEST_F(NetBaseCX, EverySetAndEveryTableIsAnSqlTable) {
  std::map<std::string, TStructureTable> tables;
  std::vector<std::size_t> colonnes;
  for (const auto& ensemble : base.Xi.EnsemblesDeParametres()) {
    TStructureTable table("");
    ASSERT_TRUE(ensemble->GetInfosStructure(table));
    ensemble->GetValeursStructure(table, ensemble->NombreEnregistrements());
    colonnes.push_back(table.FChamps.size());
    tables.emplace(table.FNomTable, table);
  }
  EXPECT_THAT(colonnes, ElementsAre(7, 7, 17, 184, 7, 9, 13, 35));
  for (const auto& xi : base.Xi.Tables()) {
    TStructureTable table = GetInfosStructure(*xi, TypeFormatSpecifiqueSQL::FSSQL_Aucun);
    if (xi->Existe(1)) GetValeursStructure(*xi, 1, table);
    for (const auto& cle : table.FContraintesFK) EXPECT_TRUE(tables.contains(cle.FTableFK)) << cle.FNom;
    tables.emplace(table.FNomTable, table);
  }
  const char* const cas[][3] = {
      {"PARAMETRESBASES_LIBELHEURE", "H_FIN", "'18h00'"},
      {"PARAMETRESBASES_DEMIPENS", "GENRESRESSOURCES", "'ProfesseurEx, GroupeEx, ClasseEx, PartieEx, EleveEx'"},
      {"PARAMETRESBASES_TACHES", "IMPORAUTOLiensTDOpt_FREQUENCE", "'FE_Fermeture'"},
      {"PARAMETRESBASES_SITE", "PAUSE3POSITION", "19"},
      {"SITE", "ESTPARDEFAUT", "'oui'"},
      {"ETABLISSEMENT", "RANGETABLISSEMENT", "'Principal'"},
      {"ETABLISSEMENT", "ORIGINECONSTRUCTION", "'NouvelleBase'"},
      {"RESSOURCE", "GENRE", "'Professeur'"},
      {"MATIERECURSUS", "NUMEROMATIERE", "NULL"}};
  for (const auto& [table, colonne, valeur] : cas) {
    EXPECT_EQ(tables.at(std::string("CMX_") + table).ChampParNom(colonne)->GetValeur(), valeur) << colonne;
  }
  EXPECT_EQ(ValeurEnumereeEnTexte(P2) + ValeurEnumereeEnTexte(NA_AuChoix), "gcP2AuChoix");
}

// Three resources of version 7.0.98, all zeros but their Idents, their kind and one spoilt length.
TEST_F(NetBaseCX, ABadOldResourceCostsOneRow) {
  constexpr std::size_t kNom = 85, kGenre = 207, kMotDePasse = 249;
  for (const auto& [abime, restantes] : {std::pair(kNom, 2u), std::pair(kMotDePasse, 3u)}) {
    ContexteLecture contexte{.version = {7, 0, 98}};
    TXiRessource& ressources = copie.Xi.Ressource;
    ressources.Vider();
    Octets octets;
    for (const Cardinal ident : {1u, 2u, 3u}) {
      Octets salle = Net(ident);
      salle.resize(ressources.DispositionDe(contexte.version).Taille());
      salle[kGenre] = static_cast<char>(TypeGenreRessource::Salle);
      if (ident == 2) salle[abime] = 99;
      octets += salle;
    }
    Lecteur lecteur(octets);
    for (int i = 0; i < 3; ++i) ressources.ChargerArticle(lecteur, contexte);
    EXPECT_TRUE(lecteur.Fini());
    EXPECT_EQ(ressources.FIndexParGenreEtIdent.Compter(TypeGenreRessource::Salle), restantes);
  }
}

// They stand in commands behind the tables when the base was not saved since.
struct AncienJournal : NetBaseCX {
  void Lire(T_NetCommande commande, const char* table, Cardinal ident, const Octets& article) {
    const EtatPassager chargement(copie.Net, ebEnChargement);
    EXPECT_EQ(TexteComplet(copie.Net.TraiterCommande(TCommandeModificationArticle(table, commande, ident, 0, article))),
              "");
  }
};

TEST_F(AncienJournal, AProgrammeKeepsTheSubjectThatItHadLast) {
  const auto matiere = [this](const char* libelle) {
    return copie.Xi.Matiere.Creer([&](auto& r) { r.Libelle = libelle; });
  };
  const Cardinal optique = matiere("Optique"), chimie = matiere("Chimie");
  const Cardinal classe = copie.Xi.Ressource.Creer(TypeGenreRessource::Classe, [](auto& r) { r.Nom = "1 A"; });
  const Cardinal identClasse = copie.Xi.Ressource.NumeroEnIdent(classe);
  const auto programme = [&](Cardinal numeroMatiere) {
    return Net(5u, "Lentilles", identClasse, copie.Xi.Matiere.NumeroEnIdent(numeroMatiere), true);
  };
  copie.Net.SetVersion({"CORMALEX", 8, 0, 3}, true);
  Lire(T_NetCommande::C, "PRO", 5, programme(optique));
  Lire(T_NetCommande::C, "RELATIONPROGRAMMERESSOURCE", 6, Net(6u, 5u, identClasse));
  EXPECT_EQ(copie.Xi.RelationProgrammeRessource.Get(1).NumeroMatiere, optique);
  Lire(T_NetCommande::M, "PRO", 5, programme(chimie));
  EXPECT_EQ(copie.Xi.RelationProgrammeRessource.Get(1).NumeroMatiere, chimie);
}

TEST_F(AncienJournal, AKindOfCoursesIsForWhatItWasLast) {
  const auto typologie = [](char structure) { return Net(90u, 255) + Ansi("Amphi", 13) + Net(4u, structure); };
  const std::set<Cardinal>& deClasse = copie.Xi.TypologieCours.FTypesDeGenreClasse;
  copie.Net.SetVersion({"CORMALEX", 7, 0, 98}, true);
  Lire(T_NetCommande::C, "TYPOLOGIECOURS", 90, typologie('\1'));
  EXPECT_EQ(deClasse.size(), 1u);
  Lire(T_NetCommande::M, "TYPOLOGIECOURS", 90, typologie('\2'));
  EXPECT_EQ(deClasse.size(), 0u);
}

TEST_F(NetBaseCX, AnOldLetterNeedsItsRecipient) {
  ContexteLecture contexte{.version = {7, 0, 98}};
  Octets lettre = Net(1u, 1);
  lettre.resize(copie.Xi.LettreEnvoyee.DispositionDe(contexte.version).Taille());
  Lecteur lecteur(lettre);
  copie.Xi.LettreEnvoyee.ChargerArticle(lecteur, contexte);
  EXPECT_THAT(TexteComplet(contexte.erreurs), testing::HasSubstr("Article inexistant TXiEleve - IDENT = 0"));
}

}  // namespace
