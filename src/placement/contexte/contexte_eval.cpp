/*
 * Gathers what the evaluation of a course needs to know about its resources. The constructor
 * builds the grid of starts and the evaluated resources; unless that grid is empty, it then goes
 * through the resources related to each one to collect the other courses that use them, sorted by
 * day. Sites come last, because they are read from those sorted lists. Places come from Master for
 * the courses it reports as moved and from the stored course for the others.
 */
#include "placement/contexte/contexte_eval.h"

#include <map>
#include <numeric>

#include "domaine/base_xi.h"
#include "domaine/parametres/site.h"
#include "domaine/parametres/temps.h"
#include "regles/planning/sites.h"
#include "regles/ressources/liens.h"
#include "regles/ressources/ressources.h"

namespace {

TypeHoraire DureeBornee(Cardinal duree) {
  return static_cast<TypeHoraire>(std::min(duree, TypeParametresTemps::kPlacesParJourMax));
}

// Those of a day keep their order.
ParJour<TCousinage> RangerParJour(const std::vector<TCousinage>& cousins) {
  ParJour<TCousinage> ranges{std::vector<TCousinage>(cousins.size())};
  // A counting sort: days 0, 2, 0 give Debuts 0, 2, 2, 3, so day 0 has positions 0 and 1, day 1
  // none and day 2 position 2. The filling advances a copy, which leaves Debuts as the bounds.
  for (const TCousinage& cousin : cousins) ++ranges.Debuts[cousin.Coord.Jour + 1];
  std::partial_sum(ranges.Debuts.begin(), ranges.Debuts.end(), ranges.Debuts.begin());
  auto suivants = ranges.Debuts;
  for (const TCousinage& cousin : cousins) ranges.Tous[suivants[cousin.Coord.Jour]++] = cousin;
  return ranges;
}

}  // namespace

TContexteEval::TContexteEval(TContexteMaster master, CoursEvalue cours, Cardinal duree,
                             const BesoinsEvaluation& besoins)
    : Master(std::move(master)), Cours(std::move(cours)), Besoins(besoins) {
  if (duree == 0) duree = Cours.Contenu.Duree;
  GrilleEval = Master.GrilleDesDebuts(duree);
  Duree = DureeBornee(duree);
  InitialiserRessourcesEvaluees();
  if (GrilleEstVide(GrilleEval)) return;

  Visites visites;
  std::vector<TCousinage> places;
  for (TRessourceEvaluee& ressource : RessourcesEvaluees) DeclarerCousinages(ressource, visites, places);
  if (Besoins.Sites && Base().ParametresSite->SitesActifs()) DeclarerSites();
}

void TContexteEval::InitialiserRessourcesEvaluees() {
  std::map<Cardinal, Visites> groupes;
  const auto creer = [&](Cardinal numero, Visites relations) {
    const TypeRessource* contenu = Base().Ressource.TryGet(numero);
    if (!contenu) return;
    TypeDomaine presence;
    for (const Visite& relation : relations) presence |= relation.Domaine;
    // Weeks in which the course could take place but without this resource. Taking only these from
    // Domaine() keeps the weeks outside DomainePotentiel: with a potential of 1 to 10, a presence
    // of 1 to 6 and Domaine() 5 to 12, what remains is 5, 6, 11 and 12.
    const TypeDomaine absence = Cours.Contenu.DomainePotentiel - presence;
    RessourcesEvaluees.push_back({numero, contenu, std::move(relations), presence, Domaine() - absence});
  };
  RessourcesEvaluees.reserve(Cours.Relations.size());
  for (const Visite& relation : Cours.Relations) {
    if (relation.Genre == TypeGenreRessource::Groupe) continue;  // its components have their own relations
    const bool salle = relation.Genre == TypeGenreRessource::Salle;
    if (salle && Base().Ressource.EstUnGroupeDeSalles(relation.Ressource)) {
      groupes[relation.Ressource].push_back(relation);
      continue;
    }
    creer(relation.Ressource, {relation});
    const Cardinal groupe = salle ? TRequetesSalles::NumeroGroupeDeSalles(Base(), relation.Ressource) : 0;
    if (groupe != 0) groupes[groupe].push_back(relation);
  }
  // Groups wait until now so that their own relations and those of their rooms are united into one
  // presence.
  for (auto& [groupe, relations] : groupes) creer(groupe, std::move(relations));
}

// Fathers are seen through their sons, and the sons of the evaluated course move with it.
bool TContexteEval::EstUnCousin(Cardinal numero, const TypeCours& cours) const {
  if (numero == Cours.Numero || cours.EstPere()) return false;
  return !Cours.Contenu.EstPere() || TRequetesCours::NumeroPere(Base(), numero) != Cours.Numero;
}

void TContexteEval::AjouterPlacements(const Visite& visite, const TypeCours& cours,
                                      std::vector<TCousinage>& cousins) const {
  const auto ajouter = [&](Cardinal place, TypeDomaine semaines) {
    if (place >= Master.NbPlaces() || semaines.EstVide()) return;
    cousins.push_back({semaines, &cours, visite.Cours, visite.Ressource, Master.PlaceEnCoord(place),
                       DureeBornee(cours.Duree), visite.Genre});
  };
  // For a moved course the stored Place is ignored and Master's placements count, possibly
  // several, each for its own weeks.
  if (Master.EstDeplace(visite.Cours)) {
    const PlacementsDuCours placements = Master.GetPlacements(visite.Cours, visite.Domaine);
    for (const TypeNumeroEtDomaine& place : placements.Places) ajouter(place.Numero, place.Domaine & visite.Domaine);
  } else if (cours.EstPlace()) {
    ajouter(cours.Place, cours.DomaineCours & visite.Domaine);
  }
}

void TContexteEval::DeclarerSoiMeme(TRessourceEvaluee& ressource, Cardinal apparentee, TypeDomaine semaines) const {
  const TypeCours& cours = Cours.Contenu;
  const TypeCoordGrille coord = CoordDuCours();
  for (const Visite& relation : Cours.Relations) {
    if (relation.Ressource != apparentee) continue;
    const TypeDomaine communes = relation.Domaine & semaines;
    if (!(communes & Domaine()).EstVide()) ressource.Synchrones.push_back(communes & Domaine());
    // Empty unless DeclarerCousinages widened semaines, since DomaineRessource lies within
    // Domaine(). When it did, a relation and a course over weeks 1 to 10 with Domaine() 4 to 6
    // give 4 to 6 to Synchrones, and 1 to 3 and 7 to 10 to HorsDomaine.
    const TypeDomaine dehors = (communes - Domaine()) & cours.DomaineCours;
    if (dehors.EstVide() || CoordEstNulle(coord)) continue;
    ressource.HorsDomaine.push_back({dehors, Base().Cours.TryGet(Cours.Numero), Cours.Numero, apparentee, coord,
                                     DureeBornee(cours.Duree), relation.Genre});
  }
}

void TContexteEval::DeclarerCousinages(TRessourceEvaluee& ressource, Visites& visites,
                                       std::vector<TCousinage>& places) const {
  const bool horsDomaine = LimiteeDansLAnnee(ressource);
  // A resource absent from all of Domaine() has no weeks to look at there; one limited over the
  // year still looks at the weeks outside.
  TypeDomaine semaines = (ressource.DomainePresence & Domaine()).EstVide() ? TypeDomaine() : ressource.DomaineRessource;
  if (horsDomaine) semaines |= ~Domaine();
  if (semaines.EstVide()) return;

  places.clear();
  for (const Cardinal apparentee : ListeRessourcesLieesSelonOptions(
           Base(), ressource.Numero, {.AvecParties = true, .Elargies = true, .SallesDuGroupe = true})) {
    DeclarerSoiMeme(ressource, apparentee, semaines);
    for (const Visite& visite : CoursDeRessource(Base(), apparentee, semaines, Liens::Separes, visites)) {
      const TypeCours& cours = Base().Cours.Get(visite.Cours);
      if (!EstUnCousin(visite.Cours, cours)) continue;
      AjouterPlacements(visite, cours, places);
      if (!Besoins.NonPlaces) continue;
      const TypeDomaine nonPlace = Master.GetPlacements(visite.Cours, visite.Domaine & Domaine()).NonPlace;
      if (nonPlace.EstVide()) continue;
      ressource.NonPlaces.push_back(
          {nonPlace, &cours, visite.Cours, visite.Ressource, {}, DureeBornee(cours.Duree), visite.Genre});
    }
  }
  if (horsDomaine) {
    for (TCousinage& cousin : places) {
      // The copy must be taken before the cousin is cut down: weeks 3 to 8 with Domaine() 5 to 6
      // give 3, 4, 7 and 8 to HorsDomaine and leave 5 and 6 in places. A cousin wholly outside
      // ends up empty and is erased.
      if (!Domaine().Contient(cousin.Domaine)) ressource.HorsDomaine.emplace_back(cousin).Domaine -= Domaine();
      cousin.Domaine &= Domaine();
    }
    std::erase_if(places, [](const TCousinage& cousin) { return cousin.Domaine.EstVide(); });
  }
  ressource.Fixes = RangerParJour(places);
}

void TContexteEval::DeclarerSites() {
  if (!TRequetesSites::GetSitesConcernesParCours(Base(), Cours.Contenu, Cours.Relations, Domaine(), Sites, true))
    return;
  TypeNumerosEtDomaines sites;
  for (TRessourceEvaluee& ressource : RessourcesEvaluees) {
    if (ressource.EstSalle()) continue;
    ParJour<SiteDeCousin>& desCousins = ressource.SitesDesCousins;
    desCousins.Tous.reserve(ressource.Fixes.Tous.size());
    for (Integer jour = 0; jour < Master.GrilleMaster().NbJours(); ++jour) {
      for (const TCousinage& cousin : ressource.Fixes[jour]) {
        TRequetesSites::GetSitesConcernesParCours(Base(), cousin.NumeroCousin, cousin.Domaine, sites, false);
        // The pointer leads into Fixes, which therefore must not be rebuilt or reordered while
        // SitesDesCousins is in use.
        for (const TypeNumeroEtDomaine& site : sites) desCousins.Tous.push_back({&cousin, site.Numero, site.Domaine});
      }
      // Set for each day, even one without cousins, so that its range starts where the previous
      // one ends.
      desCousins.Debuts[jour + 1] = desCousins.Tous.size();
    }
  }
}
