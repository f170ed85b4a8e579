#include "services/interfaces/cours/modele_cours.h"
#include "services/interfaces/cours/references.h"
#include "tests/services/cours/banc_proprietes.h"

namespace {

struct ProprietesDeCours : BancProprietes {
  IResultat pondere(Cardinal numero, Cardinal ponderation, TypeDomaine semaines) {
    return s.ModifierPonderationTableau({numero}, ponderation, semaines, dest, kAnnulerSiErreur);
  }
  IResultat dure(Cardinal numero, Cardinal duree, bool parLeHaut, TypeDomaine semaines = kAnnee,
                 bool surIndisp = false) {
    return s.ModifierDureeTableau({numero}, duree, parLeHaut, surIndisp, semaines, dest, kAnnulerSiErreur);
  }
  std::pair<Cardinal, Cardinal> creneau(Cardinal semaine) const {
    return {enSemaine(cours, semaine).Place, enSemaine(cours, semaine).Duree};
  }

  const Cardinal cours = fixe(De(1, 10), {ada}, 4);
  const Cardinal simple = base.Ponderation.FNumeroArticleDefaut;
  const Cardinal majoree = base.Ponderation.Creer([](auto& r) { r.Valeur = 54001; });
  const Cardinal chimie = base.Matiere.Creer([](auto& r) { r.Libelle = "Chimie"; });
};

TEST_F(ProprietesDeCours, AChangeOnSomeWeeksSplitsAndItsReverseMerges) {
  pondere(cours, majoree, De(1, 4));
  EXPECT_EQ(dest, TCardinalDynArray{cours});
  EXPECT_EQ(etat(cours), "Pose [1..4] en 4 + Pose [5..10] en 4");
  EXPECT_EQ(enSemaine(cours, 4).NumeroPonderation, majoree);
  EXPECT_EQ(enSemaine(cours, 5).NumeroPonderation, simple);
  EXPECT_REFUS(pondere(cours, majoree, De(11, 12)), "Modification impossible");
  pondere(cours, simple, De(1, 4));  // one son lies outside these weeks
  EXPECT_EQ(etat(cours), "Pose [1..10] en 4");
}

TEST_F(ProprietesDeCours, ACourseThatFailsStandsForItself) {
  const Cardinal tardif = fixe(De(20, 21), {ada}), dans = scinde(cours, De(1, 4)).first;
  s.ModifierMemoTableau({dans}, "Blouse", kAnnee, dest, kAnnulerSiErreur);
  EXPECT_NE(s.ModifierMemoTableau({tardif, 999, dans}, "", De(1, 4), dest, OOT_ContinuerSiErreur), nullptr);
  EXPECT_EQ(dest, (TCardinalDynArray{tardif, 999, cours}));
}

TEST_F(ProprietesDeCours, TheAnswerNeverNamesACourseThatTookOverANumber) {
  const Cardinal autre = fixe(De(1, 12), {bob}, 4);
  const auto [dans, hors] = scinde(cours, De(1, 4));
  memo(hors, "Gants");
  // The second son takes in the first, whose number goes to a part of the other course.
  s.ModifierMemoTableau({dans, hors, autre}, "Blouse", De(1, 10), dest, kAnnulerSiErreur);
  EXPECT_EQ(dest, (TCardinalDynArray{cours, cours, autre}));
}

TEST_F(ProprietesDeCours, TheSubjectSparesLockedWeeksAndFreezesTheFather) {
  verrouille(De(1, 3));
  Cardinal porteur = 0;
  EXPECT_REFUS(s.ModifierMatiere(cours, chimie, De(1, 3), porteur), kHorsDomaine);
  s.ModifierMatiere(cours, chimie, kAnnee, porteur);
  EXPECT_NE(enSemaine(cours, 3).NumeroMatiere, chimie);
  EXPECT_EQ(enSemaine(cours, 4).NumeroMatiere, chimie);
  pondere(cours, majoree, kAnnee);
  EXPECT_EQ(enSemaine(cours, 4).NumeroPonderation, simple);

  s.ModifierMatiereTableauPere({cours}, chimie, kAnnulerSiErreur);
  EXPECT_EQ(base.Cours.Get(cours).NumeroMatiere, chimie);
  EXPECT_NE(enSemaine(cours, 3).NumeroMatiere, chimie);
  s.ModifierProtection(cours, TypeProtectionAcces::AccesProtege, lui);
  EXPECT_REFUS(s.ModifierMatiere(cours, chimie, kAnnee, porteur), kDroits);
}

TEST_F(ProprietesDeCours, ATypologyMayDemandTheRollCall) {
  Cardinal travaux = 0;
  service<IServiceTypologieCours>().Creer("Atelier", travaux);
  service<IServiceTypologieCours>().ModifierAppelObligatoire(travaux, aotcOui);
  s.ModifierTypologieTableau({cours}, travaux, kAnnee, dest, kAnnulerSiErreur);
  EXPECT_TRUE(base.Cours.Get(cours).AppelOblig);
  EXPECT_REFUS(service<IServiceTypologieCours>().Supprimer(travaux), "L'élement est déjà affecté");
  EXPECT_NE(refus([&] {
              const Cardinal aucune = base.TypologieCours.NumeroParDefaut();
              return service<IServiceTypologieCours>().ModifierAppelObligatoire(aucune, aotcOui);
            }),
            "");
}

TEST_F(ProprietesDeCours, TheRollCallOfATypologyHoldsInItsWeeks) {
  Cardinal travaux = 0;
  service<IServiceTypologieCours>().Creer("Atelier", travaux);
  service<IServiceTypologieCours>().ModifierAppelObligatoire(travaux, aotcOui);
  s.ModifierTypologieTableau({cours}, travaux, De(1, 3), dest, kAnnulerSiErreur);
  compacte(cours);
  EXPECT_TRUE(enSemaine(cours, 3).AppelOblig && !enSemaine(cours, 4).AppelOblig);
  s.ModifierAppelOblig(cours, true);
  compacte(cours);
  EXPECT_TRUE(enSemaine(cours, 4).AppelOblig);
}

TEST_F(ProprietesDeCours, ACourseGrowsUpToItsNeighboursAndTheEndsOfItsDay) {
  fixe(De(5, 5), {ada}, 8);
  s.AjouterDisponibilite(cours, 0, 1, kAnnee, GRDisponibilite);
  EXPECT_REFUS(dure(cours, 0, false), kHorsDomaine);
  EXPECT_REFUS(dure(cours, 5, false, kAnnee, true), kHorsDomaine);
  EXPECT_REFUS(dure(cours, 5, true), kHorsDomaine);
  EXPECT_REFUS(dure(cours, 7, true, kAnnee, true), kHorsDomaine);
  dure(cours, 4, false);
  dure(cours, 8, true, kAnnee, true);
  EXPECT_EQ(creneau(1), std::pair(0u, 8u));
}

TEST_F(ProprietesDeCours, EachSonKeepsHisOwnEnd) {
  dure(cours, 6, false, De(1, 4));
  EXPECT_EQ(base.Cours.Get(dest.at(0)).DomaineCours, De(1, 4));
  dure(cours, 3, true);
  EXPECT_EQ(creneau(1), std::pair(7u, 3u));
  EXPECT_EQ(creneau(5), std::pair(3u, 3u));
}

TEST_F(ProprietesDeCours, PlainFieldsSpreadThroughTheFamilyEachInItsWay) {
  pondere(cours, majoree, De(1, 4));
  const Cardinal aine = fils(cours).at(0), cadet = fils(cours).at(1);
  const auto valeurs = [&](auto champ) {
    return fmt::format("{} {} {}", +(base.Cours.Get(cours).*champ), +(base.Cours.Get(aine).*champ),
                       +(base.Cours.Get(cadet).*champ));
  };
  s.ModifierEffectifTableau({aine}, 12, kAnnulerSiErreur);
  EXPECT_EQ(valeurs(&TypeCours::EffectifCours), "12 12 0");
  s.ModifierStatusExportVespalisTableau({cours}, SEV_ExporterKRT, kAnnulerSiErreur);
  s.ModifierStatusExportVespalisTableau({aine}, SEV_NonExporte, kAnnulerSiErreur);
  EXPECT_EQ(valeurs(&TypeCours::StatusExportationVespalis), "1 1 1");
  EXPECT_REFUS(s.ModifierRespecterPausesTableau({aine}, true, kAnnulerSiErreur), kContexte);
  s.ModifierRespecterPausesTableau({cours}, true, kAnnulerSiErreur);
  EXPECT_EQ(valeurs(&TypeCours::RespecterPauses), "1 1 1");
  s.ModifierAppelObligTableau({cadet}, true, kAnnulerSiErreur);
  EXPECT_EQ(valeurs(&TypeCours::AppelOblig), "0 0 1");
  EXPECT_REFUS(s.CreerProtection(aine, TypeGenreAdministre::User, lui), kContexte);
  verrouille(De(1, 10));
  EXPECT_REFUS(s.ModifierAppelOblig(cours, true), kHorsDomaine);
}

TEST_F(ProprietesDeCours, AGroupingGoesWithItsLastCourse) {
  const Cardinal autre = fixe(De(1, 2), {bob});
  Cardinal lot = 0;
  service<IServiceRegroupementCours>().Creer("Conférences", lot);
  EXPECT_EQ(base.RegroupementCours.Get(lot).Nom, "Conféren");
  s.ModifierRegroupementDuTableau({cours, autre}, lot, kAnnulerSiErreur);
  s.ModifierRegroupementDuTableau({cours}, 0, kAnnulerSiErreur);
  EXPECT_REFUS(service<IServiceRegroupementCours>().Supprimer(lot), "L'élement est déjà affecté");
  s.ModifierRegroupementDuTableau({autre}, 0, kAnnulerSiErreur);
  EXPECT_FALSE(base.RegroupementCours.Existe(lot));
}

TEST_F(ProprietesDeCours, CurriculaAreRemovedThenAdded) {
  const Cardinal licence = base.Cursus.Creer([](auto& r) { r.Libelle = "Licence"; });
  s.AffecterCursus(cours, licence);
  EXPECT_REFUS(s.AffecterCursus(cours, licence), "Cet article existe déjà");
  s.ModifierCursusTableau({cours}, {licence, licence}, {licence}, kAnnulerSiErreur);
  EXPECT_EQ(base.RelationCoursCursus.NumerosCursusDuCours(cours), TCardinalDynArray{licence});
  s.ModifierCursus(cours, {}, {licence});
  EXPECT_EQ(base.RelationCoursCursus.NombreArticles(), 0u);
}

struct ModeleDeCours : ProprietesDeCours {
  ModeleDeCours() { modeles.Creer("Travaux pratiques", modele); }
  TCardinalDynArray admis() const { return base.ProtectionModeleCours.NumerosArticlesDeModeleCoursNumero(modele); }

  IServiceModeleCours& modeles = service<IServiceModeleCours>();
  Cardinal modele = 0;
};

TEST_F(ModeleDeCours, ThroughASonItReachesTheFamilyEvenAsItMerges) {
  pondere(cours, majoree, De(1, 4));
  s.ModifierProtection(cours, TypeProtectionAcces::AccesLibre, moi);
  modeles.ModifierPonderation(modele, majoree);
  modeles.ModifierMemoCours(modele, "Blouse");
  modeles.ModifierEffectif(modele, 18);
  modeles.ModifierPlacement(modele, false, SansSuperposition);
  modeles.ModifierProtectionCours(modele, TypeProtectionAcces::AccesProtege);
  for (const Cardinal cible : {fils(cours).at(0), cours}) {
    EXPECT_EQ(s.AppliquerModeleCours(cible, modele, kAnnee, true, true), nullptr);
  }
  EXPECT_EQ(etat(cours), "Pose [1..10] en 4");
  const TypeCours& article = base.Cours.Get(cours);
  EXPECT_EQ(std::tuple(article.NumeroPonderation, article.NumeroPonderationT2, article.EffectifCours),
            std::tuple(majoree, majoree, 18));
  EXPECT_EQ(StrMemoCoursNumero(base, cours), "Blouse");
  EXPECT_NE(base.ProtectionCours.NumeroArticleDeCoursGenreEtNomAdministre(cours, {TypeGenreAdministre::Grp, scolarite}),
            0u);
}

TEST_F(ModeleDeCours, ACourseIsPlacedLikeItsModelWhateverItWas) {
  using Placement = std::pair<bool, TypeGenreFractionnement>;
  for (const auto& [mobileVoulu, voulu] :
       {Placement{true, NonFractionnable}, {false, SansSuperposition}, {true, SansSuperposition}}) {
    modeles.ModifierPlacement(modele, mobileVoulu, voulu);
    for (const auto& [etaitMobile, etait] : {Placement{false, NonFractionnable},
                                             {true, NonFractionnable},
                                             {false, SansSuperposition},
                                             {true, SansSuperposition}}) {
      const Cardinal numero = etaitMobile ? mobile(4, De(1, 4), {bob}) : fixe(De(1, 4), {bob});
      change(numero, [genre = etait](TypeCours& r) { r.Fractionnement = genre; });
      s.AppliquerModeleCours(numero, modele, kAnnee, false, true);
      EXPECT_EQ(CoursEstFractionnable(base, numero), voulu != NonFractionnable) << etaitMobile << NomValeur(etait);
      EXPECT_EQ(MobiliteCours(base, numero) == TypeMobiliteCours::Mobile, mobileVoulu)
          << etaitMobile << NomValeur(etait);
    }
  }
}

TEST_F(ModeleDeCours, AFailureIsToldAndLeavesNothing) {
  modeles.ModifierPonderation(modele, majoree);
  verrouille(kAnnee);
  EXPECT_REFUS(s.AppliquerModeleCours(cours, modele, kAnnee, true, true), kHorsDomaine);
  EXPECT_REFUS(modeles.AjouterAdministre(modele, TypeGenreAdministre::User, 999), "éférence");
}

TEST_F(ModeleDeCours, AGroupStandsForItsMembers) {
  for (const Cardinal membre : {moi, lui, lui}) modeles.AjouterAdministre(modele, TypeGenreAdministre::User, membre);
  EXPECT_EQ(admis().size(), 2u);
  modeles.AjouterAdministre(modele, TypeGenreAdministre::Grp, scolarite);
  EXPECT_EQ(admis().size(), 1u);
  modeles.ModifierAccesLimiteUtilProfil(modele, true);
  EXPECT_EQ(admis().size(), 0u);
  modeles.AjouterAdministre(modele, TypeGenreAdministre::User, lui);
  EXPECT_EQ(modeles.SupprimerTableau({modele}, kAnnulerSiErreur), nullptr);
}

}  // namespace
