#include "regles/ressources/salles_libres.h"

#include <algorithm>
#include <bitset>
#include <map>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/cours.h"
#include "regles/ressources/ressources.h"

namespace {

using PlacesPrises = std::bitset<7 * TypeParametresTemps::kPlacesParJourMax>;

class RechercheSalles {
 public:
  RechercheSalles(const TBaseXiCX& base, Cardinal duree, TypeDomaine domaine)
      : FBase(base), FTemps(*base.ParametresTemps), FDuree(duree), FDomaine(domaine) {}

  // Where the course could not begin.
  PlacesPrises Prises(Cardinal salle) {
    if (FBase.Ressource.EstUnGroupeDeSalles(salle)) return PrisesDuGroupe(salle);
    PlacesPrises prises = Indisponibilites(salle);
    ParcourirCoursPlaces(
        salle, [&](const TypeCours& cours, TypeDomaine) { Prendre(prises, cours.Place, cours.Place + cours.Duree); });
    // A full group has none of its rooms left.
    const Cardinal groupe = TRequetesSalles::NumeroGroupeDeSalles(FBase, salle);
    return groupe == 0 ? prises : prises | PrisesDuGroupe(groupe);
  }

 private:
  // Every start from which the course, within its day, would meet the places from `debut` to the one before `fin`.
  void Prendre(PlacesPrises& prises, Cardinal debut, Cardinal fin) const {
    const Cardinal debutDuJour = debut - debut % FTemps.PlacesParJour;
    const Cardinal premiere = debut - std::min(debut - debutDuJour, FDuree - 1);
    for (Cardinal place = premiere; place < fin && place < FTemps.PlacesParSemaine; ++place) prises.set(place);
  }

  PlacesPrises Indisponibilites(Cardinal salle) const {
    PlacesPrises prises;
    for (const Cardinal numero : FBase.DisponibiliteRessource.ListeDisponibilitesDeRessource(salle, FDomaine)) {
      const TypeDisponibilite& disponibilite = FBase.DisponibiliteRessource.Get(numero);
      if (disponibilite.Genre == GRDisponibilite) Prendre(prises, disponibilite.PlaceDebut, disponibilite.PlaceFin + 1);
    }
    return prises;
  }

  template <typename Visiter>
  void ParcourirCoursPlaces(Cardinal salle, Visiter visiter) {
    for (const Visite& visite : CoursDeRessource(FBase, salle, FDomaine, Liens::Separes, FVisites)) {
      const TypeCours& cours = FBase.Cours.Get(visite.Cours);
      const TypeDomaine semaines = visite.Domaine & cours.DomaineCours & FDomaine;
      if (cours.EstPlace() && !cours.EstPere() && cours.Place < FTemps.NONPLACE && !semaines.EstVide()) {
        visiter(cours, semaines);
      }
    }
  }

  // A group is taken where as many courses as it has rooms stand in the same week.
  const PlacesPrises& PrisesDuGroupe(Cardinal groupe) {
    const auto [connu, nouveau] = FGroupes.try_emplace(groupe);
    if (!nouveau) return connu->second;
    PlacesPrises& prises = connu->second = Indisponibilites(groupe);

    std::vector<Cardinal> occupees(std::size_t{TypeDomaine::kDerniereSemaine + 1} * FTemps.PlacesParSemaine);
    const auto compter = [&](const TypeCours& cours, TypeDomaine semaines) {
      const Cardinal fin = std::min(cours.Place + cours.Duree, FTemps.PlacesParSemaine);
      for (const Cardinal semaine : semaines) {
        for (Cardinal place = cours.Place; place < fin; ++place) ++occupees[semaine * FTemps.PlacesParSemaine + place];
      }
    };
    ParcourirCoursPlaces(groupe, compter);
    for (const Cardinal salle : TRequetesSalles::ListeSallesDuGroupeDeSalles(FBase, groupe)) {
      ParcourirCoursPlaces(salle, compter);
    }
    const Cardinal nombre = TSalle::NombreOccurrences(FBase, groupe);
    for (std::size_t i = 0; i < occupees.size(); ++i) {
      const Cardinal place = static_cast<Cardinal>(i % FTemps.PlacesParSemaine);
      if (occupees[i] >= nombre) Prendre(prises, place, place + 1);
    }
    return prises;
  }

  const TBaseXiCX& FBase;
  const TypeParametresTemps& FTemps;
  const Cardinal FDuree;
  const TypeDomaine FDomaine;
  std::map<Cardinal, PlacesPrises> FGroupes;
  Visites FVisites;
};

}  // namespace

std::vector<TCardinalDynArray> SallesLibresParPlace(const TBaseXiCX& base, const TCardinalDynArray& salles,
                                                    Cardinal duree, TypeDomaine domaine) {
  const Cardinal parJour = base.ParametresTemps->PlacesParJour;
  if (duree == 0 || duree > parJour || domaine.EstVide()) return {};
  std::vector<TCardinalDynArray> libres(base.ParametresTemps->PlacesParSemaine);
  RechercheSalles recherche(base, duree, domaine);
  PlacesPrises dansLaJournee;
  for (std::size_t place = 0; place < libres.size(); ++place) dansLaJournee[place] = place % parJour + duree <= parJour;
  for (const Cardinal salle : salles) {
    const PlacesPrises prises = recherche.Prises(salle) & dansLaJournee;
    for (std::size_t place = 0; place < libres.size(); ++place) {
      if (!prises[place]) libres[place].push_back(salle);
    }
  }
  return libres;
}
