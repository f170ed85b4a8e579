#include "regles/planning/sites.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/referentiel/site.h"
#include "domaine/ressources/ressource.h"
#include "regles/cours/cours.h"
#include "regles/ressources/ressources.h"
#include "types/collections/ensemble.h"

Cardinal TSites::GetOrdreDansTri(const TBaseXiCX& base, Cardinal site) {
  return base.Site.Existe(site) ? base.Site.Index(2).RangDuNumero(site) : base.Site.NombreArticles() + 1;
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
  return (groupe ? groupe : ressource)->NumeroSite;
}
