/*
 * Checks that settings reach the right field and that changing one has the expected effect on the
 * data that depends on it. Where a setting has to travel, it is sent through distant<> and read
 * back from copie, so one assertion covers the call, the storage and the update of the copy.
 * Several calls take long lists of arguments of like types, which is why the tests use values that
 * cannot be mistaken for one another. Others repeat a call to show that it adds nothing the second
 * time, or pass bad input and compare the refusal with kHorsContexte.
 */
#include "services/interfaces/parametres/configuration.h"
#include "services/interfaces/parametres/entete.h"
#include "services/interfaces/parametres/libelle_heure.h"
#include "services/interfaces/parametres/publication.h"
#include "services/interfaces/parametres/taches.h"
#include "tests/services/ressources/banc_ressources.h"

namespace {

using ServicesDeParametres = BancRessources;

TEST_F(ServicesDeParametres, ApprenticesBringTheirFamiliesOnce) {
  const Cardinal avant = copie.SousFamille.NombreArticles();
  distant<IServiceParametresConfiguration>().ModifierActivationCFA(true);
  const Cardinal apres = copie.SousFamille.NombreArticles();
  EXPECT_GT(apres, avant);
  // Activating again when already active must not create the sub-families a second time.
  distant<IServiceParametresConfiguration>().ModifierActivationCFA(true);
  EXPECT_EQ(copie.SousFamille.NombreArticles(), apres);
}

TEST_F(ServicesDeParametres, GroupsAreCountedAgainWhenAnotherHeadcountCounts) {
  const Cardinal groupe = cree(Groupe, "G");
  service<IServiceClasse>().Creer("", "L1", 25, sortie);
  service<IServiceGroupe>().AjouterComposante(sortie, groupe);
  // The group contains a class of 25, but under the initial setting that figure does not count for
  // it. Switching the setting has to recount existing groups at once, without any change to their
  // members.
  EXPECT_EQ(lue(groupe).EffectifCalcule, 0u);
  distant<IServiceParametresConfiguration>().ModifierGestionEffectif(false);
  EXPECT_EQ(lue(groupe).EffectifCalcule, 25u);
}

TEST_F(ServicesDeParametres, TheLetterheadTravelsWholeOrByLine) {
  auto& entete = distant<IServiceParametresEtablissementEntete>();
  TypeInfosLogo infos = {.TailleR = 7, .AlignementTexte = at_Droit};
  infos.Height[4] = 14;
  entete.ModifierInfosLogo(infos);
  entete.ModifierTexte(5, infos.Texte[4] = "Rue Haute");
  EXPECT_EQ(copie.ParametresEtablissementEntete.GetInfosLogo(), infos);
  EXPECT_EQ(refuse(entete.ModifierTexte, 0u, ""), kHorsContexte);
  EXPECT_EQ(refuse(entete.ModifierPolice, 3u, ""), kHorsContexte);

  entete.ModifierBitmapLogo(std::make_shared<TFluxSerialisable>("BM..."));
  EXPECT_EQ(copie.ParametresEtablissementEntete->BitmapLogo, "BM...");
  EXPECT_EQ(refuse(entete.ModifierBitmapLogo, nullptr), kHorsContexte);
  // Content is looked at, not just its presence: data starting with "BM", the mark of a bitmap
  // file, was accepted above, and "GIF" is not.
  EXPECT_EQ(refuse(entete.ModifierBitmapLogo, std::make_shared<TFluxSerialisable>("GIF")), kHorsContexte);
}

TEST_F(ServicesDeParametres, TasksPutEachArgumentInItsField) {
  auto& taches = distant<IServiceParametresTaches>();
  taches.ModifierParametresExportASCII(teaCours, "F.XML", "/x", "cours", ".csv", true, FE_HeureFixe, TDateTime(0.5), 3);
  const auto& texte = copie.ParametresTaches->ExportAutoASCII[teaCours];
  // Joining the four texts shows in one comparison that none was swapped: "F.XML", "/x", "cours",
  // ".csv".
  EXPECT_EQ(texte.NomFormat + texte.Repertoire + texte.NomFichier + texte.Extension, "F.XML/xcours.csv");
  taches.ModifierParametresArchivageServeur(false, TDateTime(0.25), 4, "  /archives ", TDateTime(45000), true);
  const auto& archivage = copie.ParametresTaches->ArchivageServeur;
  // The spaces around the folder name are removed before it is stored.
  EXPECT_EQ(archivage.RepertoireArchivage, "/archives");
  // The first argument is false and the last is true, so exchanging the two flags would show here.
  EXPECT_TRUE(archivage.AvecFichierExterne && !archivage.ArchivageActif);
}

TEST_F(ServicesDeParametres, AnEndLabelBelongsToThePlaceBefore) {
  auto& heures = distant<IServiceLibelleHeure>();
  const auto fin = [&](Cardinal place) { return copie.LibelleHeure->Heure(H_Fin, place).VisibleEcran; };
  // Place 0 has nothing before it and takes no end label. For places 0, 1, 2 the list is used from
  // place 1 on: fins[0] goes to the end of place 0 and fins[1] to that of place 1. A third value
  // is accepted but has no place left, so lists of two and three both work.
  for (const std::vector<bool>& fins : {std::vector{true, false, true}, {false, true}}) {
    heures.ModifierTableauVisibleEcran({0, 1, 2}, {true, true, true}, fins);
    EXPECT_TRUE(fin(0) == fins[0] && fin(1) == fins[1]);
  }
  // Starting at place 1, each place has one before it, so two end values are needed and one is too
  // few.
  EXPECT_EQ(
      refuse(heures.ModifierTableauVisibleEcran, TCardinalDynArray{1, 2}, std::vector{true, true}, std::vector{true}),
      kHorsContexte);
  // From place 4 on, the first value belongs to the end of place 3, the second to place 4 and the
  // third to place 5. Hence true for 4 and false for 5.
  heures.ModifierTableauVisibleEcran({4, 5, 6}, {true, true, true}, {false, true, false});
  EXPECT_TRUE(fin(4) && !fin(5));
  heures.ModifierTableauVisibleEcran({1, 0}, {true, true}, {true, true});

  const std::vector<std::string> un = {"08h15"};
  // Two places are given with a single starting time, so the lists do not match.
  EXPECT_EQ(refuse(heures.ModifierTableauHoraire, TCardinalDynArray{0, 1}, un, un), kHorsContexte);
  EXPECT_EQ(refuse(heures.ModifierHoraire, H_Debut, 21u, "x"), kHorsContexte);
}

TEST_F(ServicesDeParametres, APublishedSettingKeepsItsDefaultUnderAUsersChoice) {
  auto& publication = distant<IServicePublicationSurInternet>();
  publication.Creer(0, "Essai", 0, "a", TypeHttpString, sortie, true, false);
  // A reference into the copy, so the checks below read the state after the later calls.
  const TypePublicationSurInternet& reglage = copie.PublicationSurInternet.Get(sortie);
  publication.ModifierValeur(sortie, "b", false), publication.ModifierValeur(sortie, "c", true);
  publication.ModifierPublie(sortie, true, false);
  // The value sent with false stays as the default "b", and the one sent with true becomes the
  // current value "c" without overwriting it.
  EXPECT_EQ(reglage.ValeurParDefaut + reglage.Valeur, "bc");
  EXPECT_TRUE(reglage.Modifie);

  // The child gets its own variable so that sortie still names the parent, which cannot be deleted
  // while it has a child.
  Cardinal fils = 0;
  publication.Creer(reglage.Ident, "Fils", 0, "", TypeHttpString, fils, true, false);
  EXPECT_NE(refuse(publication.Supprimer, sortie), "");
}

TEST_F(ServicesDeParametres, TheOldNameOfTheFamilyOfApprenticesGivesWayToTheNewOne) {
  for (const char* nom : {"CCCA", "CFA"}) {
    base.Famille.Creer([&](TypeFamille& famille) { famille.Nom = nom, famille.Genres = {GF_Matieres}; });
  }
  service<IServiceParametresConfiguration>().ModifierActivationCFA(true);
  // With both names present, the family called "CFA" is the one adopted. The older one stays as it
  // is, neither renamed nor deleted.
  EXPECT_EQ(base.Famille.Get(base.Famille.FNumeroFamilleCFA).Nom, "CFA");
  EXPECT_NE(base.Famille.NumeroArticleDeNom("CCCA"), 0u);
}

}  // namespace
