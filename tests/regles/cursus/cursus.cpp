#include "regles/cursus/cursus.h"

#include "regles/cours/programmes.h"
#include "regles/cursus/cumuls_familles.h"
#include "regles/cursus/matieres.h"
#include "tests/regles/ecole.h"

namespace {

using namespace TRequetesCursus;
using enum TypeGenreApport;

// The degree has English of its own and a module of maths and, as a choice, chemistry. The diploma has maths only.
struct Licence : Ecole {
  Licence() { base.RelationCursusModule.CreerArticle({++ident, licence, sciences}); }

  Cardinal enseigne(TypeGenreApport genre, Cardinal element, Cardinal matiere, Integer quotite, Cardinal choix = 0) {
    const Cardinal numero = base.MatiereCursus.CreerArticle(
        {++ident, matiere, genre, element, choix != 0 ? NA_AuChoix : NA_Obligatoire, choix});
    return base.ApportCursus.CreerArticle({++ident, numero, magistral, quotite});
  }

  const Cardinal licence = 1, diplome = 2, sciences = 2, magistral = 3;
  const Cardinal maths = matiere("Maths"), chimie = matiere("Chimie"), anglais = matiere("Anglais");
  const Cardinal mineure = base.LibelleMatiereCursus.CreerArticle({++ident, "Mineure"});
  const Cardinal deMaths = enseigne(ApportModule, sciences, maths, 10);
  const Cardinal deChimie = enseigne(ApportModule, sciences, chimie, 5, mineure);
  const Cardinal dAnglais = enseigne(ApportCursus, licence, anglais, 3);
  const Cardinal duDiplome = enseigne(ApportCursus, diplome, maths, 100);
};

TEST_F(Licence, ACurriculumCountsWithItsModules) {
  EXPECT_EQ(DureeTotaleCursus(base, licence), 18);
  EXPECT_EQ(DureeTotaleModule(base, sciences), 15);
  EXPECT_THAT(NumerosMatieresDeLElementDuGenre(base, licence, ApportCursus, Modules::Exclus), ElementsAre(anglais));
  EXPECT_THAT(NumerosMatieresObligatoiresDeLElementDuGenre(base, licence, ApportCursus, Modules::Inclus),
              ElementsAre(maths, anglais));
  EXPECT_THAT(MatieresCommunesAuxElementsDuGenre(base, {licence, diplome}, ApportCursus), ElementsAre(maths));
  EXPECT_THAT(ModulesCommunsAuxCursus(base, {licence, diplome}), IsEmpty());
  EXPECT_TRUE(VerificationMatiereExisteDansLesCursus(base, chimie, {licence, diplome}));
  EXPECT_FALSE(VerificationMatiereExisteDansLesCursus(base, chimie, {diplome}));  // the module has its number
}

TEST_F(Licence, ChoicesAreFoundByName) {
  const auto auChoix = [&](const char* nom) {
    return NoMatieresDeLElementDuGenreDeNatureEtLibelle(base, licence, ApportCursus, NA_AuChoix, nom, Modules::Inclus);
  };
  EXPECT_THAT(auChoix("Mineure"), ElementsAre(chimie));
  EXPECT_THAT(auChoix("MINEURE"), IsEmpty());
  EXPECT_EQ(NumeroLibelleMatiereAuChoixDeNomPourLElementDuGenre(base, sciences, ApportModule, "MINEURE"), mineure);
  EXPECT_EQ(NumeroElementDeLibelleMatiereCursus(base, mineure), sciences);
  EXPECT_TRUE(VerificationLibelleExisteDansLesCursus(base, "Mineure", {diplome, licence}));
  EXPECT_FALSE(
      LeLibelleMatCursusEstDansTsLesElements(base, "Mineure", {diplome, licence}, ApportCursus, Modules::Inclus));
}

TEST_F(Licence, AClassGetsWhatIsChosenForIt) {
  const Cardinal l1 = classe("L1"), suivi = base.RessourceCursus.CreerArticle({++ident, l1, licence});
  for (const Cardinal apport : {dAnglais, deMaths}) base.PersonnalisationCursus.CreerArticle({++ident, suivi, apport});
  EXPECT_THAT(NumerosMatieresDesCursusDeLaRessource(base, l1), ElementsAre(maths, anglais));
  EXPECT_EQ(DureeMatiereDeTypeDansCursusDeRessource(base, l1, maths, magistral), 360);
  EXPECT_EQ(DureeMatiereDeTypeDansCursusDeRessource(base, l1, chimie, magistral), 0);
  EXPECT_EQ(NumerosMatiereCursusDeRessourceCursus(base, suivi).size(), 3u);
}

TEST_F(Licence, ASubjectIsUsedByCoursesAndRequests) {
  cours(maths, 0, {});
  base.DemandeReservation.CreerArticle({.Ident = ++ident, .NumeroMatiere = chimie});
  for (const Cardinal utilisee : {maths, chimie, 99u}) EXPECT_TRUE(MatiereEstUtilisee(base, utilisee));
  EXPECT_FALSE(MatiereEstUtilisee(base, anglais));
  EXPECT_EQ(NumeroMatiereDeLibelle(base, "Chimie", 7), chimie);
  EXPECT_EQ(NumeroMatiereDeLibelle(base, "", 7), 7u);
}

TEST_F(Licence, AProgrammeNeedsALineWithExactlyThesePeople) {
  const Cardinal martin = professeur("Martin"), petit = professeur("Petit"), a = classe("A"), b = classe("B");
  const auto programme = [&](Cardinal auteur, Cardinal identRPR, const TCardinalDynArray& ligne) {
    const Cardinal numero = base.Programme.CreerArticle({++ident, "Suites", auteur});
    for (const Cardinal un : ligne)
      base.RelationProgrammeRessource.CreerArticle({++ident, numero, maths, un, identRPR});
    return numero;
  };
  const Cardinal seul = programme(martin, 1, {martin, a, b}), aDeux = programme(petit, 2, {martin, petit, a, b});
  EXPECT_THAT(ParcourirProgrammesDeMatiereEtPublic(base, maths, {b, a, b}, {martin}), ElementsAre(seul));
  EXPECT_THAT(ParcourirProgrammesDeMatiereEtPublic(base, maths, {}, {}), IsEmpty());  // no line is empty
  EXPECT_EQ(ProgrammesDeMatiereEtPublic(base, petit, {petit, martin}, maths, {a, b}), aDeux);
  EXPECT_EQ(ProgrammesDeMatiereEtPublic(base, martin, {petit, martin}, maths, {a, b}), 0u);
}

TEST_F(Licence, TotalsAreKeptOnceForEachHeading) {
  const Cardinal cfa = base.Famille.CreerArticle({++ident, {GF_Matieres}, "cfa"});
  EXPECT_THAT(RecenserFamilleCFA(base), IsEmpty());
  base.ParametresConfiguration.Modifier([](auto& reglages) { reglages.CFAActive = true; });
  EXPECT_THAT(RecenserFamilleCFA(base), ElementsAre(cfa));

  TXiCumulFamille cumuls;
  const Cardinal premier = cumuls.CreerArticle({true, 5, cfa, 1}), second = cumuls.CreerArticle({false, 5, cfa, 1});
  EXPECT_EQ(cumuls.CreerArticle({true, 5, cfa, 1}), 0u);
  EXPECT_THAT(cumuls.FIndex2.Lister(cfa), ElementsAre(premier, second));
}

}  // namespace
