#include "liaison/services/declarer.h"
#include "tests/services/cours/banc_proprietes.h"

namespace {

static_assert(!std::is_constructible_v<Operation<IResultat()>, IServiceCours&, std::string_view, std::string_view>,
              "an operation on courses says what right it asks for");

struct DroitsSurLesCours : BancProprietes {
  void retire(const std::set<TypeDroit>& droits) { utilisateur.Refuses = droits; }
  static constexpr auto kCreation = TypeDroit::CreationDeCours, kModification = TypeDroit::ModificationDeCours;

  const Cardinal cours = fixe(De(1, 10), {ada}, 0), autre = fixe(De(1, 10), {bob}, 0);
  Cardinal sortie = 0;
};

TEST_F(DroitsSurLesCours, SplittingIsAChangeAndRegroupingACreation) {
  retire({kModification});
  EXPECT_REFUS(s.Fractionner(cours, De(1, 4), 0, sortie, sortie), kDroits);
  retire({kCreation});
  EXPECT_REFUS(s.RegrouperCoursSimpleDansCoursPere({cours}, true, false, false, sortie), kDroits);
  scinde(cours, De(1, 4));
  inacheve = true;
}

TEST_F(DroitsSurLesCours, AnArrayRefusesEachOfItsElements) {
  retire({kModification});
  const auto bilan = std::dynamic_pointer_cast<TResultatOperationTableau>(
      s.ModifierMemoTableau({cours, autre}, "Blouse", kAnnee, dest, OOT_ContinuerSiErreur));
  ASSERT_NE(bilan, nullptr);
  EXPECT_EQ(bilan->GetAnnulations().NombreElements(), 2);
  EXPECT_EQ(dest, (TCardinalDynArray{cours, autre}));
  EXPECT_EQ(s.ModifierMemoTableau({}, "Blouse", kAnnee, dest, kAnnulerSiErreur), nullptr);
}

// Resources come and go, and curricula and protections are set, without the right to change the course.
TEST_F(DroitsSurLesCours, WhatNeedsNoneGoesOnAlsoAfterARefusal) {
  retire({kModification, kCreation});
  EXPECT_REFUS(s.VerrouillerTableau({cours}, kAnnulerSiErreur), kDroits);
  EXPECT_EQ(s.AjouterRessourceNumero(cours, un, De(1, 10), false), nullptr);
  EXPECT_EQ(s.ModifierRespecterPausesTableau({cours}, true, kAnnulerSiErreur), nullptr);
  EXPECT_EQ(s.CreerProtection(cours, TypeGenreAdministre::User, lui), nullptr);
}

TEST_F(DroitsSurLesCours, ATrialHasEveryRight) {
  retire({kModification, kCreation});
  const auto essai = base.CreerTransaction(true);
  EXPECT_EQ(s.VerrouillerTableau({cours}, kAnnulerSiErreur), nullptr);
  scinde(autre, De(1, 4));
}

struct CoursDAutrui : BancProprietes {
  CoursDAutrui() {
    s.ModifierProtection(protege, TypeProtectionAcces::AccesProtege, lui);
    utilisateur.Administrateur = false;
  }
  const Cardinal protege = fixe(De(1, 10), {ada}, 4), libre = fixe(De(1, 10), {ada}, 8);
  const Cardinal chimie = base.Matiere.Creer([](auto& r) { r.Libelle = "Chimie"; });
  Cardinal sortie = 0;
};

TEST_F(CoursDAutrui, StaysAsItIs) {
  const std::pair<const char*, std::function<IResultat(Cardinal)>> gestes[] = {
      {"subject", [&](Cardinal n) { return s.ModifierMatiere(n, chimie, kAnnee, sortie); }},
      {"length",
       [&](Cardinal n) { return s.ModifierDureeTableau({n}, 1, false, true, kAnnee, dest, kAnnulerSiErreur); }},
      {"export",
       [&](Cardinal n) { return s.ModifierStatusExportVespalisTableau({n}, SEV_NonExporte, kAnnulerSiErreur); }},
      {"place",
       [&](Cardinal n) {
         return s.ModifierPlaceSurDomaine(n, sortie, 16, Pose, kAnnee, true, false, false, {Impose}, kAnnee);
       }},
      {"deletion", [&](Cardinal n) { return s.SupprimerTableau({n}, kAnnee, false, {}, kAnnulerSiErreur); }},
  };
  for (const auto& [nom, geste] : gestes) {
    EXPECT_NE(refus([&] { return geste(protege); }), "") << nom;
    EXPECT_EQ(refus([&] { return geste(libre); }), "") << nom;
  }
}

}  // namespace
