/*
 * Builds a picture of when each room is taken, then answers from it where a course could begin.
 * The constructor marks refusals first, then the placed courses, and last the moments when a group
 * has no room left, which can be known only once all its courses are piled up. A search joins the
 * weeks of the room with those of its group. The picture is not refreshed: EstAJour compares
 * revisions, and a new object is needed once they differ.
 */
#include "regles/ressources/salles_libres.h"

#include <algorithm>
#include <unordered_map>
#include <utility>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/parametres/temps.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "domaine/ressources/relation_ressources.h"
#include "domaine/ressources/ressource.h"
#include "regles/ressources/ressources.h"

namespace {

// The courses in a group of rooms pile up: layer n has the weeks in which more than n of them stand at a place.
class CouchesDeCours {
 public:
  explicit CouchesDeCours(const TypeParametresTemps& temps) : FParPlace(temps.PlacesParSemaine) {}

  void Ajouter(const TypeCours& cours, TypeDomaine semaines) {
    // Cut at the end of the week, so that no place beyond the grid is touched.
    const std::size_t fin = std::min<std::size_t>(cours.Place + cours.Duree, FParPlace.size());
    for (std::size_t place = cours.Place; place < fin; ++place) {
      TypeDomaine reste = semaines;
      // Each layer takes in the new weeks and passes on those it already had. If layer 0 has weeks
      // 1 and 2, adding 2 and 3 makes it 1 to 3 and leaves week 2, which becomes layer 1. Each
      // layer thus lies within the one before.
      for (TypeDomaine& couche : FParPlace[place]) reste &= std::exchange(couche, couche | reste);
      if (!reste.EstVide()) FParPlace[place].push_back(reste);
    }
  }
  // Where as many courses stand as the group has rooms.
  void AjouterSatures(Cardinal nombreSalles, SemainesParPlace& prises) const {
    const Cardinal derniere = nombreSalles - 1;  // 0 wraps beyond every layer
    for (Cardinal place = 0; place < FParPlace.size(); ++place) {
      // With 3 rooms, layer 2 holds the weeks in which at least 3 courses stand there. A place
      // with fewer layers is never full.
      if (derniere < FParPlace[place].size()) prises.Ajouter(place, place, FParPlace[place][derniere]);
    }
  }

 private:
  std::vector<std::vector<TypeDomaine>> FParPlace;
};

}  // namespace

// One pass through all relations: they and their courses follow each other in memory, those of a room do not.
OccupationSalles::OccupationSalles(const TBaseXiCX& base)
    : FBase(base),
      FRevision(Revision()),
      FSalles(base.Ressource.Numeros().DuRang(base.Ressource.NombreArticles()) + 1) {
  // Entry 0 needs a grid of full size: a room without a group has 0 as its group, and the search
  // reads that grid like any other.
  FSalles[0].Prises = SemainesParPlace(*base.ParametresTemps);
  for (const Cardinal numero : ParcourirRessourcesDuGenre(base, TypeGenreRessource::Salle)) {
    const bool estUnGroupe = base.Ressource.EstUnGroupeDeSalles(numero);
    FSalles[numero] = {SemainesRefusees(base, numero),
                       estUnGroupe ? numero : TRequetesSalles::NumeroGroupeDeSalles(base, numero)};
  }
  std::unordered_map<Cardinal, CouchesDeCours> groupes;
  for (const Cardinal numero : base.RelationCours.Numeros()) {
    const TypeRelationCours& relation = base.RelationCours.Get(numero);
    if (relation.Genre != TypeGenreRessource::Salle) continue;
    const TypeCours& cours = base.Cours.Get(relation.NumeroCours);
    if (!cours.EstPlace() || cours.EstPere()) continue;
    const TypeDomaine semaines = relation.DomaineRelation & cours.DomaineCours;
    auto& [prises, groupe] = FSalles[relation.NumeroRessource];
    // A course tied to the group itself takes one unnamed room, so it must not mark the whole
    // group as taken. One in a named room marks that room and also counts towards its group below.
    if (groupe != relation.NumeroRessource) prises.Ajouter(cours, semaines);
    if (groupe != 0) groupes.try_emplace(groupe, *base.ParametresTemps).first->second.Ajouter(cours, semaines);
  }
  for (const auto& [groupe, couches] : groupes) {
    couches.AjouterSatures(TSalle::NombreOccurrences(base, groupe), FSalles[groupe].Prises);
  }
}

// Revisions only grow: their sum is the same as long as each one is.
std::uint64_t OccupationSalles::Revision() const {
  // Each table that the constructor reads must be in this sum, otherwise EstAJour would not notice
  // its changes.
  return FBase.Cours.Revision() + FBase.RelationCours.Revision() + FBase.DisponibiliteRessource.Revision() +
         FBase.Ressource.Revision() + FBase.RelationRessources.Revision() + FBase.ParametresTemps.Revision();
}

std::vector<TCardinalDynArray> OccupationSalles::SallesLibresParPlace(const TCardinalDynArray& salles, Cardinal duree,
                                                                      TypeDomaine domaine) const {
  const Cardinal parJour = FBase.ParametresTemps->PlacesParJour;
  // Also ensures that parJour is at least 1 before the divisions below.
  if (duree == 0 || duree > parJour || domaine.EstVide()) return {};
  std::vector<TCardinalDynArray> libres(FBase.ParametresTemps->PlacesParSemaine);
  for (const Cardinal numero : salles) {
    const SemainesParPlace& siennes = FSalles.at(numero).Prises;
    const SemainesParPlace& duGroupe = FSalles.at(FSalles[numero].Groupe).Prises;
    Cardinal libresDeSuite = 0;
    // Goes backwards so that the count of free places in a row, from this one on, is known at
    // once.
    for (std::size_t place = libres.size(); place-- > 0;) {
      const std::size_t resteDuJour = parJour - place % parJour;
      // The last place of a day starts a new count, so that no course runs on into the next day.
      if (resteDuJour == 1) libresDeSuite = 0;
      const bool prise = !((siennes.En(place) | duGroupe.En(place)) & domaine).EstVide();
      libresDeSuite = prise ? 0 : libresDeSuite + 1;
      // With 8 places a day and a length of 2, suppose 13 is taken and 14 and 15 are free: 15 has
      // only 1 place left in the day, so the room is listed; 14 counts 2 and is listed; 13 counts
      // 0 with 3 left and is not.
      if (libresDeSuite >= duree || resteDuJour < duree) libres[place].push_back(numero);
    }
  }
  return libres;
}
