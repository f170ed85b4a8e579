/*
 * Tests groups of rooms: which rooms a group accepts, how its number may change, and how
 * generation replaces the group in a course by real rooms, week by week. The fixture starts with a
 * group for 3 rooms that holds 2. Most generation tests first place courses that occupy the rooms,
 * then courses that ask for the group, call genere, and compare the text of sallesDe. In that text
 * "B1[4]B2[1..3]" means B1 in week 4 and B2 in weeks 1 to 3.
 */
#include "regles/cours/cours.h"
#include "regles/ressources/ressources.h"
#include "services/interfaces/cours/cours.h"
#include "services/interfaces/planning/site.h"
#include "tests/services/ressources/banc_ressources.h"

namespace {

struct ServiceSalle : BancRessources {
  // Puts the rooms into the group dans, or takes them out of their group when dans is 0. The
  // answer is the text of the refusal, empty when it succeeds.
  std::string range(const TCardinalDynArray& membres, Cardinal dans) {
    return refuse(salles.ModifierGroupeDeSalleDuTableau, membres, dans, OOT_ContinuerSiErreur);
  }
  void genere() { salles.GenererSallesDuGroupe(groupe, {b1, b2}, kAnnee); }
  std::string sallesDe(Cardinal seance) const {
    std::string texte;
    for (const Visite& visite : RessourcesDuCours(base, seance, {Salle}, {}, Liens::Separes)) {
      texte += lue(visite.Ressource).Nom + visite.Domaine.EnChaine();
    }
    return texte;
  }

  // The order matters: the group is built from the two rooms, and members are initialised in the
  // order of their declaration.
  const Cardinal b1 = cree(Salle, "B1"), b2 = cree(Salle, "B2"), groupe = groupeDeSalles("B", 3, {b1, b2});
};

TEST_F(ServiceSalle, AGroupHoldsSingleRoomsAndNoMoreThanItsNumber) {
  const Cardinal c1 = cree(Salle, "C1"), c2 = cree(Salle, "C2"), autre = groupeDeSalles("C", 2, {c1});
  const std::string kTropFaible = "Le nombre de salles est trop faible";
  // The group already holds 2 of its 3, so c1 and c2 together would make 4, while c1 alone fits
  // further down.
  EXPECT_EQ(range({c1, c2}, groupe), kTropFaible);
  EXPECT_EQ(range({c1}, c2), kTropFaible);
  EXPECT_EQ(range({c1, cree(Classe, "L1")}, 0), kHorsContexte);
  EXPECT_EQ(range({autre}, groupe), kHorsContexte);
  EXPECT_EQ(range({c1}, groupe), "");
  // The room c1 has moved, not been shared: its former group is now empty, which is why that group
  // may become a single room below.
  EXPECT_TRUE(TRequetesSalles::ListeSallesDuGroupeDeSalles(base, autre).empty());

  // By now the group holds b1, b2 and c1, so a number of 2 is too low. A number of 1 turns a group
  // into a single room and needs it to be empty.
  const std::tuple<Cardinal, Cardinal, std::string> kCas[] = {{b1, 0, "Modification impossible"},
                                                              {b1, 2, "La ressource est déjà dans un groupe"},
                                                              {groupe, 2, kTropFaible},
                                                              {groupe, 1, "Le groupe de salles est non vide"},
                                                              {autre, 1, ""}};
  for (const auto& [salle, nombre, attendu] : kCas)
    EXPECT_EQ(refuse(salles.ModifierNombreSalles, salle, nombre), attendu);
  salles.DissocierLesSallesDuGroupe(groupe);
  EXPECT_EQ(refuse(salles.ModifierNombreSalles, groupe, 1u), "");
}

TEST_F(ServiceSalle, AGroupOfOneRoomIsTakenWhereThatRoomIs) {
  // Once b2 has left, b1 is the sole member. The group is then busy at 20 and 21, where b1 has a
  // course, and free from 22.
  range({b2}, 0);
  salles.ModifierNombreSalles(groupe, 1);
  cours(20, 2, {b1});
  const Cardinal seance = cours(40, 2, {groupe});
  const auto deplace = [&](Cardinal place) {
    return refuse(service<IServiceCours>().ModifierPlaceSurDomaine, seance, sortie, place, TypeEtatCours::Pose, kAnnee,
                  true, false, false, TypeEnsembleEtatCours(), kAnnee);
  };
  EXPECT_NE(deplace(20), "");
  EXPECT_EQ(deplace(22), "");
}

TEST_F(ServiceSalle, AGroupMovesWithItsRooms) {
  // The number of the new site comes back in sortie, which the next line passes on.
  service<IServiceSite>().Creer("Nord", 0, sortie);
  salles.ModifierSite(groupe, sortie);
  EXPECT_EQ(lue(b2).NumeroSite, sortie);
}

TEST_F(ServiceSalle, TheLongestRunWinsThenTheRoomThatLeavesNoGap) {
  cours(20, 2, {b2}), cours(42, 2, {b1}, TypeDomaine::Semaine(2)), cours(42, 2, {b2}, TypeDomaine::Semaine(4));
  ressources.AjouterDisponibilite(b1, 62, 62, kAnnee, GRDisponibilite);
  const Cardinal martin = cree(Professeur, "Martin");
  cours(80, 1, {b2, martin}), cours(80, 1, {b1});
  // At 42, b1 is taken in week 2 and b2 in week 4: the run 1 to 3 of b2 wins and b1 fills week 4.
  // At 22, b2 has just finished a course, so it leaves no gap. At 84 both rooms were busy at 80,
  // and the one where Martin was is kept. A course that asks for the group twice gets both rooms.
  const std::pair<Cardinal, std::string> kCas[] = {
      {cours(2, 2, {groupe}), "B1[1..4]"},          {cours(22, 2, {groupe}), "B2[1..4]"},
      {cours(42, 2, {groupe}), "B1[4]B2[1..3]"},    {cours(62, 2, {groupe}), "B2[1..4]"},
      {cours(84, 2, {groupe, martin}), "B2[1..4]"}, {cours(102, 2, {groupe, groupe}), "B1[1..4]B2[1..4]"}};
  genere();
  for (const auto& [seance, attendu] : kCas) EXPECT_EQ(sallesDe(seance), attendu);
}

TEST_F(ServiceSalle, ALaterCourseIsDrivenOutAndServedAgain) {
  cours(0, 3, {b2});
  // The early course covers places 2 and 3. Since b2 is busy at 2, it takes b1 from the later
  // course, which moves to b2 in the generated weeks 1 to 4 and keeps b1 in 5 and 6.
  const Cardinal tardif = cours(3, 2, {b1}, TypeDomaine::Intervalle(1, 6)), matinal = cours(2, 2, {groupe});
  genere();
  EXPECT_EQ(sallesDe(matinal), "B1[1..4]");
  EXPECT_EQ(sallesDe(tardif), "B1[5..6]B2[1..4]");
}

TEST_F(ServiceSalle, WhoIsDrivenOutGivesUpItsOtherRoomOfTheGroupToo) {
  const Cardinal b3 = cree(Salle, "B3"), tardif = cours(3, 2, {b1});
  range({b3}, groupe);
  // The row of b1 is cut down to weeks 1 and 2 so that b3 can serve weeks 3 and 4 of the same
  // course.
  base.RelationCours.Modifier(base.RelationCours.NumerosArticlesDeCoursNumero(tardif)[0],
                              [](auto& r) { r.DomaineRelation = TypeDomaine::Intervalle(1, 2); });
  service<IServiceCours>().CreerRelationCours(tardif, b3, TypeDomaine::Intervalle(3, 4), false, sortie);
  cours(0, 3, {b2}), cours(2, 2, {groupe});
  genere();
  EXPECT_EQ(sallesDe(tardif), "B2[1..4]");
}

TEST_F(ServiceSalle, ACourseWithoutARoomKeepsItsGroupAlone) {
  // Week 3 is closed in both rooms at place 20, so the second course cannot be served in full. The
  // call throws, yet the first course keeps the room it was given and the second keeps the group
  // for all its weeks.
  for (const Cardinal salle : {b1, b2}) cours(20, 2, {salle}, TypeDomaine::Semaine(3));
  const Cardinal servi = cours(0, 2, {groupe}), bloque = cours(20, 2, {groupe});
  EXPECT_THAT([&] { genere(); }, testing::ThrowsMessage<std::exception>("Indice de liste hors limites (0)"));
  EXPECT_EQ(sallesDe(servi), "B1[1..4]");
  EXPECT_EQ(sallesDe(bloque), "B[1..4]");
  EXPECT_EQ(refuse(salles.GenererSallesDuGroupe, groupe, TCardinalDynArray{groupe}, kAnnee), kHorsContexte);
}

TEST_F(ServiceSalle, SonsAreServedAndTheirFatherFollows) {
  const Cardinal seance = cours(0, 2, {groupe, cree(Classe, "L1")});
  base.Cours.Modifier(seance, [](TypeCours& c) { c.Fractionnement = TypeGenreFractionnement::SansSuperposition; });
  Cardinal fils1 = 0, fils2 = 0;
  // The son fils2 receives weeks 3 and 4. It is then moved to another place than its brother, and
  // the father must still show the rooms of both, weeks 1 to 4.
  ASSERT_EQ(service<IServiceCours>().Fractionner(seance, TypeDomaine::Intervalle(1, 2), 0, fils1, fils2), nullptr);
  base.Cours.Modifier(fils2, [](TypeCours& c) { c.Place = 20; });
  for (const Cardinal fils : {fils1, fils2}) base.Cours.Modifier(fils, [](TypeCours& c) { c.DansDomaine = true; });
  genere();
  EXPECT_EQ(sallesDe(fils2), "B1[3..4]");
  EXPECT_EQ(sallesDe(TRequetesCours::NumeroPere(base, fils2)), "B1[1..4]");
}

}  // namespace
