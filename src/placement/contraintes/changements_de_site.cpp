// People change sites only during a pause, and only so many times a day.

#include <numeric>

#include "domaine/base_xi.h"
#include "domaine/parametres/site.h"
#include "placement/contraintes/contraintes.h"
#include "placement/contraintes/cumul.h"
#include "regles/planning/sites.h"

namespace {

// The weeks in which the course takes place on another site, be it beside that one.
TypeDomaine SurUnAutreSite(const TContexteEval& c, Cardinal site) {
  TypeDomaine ailleurs;
  for (const TypeNumeroEtDomaine& un : c.Sites) {
    if (un.Numero != site) ailleurs |= un.Domaine;
  }
  return ailleurs;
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
    const TypeDomaine ailleurs = semaines & SurUnAutreSite(c, site);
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

// Where a resource is through a day, in all weeks at once. On several sites at a time is a site of its own. The day is
// cut into stages wherever a cousin begins or ends.
class Itineraire {
 public:
  explicit Itineraire(const TContexteEval& c) : FContexte(c) {
    for (const TypeNumeroEtDomaine& site : c.Sites) Rang(site.Numero);
  }

  void Initialiser(std::span<const SiteDeCousin> cousins) {
    const TypeHoraire finDuJour = FContexte.Master.NbHoraires();
    std::fill_n(FEtapes.begin(), finDuJour + 1, 0);
    for (const SiteDeCousin& un : cousins) {
      FEtapes[un.Cousin->Coord.Horaire] = FEtapes[std::min(un.Cousin->Fin(), finDuJour)] = 1;
    }
    FEtapes[0] = 0;
    FEtapes[finDuJour] = 1;
    std::partial_sum(FEtapes.begin(), FEtapes.begin() + finDuJour + 1, FEtapes.begin());
    FSites.resize(FContexte.Sites.size());
    FSejours.clear();
    for (const auto& [cousin, site, semaines] : cousins) {
      FSejours.push_back(
          {cousin, Rang(site), FEtapes[cousin->Coord.Horaire], FEtapes[std::min(cousin->Fin(), finDuJour)], semaines});
    }
  }

  // The weeks that may have more changes, whatever the start. In a week, the day falls into stretches with the same
  // cousins: each brings one change at most, and each change enters or leaves one that is not where the course is.
  TypeDomaine SemainesSuspectes(Integer maximum, TypeDomaine semaines) const {
    struct Etape {
      TypeDomaine Bord, Presents, Ailleurs;
    };
    std::vector<Etape> etapes(NombreEtapes() + 1);
    for (const Sejour& sejour : FSejours) {
      etapes[sejour.Debut].Bord |= sejour.Domaine;
      etapes[sejour.Fin].Bord |= sejour.Domaine;
      const TypeDomaine ailleurs = sejour.Domaine & SurUnAutreSite(FContexte, FSites[sejour.Site]);
      for (Integer etape = sejour.Debut; etape < sejour.Fin; ++etape) {
        etapes[etape].Presents |= sejour.Domaine;
        etapes[etape].Ailleurs |= ailleurs;
      }
    }
    TCumul toutes, ailleurs;
    for (const Etape& etape : etapes) {
      toutes.Incrementer(etape.Bord & etape.Presents);
      ailleurs.Incrementer(etape.Bord & etape.Ailleurs, 2);
    }
    return toutes.DomaineDepassantSeuil(maximum, ailleurs.DomaineDepassantSeuil(maximum, semaines));
  }

  // The weeks with more changes when the course has that start, in place of the cousins that it meets there.
  TypeDomaine TropDeChangements(TypeHoraire debut, Integer maximum, TypeDomaine semaines) {
    FParEtape.assign(NombreEtapes() * FSites.size(), {});
    for (std::size_t i = 0; i < FContexte.Sites.size(); ++i) SitesDe(FEtapes[debut])[i] = FContexte.Sites[i].Domaine;
    for (const Sejour& sejour : FSejours) {
      if (sejour.Cousin->Chevauche(debut, FContexte.Duree)) continue;
      for (Integer etape = sejour.Debut; etape < sejour.Fin; ++etape) SitesDe(etape)[sejour.Site] |= sejour.Domaine;
    }
    FDerniers.assign(FSites.size() + 1, {});
    TCumul changements;
    for (Integer etape = 0; etape < NombreEtapes(); ++etape) {
      const TypeDomaine changent = Avancer(SitesDe(etape)) & semaines;
      if (!changent.EstVide()) changements.Incrementer(changent);
    }
    return changements.DomaineDepassantSeuil(maximum, semaines);
  }

 private:
  struct Sejour {
    const TCousinage* Cousin;
    std::size_t Site;    // in FSites
    Integer Debut, Fin;  // its first stage, and the one after its last
    TypeDomaine Domaine;
  };

  Integer NombreEtapes() const { return FEtapes[FContexte.Master.NbHoraires()]; }
  std::size_t Rang(Cardinal site) {
    const std::size_t rang = std::ranges::find(FSites, site) - FSites.begin();
    if (rang == FSites.size()) FSites.push_back(site);
    return rang;
  }
  std::span<TypeDomaine> SitesDe(Integer etape) { return {FParEtape.data() + etape * FSites.size(), FSites.size()}; }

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
  TCardinalDynArray FSites;     // those of the course first
  ParHoraire<Integer> FEtapes;  // of each place of the day
  std::vector<Sejour> FSejours;
  std::vector<TypeDomaine> FParEtape;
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
  Itineraire itineraire(c);
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    const Integer maximum = std::max<Integer>(0, TSites::GetMaxChangements(c.Base(), ressource.Genre()));
    if (ressource.SitesDesCousins.Tous.empty() || maximum >= c.Master.NbHoraires()) continue;
    for (const Integer jour : c.Jours()) {
      itineraire.Initialiser(ressource.SitesDesCousins[jour]);
      const TypeDomaine suspectes = itineraire.SemainesSuspectes(maximum, avecSite);
      if (suspectes.EstVide()) continue;
      for (const TypeHoraire h : c.Horaires()) {
        marques.Ajouter(&ressource, DSitesNbTransitions, GrilleDuJour(jour, h, h),
                        itineraire.TropDeChangements(h, maximum, suspectes));
      }
    }
  }
}
