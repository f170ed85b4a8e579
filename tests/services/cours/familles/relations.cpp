#include "tests/services/cours/banc_familles.h"

namespace {

struct RelationsDeCours : BancFamilles {
  Cardinal relie(Cardinal cours, Cardinal ressource, TypeDomaine semaines) {
    Cardinal relation = 0;
    s.CreerRelationCours(cours, ressource, semaines, true, relation);
    return relation;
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
  const auto relation = [&](Cardinal cours, Cardinal ressource) {
    return base.RelationCours.NumerosArticlesDeCoursEtRessource(cours, ressource).at(0);
  };
  s.ModifierRelationCours(relation(fils, ada), De(1, 1));
  s.SupprimerRelationCours(relation(pere, bob), true);
  EXPECT_EQ(presences(pere), "Ada[1,5..10]");
  EXPECT_EQ(presences(fils), "Ada[1]");
  EXPECT_EQ(refus([&] { return s.MAJRelationsCoursPourPereNumero(fils); }), "Contexte d'appel incorrect");
  utilisateur.Refuses = {TypeDroit::ModificationDeCours};
  EXPECT_EQ(refus([&] { return s.ModifierRelationCours(relation(fils, ada), kAnnee); }), "Droits insuffisants");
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
