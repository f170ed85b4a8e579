#include "regles/occupation/affectation.h"
#include "regles/occupation/grilles.h"
#include "regles/occupation/semaines_libres.h"
#include "tests/regles/ecole_saine.h"
#include "utilisateurs/gestion_utilisateur_connecte.h"

using enum TypeGenreRessource;

struct Occupation : EcoleSaine {
  TypeDomaine libres(Cardinal ressource, Cardinal cours, const BesoinDeRessource& besoin = {}) {
    return DomaineLibreRessourcesDuCours(base, ressource, cours, De(1, 10), besoin);
  }
  Cardinal martin = professeur("Martin"), durand = professeur("Durand"), l1 = classe("L1");
  Cardinal td = partie(l1, TD, "td", "TD"), latin = partie(l1, Option, "latin", "");
};

TEST_F(Occupation, OneGridTellsAllWeeks) {
  const Cardinal c = pose(0, {martin});
  pose(1, {martin}, De(2, 2));
  plage(martin, GRDisponibilite, 0, 0, De(1, 3));
  plage(martin, GRVoeu, 0, 0, De(1, 10));
  plage(martin, GRDisponibilite, kNonPlace - 1, 0xFFFFFFFF, De(1, 52));
  const FicheOccupation fiche = RemplirFicheOccupation(base, martin, De(1, 10));
  EXPECT_EQ(EncoderCaseOccupation(fiche[0]), 0x50000000 + c);
  EXPECT_EQ(EncoderCaseOccupation(fiche[1]), 0x03FFFFFFu);
  EXPECT_EQ(fiche.back(), DecoderCaseOccupation(0x60000000));
}

TEST_F(Occupation, TiedResourcesAllKeepTheirCoursesInTheGrid) {
  const Cardinal autre = matiere("Sport"), entier = cours(autre, 0, {l1}), moitie = cours(autre, 4, {td});
  base.RelationMatieres.CreerArticle({++ident, 1, autre});
  ContexteFiche contexte{.Matiere = 1};
  const FicheOccupation fiche = RemplirFicheOccupation(base, td, De(1, 10), true, &contexte);
  EXPECT_EQ(fiche[0], CaseOccupation{entier});
  EXPECT_EQ(fiche[4], CaseOccupation{moitie});
  EXPECT_EQ(contexte.DureesParJour[0], 4u);
}

TEST_F(Occupation, AGroupOfRoomsCountsItsRoomsInUse) {
  const Cardinal amphis = salle("Amphis", 3), a = salle("A"), c = pose(0, {martin});
  contient(amphis, a);
  pose(1, {amphis, amphis}, De(4, 5));
  EXPECT_EQ(libres(amphis, c), De(1, 10));
  EXPECT_EQ(libres(amphis, c, {.NombreSalles = 2}), De(1, 3) | De(6, 10));
  EXPECT_TRUE(libres(amphis, c, {.NombreSalles = 4}).EstVide());
  pose(0, {a}, De(5, 6));
  EXPECT_EQ(libres(amphis, c), De(1, 4) | De(6, 10));
  EXPECT_EQ(libres(a, c), De(1, 4) | De(7, 10));
  plage(amphis, GRVoeu, 1, 1, De(10, 10));
  EXPECT_EQ(libres(a, c), De(1, 4) | De(7, 9));

  const OccupationRessource occupation = RemplirOccupationRessource(base, amphis, true, De(1, 10));
  EXPECT_EQ(occupation.Semaines[4][1], CaseOccupation{2});
  EXPECT_EQ(occupation.Resume[1], (CaseOccupation{.Numero = 3, .Souhaitee = true}));
}

TEST_F(Occupation, APartIsBusyWithItsClassAndItsLinks) {
  const Cardinal c = pose(2, {martin});
  pose(1, {l1}, De(1, 1)), pose(3, {latin}, De(2, 2)), pose(0, {td}), pose(4, {td});
  plage(td, GRDisponibilite, 3, 9, De(3, 3)), plage(td, GRVoeu, 2, 3, De(4, 4));
  EXPECT_EQ(libres(td, c), De(2, 2) | De(4, 10));
  relie(latin, td);
  EXPECT_EQ(libres(td, c), De(4, 10));
  EXPECT_EQ(libres(td, c, {.AvecIndisponibilites = false}), De(3, 10));
}

TEST_F(Occupation, WhoIsInTheCourseCannotEnterItAgain) {
  for (const Cardinal place : {Cardinal{0}, kNonPlace}) {
    const Cardinal c = pose(place, {martin});
    assiste(l1, c, De(1, 4));
    EXPECT_EQ(libres(l1, c), De(5, 10));
    EXPECT_EQ(libres(td, c), De(5, 10));
    EXPECT_EQ(libres(l1, c, {.NombreSalles = 0}), De(1, 10));
    EXPECT_EQ(libres(td, c, {.RelationsIgnorees = {relation(l1, c)}}), De(1, 10));
    EXPECT_EQ(libres(groupe("G" + std::to_string(place), {l1}), c), De(1, 10));
    EXPECT_EQ(DomaineRessourceLieeAuCours(base, td, c), De(1, 4));
  }
}

TEST_F(Occupation, EachSonIsAskedInHisOwnWeeks) {
  const Cardinal bloc = pere({l1}, {pose(0, {l1}, De(1, 5)), pose(10, {l1}, De(6, 10))});
  pose(0, {martin}, De(5, 8));
  EXPECT_EQ(libres(martin, bloc), De(1, 4) | De(6, 10));
}

TEST_F(Occupation, CoursesAreSortedByWhatAReplacementCanAttend) {
  const Cardinal tout = pose(0, {martin}), moitie = pose(4, {martin}), rien = pose(8, {martin});
  const Cardinal deja = pose(12, {martin, durand}), sansLui = pose(16, {l1});
  pose(4, {durand}, De(1, 5)), pose(8, {durand});
  const ClassementDeCours classement = ClasserCoursPourAjoutRessource(
      base, durand, {tout, moitie, rien, deja, sansLui, 999}, De(1, 52), {.RessourceRemplacee = martin});
  EXPECT_THAT(classement.Complets, ElementsAre(tout));
  EXPECT_THAT(classement.Partiels, ElementsAre(moitie));
  EXPECT_THAT(classement.Traites, ElementsAre(tout, moitie, rien, deja));
  EXPECT_EQ(ClasserCoursPourAjoutRessource(base, durand, {tout, moitie, deja}, De(1, 52), {.Intersection = true})
                .DomainePossible,
            De(6, 10));
}

TEST_F(Occupation, TheLastResourceStays) {
  const Cardinal g = groupe("G", {l1}), c = pose(0, {g, l1});
  EXPECT_FALSE(RessourceEstRetirableDuCours(base, l1, c, De(1, 52)));
  EXPECT_FALSE(RessourceEstRetirableDuCours(base, g, c, De(1, 52)));
  EXPECT_TRUE(RessourceEstRetirableDuCours(base, g, c, De(1, 9)));
  assiste(martin, c, De(1, 1));
  EXPECT_TRUE(RessourceEstRetirableDuCours(base, l1, c, De(1, 52)));
  EXPECT_TRUE(RessourceEstRetirableDuCours(base, g, c, De(1, 52)));
}

struct OccupationProtegee : Occupation {
  struct Connecte : TGestionUtilisateurConnecte {
    using TGestionUtilisateurConnecte::TGestionUtilisateurConnecte;
    bool ALeDroit(TypeDroit) const override { return Droits; }
    bool Droits = true;
  };
  template <typename Table>
  void protege(Table& table, Cardinal numero) {
    modifie(table, numero, [](auto& article) { article.Protection = TypeProtectionAcces::AccesProtege; });
  }
  TBaseXiUtilisateurs utilisateurs{0, modeCli};
  Connecte connecte{utilisateurs, base};
};

TEST_F(OccupationProtegee, ARightOpensProtectedCoursesToFreeRooms) {
  const Cardinal libre = salle("A"), fermee = salle("B"), ouvert = pose(0, {l1}), ferme = pose(4, {l1});
  protege(base.Ressource, fermee), protege(base.Cours, ferme);
  const struct {
    Cardinal Ressource, Cours;
    bool Droits, Interdite, NonModifiable;
  } cas[] = {{martin, ouvert, false, false, false}, {martin, ferme, true, true, true},
             {libre, ferme, true, false, false},    {libre, ferme, false, true, true},
             {fermee, ouvert, true, true, false},   {fermee, ferme, true, true, true}};
  for (const auto& c : cas) {
    connecte.Droits = c.Droits;
    EXPECT_EQ(RessourceInterditeDansCours(base, connecte, c.Ressource, c.Cours), c.Interdite) << &c - cas;
    EXPECT_EQ(RessourceNonModifiableDansCours(base, connecte, c.Ressource, c.Cours), c.NonModifiable) << &c - cas;
  }
}

TEST_F(OccupationProtegee, ANewLengthMeetsTheFirstRefusal) {
  using enum ControleDuree;
  const Cardinal c = pose(0, {l1});
  const auto controle = [&](Cardinal duree, TypeDomaine domaine = De(1, 10)) {
    return ControlerModificationDureeCours(base, connecte, c, duree, domaine, [] { return 6u; });
  };
  EXPECT_EQ(controle(6), Possible);
  EXPECT_EQ(controle(6, De(2, 10)), APartager);
  EXPECT_EQ(controle(kParJour), TropLongue);
  protege(base.Cours, c);
  EXPECT_EQ(controle(6), CoursProtege);
  EXPECT_EQ(controle(kParJour + 1), DureeInvalide);
  connecte.Droits = false;
  EXPECT_EQ(controle(0), SansDroit);
}
