#include "publication/calendriers/rendu_cours.h"

#include "fondation/options/proprietes.h"
#include "plateforme/fichiers/fichiers.h"
#include "publication/calendriers/export_ical.h"
#include "publication/calendriers/textes_rendu.h"
#include "publication/vocabulaire/libelle_element.h"
#include "tests/application/dossier.h"
#include "tests/publication/navigateur.h"

namespace {

using enum TypeElementLibelle;
using enum TypeGenreLibelle;
using enum TypeGenreRessource;
using enum TypeOptionFiltreCours;

TEST(RenduCours, SettingsKeepIt) {
  TRenduCoursCX rendu;
  rendu.FMemo.Actif = true;
  rendu.FRenduProf = {TRenduCoursCX::TypeEltRenduProf::impAffProfInitialePrenom};
  rendu.FOrdreContenu.SetOrdre(0, 15);
  rendu.FOrdreContenu.SetOrdre(15, 0);
  TProprietes proprietes;
  rendu.EcrireProps(proprietes);

  TRenduCoursCX lu;
  lu.LireProps(proprietes);
  EXPECT_TRUE(lu.FMemo.Actif);
  EXPECT_EQ(lu.FRenduProf, rendu.FRenduProf);
  EXPECT_EQ(lu.FRenduSalle, rendu.FRenduSalle);
  EXPECT_EQ(lu.FOrdreContenu.Items(), rendu.FOrdreContenu.Items());

  proprietes.Supprimer("OrdreContenu.Elt_3", false);
  TRenduCoursCX incomplet;
  incomplet.LireProps(proprietes);
  EXPECT_EQ(incomplet.FOrdreContenu.Items(), TRenduCoursCX().FOrdreContenu.Items());
}

struct Libelles : Ecole {
  Cardinal avec(Cardinal ressource, auto changement) {
    modifie(base.Ressource, ressource, changement);
    return ressource;
  }
};

TEST_F(Libelles, HoldWhatIsAskedFor) {
  const Cardinal monsieur = base.Civilite.CreerArticle({.Ident = 1, .Nom = "M."});
  const Cardinal dupont = avec(ressource(Professeur, "Dupont", "DUP"), [&](auto& r) {
    r.Prenom = "Jean-Pierre";
    r.NumeroCivilite = monsieur;
  });
  const Cardinal premiere = ressource(Classe, "First year", "1A");
  const Cardinal td = avec(partie(premiere, TD, "", "Groups"), [](auto& r) { r.Code = "TD1"; });
  const Cardinal gr2 = partie(premiere, TD, "gr2", "");
  const Cardinal chorale = ressource(Groupe, "Chorale", "G1");
  const Cardinal r12 = ressource(Salle, "Room 12", "R12");
  const Cardinal batiment = avec(salle("Building A", 5), [](auto& r) { r.Code = "BAT-A"; });
  contient(batiment, r12);
  const Cardinal eleve = base.Eleve.CreerArticle({.Ident = 1, .NumeroCivilite = monsieur, .Nom = "Durand"});

  struct Cas {
    TypeGenreLibelle genre;
    Cardinal numero;
    TypeElementsLibelle elements;
    std::string attendu;
  };
  const Cas cas[] = {
      {GenreLibelle_Professeur,
       dupont,
       {ElementLibelle_Code, ElementLibelle_Civilite, ElementLibelle_Libelle, ElementLibelle_NomMajuscules,
        ElementLibelle_Prenom, ElementLibelle_InitialesPrenom},
       "DUP - M. DUPONT J.-P."},
      {GenreLibelle_Eleve, eleve, {ElementLibelle_Civilite, ElementLibelle_Libelle}, "M. Durand "},
      {GenreLibelle_Regroupement, chorale, {ElementLibelle_Code, ElementLibelle_Libelle}, "[G1 - Chorale]"},
      {GenreLibelle_Regroupement,
       chorale,
       {ElementLibelle_Code, ElementLibelle_Libelle, ElementLibelle_SansCrochets},
       "G1 - Chorale"},
      {GenreLibelle_Salle,
       r12,
       {ElementLibelle_Code, ElementLibelle_Libelle, ElementLibelle_GroupeDeSalles, ElementLibelle_Site},
       "<BAT-A>R12 - <Building A>Room 12"},
      {GenreLibelle_Promotion,
       td,
       {ElementLibelle_ClasseDePartie, ElementLibelle_CodeClasse, ElementLibelle_NomClasse, ElementLibelle_Partition,
        ElementLibelle_CodePartie},
       "<1A - First year> <Groups> TD1"},
      {GenreLibelle_Promotion, gr2, {ElementLibelle_NomPartie}, "<>gr2"},
      {GenreLibelle_Promotion, premiere, {ElementLibelle_CodeClasse, ElementLibelle_NomClasse}, "1A - First year"},
      {GenreLibelle_Promotion, dupont, {ElementLibelle_CodeClasse, ElementLibelle_NomClasse}, ""},
      {GenreLibelle_Matiere, 99, {ElementLibelle_Libelle}, ""},
  };
  for (const auto& [genre, numero, elements, attendu] : cas) {
    EXPECT_EQ(StrLibelleElement(base, elements, genre, numero), attendu);
  }
  EXPECT_EQ(StrInitialesPrenom("Élise--Anne Marie"), "É.-A.");
}

TEST_F(Libelles, ARenderingAlwaysNamesSomething) {
  const Cardinal latin = matiere("Latin");
  EXPECT_EQ(TImpChoixRendu::StrMatiereSelonRendu(base, latin, {TRenduCoursCX::TypeEltRendu::impAffCode}), "Latin");
  const Cardinal dupont = ressource(Professeur, "Dupont", "DUP");
  EXPECT_EQ(TImpChoixRendu::StrEnseignantSelonRendu(base, dupont, {TRenduCoursCX::TypeEltRenduProf::impAffProfCode}),
            "DUP");
  const Cardinal gr1 = partie(ressource(Classe, "Première", "1A"), TD, "gr1", "Groupes");
  const TypeParametresAffichage tout = {TypeParametreAffichage::PAI_Partition, TypeParametreAffichage::PAI_Diplome};
  EXPECT_EQ(TImpChoixRendu::StrDiplomeTDOptionSelonRenduEtParams(base, gr1, {}, {}), "gr1");
  EXPECT_EQ(TImpChoixRendu::StrDiplomeTDOptionSelonRenduEtParams(base, gr1, {}, tout), "<Première> <Groupes> gr1");
}

TEST(Ponderation, IsWrittenInManyWays) {
  const std::vector<std::string> attendus = {"1/2", "18000", "30", "0h30",  "0h30",  "18000/36000",
                                             "1/2", "1",     "2",  "0,500", "0,500", ""};
  for (Cardinal mode = 0; mode < attendus.size(); ++mode)
    EXPECT_EQ(StrPonderation(18000, mode), attendus[mode]) << mode;
  EXPECT_EQ(StrPonderation(36000), "1");
  EXPECT_EQ(StrPonderation(0), "0");
  EXPECT_EQ(StrPonderation(12000, 10), "0,333…");
  EXPECT_EQ(StrPonderation(36613, 3), "1h01mn01,3s");
}

// --- Whose courses stand in a timetable

TEST_F(Libelles, GroupsBringWhatTheyHoldAtEveryLevel) {
  const Cardinal premiere = classe("Première"), gr1 = partie(premiere, TD, "gr1", "Groupes");
  const Cardinal petit = groupe("Petit", {gr1}), grand = groupe("Grand", {petit, premiere});
  contient(petit, grand);  // a slip of whoever entered it
  EXPECT_THAT(RessourcesUtiles(base, grand, {}), ElementsAre(grand));
  EXPECT_THAT(RessourcesUtiles(base, grand, {impAvecComposantePourGroupe}),
              testing::UnorderedElementsAre(grand, petit, premiere, gr1));
}

TEST_F(Libelles, PartsOfAClassMayShareItsTimetable) {
  const Cardinal premiere = classe("Première");
  const Cardinal gr1 = partie(premiere, TD, "gr1", "Groupes"), gr2 = partie(premiere, TD, "gr2", "Langues");
  const auto grilles = [&](const TypeOptionsFiltreCours& filtre) {
    return RessourcesParGrilleDeRelations(base, {1, 2, 99}, filtre, Deploiement::SansEgard);
  };
  const TypeRessourcesParGrille separees = grilles({}), reunies = grilles({impRegrouperRessourcesMemeClasse});
  ASSERT_EQ(separees.size(), 3u);
  EXPECT_EQ(separees[1].NumeroRessourcePrincipale, gr2);
  EXPECT_EQ(separees[2].NumeroRessourcePrincipale, 0u);
  ASSERT_EQ(reunies.size(), 1u);
  EXPECT_EQ(reunies[0].NumeroRessourcePrincipale, premiere);
  EXPECT_THAT(reunies[0].RessourcesUtiles, ElementsAre(gr1, gr2));
}

TEST_F(Libelles, CalendarFilesAreNamedAfterTheirOwner) {
  const Cardinal gr1 = partie(classe("1/A: \"bis\""), TD, "gr1", "");
  const TExportIcalCX exportation(base, {}, EncoderDate({2011, 9, 21}));
  EXPECT_EQ(exportation.NomFichierGenere(gr1, {.AvecUID = true, .AvecDateCreation = true}),
            "[1A bis] gr1_21-09-2011.ics");
  const DossierDeTest dossier;
  const TypeRessourcesParGrille grilles = RessourcesParGrilleDeRessources(base, {gr1}, {}, Deploiement::AvecParties);
  EXPECT_TRUE(exportation.GenererICAL(grilles, dossier / "exports/calendriers", {}));
  EXPECT_THAT(LireFichier(dossier / "exports/calendriers/[1A bis] gr1.ics"), testing::StartsWith("BEGIN:VCALENDAR"));
  EXPECT_FALSE(exportation.GenererICAL(grilles, dossier / "exports/calendriers/[1A bis] gr1.ics", {}));
}

TEST(RenduCours, AnElementIsPutInAndTakenOut) {
  using enum TRenduCoursCX::TypeEltRendu;
  TRenduCoursCX rendu;
  rendu.MettreRenduSalle(impAffCode, true);
  rendu.MettreRenduSalle(impAffLibelle, false);
  rendu.MettreRenduSalle(static_cast<TRenduCoursCX::TypeEltRendu>(8), true);
  EXPECT_EQ(rendu.FRenduSalle, TRenduCoursCX::TypeRendu{impAffCode});
}

}  // namespace
