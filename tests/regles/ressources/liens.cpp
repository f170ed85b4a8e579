/*
 * Checks how resources are tied to one another and what those ties allow: what a walk over linked
 * resources returns, when two parts may be linked, who may join a group or a part, and how many
 * rooms a group must keep. The tests put links, groups, rooms and courses into the base of the
 * fixture, then query it. In several of them the base keeps changing between expectations, so a
 * result rests on everything added above it, and moving a line can change the later answers.
 */
#include "regles/ressources/liens.h"

#include "regles/occupation/semaines_libres.h"
#include "regles/ressources/controles.h"
#include "regles/ressources/salles.h"
#include "tests/regles/diplomes.h"

namespace {

TEST_F(Diplomes, TiedResourcesComeInTheOrderOfTheWalk) {
  // Both links meet in td1: latin is in the same class, premiere, while autre belongs to seconde,
  // so only Elargies brings it in.
  relie(latin, td1);
  relie(td1, autre);
  const Cardinal ensemble = groupe("Ensemble", {premiere, td1}), labos = salle("Labos", 3);
  const Cardinal labo1 = salle("Labo 1"), labo2 = salle("Labo 2");
  // The group is entered as a member of itself as well as of the two rooms.
  for (const Cardinal contenu : {labos, labo1, labo2}) contient(labos, contenu);

  // The list may repeat a resource: ensemble with AvecParties goes through premiere and its parts,
  // then through td1 with its class and link, so premiere, td1 and latin come twice. An unknown
  // number such as 99 gives an empty list.
  const struct {
    Cardinal ressource;
    TypeOptionsRessourcesLiees options;
    TCardinalDynArray attendues;
  } cas[] = {
      {td1, {}, {premiere, td1}},
      {td1, {.AvecParties = true}, {premiere, td1, latin}},
      {td1, {.AvecParties = true, .Elargies = true}, {premiere, td1, autre, latin}},
      {premiere, {}, {premiere, td1, td2, latin}},
      {ensemble, {}, {ensemble}},
      {ensemble, {.AvecParties = true}, {ensemble, premiere, td1, td2, latin, premiere, td1, latin}},
      {labos, {.GroupeDeLaSalle = true}, {labos}},
      {labos, {.SallesDuGroupe = true}, {labos, labo1, labo2}},
      {labo2, {.SallesDuGroupe = true}, {labo2}},
      {labo2, {.GroupeDeLaSalle = true}, {labos, labo1, labo2}},
      {99, {}, {}},
  };
  for (const auto& [ressource, options, attendues] : cas) {
    EXPECT_EQ(ListeRessourcesLieesSelonOptions(base, ressource, options), attendues) << ressource;
  }
  // Unlike the list above, this walk names each resource once.
  EXPECT_THAT(ParcourirRessourceEtRessourcesTiees(base, ensemble, true, true),
              ElementsAre(ensemble, premiere, td1, td2, latin, autre));
  EXPECT_THAT(TRessource::GetRessourceAssociee(base, {td1, labo1}, {.LieesAuxParties = true, .GroupesDesSalles = true}),
              ElementsAre(td1, latin, labos, labo1));
  // The class of a part is put before it, but the parts inside a group do not bring theirs:
  // ensemble holds td1, yet premiere is not added.
  EXPECT_THAT(TRessource::AjouterRessourcesLiees(base, {autre, ensemble}, {.ClassesDesParties = true}),
              ElementsAre(seconde, autre, ensemble));
  EXPECT_EQ(ConteneurUniqueDeMemeGenre(base, labo1, Salle), labos);
  contient(salle("Autres", 2), labo1);
  // With two groups around the room the answer is 0, not the first group found.
  EXPECT_EQ(ConteneurUniqueDeMemeGenre(base, labo1, Salle), 0u);
}

TEST_F(Diplomes, LinksHaveNoDirection) {
  // The links are numbered in the order of the two calls to relie.
  const Cardinal interne = 1, externe = 2;
  relie(latin, td1);
  relie(td1, autre);
  EXPECT_EQ(LienPartieEntreRessources(base, td1, latin), interne);
  EXPECT_THAT(ListeLiensPartieDeRessource(base, td1), ElementsAre(externe, interne));
  EXPECT_THAT(ListeLiensPartieDeRessource(base, td1, Meres::UneAutre), ElementsAre(externe));
  EXPECT_THAT(ListeLiensPartieDeClasse(base, premiere), ElementsAre(interne));
  // A part counts as linked to its own class without any link; two parts of one class do not.
  EXPECT_TRUE(RessourcesSontLiees(base, td2, premiere));
  EXPECT_FALSE(RessourcesSontLiees(base, td2, td1));
  // The last argument leaves a partition out: td1 goes with its own, and td2, which is in another
  // one, remains.
  const Cardinal groupes = base.RelationRessourcePartition.NumeroPartitionDeRessourceNumero(td1);
  EXPECT_THAT(ListeComposantesDeGenre(base, premiere, TD, groupes), ElementsAre(td2));
}

TEST_F(Diplomes, ResourcesThatAreTaughtAtTheSameTimeCannotBeLinked) {
  using enum TypeControleLien;
  // A course fills two places, so td1 at 4 and td2 at 5 meet at place 5 in week 5. Latin shares
  // place 4 with td1 only in other weeks, and its course at 6 starts when that of td1 has ended.
  cours(1, 4, {td1}, semaines(1, 5));
  cours(1, 5, {td2}, semaines(5, 9));
  cours(1, 4, {latin}, semaines(6, 9));
  cours(1, 6, {latin}, semaines(1, 5));
  // Sharing a group is enough for autre and td1 to count as linked already.
  groupe("Ensemble", {td1, autre});
  EXPECT_EQ(ControlerLienRessources(base, td1, latin), Possible);
  EXPECT_EQ(ControlerLienRessources(base, td1, td2), CoursEnConflit);
  EXPECT_EQ(ControlerLienRessources(base, premiere, td2), DejaLiees);
  EXPECT_EQ(ControlerLienRessources(base, autre, td1), DejaLiees);
  EXPECT_EQ(ControlerLienRessources(base, td1, professeur("Martin")), GenreIncorrect);
  EXPECT_EQ(ControlerLienRessources(base, td1, td1), Invalide);
}

TEST_F(Diplomes, AGroupTakesWhoCanAttendItsCourses) {
  using enum TypeControleComposante;
  const Cardinal ensemble = groupe("Ensemble", {seconde});
  EXPECT_TRUE(GroupeModifiableSiUneComposante(base, ensemble));
  cours(1, 4, {ensemble, seconde});
  EXPECT_FALSE(GroupeModifiableSiUneComposante(base, ensemble));
  // The class of autre is in the group, so its part is in it too.
  EXPECT_EQ(ControlerAjoutComposanteGroupe(base, autre, ensemble), DejaDansLeGroupe);
  EXPECT_EQ(ControlerAjoutComposanteGroupe(base, td1, premiere), GenreIncorrect);
  // A part inherits the refusals of its class. The course fills places 4 and 5 and does not reach
  // week 11, so this refusal misses it; the one in week 10 meets it at place 5.
  refuse(premiere, 5, 9, semaines(11, 20));
  EXPECT_EQ(ControlerAjoutComposanteGroupe(base, td1, ensemble), Possible);
  refuse(premiere, 5, 9, semaines(10, 10));
  EXPECT_EQ(ControlerAjoutComposanteGroupe(base, td1, ensemble), Indisponible);
  // This course fills places 3 and 4. The refusal still holds, but the conflict of courses is what
  // gets reported.
  cours(1, 3, {premiere});
  EXPECT_EQ(ControlerAjoutComposanteGroupe(base, td1, ensemble), CoursEnConflit);
}

TEST_F(Diplomes, AGroupTakesNobodyWhoseStudentsAreElsewhereDuringItsCourses) {
  using enum TypeControleComposante;
  const Cardinal ensemble = groupe("Ensemble", {seconde});
  cours(1, 4, {ensemble, seconde});
  relie(td1, latin);
  // Week 10 is the one that meets the course of the group. It bars td1 through the link and
  // premiere through its part latin, but not td2.
  cours(1, 4, {latin}, semaines(10, 12));
  EXPECT_EQ(ControlerAjoutComposanteGroupe(base, td1, ensemble), CoursEnConflit);  // they share students
  EXPECT_EQ(ControlerAjoutComposanteGroupe(base, premiere, ensemble), CoursEnConflit);
  EXPECT_EQ(ControlerAjoutComposanteGroupe(base, td2, ensemble), Possible);
}

TEST_F(Diplomes, TheGroupOfACourseIsExactlyItsPublic) {
  const Cardinal zeta = groupe("Zêta", {td1, seconde}), alpha = groupe("Alpha", {td1, seconde});
  // Returns, for each group at fault on the course, the weeks in which it may stay; an empty
  // domain means none.
  const auto gardees = [&](Cardinal cours) {
    std::vector<TypeDomaine> domaines;
    for (const auto& fautive : ControlerGroupesDuCoursNumero(base, cours)) domaines.push_back(fautive.Domaine);
    return domaines;
  };
  const Cardinal sain = cours(1, 0, {zeta, td1, seconde}), partiel = cours(1, 2, {zeta, td1});
  // Both groups have the same components; alpha is chosen although zeta is the one on the course.
  EXPECT_EQ(GroupeDeComposantesDuCours(base, sain), alpha);
  EXPECT_THAT(gardees(sain), IsEmpty());
  EXPECT_THAT(gardees(cours(1, 4, {zeta})), ElementsAre(TypeDomaine()));
  EXPECT_THAT(gardees(cours(1, 6, {zeta, alpha, td1, seconde})), ElementsAre(TypeDomaine(), TypeDomaine()));
  EXPECT_THAT(gardees(partiel), ElementsAre(TypeDomaine()));
  // The group is right only while all its components attend: weeks 3 to 20, cut to the course,
  // leave 3 to 10.
  assiste(seconde, partiel, semaines(3, 20));
  EXPECT_THAT(gardees(partiel), ElementsAre(semaines(3, 10)));
}

TEST_F(Diplomes, AStudentLinksWhatHeAttends) {
  const Cardinal lea = eleve("Durand", "Léa", {premiere, td1, autre});
  EXPECT_THAT(ControlerAffectationEleve(base, lea, td2).Liees, ElementsAre(td1));
  EXPECT_THAT(ControlerAffectationEleve(base, lea, latin).Liees, IsEmpty());
  // Until this is set, a part of another class, such as autre, is not reported.
  base.ParametresConfiguration.Modifier([](auto& reglages) { reglages.LienSelonAutresClasses = true; });
  EXPECT_THAT(ControlerAffectationEleve(base, lea, td2).Liees, ElementsAre(td1, autre));
  // The two courses overlap at place 1, so nobody can attend both td1 and td2.
  cours(1, 0, {td1});
  cours(1, 1, {td2});
  EXPECT_FALSE(ControlerAffectationEleve(base, lea, td2).Possible);

  // The two parts need not have the same students.
  eleve("Petit", "Tom", {td1, autre});
  eleve("Roux", "Zoé", {td1});
  // Tom alone is counted: Zoé is not in autre, and Léa is the student left out.
  EXPECT_EQ(NombreElevesCommunsHorsEleve(base, td1, autre, lea), 1u);
}

TEST_F(Diplomes, AGroupKeepsTheRoomsThatItsCoursesNeed) {
  using enum TypeControleNombreSalles;
  const Cardinal labos = salle("Labos", 5), labo1 = salle("Labo 1");
  contient(labos, labo1);
  const auto controle = [&](Cardinal nombre) { return ControlerNombreSalles(base, labos, nombre); };
  EXPECT_EQ(ControlerNombreSalles(base, premiere, 2), PasUneSalle);
  EXPECT_EQ(ControlerNombreSalles(base, labo1, 3), DejaDansUnGroupe);
  EXPECT_EQ(ControlerNombreSalles(base, salle("Amphi"), 3), DevientUnGroupe);
  EXPECT_EQ(controle(5), SansChangement);
  EXPECT_EQ(controle(6), GroupeAgrandi);

  const Cardinal chimie = cours(1, 0, {labos});
  // A second room for chimie, but in weeks where the first is not used, so one room still
  // suffices.
  assiste(labos, chimie, semaines(11, 12));
  EXPECT_EQ(controle(1), DevientUneSalle);
  cours(1, 1, {labos});
  EXPECT_EQ(controle(1), CoursSuperposes);
  EXPECT_EQ(controle(2), GroupeReduit);
  // In week 10 chimie now takes two rooms at once, and the course at place 1 a third.
  assiste(labos, chimie, semaines(10, 10));
  EXPECT_EQ(controle(1), CoursAPlusieursSalles);
  // One more room at place 1 makes four in week 10: 3 is too few and 4 is enough.
  cours(1, 1, {labo1});
  EXPECT_EQ(controle(3), TropPeuDeSalles);
  EXPECT_EQ(controle(4), GroupeReduit);
  contient(labos, salle("Labo 2"));
  EXPECT_EQ(controle(1), PlusieursSallesNommees);
}

TEST_F(Diplomes, AGroupThatShrinksToOneRoomIsTheRoomThatItHolds) {
  using enum TypeControleNombreSalles;
  const Cardinal labos = salle("Labos", 3), labo = salle("Labo 1");
  contient(labos, labo);
  cours(1, 4, {labo});
  const Cardinal chimie = cours(1, 8, {labos});
  const auto controle = [&] { return ControlerNombreSalles(base, labos, 1); };
  EXPECT_EQ(controle(), DevientUneSalle);
  // Chimie now meets the course of labo at place 5. With a single room, the group and the room it
  // holds are the same one, so their courses collide.
  modifie(base.Cours, chimie, [](TypeCours& c) { c.Place = 5; });
  EXPECT_EQ(controle(), CoursSuperposes);
  assiste(labo, cours(1, kParJour, {labos}), semaines(10, 10));
  EXPECT_EQ(controle(), CoursAPlusieursSalles);

  modifie(base.Ressource, labos, [](auto& r) { r.NombreSalles = 1; });
  const Cardinal physique = cours(1, 3, {premiere}, semaines(9, 12));
  // Physique fills places 3 and 4 and meets only the course of labo, up to week 10. Asking for
  // labos gives the same weeks, since it now stands for that room.
  for (const Cardinal une : {labos, labo}) {
    EXPECT_EQ(DomaineLibreRessourcesDuCours(base, une, physique, semaines(9, 12)), semaines(11, 12));
  }
}

TEST_F(Diplomes, RoomsAreChosenBySiteEquipmentAndSize) {
  const Cardinal nord = site("Nord"), petite = salleSur(nord, "Petite"), inconnue = salleSur(nord, "Inconnue");
  const Cardinal ailleurs = salle("Ailleurs"), ecran = 4;
  modifie(base.Ressource, petite, [](auto& r) {
    r.EffectifSaisi = 12;
    r.AccessibleALaReservation = false;
  });
  base.RelationFamille.CreerArticle({++ident, petite, GF_Salles, 1, ecran});
  // A room that holds exactly 12 is accepted, and so is one whose size was never entered.
  EXPECT_THAT(TSalle::ListeSalleDeSiteFamilleEffectif(base, {.Site = nord, .Effectif = 12}),
              ElementsAre(petite, inconnue));
  EXPECT_THAT(TSalle::ListeSalleDeSiteFamilleEffectif(base, {.Effectif = 13}), ElementsAre(inconnue, ailleurs));
  EXPECT_THAT(TSalle::ListeSalleDeSiteFamilleEffectif(base, {.SousFamilles = {ecran}}), ElementsAre(petite));
  // A room must have all the equipment asked for, not just one item.
  EXPECT_THAT(TSalle::ListeSalleDeSiteFamilleEffectif(base, {.SousFamilles = {ecran, 5}}), IsEmpty());
  EXPECT_THAT(SallesAccessiblesALaReservation(base), ElementsAre(ailleurs, inconnue));
}

}  // namespace
