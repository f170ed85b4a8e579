#include "regles/cours/cours.h"

#include "regles/ressources/eleves.h"
#include "tests/regles/ecole.h"

using enum TypeGenreRessource;

namespace {

const TypeDomaine kSemaine8 = TypeDomaine::Semaine(8);

TCardinalDynArray Cours(const Visites& visites) {
  TCardinalDynArray cours;
  for (const Visite& visite : visites) cours.push_back(visite.Cours);
  return cours;
}

TEST_F(Ecole, CoursesOfAResourceShareAWeekWithTheFilter) {
  const Cardinal maths = matiere("Maths"), classeA = classe("A");
  const Cardinal automne = cours(maths, 0, {classeA}, TypeDomaine::Intervalle(1, 7));
  const Cardinal annee = cours(maths, 2, {classeA}, TypeDomaine::Intervalle(1, 30));
  const Cardinal ailleurs = cours(maths, 4, {classeA}, TypeDomaine::Intervalle(1, 7));
  assiste(classeA, ailleurs, kSemaine8);  // a week in which the course can't take place

  EXPECT_THAT(Cours(CoursDeRessource(base, classeA, kSemaine8)), ElementsAre(annee));
  EXPECT_THAT(Cours(CoursDeRessource(base, classeA, TypeDomaine())), IsEmpty());
  EXPECT_THAT(Cours(CoursDeRessource(base, classeA, {})), ElementsAre(automne, annee, ailleurs));
  EXPECT_THAT(Cours(CoursDeRessource(base, classeA, {}, Liens::Separes)),
              ElementsAre(automne, annee, ailleurs, ailleurs));
}

TEST_F(Ecole, RoomsOfAGroupStandTogetherWithAllTheirWeeks) {
  const Cardinal labos = salle("Labos", 3), martin = professeur("Martin"), classeA = classe("A");
  const Cardinal chimie = cours(matiere("Chimie"), 0, {classeA, martin});
  assiste(labos, chimie, TypeDomaine::Intervalle(1, 10));
  assiste(labos, chimie, TypeDomaine::Intervalle(1, 5));  // the last one, which leaves out some weeks

  const Visites visites = RessourcesDuCours(base, chimie, kToutesRessources, TypeDomaine::Intervalle(4, 8));
  ASSERT_EQ(visites.size(), 3u);
  EXPECT_EQ(visites[0].Ressource, martin);
  EXPECT_EQ(visites[1].Ressource, classeA);
  EXPECT_EQ(visites[2].Ressource, labos);
  EXPECT_EQ(visites[2].Domaine, TypeDomaine::Intervalle(4, 8));
  EXPECT_EQ(RessourcesDuCours(base, chimie, {Salle}, {}, Liens::Separes).size(), 2u);
  EXPECT_THAT(TRequetesCours::ListeRessourcesDeCoursNumero(base, chimie), ElementsAre(labos, martin, classeA));
}

TEST_F(Ecole, ARequestBelongsToTheFather) {
  const Cardinal maths = matiere("Maths"), pere = cours(maths, 0, {}), fils = cours(maths, 0, {});
  const Cardinal orphelin = cours(maths, 0, {});
  for (const Cardinal numero : {fils, orphelin}) {
    modifie(base.Cours, numero, [](auto& c) { c.ParenteCours = TypeParenteCours::CoursFils; });
  }
  base.RelationParenteCours.CreerArticle({.Ident = 1, .NumeroCoursPere = pere, .NumeroCoursFils = fils});
  base.DemandeReservation.CreerArticle({.Ident = 1});  // no course was made for this one
  const Cardinal demande = base.DemandeReservation.CreerArticle({.Ident = 2, .NumeroCours = pere});

  EXPECT_EQ(TRequetesCours::GetNumeroDemandeDeReservation(base, fils), demande);
  EXPECT_EQ(TRequetesCours::GetNumeroDemandeDeReservation(base, orphelin), 0u);
  base.DemandeReservation.CreerArticle({.Ident = 3, .NumeroCours = pere});
  EXPECT_EQ(TRequetesCours::GetNumeroDemandeDeReservation(base, pere), 0u);
}

// The subject under which somebody sees a course of maths.
struct MatieresPersonnelles : Ecole {
  void voit(Cardinal ressource, Cardinal perso) {
    base.RelationRessourceMatiere.CreerArticle({.Ident = ++ident,
                                                .GenreRessource = Classe,
                                                .NumeroRessource = ressource,
                                                .NumeroMatiere = maths,
                                                .NumeroMatierePerso = perso});
  }
  Cardinal vuePar(bool estEleve, Cardinal numero, TypeDomaine semaines) {
    return TRelationRessourceMatiere::NumeroMatiereOuMatierePerso(base, estEleve, numero, leCours, semaines);
  }

  const Cardinal maths = matiere("Maths"), calcul = matiere("Calcul"), algebre = matiere("Algèbre");
  const Cardinal classeA = classe("A"), classeB = classe("B"), classeC = classe("C"), martin = professeur("Martin");
  const Cardinal leCours = cours(maths, 0, {classeA, classeC, martin});
};

TEST_F(MatieresPersonnelles, ClassesAndTheirStudentsSeeTheirOwn) {
  assiste(classeB, leCours, TypeDomaine::Intervalle(6, 10));
  voit(classeA, calcul);
  voit(classeB, algebre);
  voit(classeC, 0);  // taught there, under its own name
  const Cardinal lea = 1, tom = 2;
  for (const auto& [eleve, classe] : {std::pair{lea, classeA}, {lea, classeB}, {tom, classeC}}) {
    base.RelationRessourceEleve.CreerArticle(
        {.Ident = ++ident, .GenreRessource = Classe, .NumeroRessource = classe, .NumeroEleve = eleve});
  }

  EXPECT_EQ(vuePar(false, classeB, kSemaine8), algebre);
  EXPECT_EQ(vuePar(false, classeC, kSemaine8), maths);
  EXPECT_EQ(vuePar(false, martin, kSemaine8), maths);
  EXPECT_EQ(vuePar(true, lea, TypeDomaine::Semaine(2)), calcul);
  EXPECT_EQ(vuePar(true, lea, kSemaine8), calcul);  // both classes: that of the first one
  EXPECT_EQ(vuePar(true, tom, kSemaine8), maths);
  EXPECT_EQ(vuePar(true, tom, TypeDomaine::Semaine(20)), 0u);
}

}  // namespace
