#include "services/interfaces/ressources/publics.h"
#include "services/interfaces/ressources/ressource.h"
#include "tests/services/cours/banc_familles.h"

namespace {

struct RessourcesDeCours : BancFamilles {
  IResultat remplace(Cardinal cours, Cardinal ancienne, const TCardinalDynArray& nouvelles, bool partiel = false) {
    return s.RemplacerRessourcesPourTableau({cours}, porteurs, ancienne, nouvelles, kAnnee, partiel,
                                            OOT_ContinuerSiErreur);
  }
  IResultat presence(Cardinal cours, Cardinal ressource, TypeDomaine ajoutees, TypeDomaine enlevees,
                     bool partielle = false) {
    return s.ModifierDomaineRessourceNumeroTableau(ressource, {cours}, ajoutees, enlevees, true, partielle, false,
                                                   traites, OOT_ContinuerSiErreur);
  }
  TCardinalDynArray porteurs;
  Cardinal traites = 0;
};

TEST_F(RessourcesDeCours, AFatherHasWhatHisSonsHave) {
  const Cardinal pere = fixe(De(1, 10), {un}, 0), fils = pose(pere, 4, De(1, 4));
  s.AjouterRessourceNumero(fils, ada, kAnnee, false);
  s.AjouterRessourceNumero(pere, bob, De(3, 6), false);
  EXPECT_EQ(presences(pere), "Ada[1..4] Bob[3..6] Un[1..10]");
  EXPECT_EQ(refus([&] { return s.AjouterRessourceNumero(pere, bob, De(4, 5), false); }), "Modification impossible");
  s.SoustraireRessourceNumero(pere, bob, kAnnee, De(1, 5), 0, false);
  EXPECT_EQ(presences(pere), "Ada[1..4] Bob[6] Un[1..10]");
  EXPECT_EQ(presences(fils), "Ada[1..4] Un[1..4]");
}

TEST_F(RessourcesDeCours, AGroupComesAndGoesWithItsClassesAndOnlyWhereTheyAllAre) {
  const Cardinal amphi = regroupement({un, deux}), cours = fixe(De(1, 10), {ada, un}, 0);
  s.AjouterRessourceNumero(cours, amphi, kAnnee, false);
  s.SoustraireRessourceNumero(cours, amphi, De(1, 2), kAnnee, 0, false);
  s.SoustraireRessourceNumero(cours, deux, De(10, 10), kAnnee, 0, false);
  EXPECT_EQ(presences(cours), "Ada[1..10] Amphi[3..9] Un[3..10] Deux[3..9]");
}

TEST_F(RessourcesDeCours, AClassLeavesWithItsParts) {
  Cardinal partition = 0, td = 0;
  service<IServicePartition>().Creer("Langues", un, partition);
  service<IServiceRessource>().CreerRessource(TypeGenreRessource::TD, "", "Russe", "", partition, true, 0, false, 0,
                                              td);
  const Cardinal cours = fixe(De(1, 10), {ada}, 0);
  s.AjouterRessourceNumero(cours, td, De(6, 10), false);
  s.AjouterRessourceNumero(cours, un, kAnnee, false);
  s.SoustraireRessourceNumero(cours, un, De(5, 6), kAnnee, 0, false);
  EXPECT_EQ(presences(cours), "Ada[1..10] Un[1..4] Russe[7..10]");
}

TEST_F(RessourcesDeCours, EachAdditionOfARoomGroupIsOneMoreRoom) {
  const Cardinal cours = fixe(De(1, 10), {ada}, 0);
  for (const TypeDomaine semaines : {De(1, 5), De(4, 8), De(5, 20)}) s.AjouterGroupeDeSalles(cours, labos, semaines);
  EXPECT_EQ(presences(cours), "Ada[1..10] Labos[1..10] Labos[4..8] Labos[5]");
}

TEST_F(RessourcesDeCours, MoreWeeksNeedAsManyFreeRoomsAsTheCourseHolds) {
  const Cardinal deuxSalles = ressource(TypeGenreRessource::Salle, "Labos", 2);
  fixe(De(3, 3), {deuxSalles}, 0);
  const Cardinal cours = fixe(De(1, 4), {ada}, 0);
  for (int salle = 0; salle < 2; ++salle) s.AjouterGroupeDeSalles(cours, deuxSalles, De(1, 2));
  EXPECT_EQ(presence(cours, deuxSalles, De(3, 4), {}, true), nullptr);
  EXPECT_EQ(presences(cours), "Ada[1..4] Labos[1..2,4] Labos[1..2,4]");
}

TEST_F(RessourcesDeCours, ASubstituteWhoIsBusyComesOnlyWhenAPartWillDo) {
  fixe(De(3, 3), {bob}, 0);
  const Cardinal cours = fixe(De(1, 10), {ada, un}, 0), eve = ressource(TypeGenreRessource::Professeur, "Eve");
  EXPECT_EQ(remplace(cours, ada, {bob}), nullptr);
  EXPECT_EQ(presences(cours), "Ada[1..10] Un[1..10]");
  EXPECT_EQ(remplace(cours, ada, {bob, eve}, true), nullptr);
  EXPECT_EQ(presences(cours), "Bob[1..2,4..10] Eve[3] Un[1..10]");
  EXPECT_EQ(porteurs, TCardinalDynArray{cours});

  const auto total = std::dynamic_pointer_cast<TResultatOperationTableau>(remplace(cours, bob, {999}));
  EXPECT_EQ(total->TableXi(), static_cast<const ITableArticles*>(&base.Ressource));
}

TEST_F(RessourcesDeCours, TheLastOneStays) {
  const Cardinal cours = fixe(De(1, 10), {ada, un}, 0);
  remplace(cours, ada, {});
  remplace(cours, un, {});
  EXPECT_THAT(refus([&] { return presence(cours, un, {}, kAnnee); }), testing::HasSubstr("Modification impossible"));
  EXPECT_EQ(presences(cours), "Un[1..10]");
}

TEST_F(RessourcesDeCours, WeeksAreGivenWholeOrAsFarAsFreeAndNeverWhereLocked) {
  fixe(De(3, 3), {bob}, 4);
  const Cardinal pere = fixe(De(1, 10), {un}, 0);
  pose(pere, 4, De(1, 4));
  verrouille(De(1, 1));
  EXPECT_THAT(TexteComplet(presence(pere, bob, De(1, 6), {})), testing::HasSubstr("Modification impossible"));
  EXPECT_EQ(presences(pere), "Bob[5..6] Un[1..10]");
  EXPECT_EQ(presence(pere, bob, De(1, 7), De(5, 5), true), nullptr);
  EXPECT_EQ(traites, 2u);
  EXPECT_EQ(presences(pere), "Bob[2,4,6..7] Un[1..10]");
}

TEST_F(RessourcesDeCours, ResourcesRememberTheWeeksThatChanged) {
  const Cardinal cours = fixe(De(1, 10), {ada, un}, 0), attente = fixe(De(20, 30), {bob});
  for (const Cardinal r : {ada, bob, un}) base.Ressource.Modifier(r, [](auto& a) { a.DomaineModifie = {}; });
  base.ParametresConfiguration.Modifier([](auto& v) { v.SuiviModificationPageHTML = true; });
  s.SoustraireRessourceNumero(cours, ada, De(2, 3), kAnnee, 0, false);
  s.SupprimerTableau({cours, attente}, De(10, 30), false, {}, kAnnulerSiErreur);
  EXPECT_EQ(base.Ressource.Get(ada).DomaineModifie.EnChaine(), "[2..3,10]");
  EXPECT_EQ(base.Ressource.Get(un).DomaineModifie.EnChaine(), "[10]");
  EXPECT_TRUE(base.Ressource.Get(bob).DomaineModifie.EstVide());
}

}  // namespace
