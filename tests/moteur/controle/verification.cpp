#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "moteur/controle/verification_tables.h"
#include "tests/moteur/tables.h"

namespace {

using enum TypeModeVerification;
using enum TypeOptionVerification;
using testing::ElementsAre;

TEST(Verification, OptionsAreNamedByRuns) {
  struct Cas {
    TypeOptionsVerification options;
    const char* texte;
  };
  for (const auto& [options, texte] :
       {Cas{{}, "[]"},
        {{OV_AvecCorrection, OV_AvecTrace, OV_AvecMessage}, "[OV_AvecCorrection,OV_AvecTrace..OV_AvecMessage]"},
        {{OV_AvecCorrection, OV_ArretSurErreur, OV_AvecTrace}, "[OV_AvecCorrection..OV_AvecTrace]"},
        {{OV_InvocationManuelle}, "[Inconnu]"}}) {
    EXPECT_EQ(StrOptionsVerification(options), texte);
  }
}

// Journeys last at least a minute; those below 0 cannot be helped.
class VerifierDuree : public TVerificationArticle {
  IResultat VerifierArticle(TOptionsVerificationArticle&) override {
    return Trajet().DureeTrajet > 0 ? nullptr : GenerationErreurStandard("Durée nulle");
  }
  IResultat CorrigerArticle(TOptionsVerificationArticle& options) override {
    TypeTrajetSite trajet = Trajet();
    if (trajet.DureeTrajet < 0) return TVerificationArticle::CorrigerArticle(options);
    trajet.DureeTrajet = 1;
    return ModifierArticleAvecCompteRendu(XiObj().NumArticleCourant(), &trajet);
  }
  const TypeTrajetSite& Trajet() const { return *static_cast<const TypeTrajetSite*>(XiObj().Fenetre()); }
};

struct VerificationBase : testing::Test {
  TBaseXi base{0};
  TXiSite& sites = base.AjouterTable<TXiSite>();
  TXiTrajetSite& trajets = base.AjouterTable<TXiTrajetSite>();
  TVerificateurBase verificateur{base, [] { return false; }};
  TVerificateurTable* desTrajets = nullptr;

  VerificationBase() {
    base.DeclarerReferences();
    for (const char* nom : {"A", "B", "C"}) sites.Creer([&](auto& r) { r.Nom = nom; });
    Cardinal arrivee = 0;
    for (const Integer duree : {0, -5, 7}) trajets.Creer([&](auto& r) { r = {0, 1, ++arrivee, duree}; });
    trajets.AccederParNumero(3);
    auto table = std::make_unique<TVerificateurTable>(base, trajets);
    table->AjouterVerificationArticle(std::make_unique<VerifierDuree>());
    desTrajets = table.get();
    verificateur.Declarer(std::move(table));
  }
  std::string Verifie(TypeModeVerification mode, TypeOptionsVerification options) {
    TOptionsVerification demande{mode, options};
    const IResultat erreur = verificateur.Verifier(demande);
    return erreur ? erreur->Fils().at(0)->GetMessage() : "";
  }
};

TEST_F(VerificationBase, CorrectsWhatCanBe) {
  EXPECT_EQ(Verifie(OV_Globale, {OV_AvecCorrection}),
            "Durée nulle (Table TXiTrajetSite ArticleNumero 1)\r\n"
            "Modification article effectuée (Table TXiTrajetSite ArticleNumero 1)\r\n"
            "Durée nulle (Table TXiTrajetSite ArticleNumero 2)");
  EXPECT_EQ(trajets.Get(1).DureeTrajet, 1);
  EXPECT_EQ(trajets.NumArticleCourant(), 3u);
  EXPECT_THAT(verificateur.TablesEnErreur(), ElementsAre("TXiTrajetSite"));
  EXPECT_FALSE(verificateur.GetVerificationActive());
  EXPECT_EQ(Verifie(OV_Globale, {OV_AvecCorrection}), "");  // switched off by the errors
}

TEST_F(VerificationBase, StopsAtTheFirstErrorWhenAsked) {
  EXPECT_EQ(Verifie(OV_Globale, {OV_ArretSurErreur}), "");  // it has no such option itself
  verificateur.SetOptionsVerification(OV_Globale, {OV_ArretSurErreur});
  desTrajets->SetOptionsVerification(OV_Globale, {OV_ArretSurErreur});
  EXPECT_EQ(Verifie(OV_Globale, {OV_ArretSurErreur}), "Durée nulle (Table TXiTrajetSite ArticleNumero 1)");
}

TEST_F(VerificationBase, OneCheckMayRunAloneAndLeavesTheCursor) {
  const IResultat erreur =
      TVerificateurTable::VerifierUnitaire(base, trajets, std::make_unique<VerifierDuree>(),
                                           {.FOptionsVerification = {TypeOptionVerification::OV_AvecCorrection}});
  EXPECT_TRUE(erreur);
  EXPECT_EQ(trajets.Get(1).DureeTrajet, 1);
  EXPECT_EQ(trajets.NumArticleCourant(), 3u);
}

TEST_F(VerificationBase, ACheckMayBeSwitchedOffOrEndTheRun) {
  struct Derniere : TVerificationArticle {
    IResultat VerifierArticle(TOptionsVerificationArticle& options) override {
      options.FStopperVerifications = true;
      options.FVerifierArticleSuivant = false;
      return std::make_shared<TErreur>(StrNumeroArticleCourant());
    }
  };
  for (const bool active : {false, true}) {
    auto verification = std::make_unique<Derniere>();
    verification->SetVerificationActive(active);
    const IResultat erreur =
        TVerificateurTable::VerifierUnitaire(base, trajets, std::move(verification), {OV_Globale, {OV_AvecTrace}});
    EXPECT_EQ(erreur ? erreur->GetMessage() : "", active ? " Numero = 1" : "");
  }
}

}  // namespace
