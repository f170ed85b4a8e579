/*
 * Checks which rooms are free from each starting place, for a given duration and set of weeks. The
 * fixture supplies the rooms and the test adds courses and a refusal. A room must be free at every
 * place and in every week asked for, and a group counts as free while one of its rooms is left.
 */
#include "regles/ressources/salles_libres.h"

#include "tests/regles/ecole.h"

namespace {

// Two single rooms, a group of two rooms with one of them, and whatever stands in their way.
struct SallesLibres : Ecole {
  // Refuses the room from debut to fin, both included, in the given weeks.
  void indisponible(Cardinal salle, Cardinal debut, Cardinal fin, TypeDomaine semaines) {
    base.DisponibiliteRessource.CreerArticle({.Ident = ++ident,
                                              .NumeroArticle = salle,
                                              .Genre = GRDisponibilite,
                                              .PlaceDebut = debut,
                                              .PlaceFin = fin,
                                              .DomaineDisponibilite = semaines});
  }
  // Asks for the same three rooms each time and reads one entry of the list, which is indexed by
  // starting place; at() throws if there is no such entry.
  TCardinalDynArray Libres(Cardinal place, Cardinal duree = 2, TypeDomaine domaine = TypeDomaine::Semaine(3)) {
    return OccupationSalles(base).SallesLibresParPlace({amphi, labos, labo1}, duree, domaine).at(place);
  }

  const Cardinal maths = matiere("Maths"), amphi = salle("Amphi"), labos = salle("Labos", 2), labo1 = salle("Labo 1");
};

TEST_F(SallesLibres, CoursesTakeThePlacesThatTheyMeet) {
  contient(labos, labo1);
  // Courses fill two places. In week 3 amphi is taken at 10 and 11, one room of labos at 10 and
  // 11, and labo1 at 11 and 12. At 11 labo1 uses up the second room of the group.
  cours(maths, 10, {amphi}, TypeDomaine::Semaine(3));
  cours(maths, 10, {labos}, TypeDomaine::Intervalle(3, 4));
  cours(maths, 11, {labo1}, TypeDomaine::Semaine(3));
  cours(maths, 120, {amphi});
  // Refuses only the first place of the second day, so a start at the last place of the first day
  // must not be affected.
  indisponible(amphi, kParJour, kParJour, TypeDomaine::Semaine(3));

  const struct {
    Cardinal place, duree;
    TypeDomaine domaine;
    TCardinalDynArray libres;
  } cas[] = {
      {8, 2, TypeDomaine::Semaine(3), {amphi, labos, labo1}},
      {9, 2, TypeDomaine::Semaine(3), {labos, labo1}},  // one of the two is left at place 10
      {10, 1, TypeDomaine::Semaine(3), {labos, labo1}},
      {10, 2, TypeDomaine::Semaine(3), {}},  // at place 11 both are taken
      {10, 2, TypeDomaine::Semaine(4), {amphi, labos, labo1}},
      {10, 2, TypeDomaine::Intervalle(3, 4), {}},
      {12, 2, TypeDomaine::Semaine(3), {amphi, labos}},
      {13, 2, TypeDomaine::Semaine(3), {amphi, labos, labo1}},
      {kParJour - 1, 2, TypeDomaine::Semaine(3), {amphi, labos, labo1}},  // the next day is another one
      {kParJour, 2, TypeDomaine::Semaine(3), {labos, labo1}},
  };
  for (const auto& [place, duree, domaine, libres] : cas) {
    EXPECT_EQ(Libres(place, duree, domaine), libres) << "place " << place << ", " << duree << ' ' << domaine.EnChaine();
  }
  // When the duration does not fit in the day, the rooms are not tested: all three are listed
  // although courses stand at 11.
  EXPECT_THAT(Libres(11, 10), ElementsAre(amphi, labos, labo1));  // past the end of the day
  EXPECT_THAT(OccupationSalles(base).SallesLibresParPlace({amphi}, 2, {}), IsEmpty());
  // A duration longer than a day gives no entries at all, as does an empty set of weeks.
  EXPECT_THAT(OccupationSalles(base).SallesLibresParPlace({amphi}, kParJour + 1, TypeDomaine::Semaine(3)), IsEmpty());
}

}  // namespace
