#include "tests/services/cours/banc_proprietes.h"
#include "types/temps/dates.h"

namespace {

struct DerniereModification : BancProprietes {
  // "Moi : Modification du mémo"; empty when none was noted.
  std::string modification(Cardinal numero) const {
    const TypeCours& cours = base.Cours.Get(numero);
    if (cours.DerniereModif == TO_OperationNulle) return "";
    EXPECT_LT(std::abs(Maintenant() - cours.DateModif), 0.01);
    const TypeCopieUtilisateur* auteur = base.CopieUtilisateur.TryGet(cours.DernierModifiant);
    return fmt::format("{} : {}", auteur ? auteur->Nom : "",
                       IntituleOperation(static_cast<TypeOperationUtilisateur>(cours.DerniereModif)));
  }
  IResultat donneMemo(const std::string& texte) {
    return s.ModifierMemoTableau({cours}, texte, kAnnee, dest, kAnnulerSiErreur);
  }

  const Cardinal autre = nouveau(), cours = nouveau();

 private:
  Cardinal nouveau() {
    return base.Cours.Creer([](TypeCours& r) {
      r.DomaineCours = r.DomainePotentiel = kAnnee;
      r.NombreSemaines = kAnnee.NombreSemaines();
      r.Duree = 2;
    });
  }
};

TEST_F(DerniereModification, EachCourseThatAnOperationChangesIsSignedOnce) {
  int ecritures = 0;
  const AbonnementEvenement abonnement =
      base.Publisher().AbonnerXiCS([&](auto&&...) { ++ecritures; }, "TXiCours", cNotifApresModification);
  const Cardinal licence = base.Cursus.Creer([](auto&) {});
  TypeResultatModificationDisponibilite saisie;
  const std::pair<std::function<IResultat()>, std::string> operations[] = {
      {[&] { return s.AjouterRessourceNumero(cours, ada, kAnnee, false); }, "Ajout de ressources"},
      {[&] { return donneMemo("Blouse"); }, "Modification du mémo"},
      {[&] { return s.RemplacerRessourcesPourTableau({cours}, dest, ada, {bob}, kAnnee, false, kAnnulerSiErreur); },
       "Remplacement de ressources"},
      {[&] { return donneMemo("Gants"); }, "Modification du mémo"},
      {[&] { return s.SupprimerRelationCoursCoursEtRessource(cours, bob); }, "Modification de la période"},
      {[&] { return s.ModifierEffectifTableau({cours}, 30, kAnnulerSiErreur); }, "Modification de l'effectif"},
      {[&] { return s.AjouterUneDisponibilite(cours, GRVoeu, kAnnee, 0, 0, 0, 3, saisie); },
       "Modification des indisponibilités"},
      {[&] { return s.ModifierCursus(cours, {licence}, {}); }, "Modification des cursus associés"},
  };
  for (const auto& [appel, intitule] : operations) {
    ecritures = 0;
    EXPECT_EQ(TexteComplet(appel()), "");
    EXPECT_EQ(modification(cours), "Moi : " + intitule);
    EXPECT_EQ(ecritures, 1) << intitule;
  }
  EXPECT_EQ(modification(autre), "");
  inacheve = true;  // nobody attends them
}

TEST_F(DerniereModification, ACallThatChangesNothingSignsNothing) {
  const Cardinal licence = base.Cursus.Creer([](auto&) {});
  base.RelationCoursCursus.Creer([&](auto& r) { r.NumeroCours = cours, r.NumeroCursus = licence; });
  base.RelationCours.Creer(
      [&](auto& r) { r.NumeroCours = cours, r.NumeroRessource = ada, r.DomaineRelation = kAnnee; });
  change(cours, [](TypeCours& r) {
    r.Place = 4;
    r.Etat = Pose;
    r.Fractionnement = SansSuperposition;
  });
  const TypeCours avant = base.Cours.Get(cours);
  Cardinal place = 0;
  TypeResultatModificationDisponibilite saisie;
  const std::pair<const char*, std::function<IResultat()>> appels[] = {
      {"a curriculum that it has", [&] { return s.ModifierCursus(cours, {licence}, {}); }},
      {"one that it does not have", [&] { return s.ModifierCursus(cours, {}, {licence + 1}); }},
      {"no day", [&] { return s.AjouterUneDisponibilite(cours, GRDisponibilite, kAnnee, 2, 1, 0, 3, saisie); }},
      {"nothing to remove", [&] { return s.EnleverUneDisponibilite(cours, GRVoeu, kAnnee, 0, 1, 0, 3, saisie); }},
      {"its owner", [&] { return s.ModifierProtection(cours, avant.Protection, avant.Proprietaire); }},
      {"its teacher",
       [&] { return s.RemplacerRessourcesPourTableau({cours}, dest, ada, {ada}, kAnnee, true, kAnnulerSiErreur); }},
      {"its duration",
       [&] { return s.ModifierDureeTableau({cours}, 2, false, true, De(1, 4), dest, kAnnulerSiErreur); }},
      {"its place",
       [&] { return s.ModifierPlaceSurDomaine(cours, place, 4, Pose, De(1, 4), true, false, false, {}, kAnnee); }},
  };
  for (const auto& [nom, appel] : appels) {
    EXPECT_EQ(refus(appel), "") << nom;
    EXPECT_EQ(modification(cours), "") << nom;
  }
  inacheve = true;
}

TEST_F(DerniereModification, WhatNoUserDoesSignsNothing) {
  change(cours, [](TypeCours& r) { r.EffectifCours = 12; });
  ModifierMemoCours(c, cours, "Blouse");
  ModifierMemoCours(c, cours, "Gants");
  EXPECT_EQ(modification(cours), "");
  utilisateur.Numero = 99;  // the timetable does not know him
  donneMemo("Lunettes");
  EXPECT_EQ(modification(cours), " : Modification du mémo");
  inacheve = true;
}

}  // namespace
