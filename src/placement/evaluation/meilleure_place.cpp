// Which start a course takes. The starts are tried in the order of the week: what one of them finds about the limits of
// the year shows at the later ones.

#include <tuple>

#include "placement/evaluation/evaluation.h"

namespace {

// The defaults form the starting point of the search, which any real candidate beats: one without
// impossible weeks wins on Mauvais, and one with some has at least one week against none.
struct TypeCandidatPlace {
  bool Mauvais = true;  // some of its weeks are impossible
  TypeCoordGrille Coord;
  TypeDomaine Domaine;
  Integer Priorite = 0, Distance = 0;
  // Filled when a comparison first needs it, which is why candidates are passed by non-const
  // reference.
  std::optional<Integer> Total;
};

bool EstMeilleurCandidat(TEvaluation& evaluation, TypeCandidatPlace& candidat, TypeCandidatPlace& meilleur) {
  const auto semaines = [](const TypeCandidatPlace& c) { return std::pair(!c.Mauvais, c.Domaine.NombreSemaines()); };
  // Weeks decide first, and the values are not read unless they tie. A start with 1 free week
  // beats one with 10 weeks of which some are impossible; between two clean starts, 3 weeks beat 2
  // whatever their values.
  if (semaines(candidat) != semaines(meilleur)) return semaines(candidat) > semaines(meilleur);
  const auto merite = [&](TypeCandidatPlace& c) {
    if (!c.Total) c.Total = evaluation.ValeursEstimeesPlace(c.Coord).Cumuler(c.Domaine);
    // The distance is negated so that the shorter one wins.
    return std::tuple(*c.Total, c.Priorite, -c.Distance);
  };
  // Strictly greater: on a full tie the start met first is kept.
  return merite(candidat) > merite(meilleur);
}

bool TropPeuDeSemaines(TypeDomaine domaine, Integer nombreSeances) {
  // No week at all does not count as too few: with 3 sessions, 2 weeks give true and 0 give false.
  // The callers then skip the second pass with the residue.
  return !domaine.EstVide() && static_cast<Integer>(domaine.NombreSemaines()) < nombreSeances;
}

}  // namespace

MeilleurePlace TEvaluation::MeilleurePlaceCours(const RecherchePlace& recherche) {
  if (recherche.Domaine.EstVide()) return {};
  const TypeCoordGrille actuelle = FContexte.Master.PlaceEnCoord(FContexte.Cours.Contenu.Place);
  TypeCandidatPlace meilleur;
  for (const TypeCoordGrille coord : ParcoursGrille(FContexte.GrilleEval)) {
    ChoixSemaines choix = Choisir(coord, recherche.Domaine, recherche.NombreSeances, false);
    // The second pass is for a course that already has a place, where sessions left over can stay.
    // Its refusals may be noted in FPresences, so it must not run for starts that have enough
    // weeks.
    if (recherche.AvecDomaineResidu && !CoordEstNulle(actuelle) &&
        TropPeuDeSemaines(choix.Meilleur, recherche.NombreSeances)) {
      choix = Choisir(coord, recherche.Domaine, recherche.NombreSeances, true);
    }
    // Stored before the ranking, so that losing starts are reported too.
    if (recherche.ChoixParCoord) recherche.ChoixParCoord->Set(coord, choix);
    const bool prioritaire = recherche.PlacesPrioritaires.Contains(FContexte.Master.CoordEnPlace(coord));
    TypeCandidatPlace candidat{.Mauvais = !(choix.Meilleur & choix.Impossible).EstVide(),
                               .Coord = coord,
                               .Domaine = choix.Meilleur,
                               .Priorite = prioritaire         ? 2
                                           : coord == actuelle ? 1
                                                               : 0,
                               .Distance = DistanceDemiPension(FContexte.Base(), coord.Horaire, FContexte.Duree)};
    if (EstMeilleurCandidat(*this, candidat, meilleur)) meilleur = candidat;
  }
  // The best start still has a problem: its weeks are returned for information, without a
  // coordinate.
  if (meilleur.Mauvais) return {.Domaine = meilleur.Domaine};
  return {!meilleur.Domaine.EstVide(), meilleur.Coord, meilleur.Domaine};
}

SeancesPlacables TEvaluation::NbSeancesPlacables(TypeDomaine domaine, Integer nombreSeances) {
  if (domaine.EstVide()) return {};
  const TypeCours& cours = FContexte.Cours.Contenu;
  const bool interSemaines = !FPresences.empty();
  TypeDomaine memePlace, partout;
  for (const TypeCoordGrille coord : ParcoursGrille(FContexte.GrilleEval)) {
    const auto libres = [&](bool avecResidu) {
      const ChoixSemaines choix = Choisir(coord, domaine, nombreSeances, avecResidu);
      // Choisir may return weeks with a problem when it finds no better; they are not counted as
      // free.
      return choix.Meilleur - choix.Impossible;
    };
    TypeDomaine semaines = libres(false);
    if (interSemaines && cours.EstPlace() && TropPeuDeSemaines(semaines, nombreSeances)) semaines = libres(true);
    if (semaines.NombreSemaines() > memePlace.NombreSemaines()) memePlace = semaines;
    // A week counts once here, however many starts are free in it.
    partout |= semaines;
  }
  // Spreading sessions over several starts can use up more of a teacher's days, so under limits of
  // the year the count keeps to one start. With weeks 1 and 2 free at one start, 2 and 3 at
  // another and 4 sessions, Total is 3 without such limits and 2 with them.
  const TypeDomaine placables = interSemaines ? memePlace : partout;
  const bool superposable = cours.Fractionnement == TypeGenreFractionnement::Superposable;
  return {.MemePlace = static_cast<Integer>(memePlace.NombreSemaines()),
          .Total = std::min(static_cast<Integer>(placables.NombreSemaines()), nombreSeances),
          .Certain = !(TropPeuDeSemaines(placables, nombreSeances) && (superposable || interSemaines))};
}
