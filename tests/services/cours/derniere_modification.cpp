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
