#include "tests/services/ressources/banc_ressources.h"

namespace {

// A day has 20 places.
struct DisponibilitesDeRessources : BancRessources {
  using Rectangle = std::array<Cardinal, 4>;  // first and last day, first and last place
  std::string ferme(Cardinal ressource, Rectangle r, TypeDomaine semaines = TypeDomaine::Intervalle(1, 4)) {
    return refuse(ressources.AjouterUneDisponibilite, ressource, GRDisponibilite, semaines, r[0], r[1], r[2], r[3],
                  bilan);
  }
  void ouvre(Cardinal ressource, Rectangle r) {
    ressources.EnleverUneDisponibilite(ressource, GRDisponibilite, kAnnee, r[0], r[1], r[2], r[3], bilan);
  }
  TypeResultatModificationDisponibilite bilan = RMI_Erreur;
};

TEST_F(DisponibilitesDeRessources, ARectangleIsOneRunADayWithinTheGrid) {
  const Cardinal martin = cree(Professeur, "Martin");
  const std::pair<Rectangle, std::string> kCas[] = {
      {{0, 0, 2, 5}, "2-5[1..4]"}, {{1, 3, 0, 19}, "20-79[1..4]"}, {{1, 2, 2, 5}, "22-25[1..4] 42-45[1..4]"}};
  for (const auto& [rectangle, attendu] : kCas) {
    ressources.SupprimerDisponibilites(martin);
    ferme(martin, rectangle);
    EXPECT_EQ(fermetures(martin), attendu);
  }
  for (const Rectangle faux : {Rectangle{0, ~0u, 0, 1}, {2, 1, 0, 1}, {0, 0, 0, 20}, {0, 0, 3, 2}}) {
    EXPECT_EQ(ferme(martin, faux), kHorsContexte);
  }
}

TEST_F(DisponibilitesDeRessources, LockedWeeksAreLeftOut) {
  const Cardinal martin = cree(Professeur, "Martin");
  base.ParametresTemps.Modifier([](auto& v) { v.DomaineVerrouillage = TypeDomaine::Intervalle(1, 2); });
  ferme(martin, {0, 0, 0, 1}), ferme(martin, {1, 1, 0, 1}, TypeDomaine::Semaine(1));
  EXPECT_EQ(bilan, RMI_OK);
  EXPECT_EQ(fermetures(martin), "0-1[3..4]");
}

TEST_F(DisponibilitesDeRessources, ARoomIsClosedOnlyWhereItsGroupIs) {
  const Cardinal salle = cree(Salle, "B1"), groupe = groupeDeSalles("B", 2, {salle});
  ferme(groupe, {0, 0, 2, 9}, TypeDomaine::Intervalle(2, 8));
  ferme(salle, {0, 0, 0, 4});
  EXPECT_EQ(bilan, RMI_Partielle);
  EXPECT_EQ(fermetures(salle), "2-4[2..4]");
  ouvre(groupe, {0, 0, 0, 19});
  EXPECT_EQ(bilan, RMI_Partielle);
  EXPECT_EQ(fermetures(groupe), "2-4[2..4]");
}

TEST_F(DisponibilitesDeRessources, AnArrayServesGroupsAndRoomsInTheOrderThatWorks) {
  const Cardinal salle = cree(Salle, "B1"), groupe = groupeDeSalles("B", 2, {salle}), interdite = cree(Salle, "C");
  protege(interdite);
  std::array<Cardinal, 3> n;
  EXPECT_NE(ressources.AjouterUneDisponibiliteDuTableau({salle, interdite, groupe}, GRDisponibilite, kAnnee, 0, 0, 0, 1,
                                                        n[0], n[1], n[2], OOT_ContinuerSiErreur),
            nullptr);
  EXPECT_THAT(n, testing::ElementsAre(2, 0, 1));
  EXPECT_EQ(fermetures(salle) + fermetures(interdite), "0-1[1..52]");
  ressources.EnleverUneDisponibiliteDuTableau({groupe, salle}, GRDisponibilite, kAnnee, 0, 0, 0, 1, n[0], n[1], n[2],
                                              kAnnulerSiErreur);
  EXPECT_EQ(fermetures(groupe), "");
  EXPECT_EQ(ferme(cree(Option, "Latin", partition(cree(Classe, "L1"), "")), {0, 0, 0, 1}), kSansLeDroit);
}

}  // namespace
