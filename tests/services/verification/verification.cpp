/*
 * Damages rows directly in the tables, lets the coherence check repair the base, and compares what
 * comes out with what a sound base should hold. The helpers of Reparations write rows without
 * going through the services, run the repair and look for remaining anomalies. FamilleAbimee adds
 * a summary of sessions and attendance, taken before the damage and after the repair, for courses
 * divided into a father and his sons. Loops empty the base of courses between rounds, so that one
 * case does not disturb the next. The last test checks that a sound base is left untouched.
 */
#include "services/verification/verification.h"

#include <random>

#include "plateforme/encodages.h"
#include "plateforme/fichiers/fichiers.h"
#include "services/cours/familles/familles.h"
#include "services/interfaces/administration/tests.h"
#include "tests/application/progression_notee.h"
#include "tests/services/cours/banc_proprietes.h"

namespace {

using enum TypeCauseReparation;
using enum TypeGenreVerification;

struct Reparations : BancProprietes {
  // The resources of the fixture were written without what their service adds.
  Reparations() { VerifierCoherenceBase(c, AvecReparation); }
  void TearDown() override {
    // Has to happen before the teardown of the base class, while the state of both sides can still
    // be brought into line.
    netCopie.EtatVerifications = net.EtatVerifications;  // no command carries it
    BancProprietes::TearDown();
  }
  // Answers whether the check found something. A null result means that the service call itself
  // succeeded, and dest receives the numbers of the courses that are extracted.
  bool verifie(TypeGenreVerification genre) {
    bool trouve = false;
    EXPECT_EQ(service<IServiceTests>().VerifierBase(genre, dest, trouve), nullptr);
    return trouve;
  }
  // Answers the causes, which a second look no longer finds.
  TypeCausesReparation repare(IProgression* progression = nullptr) {
    const TypeCausesReparation causes = VerifierCoherenceBase(c, AvecReparation, progression).Causes;
    // A remaining anomaly is recorded as a failure without ending the function, so the caller
    // still receives the causes and can compare them.
    for (const Anomalie& reste : AnomaliesDeLaBase(base)) ADD_FAILURE() << reste.Description();
    return causes;
  }
  // Writes the row as it is: it may repeat another, reach beyond the weeks of the course or
  // overlap a different course, which a test needs in order to create damage.
  Cardinal relation(Cardinal cours, Cardinal presente, TypeDomaine semaines) {
    return base.RelationCours.Creer([&](auto& r) {
      r.NumeroCours = cours;
      r.NumeroRessource = presente;
      r.DomaineRelation = semaines;
    });
  }
};

TEST_F(Reparations, EachDamageToACourseIsMended) {
  // One kind of damage: the cause that the repair must report, the function that spoils the course
  // whose number it is given, and the state expected after the repair.
  struct Cas {
    TypeCauseReparation Cause;
    std::function<void(Cardinal)> Abimer;
    std::string Etat;
  };
  // The function f is captured by value because the returned one is called later, in the loop,
  // when the parameter of champ no longer exists.
  const auto champ = [&](std::function<void(TypeCours&)> f) { return [this, f](Cardinal n) { change(n, f); }; };
  const std::string intact = "Pose [1..10] en 4";
  // Where the rest of the article tells the right value, the course ends as it began. Where it
  // does not, the weeks are kept and the placement is given up: an impossible place leads to
  // EnEchec, and a clash over un, who has a course at 5 in week 2, leads to APoser.
  const Cas tous[] = {
      {DureeInvalide, champ([](TypeCours& r) { r.Duree = 0; }), intact},
      {PlaceInvalide, champ([](TypeCours& r) { r.Place = 19; }), "EnEchec [1..10]"},
      {NombreSeancesInvalide, champ([](TypeCours& r) { r.NombreSemaines = 3; }), intact},
      {ProtectionInvalide, champ([](TypeCours& r) { r.Protection = TypeProtectionAcces::AccesProtege; }), intact},
      {ParenteInvalide, champ([](TypeCours& r) { r.ParenteCours = TypeParenteCours::CoursFils; }), intact},
      {ParenteInvalide, champ([&](TypeCours& r) {
         // A father without sons, and without a place: he becomes an ordinary course again, but
         // nothing tells where he stood, so he has to be placed anew.
         r.ParenteCours = TypeParenteCours::CoursPere;
         r.Place = nulle;
       }),
       "APoser [1..10]"},
      {CompactageInvalide, [&](Cardinal n) { scinde(n, De(1, 4)); }, intact},
      {DomaineRelationInvalide, [&](Cardinal n) { relation(n, bob, De(8, 12)); }, intact},
      {Superposition, [&](Cardinal n) { relation(n, un, De(1, 10)), fixe(De(2, 2), {un}, 5); }, "APoser [1..10]"},
      {CoursSansRessource,
       [&](Cardinal n) {
         s.SupprimerRelationCoursCoursEtRessource(n, ada);
         // With neither a resource nor a week there is nothing to rebuild the course from, so it
         // is deleted, even in the state Impose.
         change(n, [](TypeCours& r) { r.DomaineCours = r.DomainePotentiel = {}, r.Etat = Impose; });
       },
       "supprimé"},
  };
  for (const Cas& cas : tous) {
    SCOPED_TRACE(NomValeur(cas.Cause));
    const Cardinal cours = fixe(De(1, 10), {ada}, 4);
    cas.Abimer(cours);
    // Asks for the cause among others, because one wrong value can bring several anomalies with
    // it.
    EXPECT_TRUE(repare().Contient(cas.Cause));
    EXPECT_EQ(etat(cours), cas.Etat);
    // The next case creates its course at the same place with the same teacher, so nothing may
    // remain from this one.
    s.SupprimerTableau(base.Cours.NumerosArticles(), kAnnee, true, {}, kAnnulerSiErreur);
  }
}

TEST_F(Reparations, RandomDamageIsMendedAndSparesTheOtherCourses) {
  for (unsigned graine = 0; graine < 150; ++graine) {
    // The seed appears in the message of a failure. The generator gives the same numbers for the
    // same seed, so that round can be run again by itself.
    SCOPED_TRACE(graine);
    std::mt19937 hasard(graine);
    // Draws from 0 to borne - 1, so borne must not be 0.
    const auto sous = [&](std::size_t borne) { return static_cast<Cardinal>(hasard() % borne); };
    // One draw in five is empty. Otherwise the run starts in week 1 to 12 and lasts 1 to 6 weeks,
    // so it can reach week 17, well beyond the ten weeks of the courses.
    const auto semaines = [&] {
      const Cardinal debut = 1 + sous(12);
      return sous(5) == 0 ? TypeDomaine() : De(debut, debut + sous(6));
    };
    pose(fixe(De(1, 10), {ada, labos}, 4), 8, De(1, 4));
    pose(mobile(5, De(1, 10), {bob, un}), 12, De(2, 3));
    fixe(De(3, 6), {ada, un}, 24);
    // Listed before the witness is created, so no damage is drawn for the witness. Its resource,
    // deux, is also absent from the rows added below, which is why its state must not change at
    // all.
    const TCardinalDynArray tous = base.Cours.NumerosArticles();
    const Cardinal temoin = fixe(De(1, 10), {deux}, 4);
    // The draws go past the valid values on purpose: a duration may be 0 and a place may exceed
    // nulle. Others may happen to be correct, and then there is simply nothing to mend.
    const std::function<void(TypeCours&)> degats[] = {
        [&](TypeCours& r) { r.Duree = sous(3) * 15; },
        [&](TypeCours& r) { r.Place = sous(nulle + 10); },
        [&](TypeCours& r) { r.Etat = static_cast<TypeEtatCours>(sous(5)); },
        [&](TypeCours& r) { r.ParenteCours = static_cast<TypeParenteCours>(sous(3)); },
        [&](TypeCours& r) { r.Fractionnement = static_cast<TypeGenreFractionnement>(sous(3)); },
        [&](TypeCours& r) { r.CoursMobile = !r.CoursMobile; },
        [&](TypeCours& r) { r.NombreSemaines = sous(3) * sous(700); },
        [&](TypeCours& r) { r.DomaineCours = semaines(); },
        [&](TypeCours& r) { r.DomainePotentiel = semaines(); },
    };
    for (Cardinal reste = 1 + sous(3); reste > 0; --reste) {
      // The two numbers past the end of the array stand for an extra attendance row. With nine
      // kinds of damage, that is 2 draws out of 11.
      const Cardinal cours = tous[sous(tous.size())], degat = sous(std::size(degats) + 2);
      if (degat < std::size(degats)) {
        change(cours, degats[degat]);
      } else {
        relation(cours, std::array{ada, un, labos}[sous(3)], semaines());
      }
    }
    VerifierCoherenceBase(c, AvecReparation);
    // Several damages can fall on one course and erase what would tell its former state, so the
    // test asks for a coherent base and not for the original one.
    EXPECT_EQ(anomalies(), "");
    EXPECT_EQ(etat(temoin), "Pose [1..10] en 4");
    for (const Cardinal reste : base.Cours.NumerosArticles()) {
      // The list was read before the loop, and destroying one member can take its family along, so
      // each number is checked again first.
      if (base.Cours.Existe(reste)) c.Transaction([&] { DetruireCours(c, reste); });
    }
  }
}

TEST_F(Reparations, APlacedMobileCourseWithoutAWeekWaitsInThoseThatItMayHave) {
  const Cardinal cours = pose(mobile(3, De(1, 10), {ada}), 0, De(1, 3));
  // The weeks it was placed in are lost, but its duration of 3 weeks and its possible weeks are
  // not. It goes back to waiting with 3 sessions to place in weeks 1 to 10.
  change(cours, [](TypeCours& r) { r.DomaineCours = {}; });
  repare();
  EXPECT_EQ(etat(cours), "APoser 3 dans [1..10]");
}

// One wrong value in a family: whatever else it was, the rest tells it.
struct FamilleAbimee : Reparations {
  using Degat = std::pair<std::string, std::function<void(TypeCours&)>>;

  // All sessions of the base, and who attends them.
  std::string vecu() const {
    // Gives a summary that does not depend on how a course is divided: sons in weeks 1 to 4 and 5
    // to 10 give the same text as one course in weeks 1 to 10. A lost session or a missing
    // attendance changes it.
    Cardinal seances = 0;
    std::map<std::string, TypeDomaine> presents;
    for (const Cardinal cours : base.Cours.Numeros()) {
      const TypeCours& article = base.Cours.Get(cours);
      // The sessions of a father are those of his sons, so counting him too would count them
      // twice.
      if (article.EstPere()) continue;
      seances += article.NombreSemaines;
      // For a fixed course the rows are limited to its own weeks, so one that reaches further adds
      // nothing. A mobile course is read without that limit.
      const Filtre semaines = article.CoursMobile ? Filtre() : article.DomaineCours;
      for (const Visite& visite : RessourcesDuCours(base, cours, kToutesRessources, semaines)) {
        presents[base.Ressource.Get(visite.Ressource).Nom] |= visite.Domaine;
      }
    }
    std::string texte = fmt::format("{} séances", seances);
    for (const auto& [nom, semaines] : presents) texte += " " + nom + semaines.EnChaine();
    return texte;
  }

  // Each entry spoils a single field, and its name serves to identify a failing case. For some
  // members the value is already right, such as Pose for a course that is placed; the repair must
  // then leave the course alone.
  std::vector<Degat> degats() const {
    std::vector<Degat> tous = {
        {"Duree", [](TypeCours& r) { r.Duree = 0; }},
        {"Place", [this](TypeCours& r) { r.Place = r.EstPlace() ? nulle : 3; }},
        {"CoursMobile", [](TypeCours& r) { r.CoursMobile = !r.CoursMobile; }},
        {"NombreSemaines 0", [](TypeCours& r) { r.NombreSemaines = 0; }},
        {"NombreSemaines 9", [](TypeCours& r) { r.NombreSemaines = 9; }},
    };
    for (const TypeParenteCours parente :
         {TypeParenteCours::CoursPere, TypeParenteCours::CoursFils, TypeParenteCours::CoursSimple}) {
      // Captured by value, since the loop variable is gone by the time the function is called.
      tous.emplace_back(NomValeur(parente), [=](TypeCours& r) { r.ParenteCours = parente; });
    }
    for (const TypeEtatCours etat : {EnEchec, Impose, Pose, APoser, NonPlacable}) {
      tous.emplace_back(NomValeur(etat), [=](TypeCours& r) { r.Etat = etat; });
    }
    for (const TypeGenreFractionnement genre : {NonFractionnable, SansSuperposition, Superposable}) {
      tous.emplace_back(NomValeur(genre), [=](TypeCours& r) { r.Fractionnement = genre; });
    }
    // No week at all, weeks 2 and 3 within the family, and weeks 1 to 20, which go beyond its ten.
    for (const TypeDomaine semaines : {TypeDomaine(), De(2, 3), De(1, 20)}) {
      tous.emplace_back("DC" + semaines.EnChaine(), [=](TypeCours& r) { r.DomaineCours = semaines; });
      tous.emplace_back("DP" + semaines.EnChaine(), [=](TypeCours& r) { r.DomainePotentiel = semaines; });
    }
    return tous;
  }
};

TEST_F(FamilleAbimee, KeepsEverySessionAndWhoeverAttendsIt) {
  // Each function leaves a father and two sons, and differs in whether they are placed or waiting,
  // fixed or mobile. The loops below then cover 4 families, 22 damages and 3 members, 264 cases in
  // all.
  const std::map<std::string, std::function<Cardinal()>> familles = {
      {"placed",
       [&] {
         // The comma drops the result of the call and returns 0, just to satisfy the signature;
         // the caller ignores the value.
         return pose(fixe(De(1, 10), {ada, un}, 4), 8, De(1, 4)), 0u;
       }},
      {"waiting",
       [&] {
         return memo(scinde(fixe(De(1, 10), {ada, un}), De(1, 4)).first, "Blouse"), 0u;
       }},
      {"mobile",
       [&] {
         return pose(mobile(5, De(1, 10), {ada, un}), 8, De(2, 3)), 0u;
       }},
      {"mobile and waiting",
       [&] {
         return memo(scinde(mobile(5, De(1, 10), {ada, un}), De(1, 10), 2).first, "x"), 0u;
       }},
  };
  for (const auto& [nom, creer] : familles) {
    for (const auto& [valeur, abimer] : degats()) {
      for (std::size_t membre = 0; membre < 3; ++membre) {
        SCOPED_TRACE(fmt::format("{}: {} of {}", nom, valeur, membre));
        creer();
        const TCardinalDynArray famille = base.Cours.NumerosArticles();
        // The loop above counts on exactly three members. A division that gave another number
        // would leave some untested or read past the end of the list.
        ASSERT_EQ(famille.size(), 3u);
        // Read before the damage. It has to be found again whichever member was spoilt, so the
        // other two must hold enough to restore the third.
        const std::string avant = vecu();
        change(famille[membre], abimer);
        VerifierCoherenceBase(c, AvecReparation);
        EXPECT_EQ(anomalies(), "");
        EXPECT_EQ(vecu(), avant);
        for (const Cardinal reste : base.Cours.NumerosArticles()) {
          // The family is destroyed before the next case, which creates its own at the same places
          // with the same resources.
          if (base.Cours.Existe(reste)) c.Transaction([&] { DetruireCours(c, reste); });
        }
      }
    }
  }
}

TEST_F(FamilleAbimee, NobodyIsTakenOutForWhatTheFatherSays) {
  const Cardinal pere = fixe(De(1, 10), {ada, un}, 4);
  pose(pere, 8, De(1, 4));
  const std::string avant = vecu();
  // Two overlapping rows for ada on the father, in weeks that run past those of the course. The
  // sons do not have them, so the repair must drop them without touching who attends the sons.
  relation(pere, ada, De(5, 12));
  relation(pere, ada, De(6, 12));
  EXPECT_TRUE(repare().Contient(DoublonRelationCours));
  EXPECT_EQ(vecu(), avant);

  // The number of the row that is missing has gone to one that is too many.
  base.RelationCours.DetruireCS(base.RelationCours.NumerosArticlesDeCoursEtRessource(pere, un).at(0));
  // This resource attends neither son, so its row on the father has to go, while the missing row
  // of un has to come back.
  relation(pere, deux, De(1, 5));
  // The father now says less than his sons. He has to be corrected from them; cutting the sons
  // down to weeks 8 to 10 would change the summary.
  base.RelationCours.Modifier(base.RelationCours.NumerosArticlesDeCoursEtRessource(pere, ada).at(0),
                              [](TypeRelationCours& r) { r.DomaineRelation = De(8, 10); });
  EXPECT_TRUE(repare().Contient(RelationCoursInvalide));
  EXPECT_EQ(vecu(), avant);
}

TEST_F(Reparations, ResourcesGetTheirNamesBack) {
  using enum TypeGenreRessource;
  // A room without a name takes its code as its name.
  const Cardinal sansNom = base.Ressource.Creer(Salle, [](auto& r) { r.Code = "B12"; });
  // The fixture already has a room called Labos, so this one gets a suffix. The first name, which
  // a room does not have, is reported as PrenomInvalide.
  const Cardinal homonyme = base.Ressource.Creer(Salle, [](auto& r) {
    r.Nom = "Labos";
    r.Prenom = "x";
  });
  // A TD that belongs to no partition cannot be attached to a class again, so it is deleted.
  const Cardinal orpheline = ressource(TD, "Sans classe");
  EXPECT_EQ(repare(), (TypeCausesReparation{NomRessourceVide, PrenomInvalide, RelationRessourceInvalide}));
  EXPECT_EQ(base.Ressource.Get(sansNom).Nom, "B12");
  EXPECT_EQ(base.Ressource.Get(homonyme).Nom, "Labos_2");
  EXPECT_FALSE(base.Ressource.Existe(orpheline));
}

TEST_F(Reparations, WhatTiesResourcesWronglyGoes) {
  const Cardinal famille = base.Famille.Creer([](auto& r) { r.Nom = "Bâtiments", r.Genres = {GF_Salles}; });
  const Cardinal rubrique = base.SousFamille.Creer([&](auto& r) {
    r.Nom = "Nord";
    r.NumeroFamille = famille;
  });
  const Cardinal membre = base.RelationFamille.Creer([&](auto& r) {
    // A teacher filed under a family whose kinds contain rooms alone: the row contradicts the
    // family and is removed.
    r.NumeroElement = ada;
    r.GenreFamille = GF_Professeurs;
    r.NumeroFamille = famille;
    r.NumeroSousFamille = rubrique;
  });
  base.RelationRessources.Creer([&](auto& r) {
    r.NumeroRessource1 = ada;
    r.NumeroRessource2 = labos;
  });
  base.ParametresConfiguration.Modifier([](auto& r) { r.GestionParEleves = true; });
  // An obligatory link between un and deux while management by students is on, reported below as
  // LiensPartieInvalide.
  base.LiensPartie.Creer([&](auto& r) {
    r.NumeroRessource1 = un;
    r.NumeroRessource2 = deux;
    r.Obligatoire = true;
  });
  base.Ressource.Modifier(labos, [](auto& r) {
    // Protected, but with 0 as its owner.
    r.Protection = TypeProtectionAcces::AccesProtege;
    r.Proprietaire = 0;
  });
  base.ProtectionRessource.Creer([&](auto& r) {
    r.GenreRessource = TypeGenreRessource::Salle;
    r.NumeroRessource = labos;
    r.Administre = {TypeGenreAdministre::User, lui};
  });
  ProgressionNotee progression;
  // Compared as a whole set, so an additional cause would fail the test just as a missing one
  // would.
  EXPECT_EQ(repare(&progression),
            (TypeCausesReparation{RelationRessourceInvalide, LiensPartieInvalide, ProtectionInvalide}));
  EXPECT_FALSE(base.RelationFamille.Existe(membre));
  EXPECT_EQ(progression.Vu, "Traitement en cours .../0:+");
}

TEST_F(Reparations, OverlappingAvailabilitiesAreCut) {
  // The long run contains the short one. Once cut they no longer overlap: before 4, from 4 to 6,
  // and from 7 on, hence the three rows.
  for (const auto& [debut, fin] : {std::pair(4u, 6u), {0u, 500u}}) {
    base.DisponibiliteRessource.Creer(
        [&, debut = debut, fin = fin](auto& r) { r = {0, ada, GRVoeu, debut, fin, kAnnee}; });
  }
  EXPECT_EQ(repare(), TypeCausesReparation{IndisponibiliteInvalide});
  EXPECT_EQ(base.DisponibiliteRessource.NumerosArticlesDArticleNumero(ada).size(), 3u);
}

TEST_F(Reparations, OneCourseIsMarkedAndRepairedOnRequest) {
  const Cardinal cours = fixe(De(1, 10), {ada});
  change(cours, [](auto& r) { r.Duree = 0; });
  // The answer tells whether the course was sound when examined. Without the option the duration
  // stays at 0. With it the answer is still false, since the damage was there, and only the
  // following call answers true.
  EXPECT_FALSE(TesterCoursNumero(c, cours));
  EXPECT_EQ(base.Cours.Get(cours).Duree, 0u);
  EXPECT_FALSE(TesterCoursNumero(c, cours, Reparation::Avec));
  EXPECT_TRUE(TesterCoursNumero(c, cours));
  // The cause stays on the course after the repair, as a mark of what was mended. The check of the
  // whole base that follows finds nothing and clears the mark.
  EXPECT_EQ(base.Cours.Get(cours).CauseReparation, TypeCausesReparation{DureeInvalide});
  EXPECT_FALSE(verifie(AvecArret));
  EXPECT_TRUE(base.Cours.Get(cours).CauseReparation.EstVide());
}

TEST_F(Reparations, TheServiceListsDatesAndReports) {
  const Cardinal cours = fixe(De(1, 10), {ada}), anodin = fixe(De(1, 10), {bob});
  change(cours, [](auto& r) { r.Duree = 0; });
  change(anodin, [](auto& r) { r.NombreSemaines = 3; });
  // Both courses are damaged, but the extraction lists just the one with the wrong duration; a
  // wrong number of sessions is not worth a place in the list. Nothing is entered in the
  // information on verifications until a repair takes place, and that repair counts both courses.
  EXPECT_TRUE(verifie(AvecExtraction));
  EXPECT_EQ(dest, TCardinalDynArray{cours});
  EXPECT_EQ(LireInfosVerifications(net.EtatVerifications), TypeInfosVerifications());
  EXPECT_TRUE(verifie(AvecReparation));
  EXPECT_EQ(LireInfosVerifications(net.EtatVerifications).NombreCours, 2);

  service<IServiceTests>().EcrireInfosVerificationsBase();
  // The report is written in UTF-16 with Windows line ends, so it is decoded before the
  // comparison. Its last line names the causes met during the repair, one for each course here.
  const std::string rapport = DecoderTexte(LireFichier(dossier / "Ecole.LOG"), TypeEncodage::Utf16);
  EXPECT_THAT(rapport, testing::StartsWith("Réparation de la base \"Ecole\" (v."));
  EXPECT_THAT(rapport, testing::EndsWith("---\r\n\tDureeInvalide\tNombreSeancesInvalide\r\n"));
}

TEST_F(BancEcole, ARepairLeavesASoundSchoolAsItIs) {
  // Built on BancEcole itself: the constructor of Reparations would repair the base before the
  // first image is taken and so hide a change.
  TServiceCX c(ProxiesDe(base), net, utilisateur);
  const Octets avant = image();
  EXPECT_TRUE(VerifierCoherenceBase(c, AvecReparation).Causes.EstVide());
  // Compared inside EXPECT_TRUE so that a failure does not print the two images byte by byte.
  EXPECT_TRUE(image() == avant);
}

}  // namespace
