// People need time to go from the site of one course to that of the next: places of a day, or days, or weeks.

#include "regles/planning/trajets.h"

#include "domaine/base_xi.h"
#include "placement/contraintes/contraintes.h"

namespace {

// From a site of the course to that of a cousin, and back.
struct DureesTrajet {
  Cardinal SiteDuCours, SiteDuCousin;
  TypeDureeTrajetSite Aller, Retour;
};

// Calls visiter(ressource, site of a cousin, weeks of a different site of the course, durations).
template <typename Visiter>
void ParcourirTrajets(const TContexteEval& c, Visiter visiter) {
  std::vector<DureesTrajet> connus;
  const auto durees = [&](Cardinal duCours, Cardinal duCousin) {
    for (const DureesTrajet& connu : connus) {
      if (connu.SiteDuCours == duCours && connu.SiteDuCousin == duCousin) return connu;
    }
    return connus.emplace_back(DureesTrajet{duCours, duCousin,
                                            TSites::GetDureeTrajetEntreSites(c.Base(), duCours, duCousin),
                                            TSites::GetDureeTrajetEntreSites(c.Base(), duCousin, duCours)});
  };
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    for (const SiteDeCousin& autre : ressource.SitesDesCousins.Tous) {
      for (const TypeNumeroEtDomaine& site : c.Sites) {
        if (site.Numero != autre.Site) visiter(ressource, autre, site.Domaine, durees(site.Numero, autre.Site));
      }
    }
  }
}

TypeHoraire EnPlacesDuJour(TypeDureeTrajetSite trajet) {
  return trajet.Unite == cDureeEnPlaces ? EnHoraire(trajet.Duree) : 0;
}

// A delay in weeks closes weeks of the calendar; `reste` days of the first, the cousin's own, lie on that side.
Integer EnJours(TypeDureeTrajetSite trajet, Integer reste) {
  constexpr Integer kJoursDeLAnnee = 7 * TypeDomaine::kDerniereSemaine;
  if (trajet.Unite == cDureeEnJours) return std::min(trajet.Duree, kJoursDeLAnnee);
  return trajet.Unite == cDureeEnSemaines ? 7 * (trajet.Duree - 1) + reste : 0;
}

TypeDomaine DecalerSemaines(TypeDomaine semaines, Integer decalage) {
  const auto bits = static_cast<std::uint64_t>(semaines.EnInt64());
  return TypeDomaine::DepuisInt64(static_cast<std::int64_t>(decalage < 0 ? bits >> -decalage : bits << decalage));
}

}  // namespace

void ContrainteSiteTrajet(const TContexteEval& c, Marques& marques) {
  ParcourirTrajets(c, [&](const TRessourceEvaluee& ressource, const SiteDeCousin& autre, TypeDomaine semaines,
                          const DureesTrajet& durees) {
    const TCousinage& cousin = *autre.Cousin;
    semaines &= autre.Domaine;
    marques.Ajouter(&ressource, DSitesDureeTrajet, c.DebutsAvant(cousin, EnPlacesDuJour(durees.Aller)), semaines,
                    &cousin);
    marques.Ajouter(&ressource, DSitesDureeTrajet, c.DebutsApres(cousin, EnPlacesDuJour(durees.Retour)), semaines,
                    &cousin);
  });
}

// Days are those of the calendar, and the cousin's own is the first of them on either side.
void ContrainteSiteTrajetLong(const TContexteEval& c, Marques& marques) {
  if (c.Sites.empty() || !TSites::BaseContientSiteLointain(c.Base())) return;
  const TJoursOuvres& jours = c.Base().ParametresTemps->JoursOuvres;
  ParcourirTrajets(c, [&](const TRessourceEvaluee& ressource, const SiteDeCousin& autre, TypeDomaine semaines,
                          const DureesTrajet& durees) {
    const TypeCoordGrille coord = autre.Cousin->Coord;
    const TypeJourCX jourDuCousin = jours.IJourDansLaGrilleEnIJourCX(coord.Jour);
    const Integer avant = EnJours(durees.Aller, jourDuCousin), apres = EnJours(durees.Retour, 8 - jourDuCousin);
    if (avant == 0 && apres == 0) return;
    const auto interdire = [&](const TypeGrille& debuts, TypeDomaine quand) {
      marques.Ajouter(&ressource, DSitesDureeTrajet, debuts, quand & semaines, autre.Cousin);
    };
    interdire(GrilleDuJour(coord.Jour, avant > 0 ? 0 : coord.Horaire,
                           (apres > 0 ? c.Master.NbHoraires() : coord.Horaire) - 1),
              autre.Domaine);
    for (const Integer jour : c.Jours()) {
      const Integer ecart = jours.IJourDansLaGrilleEnIJourCX(jour) - jourDuCousin;
      TypeDomaine interdites;
      for (Integer decalage = -avant / 7 - 1; decalage <= apres / 7 + 1; ++decalage) {
        const Integer distance = 7 * decalage + ecart;
        if (distance != 0 && -avant < distance && distance < apres)
          interdites |= DecalerSemaines(autre.Domaine, decalage);
      }
      interdire(c.DebutsDuJour(jour), interdites);
    }
  });
}
