#include "moteur/netbase/exceptions_net.h"
#include "tests/services/cours/banc_familles.h"

namespace {

struct Fractionnement : BancFamilles {};

TEST_F(Fractionnement, BothPartsCarryAllThatTheCourseHadAndCompactionUndoesIt) {
  const Cardinal cours = fixe(De(1, 10), {ada, labos, labos}, 4), ident = base.Cours.Get(cours).Ident;
  s.AjouterRessourceNumero(cours, bob, De(3, 6), false);
  memo(cours, "Blouse");
  const Cardinal cursus = base.Cursus.Creer([](auto& r) { r.Libelle = "Licence"; });
  base.RelationCoursCursus.Creer([&](auto& r) {
    r.NumeroCours = cours;
    r.NumeroCursus = cursus;
  });
  base.DisponibiliteCours.Creer([&](auto& r) {
    r.NumeroArticle = cours;
    r.DomaineDisponibilite = kAnnee;
  });
  const std::string avant = presences(cours);

  const auto [dans, hors] = scinde(cours, De(1, 4));
  EXPECT_EQ(etat(cours), "Pose [1..4] en 4 + Pose [5..10] en 4");
  EXPECT_EQ(presences(dans), "Ada[1..4] Bob[3..4] Labos[1..4] Labos[1..4]");
  for (const Cardinal part : {dans, hors}) {
    EXPECT_EQ(StrMemoCoursNumero(base, part), "Blouse");
    EXPECT_EQ(base.RelationCoursCursus.NumerosCursusDuCours(part), TCardinalDynArray{cursus});
    EXPECT_EQ(base.DisponibiliteCours.NumerosArticlesDArticleNumero(part).size(), 1u);
  }
  EXPECT_TRUE(base.RelationCoursCursus.NumerosCursusDuCours(cours).empty());
  EXPECT_EQ(scinde(hors, De(9, 20)).first, hors);
  EXPECT_EQ(presences(hors), "Ada[9..10] Labos[9..10] Labos[9..10]");

  EXPECT_EQ(compacte(dans), cours);
  EXPECT_EQ(etat(cours), "Pose [1..10] en 4");
  EXPECT_EQ(base.Cours.Get(cours).Ident, ident);
  EXPECT_EQ(presences(cours), avant);
  EXPECT_EQ(base.RelationCoursCursus.NumerosCursusDuCours(cours), TCardinalDynArray{cursus});
  EXPECT_EQ(base.MemoCours.NombreArticles() + base.DisponibiliteCours.NombreArticles(), 2u);
}

TEST_F(Fractionnement, MobileCoursesShareOutSessionsAndPotentialWeeks) {
  const Cardinal libre = mobile(5, De(1, 10), {ada}), place = pose(mobile(4, De(1, 10), {bob}), 0, De(1, 4));
  scinde(libre, De(1, 3), 2);
  scinde(place, De(3, 7));
  EXPECT_EQ(etat(libre), "APoser 2 dans [1..10] + APoser 3 dans [1..10]");
  EXPECT_EQ(etat(place), "Pose [1..2] en 0 dans [1..2,5..10] + Pose [3..4] en 0 dans [3..10]");
  EXPECT_EQ(etat(compacte(libre)), "APoser 5 dans [1..10]");
  EXPECT_EQ(etat(compacte(place)), "Pose [1..4] en 0 dans [1..10]");
}

TEST_F(Fractionnement, RollCallsStayWithTheirSessions) {
  const Cardinal cours = fixe(De(1, 10), {ada}, 0);
  for (const Cardinal semaine : {2, 6, 9}) {
    base.Appel.Creer([&](TypeAppel& r) {
      r.NumeroCours = cours;
      r.Semaine = semaine;
    });
  }
  const auto appels = [&](Cardinal n) { return base.Appel.FIndexParCoursEtSemaine.Extraire(&TypeAppel::Semaine, n); };
  const auto [debut, suite] = scinde(cours, De(1, 4));
  const auto [fin, milieu] = scinde(suite, De(8, 10));
  EXPECT_THAT(appels(debut), testing::ElementsAre(2));
  EXPECT_THAT(appels(milieu), testing::ElementsAre(6));
  s.SupprimerTableau({fin}, kAnnee, false, {}, kAnnulerSiErreur);
  EXPECT_THAT(appels(cours), testing::ElementsAre(2, 6));
}

TEST_F(Fractionnement, RollCallsOfAMobileCourseFollowItsSessionsAndEndWithThem) {
  const auto appelle = [&](Cardinal cours, const TCardinalDynArray& semaines) {
    for (const Cardinal semaine : semaines) {
      base.Appel.Creer([&](TypeAppel& r) {
        r.NumeroCours = cours;
        r.Semaine = semaine;
      });
    }
  };
  const auto appels = [&](Cardinal n) { return base.Appel.FIndexParCoursEtSemaine.Extraire(&TypeAppel::Semaine, n); };
  const Cardinal agrandi = pose(mobile(4, De(1, 20), {ada}), 0, De(1, 4));
  appelle(agrandi, {1, 2});
  changeSemaines(agrandi, {.ADCAAjouter = De(5, 6), .APlaceFutur = 10});
  EXPECT_EQ(etat(agrandi), "Pose [1..4] en 0 dans [1..4,7..20] + Pose [5..6] en 10 dans [5..20]");
  EXPECT_TRUE(appels(agrandi).empty());
  EXPECT_EQ(base.Appel.NombreArticles(), 2u);

  const Cardinal deplace = pose(mobile(4, De(1, 20), {bob}), 0, De(1, 4));
  appelle(deplace, {1, 4});
  pose(deplace, 0, De(4, 7));
  EXPECT_THAT(appels(deplace), testing::ElementsAre(4));
}

TEST_F(Fractionnement, RefusalsSayWhy) {
  const Cardinal cours = fixe(De(1, 10), {ada}), libre = mobile(2, De(1, 10), {ada}), pere = fixe(De(1, 4), {bob});
  pose(pere, 0, De(1, 2));
  const std::string impossible = "Le cours n'est pas fractionnable avec les paramètres passés";
  const std::tuple<Cardinal, TypeDomaine, Cardinal, std::string> cas[] = {
      {cours, De(1, 12), 1, impossible},
      {cours, De(11, 12), 1, "La modification demandée est inefficace sur le domaine"},
      {libre, De(1, 5), 0, impossible},
      {libre, De(1, 5), 2, impossible},
      {pere, De(1, 1), 1, "Contexte d'appel incorrect"}};
  for (const auto& un : cas) {
    Cardinal dans = 0, hors = 0;
    EXPECT_EQ(refus([&] { return s.Fractionner(std::get<0>(un), std::get<1>(un), std::get<2>(un), dans, hors); }),
              std::get<3>(un));
  }
}

TEST_F(Fractionnement, RoomsThatAreProtectedForTheUserAreKept) {
  const Cardinal cours = fixe(De(1, 10), {ada, labos}, 0);
  const Cardinal autre = base.CopieUtilisateur.Creer([](auto& r) {
    r.Nom = "Autre";
    r.NoOriginal = 77;
  });
  base.Ressource.Modifier(labos, [&](auto& r) {
    r.Protection = TypeProtectionAcces::AccesProtege;
    r.Proprietaire = autre;
  });
  utilisateur.Administrateur = false;
  Cardinal relation = 0;
  ASSERT_EQ(refus([&] { return s.CreerRelationCours(cours, labos, kAnnee, true, relation); }), "Droits insuffisants");
  EXPECT_EQ(presences(scinde(cours, De(1, 4)).first), "Ada[1..4] Labos[1..4]");
  compacte(cours);
}

struct Compactage : BancFamilles {};

TEST_F(Compactage, WhatKeepsSonsApartIsToldByTheirCompactability) {
  using enum TypeGenreCompactabilite;
  const std::pair<std::function<void(Cardinal)>, TypeEnsembleCompactabilite> cas[] = {
      {[&](Cardinal fils) { change(fils, [](TypeCours& r) { r.Place = 6; }); }, {}},
      {[&](Cardinal fils) { memo(fils, "Ailleurs"); }, {NonCompactable}},
      {[&](Cardinal fils) { change(fils, [](TypeCours& r) { r.Duree = 3; }); }, {NonCompactable, NonEvaluable}}};
  for (const auto& [distinguer, attendue] : cas) {
    const Cardinal cours = fixe(De(1, 10), {}, 0), fils = scinde(cours, De(1, 4)).first;
    distinguer(fils);
    EXPECT_EQ(compacte(fils), fils);
    EXPECT_EQ(base.Cours.Get(cours).Compactabilite, attendue);
    const Octets avant = image();
    compacte(cours);
    EXPECT_TRUE(image() == avant);
  }
}

TEST_F(Compactage, TheCourseThatRemainsHasTheSiteTheLockAndTheRollCalls) {
  const Cardinal cours = fixe(De(1, 10), {ada}, 0), site = base.Site.Creer([](auto&r) { r.Nom = "Nord"; });
  const auto [dans, hors] = scinde(cours, De(1, 4));
  for (const Cardinal fils : {dans, hors}) change(fils, [&](TypeCours& r) { r.NumeroSite = site; });
  change(dans, [](TypeCours& r) { r.Etat = Impose; });
  for (const auto& appel : {std::pair(cours, 2u), {dans, 2u}, {dans, 3u}, {hors, 7u}}) {
    base.Appel.Creer([&](TypeAppel& r) {
      r.NumeroCours = appel.first;
      r.Semaine = appel.second;
    });
  }
  EXPECT_EQ(etat(compacte(cours)), "Impose [1..10] en 0");
  EXPECT_EQ(base.Cours.Get(cours).NumeroSite, site);
  EXPECT_THAT(base.Appel.FIndexParCoursEtSemaine.Extraire(&TypeAppel::Semaine, cours), testing::ElementsAre(2, 3, 7));
}

TEST_F(Compactage, WhatWouldLeaveAFamilyAtOddsFailsAsAWhole) {
  const Cardinal cours = fixe(De(1, 10), {ada}, 0);
  const auto [dans, hors] = scinde(cours, De(1, 4));
  memo(hors, "Blouse");
  TCardinalDynArray porteurs;
  echoueAChaqueEcriture(
      [&, dans = dans] { return s.ModifierMemoTableau({dans}, "Blouse", kAnnee, porteurs, kAnnulerSiErreur); });
  EXPECT_EQ(etat(cours), "Pose [1..10] en 0");
}

TEST_F(Compactage, AFamilyThatABaseBroughtAtOddsCostsNobodyElse) {
  inacheve = true;
  using Numeros = TCardinalDynArray;
  using Cas = std::pair<std::function<IResultat(const Numeros&)>, std::string>;
  TCardinalDynArray dest;
  Cardinal traites = 0;
  const Cas cas[] = {
      {[&](const Numeros& cours) { return s.VerrouillerTableau(cours, OOT_ContinuerSiErreur); }, "Impose Ada[1..10]"},
      {[&](const Numeros& cours) { return s.DepositionnerTableau(cours, {}, kAnnee, dest, OOT_ContinuerSiErreur); },
       "APoser Ada[1..10]"},
      {[&](const Numeros& cours) {
         return s.RemplacerRessourcesPourTableau(cours, dest, ada, {bob}, kAnnee, false, OOT_ContinuerSiErreur);
       },
       "Pose Bob[1..10]"},
      {[&](const Numeros& cours) {
         return s.ModifierDomaineRessourceNumeroTableau(bob, cours, kAnnee, {}, true, true, false, traites,
                                                        OOT_ContinuerSiErreur);
       },
       "Pose Ada[1..10] Bob[1..10]"},
      {[&](const Numeros& cours) { return s.SupprimerTableau(cours, kAnnee, false, {}, OOT_ContinuerSiErreur); }, ""}};
  for (Cardinal place = 0; const auto& [appeler, attendu] : cas) {
    const Cardinal sain = fixe(De(1, 10), {ada}, place), pere = fixe(De(1, 10), {ada}, place + 2);
    const auto [dans, hors] = scinde(pere, De(1, 4));
    change(hors, [](TypeCours& r) { r.ParenteCours = TypeParenteCours::CoursSimple; });
    std::ignore = appeler({dans, sain});
    const TypeCours* article = base.Cours.TryGet(sain);
    EXPECT_EQ(article ? fmt::format("{} {}", NomValeur(article->Etat), presences(sain)) : "", attendu);
    place += 4;
  }
}

TEST_F(Compactage, WhatMustStopTheServerIsNoFamilyAtOdds) {
  const auto arreter = [] { throw EExceptionArretServeurNecessaire(std::make_shared<TErreur>("disque")); };
  EXPECT_THROW(CloreFamille(c, fixe(De(1, 10), {ada}), arreter), EExceptionArretServeurNecessaire);
  bool close = false;
  const auto boucle = [&] { return arreter(), IResultat(); };
  EXPECT_THROW(PlacerPuisClore(c, boucle, [&] { close = true; }), EExceptionArretServeurNecessaire);
  EXPECT_FALSE(close);
}

struct RegroupementDeCours : BancFamilles {
  Cardinal regroupe(const TCardinalDynArray& cours, bool enMobile = false) {
    Cardinal cree = 0;
    s.RegrouperCoursSimpleDansCoursPere(cours, true, enMobile, false, cree);
    return cree;
  }
};

TEST_F(RegroupementDeCours, LikesMergeAndTheOthersBecomeBrothers) {
  const Cardinal seul = regroupe({fixe(De(1, 4), {ada}, 0), fixe(De(5, 8), {bob}, 0)});
  EXPECT_EQ(etat(seul), "Pose [1..8] en 0");
  EXPECT_EQ(presences(seul), "Ada[1..4] Bob[5..8]");
  const Cardinal pere = regroupe({fixe(De(1, 4), {ada}, 6), fixe(De(5, 8), {bob})}, true);
  EXPECT_EQ(etat(pere), "APoser 4 dans [5..8] + Pose [1..4] en 6 dans [1..8]");
}

TEST_F(RegroupementDeCours, TheWholeKeepsTheUnavailabilitiesTheBreaksAndWhoMayChangeAllOfIt) {
  const TypeAdministre groupe{TypeGenreAdministre::Grp,
                              base.CopieGroupeUtilisateur.Creer([](auto& r) { r.Nom = "A"; })};
  const TypeAdministre autre{TypeGenreAdministre::Grp, base.CopieGroupeUtilisateur.Creer([](auto& r) { r.Nom = "B"; })};
  const Cardinal a = fixe(De(1, 4), {ada}, 0), b = fixe(De(5, 8), {ada}, 0);
  for (const Cardinal cours : {a, b}) {
    change(cours, [](TypeCours& r) { r.RespecterPauses = true; });
    s.AjouterDisponibilite(cours, 10 + cours, 10 + cours, kAnnee, GRDisponibilite);
    s.CreerProtection(cours, groupe.Genre, groupe.NumeroAdministre);
  }
  s.CreerProtection(a, autre.Genre, autre.NumeroAdministre);

  const Cardinal seul = regroupe({a, b});
  EXPECT_TRUE(base.Cours.Get(seul).RespecterPauses);
  EXPECT_EQ(base.DisponibiliteCours.NumerosArticlesDArticleNumero(seul).size(), 1u) << "two places that touch";
  EXPECT_NE(base.ProtectionCours.NumeroArticleDeCoursGenreEtNomAdministre(seul, groupe), 0u);
  EXPECT_EQ(base.ProtectionCours.NombreArticles(), 1u);
}

TEST_F(RegroupementDeCours, WhatCannotBeOneFamilyIsRefused) {
  const Cardinal a = fixe(De(1, 4), {ada}, 0), b = fixe(De(4, 8), {bob}, 6);
  for (const TCardinalDynArray& cours : {TCardinalDynArray{}, {a, a}, {a, b}}) {
    EXPECT_EQ(refus([&] { return regroupe(cours), nullptr; }), "Contexte d'appel incorrect");
  }
}

}  // namespace
