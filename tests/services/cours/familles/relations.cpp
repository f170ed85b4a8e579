#include "tests/services/cours/banc_familles.h"

namespace {

struct RelationsDeCours : BancFamilles {
  Cardinal relie(Cardinal cours, Cardinal ressource, TypeDomaine semaines) {
    Cardinal relation = 0;
    s.CreerRelationCours(cours, ressource, semaines, true, relation);
    return relation;
  }
  Cardinal relation(Cardinal cours, Cardinal ressource) const {
    return base.RelationCours.NumerosArticlesDeCoursEtRessource(cours, ressource).at(0);
  }
};

TEST_F(RelationsDeCours, TheyKeepToTheWeeksOfTheCourseAndOnlyRoomsRepeat) {
  const Cardinal cours = fixe(De(1, 10), {ada});
  EXPECT_EQ(relie(cours, bob, De(11, 12)), 0u);
  EXPECT_EQ(refus([&] { return relie(cours, ada, kAnnee), nullptr; }), "Contexte d'appel incorrect");
  const Cardinal personne = base.Ressource.GetNumeroArticleVide(TypeGenreRessource::Salle);
  EXPECT_EQ(refus([&] { return relie(cours, personne, kAnnee), nullptr; }),
            "Le traitement n'est pas autorisé sur un article par défaut");
  const Cardinal relation = relie(cours, bob, De(8, 12));
  relie(cours, labos, kAnnee);
  s.ModifierRelationCours(relation, De(11, 12));
  relie(cours, labos, De(1, 5));  // takes the number that was freed
  EXPECT_EQ(presences(cours), "Ada[1..10] Labos[1..10] Labos[1..5]");
  s.SupprimerRelationCoursCoursEtRessource(cours, labos);
  EXPECT_EQ(presences(cours), "Ada[1..10]");
}

TEST_F(RelationsDeCours, FatherAndSonsFollowEachOther) {
  const Cardinal pere = fixe(De(1, 10), {ada, bob}, 0), fils = pose(pere, 4, De(1, 4));
  s.ModifierRelationCours(relation(fils, ada), De(1, 1));
  s.SupprimerRelationCours(relation(pere, bob), true);
  EXPECT_EQ(presences(pere), "Ada[1,5..10]");
  EXPECT_EQ(presences(fils), "Ada[1]");
  EXPECT_EQ(refus([&] { return s.MAJRelationsCoursPourPereNumero(fils); }), "Contexte d'appel incorrect");
  utilisateur.Refuses = {TypeDroit::ModificationDeCours};
  EXPECT_EQ(refus([&] { return s.ModifierRelationCours(relation(fils, ada), kAnnee); }), "Droits insuffisants");
}

TEST_F(RelationsDeCours, AChangeToOneMemberHoldsForTheFamily) {
  const Cardinal pere = fixe(De(1, 10), {ada}, 0), debut = pose(pere, 4, De(1, 4));
  const auto change = [&](const auto& appel) {
    appel();
    EXPECT_EQ(anomalies(), "");
    std::string toutes = presences(pere);
    for (const Cardinal fils : base.RelationParenteCours.ListeFils(pere)) toutes += " | " + presences(fils);
    return toutes;
  };
  const std::string seule = "Ada[1..10] | Ada[5..10] | Ada[1..4]";
  EXPECT_EQ(change([&] { relie(debut, bob, kAnnee); }), "Ada[1..10] Bob[1..4] | Ada[5..10] | Ada[1..4] Bob[1..4]");
  EXPECT_EQ(change([&] { s.SupprimerRelationCoursCoursEtRessource(debut, bob); }), seule);
  EXPECT_EQ(change([&] { relie(pere, bob, De(3, 12)); }),
            "Ada[1..10] Bob[3..10] | Ada[5..10] Bob[5..10] | Ada[1..4] Bob[3..4]");
  EXPECT_EQ(change([&] { s.ModifierRelationCours(relation(pere, bob), De(1, 3)); }),
            "Ada[1..10] Bob[1..3] | Ada[5..10] | Ada[1..4] Bob[1..3]");
  EXPECT_EQ(change([&] { s.ModifierRelationCours(relation(pere, bob), De(2, 6)); }),
            "Ada[1..10] Bob[2..6] | Ada[5..10] Bob[5..6] | Ada[1..4] Bob[2..4]");
  EXPECT_EQ(change([&] { s.SupprimerRelationCours(relation(debut, bob), false); }),
            "Ada[1..10] Bob[5..6] | Ada[5..10] Bob[5..6] | Ada[1..4]");
  EXPECT_EQ(change([&] { s.SupprimerRelationCours(relation(pere, bob), true); }), seule);
}

TEST_F(RelationsDeCours, AFatherWhoClaimedMoreThanHisSonsHadGivesItToThem) {
  const Cardinal pere = fixe(De(1, 10), {ada}, 0), debut = pose(pere, 4, De(1, 4));
  s.ModifierRelationCours(relation(pere, ada), De(3, 10));
  base.RelationCours.Modifier(relation(pere, ada), [](auto& r) { r.DomaineRelation = De(1, 10); });
  s.ModifierRelationCours(relation(pere, ada), De(2, 10));
  EXPECT_EQ(presences(debut), "Ada[2..4]");
}

TEST_F(RelationsDeCours, AFatherLosesNobodyWhomHisSonsKeep) {
  const Cardinal pere = fixe(De(1, 10), {ada}, 0);
  pose(pere, 4, De(1, 4));
  for (const std::function<IResultat()>& appel : {
           std::function([&] { return s.SupprimerRelationCours(relation(pere, ada), false); }),
           std::function([&] { return s.SupprimerRelationCoursCoursEtRessource(pere, ada); }),
           std::function([&] { return s.ModifierRelationCours(relation(pere, ada), De(11, 12)); }),
       }) {
    EXPECT_EQ(refus(appel), "Contexte d'appel incorrect");
  }
}

TEST_F(RelationsDeCours, AMemoIsWrittenRewrittenAndRemovedWithoutTouchingAnothersText) {
  const Cardinal cours = fixe(De(1, 10), {ada}), autre = fixe(De(1, 10), {bob});
  ModifierMemoCours(c, cours, "Blouse");
  change(autre, [&](TypeCours& r) { r.NumeroMemo = base.Cours.Get(cours).NumeroMemo; });
  ModifierMemoCours(c, cours, "Gants");
  ModifierMemoCours(c, cours, "Lunettes");
  EXPECT_EQ(StrMemoCoursNumero(base, cours), "Lunettes");
  EXPECT_EQ(StrMemoCoursNumero(base, autre), "Blouse");
  ModifierMemoCours(c, cours, "");
  EXPECT_EQ(base.MemoCours.NombreArticles(), 1u);
}

}  // namespace
