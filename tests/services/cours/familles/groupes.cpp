#include "services/interfaces/ressources/publics.h"
#include "services/interfaces/ressources/ressource.h"
#include "tests/services/cours/banc_familles.h"

namespace {

// The group "Amphi" of the classes Un and Deux, and a part of the first.
struct GroupesDeCours : BancFamilles {
  GroupesDeCours() {
    Cardinal partition = 0;
    service<IServicePartition>().Creer("Langues", un, partition);
    service<IServiceTD>().Creer("r", "Russe", partition, true, 0, russe);
  }
  // Of the course or of each of his sons, in the order of these texts.
  std::string publics(Cardinal cours) const {
    std::multiset<std::string> textes;
    for (const Cardinal membre : FilsOuCoursSeul(base, cours)) textes.insert(presences(membre));
    return fmt::format("{}", fmt::join(textes, " + "));
  }

  const Cardinal amphi = regroupement({un, deux});
  Cardinal russe = 0, traites = 0;
  TCardinalDynArray dest;
};

TEST_F(GroupesDeCours, APartThatComesInOtherWeeksLeavesTheGroupItsOwn) {
  const Cardinal cours = fixe(De(1, 10), {ada, deux}, 0);
  s.RemplacerRessourcesPourTableau({cours}, dest, 0, {amphi}, De(1, 3), true, kAnnulerSiErreur);
  EXPECT_EQ(publics(cours), "Ada[1..10] Amphi[1..3] Un[1..3] Deux[1..10]");
  verrouille(De(1, 4));
  s.ModifierDomaineRessourceNumeroTableau(russe, {cours}, De(6, 8), {}, true, true, false, traites, kAnnulerSiErreur);
  EXPECT_EQ(publics(cours), "Ada[1..3] Amphi[1..3] Un[1..3] Deux[1..3] + Ada[4..10] Deux[4..10] Russe[6..8]");
  EXPECT_NE(s.ModifierDomaineRessourceNumeroTableau(russe, {cours}, {}, De(6, 8), true, true, false, traites,
                                                    OOT_ContinuerSiErreur),
            nullptr)
      << "the first son has none of these weeks";
  EXPECT_EQ(publics(cours), "Ada[1..10] Amphi[1..3] Un[1..3] Deux[1..10]") << "nothing keeps the parts apart";
}

TEST_F(GroupesDeCours, AGroupThatTakesThePlaceOfAPartInSomeWeeksStaysThere) {
  const Cardinal cours = fixe(De(1, 10), {ada, russe}, 0);
  const std::string attendu = "Ada[1..4] Russe[1..4] + Ada[5..10] Bob[5..10] Amphi[5..10] Un[5..10] Deux[5..10]";
  s.RemplacerRessourcesPourTableau({cours}, dest, russe, {amphi}, De(5, 10), true, kAnnulerSiErreur);
  s.RemplacerRessourcesPourTableau({dest.at(0)}, dest, 0, {bob}, De(5, 10), true, kAnnulerSiErreur);
  EXPECT_EQ(publics(cours), "Ada[1..4] Russe[1..4] + Ada[5..10] Amphi[5..10] Un[5..10] Deux[5..10]");
  for (const Cardinal fils : FilsOuCoursSeul(base, cours)) {
    if (presences(fils).find("Amphi") != std::string::npos) s.AjouterRessourceNumero(fils, bob, kAnnee, false);
  }
  EXPECT_EQ(publics(cours), attendu);
}

TEST_F(GroupesDeCours, HalvesWhoseUnionWouldLoseTheGroupStayApart) {
  const Cardinal debut = fixe(De(1, 4), {ada, russe}, 0), fin = fixe(De(5, 10), {ada, un, deux}, 0);
  s.AjouterRessourceNumero(fin, amphi, De(5, 10), false);
  memo(fin, "Blouse");
  Cardinal pere = 0;
  s.RegrouperCoursSimpleDansCoursPere({debut, fin}, true, false, false, pere);
  s.ModifierMemoTableau({pere}, "Blouse", kAnnee, dest, kAnnulerSiErreur);
  EXPECT_EQ(publics(pere), "Ada[1..4] Russe[1..4] + Ada[5..10] Amphi[5..10] Un[5..10] Deux[5..10]");
}

TEST_F(GroupesDeCours, PartsWithOtherPublicsCannotShareTheirWeeks) {
  const Cardinal cours = fixe(De(1, 10), {ada, russe}, 0);
  s.RemplacerRessourcesPourTableau({cours}, dest, russe, {amphi}, De(5, 10), true, kAnnulerSiErreur);
  EXPECT_THAT(refus([&] { return s.ModifierMobiliteTableau({cours}, true, OOT_ContinuerSiErreur); }),
              testing::HasSubstr("Modification impossible"));
}

TEST_F(GroupesDeCours, OnlyAChangeOfThePublicTakesAGroupOut) {
  inacheve = true;
  const Cardinal cours = fixe(De(1, 10), {ada, un, deux}, 0);
  s.AjouterRessourceNumero(cours, amphi, De(1, 10), false);
  service<IServiceRessource>().SupprimerRelationsEntreLesRessources(amphi, deux);
  const Cardinal leger = base.Ponderation.Creer([](auto& r) { r.Valeur = 54001; });
  s.ModifierMemoTableau({cours}, "Blouse", De(1, 4), dest, kAnnulerSiErreur);
  s.ModifierMemoTableau({cours}, "Blouse", kAnnee, dest, kAnnulerSiErreur);
  EXPECT_EQ(etat(cours), "Pose [1..10] en 0") << "nothing keeps the parts apart";
  s.ModifierPonderationTableau({cours}, leger, De(1, 5), dest, kAnnulerSiErreur);
  s.VerrouillerTableau({cours}, kAnnulerSiErreur);
  s.DeverrouillerTableau({cours}, kAnnulerSiErreur);
  Cardinal place = 0;
  s.ModifierPlaceSurDomaine(cours, place, 20, Pose, De(1, 6), false, false, false, {}, kAnnee);
  s.AjouterRessourceNumero(cours, bob, De(1, 10), false);
  const TCardinalDynArray fils = base.RelationParenteCours.ListeFils(cours);
  s.RemplacerRessourcesPourTableau(fils, dest, bob, {labos}, kAnnee, false, kAnnulerSiErreur);
  const Cardinal dernier =
      *std::ranges::find_if(fils, [&](Cardinal n) { return base.Cours.EstDansLeDomaine(n, De(10, 10)); });
  changeSemaines(dernier, {.ADCAAjouter = De(11, 12), .AOnForce = true});
  EXPECT_EQ(presences(cours), "Ada[1..12] Amphi[1..12] Un[1..12] Deux[1..12] Labos[1..12]");
}

TEST_F(GroupesDeCours, ClosedWeeksKeepTheirGroup) {
  groupesFiges = true;
  const Cardinal cours = fixe(De(1, 10), {ada, un, deux}, 0);
  s.AjouterRessourceNumero(cours, amphi, De(1, 10), false);
  verrouille(De(1, 3));
  s.SoustraireRessourceNumero(cours, deux, De(2, 5), kAnnee, 0, false);
  EXPECT_EQ(presences(cours), "Ada[1..10] Amphi[1..3,6..10] Un[1..10] Deux[1,6..10]");

  const Cardinal libre = mobile(3, De(1, 10), {ada, un, deux}), trois = ressource(TypeGenreRessource::Classe, "Trois");
  s.AjouterRessourceNumero(libre, amphi, De(1, 10), false);
  s.ModifierDomaineRessourceNumeroTableau(trois, {libre}, kAnnee, {}, true, true, false, traites, kAnnulerSiErreur);
  EXPECT_EQ(presences(libre), "Ada[1..10] Amphi[1..3] Un[1..10] Deux[1..10] Trois[4..10]");
}

TEST_F(GroupesDeCours, AGroupComesOnlyWhereNobodyElseAttends) {
  const Cardinal cours = fixe(De(1, 10), {ada, russe}, 0);
  const std::string avant = presences(cours);
  EXPECT_EQ(refus([&] { return s.AjouterRessourceNumero(cours, amphi, De(3, 5), false); }), "Modification impossible");
  s.RemplacerRessourcesPourTableau({cours}, dest, 0, {amphi}, kAnnee, true, kAnnulerSiErreur);
  EXPECT_EQ(presences(cours), avant);
  s.SoustraireRessourceNumero(cours, russe, De(6, 10), kAnnee, 0, false);
  s.AjouterRessourceNumero(cours, amphi, kAnnee, false);
  EXPECT_EQ(publics(cours), "Ada[1..5] Russe[1..5] + Ada[6..10] Amphi[6..10] Un[6..10] Deux[6..10]");
  s.AjouterRessourceNumero(cours, amphi, De(6, 10), false);  // there already: no error
}

// Un attends in all weeks, Deux with the group only.
TEST_F(GroupesDeCours, AClassThatAttendsByItselfKeepsTheWeeksWithoutItsGroup) {
  const std::pair<std::function<void(Cardinal)>, std::string> cas[] = {
      {[&](Cardinal cours) { s.SoustraireRessourceNumero(cours, amphi, kAnnee, kAnnee, 0, false); },
       "Ada[1..10] Un[6..10]"},
      {[&](Cardinal cours) {
         s.ModifierDomaineRessourceNumeroTableau(amphi, {cours}, De(7, 8), kAnnee, false, true, false, traites,
                                                 kAnnulerSiErreur);
       },
       "Ada[1..10] Un[6..10]"},
      {[&](Cardinal) { service<IServiceGroupe>().SoustraireComposante(un, amphi); },
       "Ada[1..5] Amphi[1..5] Deux[1..5] + Ada[6..10] Un[6..10]"},
  };
  Cardinal place = 0;
  for (const auto& [changer, attendu] : cas) {
    const Cardinal cours = fixe(De(1, 10), {ada, un}, place += 10);
    s.AjouterRessourceNumero(cours, amphi, De(1, 5), false);
    EXPECT_EQ(publics(cours), "Ada[1..10] Amphi[1..5] Un[1..10] Deux[1..5]");
    changer(cours);
    EXPECT_EQ(publics(cours), attendu);
  }
}

TEST_F(GroupesDeCours, AMobileCourseKeepsAClassThatLeavesItsGroupAndAttendsByItself) {
  const Cardinal cours = mobile(3, De(1, 10), {ada, un});
  s.AjouterRessourceNumero(cours, amphi, De(1, 5), false);
  EXPECT_EQ(publics(cours), "Ada[1..10] Amphi[1..5] Un[1..10] Deux[1..5]");
  service<IServiceGroupe>().SoustraireComposante(un, amphi);
  EXPECT_EQ(publics(cours), "Ada[1..10] Un[1..10] Deux[1..5]");
}

TEST_F(GroupesDeCours, AClassLeavesItsGroupInAllCoursesOrInNone) {
  const Cardinal cours = fixe(De(1, 10), {ada}, 0);
  s.AjouterRessourceNumero(cours, amphi, De(1, 10), false);
  echoueAChaqueEcriture([&] { return service<IServiceGroupe>().SoustraireComposante(un, amphi); });
  EXPECT_EQ(publics(cours), "Ada[1..10] Amphi[1..10] Deux[1..10]");
}

TEST_F(GroupesDeCours, AMobileCourseRefusesAPublicThatWouldCostItItsGroup) {
  const Cardinal cours = mobile(3, De(1, 10), {ada, un, deux});
  s.AjouterRessourceNumero(cours, amphi, De(1, 10), false);
  const Cardinal eve = ressource(TypeGenreRessource::Classe, "Trois");
  EXPECT_EQ(refus([&] { return s.AjouterRessourceNumero(cours, eve, De(1, 3), false); }), "Modification impossible");
}

}  // namespace
