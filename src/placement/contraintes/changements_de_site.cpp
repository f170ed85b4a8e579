// People change sites only during a pause, and only so many times a day.

#include "domaine/base_xi.h"
#include "domaine/parametres/site.h"
#include "placement/contraintes/contraintes.h"
#include "placement/contraintes/cumul.h"
#include "regles/planning/sites.h"

namespace {

// The weeks in which the course takes place on that site and on no other.
TypeDomaine SurCeSeulSite(const TContexteEval& c, Cardinal site) {
  TypeDomaine ici, ailleurs;
  for (const TypeNumeroEtDomaine& un : c.Sites) (un.Numero == site ? ici : ailleurs) |= un.Domaine;
  return ici - ailleurs;
}

// The weeks in which a cousin begins, or ends, at a place of the day.
struct Voisins {
  TypeDomaine Presents, Ailleurs;

  void Ajouter(TypeDomaine presents, TypeDomaine ailleurs) {
    Presents |= presents;
    Ailleurs |= ailleurs;
  }
  // The weeks in which the nearest cousin is elsewhere, from what holds one place further away.
  TypeDomaine Changements(TypeDomaine plusLoin) const { return Ailleurs | (plusLoin - Presents); }
};

void MarquerChangementsHorsPause(const TContexteEval& c, const TRessourceEvaluee& ressource, Integer jour,
                                 const ParHoraire<bool>& pauses, std::vector<Voisins>& debuts,
                                 std::vector<Voisins>& fins, Marques& marques) {
  const TypeHoraire finDuJour = c.Master.NbHoraires();
  debuts.assign(finDuJour + 1, {});
  fins.assign(finDuJour + 1, {});
  for (const auto& [cousin, site, semaines] : ressource.SitesDesCousins[jour]) {
    const TypeDomaine ailleurs = semaines - SurCeSeulSite(c, site);
    debuts[cousin->Coord.Horaire].Ajouter(semaines, ailleurs);
    fins[std::min(cousin->Fin(), finDuJour)].Ajouter(semaines, ailleurs);
  }
  TypeDomaine changements;
  for (TypeHoraire fin = finDuJour; fin >= c.Duree; --fin) {
    changements = pauses[fin] ? TypeDomaine() : debuts[fin].Changements(changements);
    marques.Ajouter(&ressource, DSitesHeureTransition, GrilleDuJour(jour, fin - c.Duree, fin - c.Duree), changements);
  }
  changements = {};
  for (TypeHoraire debut = 0; debut < finDuJour; ++debut) {
    changements = pauses[debut] ? TypeDomaine() : fins[debut].Changements(changements);
    marques.Ajouter(&ressource, DSitesHeureTransition, GrilleDuJour(jour, debut, debut), changements);
  }
}

// Where a resource is at each place of a day, in all weeks at once. On several sites at a time is a site of its own.
class Itineraire {
 public:
  Itineraire(const TContexteEval& c, std::span<const SiteDeCousin> cousins) : FContexte(c), FCousins(cousins) {
    for (const TypeNumeroEtDomaine& site : c.Sites) Rang(site.Numero);
    for (const SiteDeCousin& cousin : cousins) FRangs.push_back(Rang(cousin.Site));
    FParHoraire.resize(c.Master.NbHoraires() * FSites.size());
    FDerniers.resize(FSites.size() + 1);
  }

  // With the course at that start, in place of the cousins that it meets there.
  TCumul Changements(TypeHoraire debut) {
    std::ranges::fill(FParHoraire, TypeDomaine());
    for (std::size_t i = 0; i < FContexte.Sites.size(); ++i) SitesDe(debut)[i] = FContexte.Sites[i].Domaine;
    for (std::size_t i = 0; i < FCousins.size(); ++i) {
      const TCousinage& cousin = *FCousins[i].Cousin;
      if (cousin.Chevauche(debut, FContexte.Duree)) continue;
      const TypeHoraire fin = std::min(cousin.Fin(), FContexte.Master.NbHoraires());
      for (TypeHoraire h = cousin.Coord.Horaire; h < fin; ++h) SitesDe(h)[FRangs[i]] |= FCousins[i].Domaine;
    }
    std::ranges::fill(FDerniers, TypeDomaine());
    TCumul changements;
    for (TypeHoraire h = 0; h < FContexte.Master.NbHoraires(); ++h) changements.Incrementer(Avancer(SitesDe(h)));
    return changements;
  }

 private:
  std::size_t Rang(Cardinal site) {
    const std::size_t rang = std::ranges::find(FSites, site) - FSites.begin();
    if (rang == FSites.size()) FSites.push_back(site);
    return rang;
  }
  std::span<TypeDomaine> SitesDe(TypeHoraire h) { return {FParHoraire.data() + h * FSites.size(), FSites.size()}; }

  // Goes on to these sites; answers the weeks in which that is a change.
  TypeDomaine Avancer(std::span<const TypeDomaine> sites) {
    TypeDomaine occupees, plusieurs, changements;
    for (const TypeDomaine semaines : sites) {
      plusieurs |= occupees & semaines;
      occupees |= semaines;
    }
    for (std::size_t i = 0; i < FDerniers.size(); ++i) {
      const TypeDomaine ici = i < sites.size() ? sites[i] - plusieurs : plusieurs;
      changements |= (FDerniers[i] & occupees) - ici;
      FDerniers[i] = ici | (FDerniers[i] - occupees);
    }
    return changements;
  }

  const TContexteEval& FContexte;
  const std::span<const SiteDeCousin> FCousins;
  TCardinalDynArray FSites;         // those of the course first
  std::vector<std::size_t> FRangs;  // in FSites, of each cousin
  std::vector<TypeDomaine> FParHoraire;
  std::vector<TypeDomaine> FDerniers;  // where the resource was last
};

}  // namespace

void ContrainteSitePauses(const TContexteEval& c, Marques& marques) {
  const TypeParametresSite& reglages = *c.Base().ParametresSite;
  if (c.Sites.empty() || !reglages.SitesActifsSurPause()) return;
  ParHoraire<bool> pauses{};
  for (const TypeParametresSite::TypePause& pause : reglages.Pauses) {
    if (pause.Activation && pause.Position < pauses.size()) pauses[pause.Position] = true;
  }
  std::vector<Voisins> debuts, fins;
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    if (ressource.SitesDesCousins.Tous.empty()) continue;
    for (const Integer jour : c.Jours()) MarquerChangementsHorsPause(c, ressource, jour, pauses, debuts, fins, marques);
  }
}

void ContrainteSiteNbChangements(const TContexteEval& c, Marques& marques) {
  TypeDomaine avecSite;
  for (const TypeNumeroEtDomaine& site : c.Sites) avecSite |= site.Domaine;
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    const Integer maximum = std::max<Integer>(0, TSites::GetMaxChangements(c.Base(), ressource.Genre()));
    if (ressource.SitesDesCousins.Tous.empty() || maximum >= c.Master.NbHoraires()) continue;
    for (const Integer jour : c.Jours()) {
      const std::span<const SiteDeCousin> cousins = ressource.SitesDesCousins[jour];
      TypeDomaine ailleurs;
      for (const SiteDeCousin& cousin : cousins)
        ailleurs |= (cousin.Domaine & avecSite) - SurCeSeulSite(c, cousin.Site);
      if (ailleurs.EstVide()) continue;
      Itineraire itineraire(c, cousins);
      for (const TypeHoraire h : c.Horaires()) {
        marques.Ajouter(&ressource, DSitesNbTransitions, GrilleDuJour(jour, h, h),
                        itineraire.Changements(h).DomaineDepassantSeuil(maximum, ailleurs));
      }
    }
  }
}
