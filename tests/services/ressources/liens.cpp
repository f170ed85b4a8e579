#include "regles/ressources/liens.h"

#include "regles/cours/cours.h"
#include "services/interfaces/parametres/configuration.h"
#include "tests/services/ressources/banc_ressources.h"

namespace {

struct LiensDeRessources : BancRessources {
  bool obligatoire(Cardinal r1, Cardinal r2) {
    return base.LiensPartie.Get(LienPartieEntreRessources(base, r1, r2)).Obligatoire;
  }

  IServiceGroupe& groupes = service<IServiceGroupe>();
  const Cardinal l1 = cree(Classe, "L1"), l2 = cree(Classe, "L2"), tp = partition(l1, "TP");
  const Cardinal a = cree(TD, "A", tp), b = cree(TD, "B", tp), latin = cree(Option, "Latin", partition(l1, ""));
};

TEST_F(LiensDeRessources, WhatCannotBeLinked) {
  const Cardinal c = cree(TD, "C", tp), d = cree(TD, "D", tp), groupe = cree(Groupe, "G");
  groupes.AjouterComposante(a, groupe), groupes.AjouterComposante(b, groupe);
  cours(0, 2, {c}), cours(1, 2, {d});
  const std::string kEntreClasseEtPartie = RS_LienPartieEntreClasseEtTDOption();
  const std::tuple<Cardinal, Cardinal, std::string> kCas[] = {
      {a, a, kDejaLa},
      {l1, a, kEntreClasseEtPartie},
      {a, l2, kEntreClasseEtPartie},  // no student in common
      {a, b, "Incompatibilité d'affiliation"},
      {c, d, "Les ressources ont un emploi du temps incompatible"},
      {a, c, ""}};
  for (const auto& [r1, r2, attendu] : kCas) EXPECT_EQ(refuse(ressources.AjouterLien, r1, r2, false, sortie), attendu);
  utilisateur.Refuses = {TypeDroit::ModificationDeTD};
  EXPECT_EQ(refuse(ressources.SupprimerLien, a, c, true), kSansLeDroit);
}

TEST_F(LiensDeRessources, AnObligatoryLinkStaysUnlessNamedAndNeverHoldsAnOption) {
  ressources.AjouterLien(a, latin, true, sortie);
  EXPECT_FALSE(obligatoire(a, latin));
  ressources.AjouterLien(a, b, false, sortie), ressources.AjouterLien(b, a, true, sortie);
  ressources.AjouterLien(b, a, false, sortie);
  EXPECT_TRUE(obligatoire(a, b));
  ressources.SupprimerTousLesLiens(a, false, kAnnulerSiErreur);
  EXPECT_THAT(ListeRessourcesLieesParLiensPartie(base, a), testing::ElementsAre(b));
  ressources.SupprimerLien(b, a, true);
  EXPECT_EQ(base.LiensPartie.NombreArticles(), 0u);
}

TEST_F(LiensDeRessources, LinksFollowTheStudentsAsTheClassAndTheBaseAreSet) {
  const Cardinal x = cree(TD, "X", partition(l1, "Langues"));
  eleve({l1, l2, a, x});
  ressources.AjouterLien(l1, l2, false, sortie);
  ressources.TransformerLiensFacultatifsEnObligatoirePourPartiesAvecElevesCommuns();
  EXPECT_TRUE(obligatoire(a, x));
  EXPECT_FALSE(obligatoire(b, x) || obligatoire(l1, l2));

  service<IServiceClasse>().ModifierLiensAutresClasses(true);
  service<IServiceClasse>().ModifierLiensSelonEleves(l1, false);
  EXPECT_TRUE(obligatoire(l1, l2));
  EXPECT_FALSE(obligatoire(a, x));
  service<IServiceParametresConfiguration>().ModifierGestionParEleves(false);
  EXPECT_FALSE(ExisteLienPartie(base, l1, l2));
  EXPECT_TRUE(ExisteLienPartie(base, a, x));
}

TEST_F(LiensDeRessources, APartHoldsNothingAndATeacherNoClass) {
  EXPECT_EQ(refuse(ressources.CreerRelationRessources, a, b, sortie, false), kHorsContexte);
  EXPECT_EQ(refuse(ressources.CreerRelationRessources, l1, cree(Professeur, "Martin"), sortie, false), kHorsContexte);
  ressources.CreerRelationRessources(a, l2, sortie, false);
  EXPECT_EQ(refuse(ressources.SupprimerRelationsEntreLesRessources, a, l2), "Article Inexistant");
  EXPECT_EQ(refuse(ressources.SupprimerRelationsEntreLesRessources, l2, l2), "");
}

TEST_F(LiensDeRessources, AGroupGivesItsComponentsToItsCoursesAndCountsTheirStudents) {
  const Cardinal groupe = cree(Groupe, "G");
  eleve({l2}), eleve({l2}), eleve({l1, a});
  ressources.MettreAJourEffectifCalcule(a);
  groupes.AjouterComposante(l2, groupe);
  ressources.MettreAJourEffectifCalcule(l2);
  const Cardinal seance = cours(0, 2, {groupe, l2});
  EXPECT_EQ(refuse(groupes.SoustraireComposante, l2, groupe), "Suppression impossible");

  groupes.AjouterComposante(a, groupe);
  EXPECT_EQ(lue(groupe).EffectifCalcule, 3u);
  EXPECT_EQ(DomaineDesRelations(base, a, seance), TypeDomaine::Intervalle(1, 4));
  EXPECT_EQ(refuse(groupes.AjouterComposante, a, groupe), kDejaLa);
  EXPECT_EQ(refuse(groupes.SoustraireComposante, a, l1), kHorsContexte);  // would cut the TD from its class

  groupes.SoustraireComposante(l2, groupe);
  EXPECT_EQ(lue(groupe).EffectifCalcule, 1u);
  EXPECT_THAT(TRequetesCours::ListeRessourcesDeCoursNumero(base, seance), testing::UnorderedElementsAre(groupe, a));
}

TEST_F(LiensDeRessources, ANewComponentJoinsACourseOnlyWhenItsGroupIsThere) {
  const Cardinal groupe = cree(Groupe, "G");
  groupes.AjouterComposante(l2, groupe);
  const Cardinal seance = cours(0, 2, {groupe, l2});
  const TypeDomaine debut = TypeDomaine::Intervalle(1, 2);
  base.RelationCours.Modifier(base.RelationCours.NumerosArticlesDeCoursEtRessource(seance, groupe)[0],
                              [&](auto& r) { r.DomaineRelation = debut; });
  cours(0, 2, {a}, TypeDomaine::Intervalle(3, 4));
  groupes.AjouterComposante(a, groupe);
  EXPECT_EQ(DomaineDesRelations(base, a, seance), debut);
}

TEST_F(LiensDeRessources, AProtectedCourseKeepsItsPublicAndLosesTheGroupThatGrew) {
  const Cardinal groupe = cree(Groupe, "G"), autre = base.CopieUtilisateur.Creer([](auto&r) { r.Nom = "Autre"; });
  groupes.AjouterComposante(l2, groupe);
  const Cardinal seance = cours(0, 2, {groupe, l2});
  base.Cours.Modifier(seance, [&](TypeCours& c) {
    c.Protection = TypeProtectionAcces::AccesProtege;
    c.Proprietaire = autre;
  });
  utilisateur.Administrateur = false;
  groupes.AjouterComposante(a, groupe);
  EXPECT_THAT(TRequetesCours::ListeRessourcesDeCoursNumero(base, seance), testing::ElementsAre(l2));
}

}  // namespace
