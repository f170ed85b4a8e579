/*
 * Answers questions about sites from the tables of the base: pauses, limits on changes, ranks by
 * name, and where a course or a room is. NumerosSitesDuCours stops at the course's own site and
 * counts a room without one at the default site. GetSitesConcernesParCours instead joins the own
 * site with those of the rooms, week by week, and drops 0. Both its forms feed SitesConcernes,
 * whose constructor empties the caller's list and enters the own site before the relations are
 * added one at a time.
 */
#include "regles/planning/sites.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/cours/relation_cours.h"
#include "domaine/parametres/site.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/site.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/cours.h"
#include "regles/ressources/ressources.h"
#include "types/collections/ensemble.h"

namespace {

// Pauses count from 1 and the vector from 0, so pause 3 reads Pauses[2]. A number out of range
// gives null, for which each caller has its own default.
const TypeParametresSite::TypePause* PauseNumero(const TBaseXiCX& base, Integer pause) {
  const auto& pauses = base.ParametresSite->Pauses;
  return pause >= 1 && pause <= std::ssize(pauses) ? &pauses[static_cast<std::size_t>(pause - 1)] : nullptr;
}

// Gathers the sites of a course, one relation after the other.
class SitesConcernes {
 public:
  SitesConcernes(const TBaseXiCX& base, const TypeCours& cours, TypeDomaine domaine, TypeNumerosEtDomaines& sites,
                 bool aussiHorsPotentiel)
      : FBase(base), FDomaine(domaine), FSites(sites) {
    // Stays empty unless asked for. With weeks 1 to 10 in `domaine` and a potential of 3 to 8, it
    // holds 1, 2, 9 and 10.
    if (aussiHorsPotentiel) FHorsPotentiel = domaine - cours.DomainePotentiel;
    sites.clear();
    Ajouter(cours.NumeroSite, domaine);
  }

  void AjouterRelation(TypeGenreRessource genre, Cardinal ressource, TypeDomaine semaines) {
    semaines &= FDomaine;
    // Tested before FHorsPotentiel is joined: a room unused in `domaine` brings no site, even for
    // weeks outside the potential.
    if (genre != TypeGenreRessource::Salle || semaines.EstVide()) return;
    if (const TypeRessource* salle = FBase.Ressource.TryGet(ressource))
      Ajouter(salle->NumeroSite, semaines | FHorsPotentiel);
  }

 private:
  void Ajouter(Cardinal site, TypeDomaine semaines) {
    if (site == 0 || semaines.EstVide()) return;
    // The search needs FSites sorted by number; inserting at the place found keeps it so, with one
    // entry for each site.
    auto place = std::ranges::lower_bound(FSites, site, {}, &TypeNumeroEtDomaine::Numero);
    if (place == FSites.end() || place->Numero != site) place = FSites.insert(place, {site, {}});
    place->Domaine |= semaines;
  }

  const TBaseXiCX& FBase;
  TypeDomaine FDomaine, FHorsPotentiel;
  TypeNumerosEtDomaines& FSites;
};

}  // namespace

bool TSites::GetActivationPause(const TBaseXiCX& base, Integer numero) {
  const auto* pause = PauseNumero(base, numero);
  return pause && pause->Activation;
}

Cardinal TSites::GetPlacePause(const TBaseXiCX& base, Integer numero) {
  const auto* pause = PauseNumero(base, numero);
  return pause ? pause->Position : base.ParametresTemps->PlacesParJourMoins1();
}

// Rooms get as many changes as the day has places, so the limit never binds them. Genres other
// than rooms and teachers fall under the limit for pupils.
Integer TSites::GetMaxChangements(const TBaseXiCX& base, TypeGenreRessource genre) {
  if (genre == TypeGenreRessource::Salle) return static_cast<Integer>(base.ParametresTemps->PlacesParJour);
  const TypeParametresSite& reglages = *base.ParametresSite;
  return genre == TypeGenreRessource::Professeur ? reglages.MaxChangementProf : reglages.MaxChangementEleves;
}

bool TSites::EstSiteUtilise(const TBaseXiCX& base, Cardinal site) {
  return !base.Ressource.NumerosArticlesDeSiteNumero(site).empty() ||
         !base.Cours.NumerosArticlesDeSiteNumero(site).empty();
}

bool TSites::EstUnSiteParDefaut(const TBaseXiCX& base, Cardinal site) {
  return site != 0 && site == base.Site.GetNumeroSiteParDefaut(TypeGenreSiteDe::Site);
}

Cardinal TSites::GetNumeroSite(const TBaseXiCX& base, Cardinal ordreTri) {
  return base.Site.FIndexParNom.NumeroDuRang(ordreTri);
}

Cardinal TSites::GetOrdreDansTri(const TBaseXiCX& base, Cardinal site) {
  // With 5 sites, an unknown one gets 6, after ranks 1 to 5.
  return base.Site.Existe(site) ? base.Site.FIndexParNom.RangDuNumero(site) : base.Site.NombreArticles() + 1;
}

TCardinalDynArray TSites::NumerosSitesDuCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine) {
  const TypeCours* article = base.Cours.TryGet(cours);
  if (!article) return {};
  if (article->NumeroSite != 0) return {article->NumeroSite};
  EnsembleCardinal sites;
  for (const Visite& visite : RessourcesDuCours(base, cours, {TypeGenreRessource::Salle}, domaine)) {
    const TypeRessource* salle = base.Ressource.TryGet(visite.Ressource);
    if (!salle) continue;
    sites.Add(salle->NumeroSite != 0 ? salle->NumeroSite : base.Site.GetNumeroSiteParDefaut(TypeGenreSiteDe::Site));
  }
  return {sites.begin(), sites.end()};
}

Cardinal TRequetesSites::NumeroSiteDeRessourceNumero(const TBaseXiCX& base, Cardinal salle) {
  const TypeRessource* ressource = base.Ressource.TryGet(salle);
  if (!ressource || ressource->Genre != TypeGenreRessource::Salle) return 0;
  const bool estGroupe = TXiRessource::EstUnGroupeDeSalles(*ressource);
  const TypeRessource* groupe =
      estGroupe ? nullptr : base.Ressource.TryGet(TRequetesSalles::NumeroGroupeDeSalles(base, salle));
  // The group's site wins even when it is 0: a room at site 3 in a group without site gives 0.
  return (groupe ? groupe : ressource)->NumeroSite;
}

bool TRequetesSites::GetSitesConcernesParCours(const TBaseXiCX& base, Cardinal numero, TypeDomaine domaine,
                                               TypeNumerosEtDomaines& sites, bool aussiHorsPotentiel) {
  const TypeCours* cours = base.Cours.TryGet(numero);
  if (!cours) {
    // Emptied here too, since no SitesConcernes is built to do it and the caller would keep the
    // sites of an earlier call.
    sites.clear();
    return false;
  }
  SitesConcernes concernes(base, *cours, domaine, sites, aussiHorsPotentiel);
  for (const Cardinal relation : base.RelationCours.RelationsDuCours(numero)) {
    const TypeRelationCours& contenu = base.RelationCours.Get(relation);
    concernes.AjouterRelation(contenu.Genre, contenu.NumeroRessource, contenu.DomaineRelation);
  }
  return !sites.empty();
}

bool TRequetesSites::GetSitesConcernesParCours(const TBaseXiCX& base, const TypeCours& cours,
                                               std::span<const Visite> relations, TypeDomaine domaine,
                                               TypeNumerosEtDomaines& sites, bool aussiHorsPotentiel) {
  SitesConcernes concernes(base, cours, domaine, sites, aussiHorsPotentiel);
  // Visits of other genres may be passed, as AjouterRelation keeps only rooms.
  for (const Visite& visite : relations) concernes.AjouterRelation(visite.Genre, visite.Ressource, visite.Domaine);
  return !sites.empty();
}
