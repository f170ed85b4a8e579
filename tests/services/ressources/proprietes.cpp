#include "tests/services/ressources/banc_ressources.h"

namespace {

using ProprietesDeRessource = BancRessources;

TEST_F(ProprietesDeRessource, ANameIsUniqueInItsPartitionAndReachesTheRelations) {
  const Cardinal classe = cree(Classe, "L1"), tp = partition(classe, "TP"), a = cree(TD, "A", tp),
                 b = cree(TD, "B", tp);
  cree(TD, "X", partition(classe, "Langues"));
  EXPECT_EQ(refuse(ressources.ModifierNom, a, "B"), kDejaLa);
  EXPECT_NE(refuse(ressources.ModifierNomTableau, TCardinalDynArray{a, b}, "C", kAnnulerSiErreur), "");
  ressources.ModifierNom(a, "X");
  const Cardinal relation = base.RelationRessources.NumeroArticleDeRessource1EtRessource2(classe, a);
  EXPECT_EQ(base.RelationRessources.Get(relation).NomRessource2, "X");

  utilisateur.Refuses = {TypeDroit::ModificationDeTD};
  EXPECT_EQ(refuse(ressources.ModifierNom, a, "X"), "");
  EXPECT_EQ(refuse(ressources.ModifierCode, a, "X"), kSansLeDroit);
  EXPECT_EQ(refuse(ressources.ModifierCalendrier, a, 0u), "Modification impossible");
  utilisateur.Refuses = {};
  ressources.ModifierCalendrier(a, 0);
  EXPECT_EQ(lue(a).NumeroCalendrier, base.Calendrier.NumeroDuCalendrierParDefaut());
}

TEST_F(ProprietesDeRessource, AWholeArticleKeepsItsKindAndItsIdent) {
  const Cardinal martin = cree(Professeur, "Martin");
  TypeRessource article = lue(martin);
  article.Ident = lue(cree(Professeur, "Durand")).Ident;
  article.Email = "m@example.org";
  distant<IServiceRessource>().Modifier(martin, article);
  EXPECT_EQ(lue(martin).Email, "m@example.org");
  EXPECT_EQ(article.Ident, lue(martin).Ident);

  article.Nom = "Durand";
  EXPECT_EQ(refuse(ressources.Modifier, martin, article), kDejaLa);
  article.Genre = Groupe;
  EXPECT_EQ(refuse(ressources.Modifier, martin, article), kHorsContexte);
  utilisateur.Refuses = {TypeDroit::ModificationDeProf};
  EXPECT_EQ(refuse(ressources.Modifier, martin, article), kSansLeDroit);
}

// Even by a field that its kind does not keep, and that would not travel.
TEST_F(ProprietesDeRessource, AWholeArticleThatNamesNothingIsRefusedHereAndThroughACopy) {
  const Cardinal classe = cree(Classe, "L1");
  for (Cardinal* (*champ)(TypeRessource&) :
       {+[](TypeRessource& r) { return &r.Adresse.NumeroPays; }, +[](TypeRessource& r) { return &r.NumeroSite; },
        +[](TypeRessource& r) { return &r.NumeroStatut; }}) {
    for (IServiceRessource* service : {&ressources, &distant<IServiceRessource>()}) {
      TypeRessource article = lue(classe);
      *champ(article) = 999;
      EXPECT_THAT(refuse(service->Modifier, classe, article), testing::StartsWith("Erreur de référencement"));
    }
  }
}

TEST_F(ProprietesDeRessource, ATakenLoginChangesNothing) {
  const Cardinal martin = cree(Professeur, "Martin"), durand = cree(Professeur, "Durand"), classe = cree(Classe, "L1");
  for (const Cardinal professeur : {martin, durand}) {
    EXPECT_EQ(ressources.ModifierIdentifiant(professeur, "m"), nullptr);
    EXPECT_EQ(ressources.ModifierIdentifiantCAS(professeur, "cas"), nullptr);
  }
  EXPECT_EQ(lue(martin).Identifiant + lue(martin).IdentifiantCAS, "mcas");
  EXPECT_EQ(lue(durand).Identifiant + lue(durand).IdentifiantCAS, "");
  ressources.EffacerIdentifiantCASTableau({martin}, kAnnulerSiErreur);
  EXPECT_EQ(lue(martin).IdentifiantCAS, "");

  ressources.ModifierIdentifiant(classe, "m");
  EXPECT_EQ(refuse(ressources.ModifierIdentifiant, cree(TD, "A", partition(classe, "TP")), "m"),
            "Modification impossible");
  EXPECT_EQ(refuse(ressources.ModifierIdentifiantCAS, classe, "x"), kSansLeDroit);
}

TEST_F(ProprietesDeRessource, ARoomIsNoSmallerThanItsGroup) {
  const Cardinal salle = cree(Salle, "B1");
  ressources.ModifierEffectifSaisi(groupeDeSalles("B", 2, {salle}), 30);
  EXPECT_EQ(refuse(ressources.ModifierEffectifSaisi, salle, 29u), "Modification impossible");
  EXPECT_EQ(refuse(ressources.ModifierEffectifSaisi, salle, 30u), "");
  EXPECT_EQ(refuse(ressources.ModifierEffectifSaisi, cree(Professeur, "Martin"), 1u), kHorsContexte);
  protege(salle);
  EXPECT_EQ(refuse(ressources.ModifierEffectifSaisi, salle, 31u), "Article protégé");
}

TEST_F(ProprietesDeRessource, PersonalSubjectsMakeNoChain) {
  const Cardinal classe = cree(Classe, "L1"), m1 = matiere("Langue"), m2 = matiere("Anglais"), m3 = matiere("Oral");
  const auto& relations = base.RelationRessourceMatiere;
  ressources.ModifierMatierePerso(classe, m1, m2, true);  // it has no such course
  EXPECT_EQ(relations.NombreArticles(), 0u);
  ressources.ModifierMatierePerso(classe, m1, m2, false);
  ressources.ModifierMatierePerso(classe, m2, m3, false), ressources.ModifierMatierePerso(classe, m3, m1, false);
  EXPECT_THAT(relations.NumerosMatieresDeRessourceNumero(classe), testing::ElementsAre(m1));
  EXPECT_EQ(refuse(ressources.AjouterMatiere, classe, m1, Classe, sortie, 0u), kDejaLa);
  EXPECT_EQ(refuse(ressources.AjouterMatiere, classe, m2, TD, sortie, 0u), kHorsContexte);

  const IResultat total = ressources.EnleverMatieresDesRessources({m2, m1}, {classe}, OOT_ContinuerSiErreur);
  EXPECT_THAT(TexteComplet(total), testing::HasSubstr("Article Inexistant"));
  EXPECT_EQ(relations.NombreArticles(), 0u);
}

TEST_F(ProprietesDeRessource, ProtectionsGoTogetherOrNotAtAll) {
  const Cardinal salle = cree(Salle, "B1");
  const auto copieDe = [&](const char* nom) { return base.CopieUtilisateur.Creer([&](auto& r) { r.Nom = nom; }); };
  const TCardinalDynArray deux = {copieDe("Anne"), copieDe("Paul")}, aucun;
  ressources.AjouterProtectionsAuTableau({salle}, {}, {deux[0]}, kAnnulerSiErreur);
  EXPECT_THAT(refuse(ressources.EnleverProtections, salle, aucun, deux, OOT_ContinuerSiErreur),
              testing::HasSubstr("Article Inexistant"));
  EXPECT_EQ(ressources.EnleverProtectionsAuTableau({salle}, {}, {deux[0]}, kAnnulerSiErreur), nullptr);
  EXPECT_EQ(base.ProtectionRessource.NombreArticles(), 0u);
}

TEST_F(ProprietesDeRessource, AClassWrittenWithoutACalendarGetsTheDefaultOne) {
  const Cardinal classe = cree(Classe, "L1");
  TypeRessource article = lue(classe);
  article.NumeroCalendrier = 0;
  ressources.Modifier(classe, article);
  EXPECT_NE(lue(classe).NumeroCalendrier, 0u);
}

TEST_F(ProprietesDeRessource, PartitionsAreRenamedInEveryClassOrInNone) {
  const TCardinalDynArray classes = {cree(Classe, "L1"), cree(Classe, "L2")};
  IServicePartition& partitions = service<IServicePartition>();
  const Cardinal tp = partition(classes[0], "TP");
  EXPECT_NE(refuse(partitions.ModifierNomPourTableauClasses, classes, "TP", "TD", kAnnulerSiErreur), "");
  EXPECT_NE(partitions.ModifierNomPourTableauClasses(classes, "TP", "TD", OOT_ContinuerSiErreur), nullptr);
  EXPECT_EQ(base.Partition.Get(tp).Nom, "TD");
  EXPECT_EQ(refuse(ressources.AjouterPartitionsAuxRessources, classes, TCardinalDynArray{tp}, OOT_ContinuerSiErreur),
            kHorsContexte);
}

}  // namespace
