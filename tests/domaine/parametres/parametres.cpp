#include <gmock/gmock.h>

#include "domaine/parametres/sauvegarde_en_minutes.h"
#include "fondation/serialisation/flux.h"
#include "moteur/netbase/exceptions_net.h"
#include "tests/domaine/base.h"
#include "tests/domaine/octets.h"

using testing::ElementsAre;

namespace {

const TypeVersion kCourante = {"", 8, 0, 6, 7};

struct Parametres : testing::Test {
  void Lire(TParametresBase& ensemble, const Octets& section, const TypeVersion& version = kCourante) {
    Lecteur lecteur(section);
    FluxParametres flux(lecteur, version);
    ensemble.Lire(flux);
    EXPECT_TRUE(lecteur.Fini()) << ensemble.Nom();
  }
  Octets Ecrire(const TParametresBase& ensemble, const TypeVersion& version = kCourante) {
    TBinaryFormatter formatter;
    FluxParametres flux(formatter, version);
    flux.AncienneGrille = {base.ParametresTemps->PlacesParJour, base.ParametresTemps->HeuresParJour};
    ensemble.Ecrire(flux);
    return formatter.Prendre();
  }
  // As a change arrives from the main server.
  template <typename... Valeurs>
  void Recevoir(TParametresBase& ensemble, Integer methode, const std::pair<const char*, Valeurs>&... valeurs) {
    TDictionnaireParametres parametres;
    (parametres.Ajouter(std::make_shared<TParametre<Valeurs>>(valeurs.first, valeurs.second)), ...);
    ensemble.TraiterCommandeModification(methode, parametres);
  }
  void Grille(Cardinal places, Cardinal heures, TJoursOuvres jours = {}) {
    base.ParametresTemps.Modifier([&](auto& v) {
      v.PlacesParJour = places;
      v.HeuresParJour = heures;
      v.JoursOuvres = jours;
    });
    base.InitialiserParametresDeLaGrille();
  }
  const std::string& Heure(TypePositionPlage position, Cardinal place) {
    return base.LibelleHeure->Heure(position, place).StrHeure;
  }

  TBaseXiCX base{0};
};

TEST_F(Parametres, AreStoredValueAfterValue) {
  const auto heure = [](const char* texte, bool ecran, bool impression) {
    return Court(texte, 6) + Net(ecran, impression);
  };
  const Octets quand = Net(true, '\x02', 0.5, 7);
  Octets taches = Net("PT", "export") + quand + Net('\0', 0xFFEFCDAB, true, 3u, "sauve", 2.0, 0xFFEFCDAB) +
                  Net(false, 0.25, 9u, "archive", 3.0, true, 0xFFEFCDAB);
  for (int i = 0; i < 11; ++i) taches += Net("format", "ici", "nom", ".txt") + quand;
  for (int i = 0; i < 12; ++i) taches += Net("format", "ici") + quand;
  for (int i = 0; i < 8; ++i) taches += Net("ici", "nom", ".ics") + quand + Net(true, false);
  taches += Net(false, "auto", 4u, 5.0, "sql") + quand + Net('\x01', "base.sql");
  Octets entete = Net("ETAB", "BM...", false, 42u, 60u, true, false, false, true, 2u);
  for (const char* police : {"Times", "Courier", "", "", ""}) {
    entete += Net("Lycée", true, police, std::uint16_t{12}, std::uint16_t{3}, 255);
  }
  const std::pair<TParametresBase*, Octets> sections[] = {
      {&base.ParametresTemps, Net("TPS", 40784.0, TypeDomaine::Semaine(3), true, 0x3Eu, 40800.5, 4u, 2u)},
      {&base.LibelleHeure, Net("LIBH") + heure("07h30", true, true) + heure("08h00", false, true) +
                               heure("08h00", false, true) + heure("08h30", true, false) + heure("08h30", true, false) +
                               heure("09h00", false, false) + heure("", false, false) + heure("Midi", true, true)},
      {&base.DemiPension, Net("DP", true, 1u, 3u, 2u, 0x21u, true, 5u, 6u, 1u, true, '\x01', false, '\x02', true) +
                              Net('\x03', false, '\x04')},
      {&base.ParametresSite, Net("SIT", 2u, true, 1u, false, 2u, true, 3u, 4u, 5u)},
      {&base.ParametresStatutProfesseur, Net("STPR", 1, 2, 3, 4, 5, 6, 7, 8)},
      {&base.ParametresConfiguration,
       Net("CFG", true, false, true, false, "D:\\index.htm", true, false, true, 30u, 1u, 2u, "41", true)},
      {&base.ParametresTaches, taches},
      {&base.ParametresEtablissementEntete, entete},
  };
  for (const auto& [ensemble, octets] : sections) {
    Lire(*ensemble, octets);
    EXPECT_EQ(Ecrire(*ensemble), octets) << ensemble->Nom();
  }
  // What two fields of one type could hide from the comparison.
  EXPECT_EQ(base.ParametresTemps->PlacesParSemaine, 20u);
  EXPECT_EQ(Heure(H_Fin, 3), "Midi");
  EXPECT_EQ(base.DemiPension->EspacementMinimumProfesseur, 5u);
  EXPECT_EQ(base.ParametresSite->MaxChangementEleves, 5);
  EXPECT_EQ(base.ParametresStatutProfesseur->CycleT1, 4);
  EXPECT_FALSE(base.ParametresConfiguration->GestionEffectif);
  EXPECT_EQ(base.ParametresTaches->ExportAutoICAL[ParentImp].Intervalle, 7);
  EXPECT_EQ(base.ParametresEtablissementEntete->TailleR, 60u);
}

TEST_F(Parametres, OlderVersionsStoredLess) {
  Grille(4, 2);
  Lire(base.DemiPension, Net("DP", true, 1u, 2u, 1u, 0x3Cu, false, 0u, 0u, 2u) + Zeros(8), {"", 8, 0, 1});
  EXPECT_EQ(Cardinal(base.DemiPension->GenresRessources), 0b111110u);  // a class brings groups and students
  Lire(base.ParametresConfiguration, Net("cfg", true, true, true, true, "", true, true, true, 5u, 0u, 0u),
       {"", 7, 0, 1});
  EXPECT_EQ(base.ParametresConfiguration->IndicatifSMSDefaut, "33");
  Lire(base.ParametresStatutProfesseur, Net("STPR", false, 1, 2, 3, 4, 5, 6, 7, 8), {"", 7, 5, 0});
  EXPECT_EQ(base.ParametresStatutProfesseur->MaxHSA, 8);
  const Octets quand = Net(true, '\x02', 0.5, 7), canary = Net(0xFFEFCDAB);
  Lire(base.ParametresTaches,
       Net("PT", "") + quand + Net('\x01') + canary + Net(true, 0u, " sauve ", 2.0) + canary +
           Net(false, 0.25, 9u, "", 3.0, true) + canary + Net("cours", "", "") + quand + Net("profs") + quand,
       {"", 7, 0, 5});
  EXPECT_EQ(base.ParametresTaches->SauvegardeServeur.FrequenceSauvegarde, 1u);
  EXPECT_EQ(base.ParametresTaches->SauvegardeServeur.RepertoireSauvegarde, "sauve");
  EXPECT_EQ(base.ParametresTaches->ExportAutoASCII[teaCours].Repertoire, "cours");
  EXPECT_EQ(base.ParametresTaches->ImportAutoASCII[tiaEnseignant].Repertoire, "profs");
}

// Files of every version are out there: none may be read in the form of its neighbour.
TEST_F(Parametres, EachFormBeginsWithItsVersion) {
  std::vector<std::string> changements;
  for (const auto& ensemble : base.EnsemblesDeParametres()) {
    for (Cardinal release = 2; release <= 106; ++release) {  // 7.0.2 to 8.0.6
      const auto version = [](Cardinal rang) { return TypeVersion{"", 7 + rang / 100, 0, rang % 100}; };
      if (Ecrire(*ensemble, version(release)) == Ecrire(*ensemble, version(release - 1))) continue;
      changements.push_back(ensemble->Nom() + ' ' + VersionEnChaine(version(release), false, 3));
    }
  }
  EXPECT_THAT(changements, ElementsAre("TPS 8.0.0", "LIBH 7.0.99", "DP 8.0.2", "PT 7.0.7", "PT 8.0.4", "STPR 8.0.0",
                                       "CFG 7.0.2", "CFG 7.0.7"));
}

TEST_F(Parametres, AValueOutOfRangeGivesWayToTheDefaultAndIsNamed) {
  BaseCX ecrite, relue;
  ecrite.Xi.ParametresSite.Modifier([](auto& v) {
    v.Activation = TypeGenreActivation::SurPauses;
    v.MaxChangementProf = 7;
  });
  Octets image = ecrite.Image();
  image[image.find(Net("SIT")) + Net("SIT").size()] = 77;
  EXPECT_THAT(TexteComplet(relue.Lire(image)), testing::HasSubstr("SIT, TypeGenreActivation = 77"));
  EXPECT_EQ(relue.Xi.ParametresSite->Activation, TypeGenreActivation::Aucune);
  EXPECT_EQ(relue.Xi.ParametresSite->MaxChangementProf, 7);
}

TEST_F(Parametres, ReceivedChangesKeepTheGridPossible) {
  Recevoir(base.ParametresTemps, 4, std::pair("", 24u));
  EXPECT_EQ(base.ParametresTemps->PlacesParSemaine, 144u);
  Recevoir(base.ParametresTemps, 5, std::pair("", 48u));  // more hours than places
  EXPECT_EQ(base.ParametresTemps->PlacesParHeure, 1u);
  for (const Cardinal places : {0u, 145u, 0xFFFFFFFFu}) Recevoir(base.ParametresTemps, 4, std::pair("", places));
  Recevoir(base.ParametresTemps, 5, std::pair("", 0u));
  EXPECT_EQ(base.ParametresTemps->PlacesParJour, 24u);
  EXPECT_EQ(base.ParametresTemps->HeuresParJour, 48u);
  EXPECT_THROW(Recevoir(base.ParametresTemps, 4, std::pair("", 5)), EInvalidCast);
  EXPECT_THROW(Lire(base.ParametresTemps, Net("TPS", 0.0, TypeDomaine(), true, 0x3Eu, 0.0, 145u, 1u)), EExceptionNet);
}

TEST_F(Parametres, ReceivedChangesReachOneElement) {
  const Octets avant = Ecrire(base.LibelleHeure) + Ecrire(base.DemiPension) + Ecrire(base.ParametresSite);
  Recevoir(base.LibelleHeure, 0, std::pair("POS", 1u), std::pair("PLA", 145u), std::pair("H", std::string("09h00")));
  Recevoir(base.LibelleHeure, 0, std::pair("POS", 2u), std::pair("PLA", 1u), std::pair("H", std::string("09h00")));
  Recevoir(base.DemiPension, 9, std::pair("APause", 5u), std::pair("AActive", true));
  Recevoir(base.ParametresSite, 1, std::pair("PAU", 4u), std::pair("ACT", true));
  Recevoir(base.ParametresSite, 0, std::pair("", 3u));
  EXPECT_EQ(Ecrire(base.LibelleHeure) + Ecrire(base.DemiPension) + Ecrire(base.ParametresSite), avant);

  Recevoir(base.LibelleHeure, 0, std::pair("POS", 1u), std::pair("PLA", 144u), std::pair("H", std::string("20h00fin")));
  EXPECT_EQ(Heure(H_Fin, 144), "20h00f");
  Recevoir(base.DemiPension, 4, std::pair("", 0x91u));
  EXPECT_EQ(Cardinal(base.DemiPension->GenresRessources), 0x11u);
  Recevoir(base.ParametresTaches, 3, std::pair("AC2", true));
  EXPECT_TRUE(base.ParametresTaches->ExportAutoASCII[teaGroupe].Actif);
  Recevoir(base.ParametresEtablissementEntete, 23, std::pair("", std::string("Times")));  // a third font
  Recevoir(base.ParametresEtablissementEntete, 21, std::pair("", std::string("Proviseur")));
  EXPECT_EQ(base.ParametresEtablissementEntete->Texte[2], "Proviseur");
  const TObject logo = std::make_shared<TFluxSerialisable>("BM");
  Recevoir(base.ParametresEtablissementEntete, 0, std::pair("", logo));
  EXPECT_EQ(base.ParametresEtablissementEntete->BitmapLogo, "BM");
  Recevoir(base.ParametresConfiguration, 10, std::pair("", std::string("+41")));
  EXPECT_EQ(base.ParametresConfiguration->IndicatifSMSDefaut, "41");
}

// What the owner keeps is what it sends: a copy must find nothing more to take away.
TEST_F(Parametres, TheDiallingCodeLosesEveryPlusAtOnce) {
  base.ParametresConfiguration.Modifier([](auto& v) { v.IndicatifSMSDefaut = "++41"; });
  EXPECT_EQ(base.ParametresConfiguration->IndicatifSMSDefaut, "41");
}

TEST_F(Parametres, TheHtmlFolderHasNoBlankAtItsEnd) {
  EXPECT_THAT(TParametresConfiguration::FichierCompletParDefaut("/bases/Lycee .cmx").string(),
              testing::EndsWith("/Dossier_HTML/Lycee/index.htm"));
}

TEST_F(Parametres, ADeveloperGetsTheFirstBackupAfterAMinute) {
  for (const auto& [enMinutes, minutes] : {std::pair(true, 1), std::pair(false, 60)}) {
    SetSauvegardeEnMinutes(enMinutes);
    base.ParametresTaches.Initialiser();
    const TDateTime dansQuatreHeures = base.ParametresTaches->SauvegardeServeur.DateProchaineSauvegarde;
    EXPECT_NEAR(1440 * (dansQuatreHeures - base.ParametresTaches->SauvegardeAutomatique.DateProchaine), 240 - minutes,
                0.01);
  }
}

TEST_F(Parametres, TheApprenticesAreAnnouncedEachTime) {
  std::vector<bool> valeurs;
  const auto abonnement = base.Publisher().AbonnerParametreBase(
      [&](TypeEvenement, const void* valeur) { valeurs.push_back(*static_cast<const bool*>(valeur)); }, "CFG", "ACTCFA",
      cNotifApresModification);
  Recevoir(base.ParametresConfiguration, 3, std::pair("", true));
  base.ParametresConfiguration.SetCFAActive(true);
  Recevoir(base.ParametresConfiguration, 2, std::pair("", true));
  EXPECT_THAT(valeurs, ElementsAre(true, true));
}

TEST_F(Parametres, LabelsFollowTheGrid) {
  EXPECT_EQ(Heure(H_Debut, 20), "18h00");
  EXPECT_EQ(base.DemiPension->PlaceDemiJournee, 8u);
  Grille(30, 10);
  EXPECT_EQ(Heure(H_Debut, 4), "09h20");
  EXPECT_FALSE(base.LibelleHeure->Heure(H_Debut, 4).VisibleEcran);
  Grille(20, 10);
  base.LibelleHeure.RemplirLibelleHeures(4, H_Debut, true, true, "10h15");
  EXPECT_THAT((std::array{Heure(H_Fin, 3), Heure(H_Debut, 4), Heure(H_Fin, 4), Heure(H_Debut, 19)}),
              ElementsAre("10h00", "10h15", "10h45", "17h45"));
  base.LibelleHeure.RemplirLibelleHeures(19, H_Debut, false, true, "");
  base.LibelleHeure.RemplirLibelleHeures(19, H_Debut, true, true, "17h00");  // there was nothing to move
  EXPECT_EQ(Heure(H_Debut, 19), "17h00");
  EXPECT_EQ(Heure(H_Fin, 19), "18h15");
  // " 9h00", read from a base.
  base.LibelleHeure.Modifier([](auto& v) { v.Heure(H_Debut, 2).StrHeure = v.Heure(H_Fin, 1).StrHeure = "9h00"; });
  base.LibelleHeure.RemplirLibelleHeures(0, H_Debut, true, true, "08h05");
  EXPECT_EQ(Heure(H_Debut, 2), "09h05");
  base.LibelleHeure.RemplirLibelleHeures(1, H_Fin, true, true, "09h10");
  EXPECT_EQ(Heure(H_Debut, 2), "09h10");
}

TEST_F(Parametres, LunchStaysWithinTheDay) {
  const auto midi = [&] { return std::array{base.DemiPension->Debut, base.DemiPension->Fin, base.DemiPension->Duree}; };
  EXPECT_THAT(midi(), ElementsAre(8, 12, 2));
  base.DemiPension.Modifier([](auto& v) { v.Fin = v.Debut; });
  base.DemiPension.InitialiserAvecCorrection(true);
  EXPECT_THAT(midi(), ElementsAre(8, 12, 2));
  Grille(4, 2);
  EXPECT_THAT(midi(), ElementsAre(2, 3, 1));
  EXPECT_THAT((std::array{base.ParametresSite->Pauses[1].Position, base.ParametresSite->Pauses[2].Position}),
              ElementsAre(3, 5));
}

}  // namespace
