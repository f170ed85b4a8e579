/*
 * Answers which wishes and refusals of resources apply to given weeks or to a given place of the
 * grid. The lists start from the articles of one resource and drop those outside the weeks; for
 * several resources they are merged through a set. The summary for a place goes through the index
 * itself and gathers weeks instead of articles.
 */
#include "domaine/ressources/disponibilite_ressource.h"

#include "types/collections/ensemble.h"

TXiDisponibiliteRessource::TXiDisponibiliteRessource(TBaseXiCX& base)
    : TXiDisponibilite(base, "TXiDisponibiliteRessource", "DISPONIBILITERESSOURCE", "TXiRessource", ".IRS") {}

TCardinalDynArray TXiDisponibiliteRessource::ListeDisponibilitesDeRessource(Cardinal ressource,
                                                                            TypeDomaine domaine) const {
  TCardinalDynArray numeros = NumerosArticlesDArticleNumero(ressource);
  // One common week is enough to keep an article. Erasing doesn't reorder the others, so wishes
  // still come first.
  std::erase_if(numeros, [&](Cardinal numero) { return (Get(numero).DomaineDisponibilite & domaine).EstVide(); });
  return numeros;
}

TCardinalDynArray TXiDisponibiliteRessource::ListeDisponibilitesDeRessources(const TCardinalDynArray& ressources,
                                                                             TypeDomaine domaine) const {
  // The set keeps an article once even if a resource is listed twice, but the order of wishes
  // before refusals is lost.
  EnsembleCardinal numeros;
  for (const Cardinal ressource : ressources) numeros.AddArray(ListeDisponibilitesDeRessource(ressource, domaine));
  return numeros.ToArray();
}

TypeDomainesIndispoVoeux TXiDisponibiliteRessource::GetDomaineIndipoVoeuxRessources(
    const TCardinalDynArray& ressources, Cardinal place, TypeDomaine domaineRecherche) const {
  TypeDomainesIndispoVoeux domaines;
  for (const Cardinal ressource : ressources) {
    for (const Cardinal numero : FIndexParNumeroArticleEtGenre.Egaux(ressource)) {
      const R& disponibilite = Get(numero);
      // Both bounds count: for places 10 to 12, place 12 is kept and 13 is skipped.
      if (place < disponibilite.PlaceDebut || place > disponibilite.PlaceFin) continue;
      // The weeks asked for only select articles: with week 5 asked for, an article for weeks 1 to
      // 10 adds all ten.
      if ((disponibilite.DomaineDisponibilite & domaineRecherche).EstVide()) continue;
      (disponibilite.Genre == GRVoeu ? domaines.Souhaite : domaines.Indisponible) |= disponibilite.DomaineDisponibilite;
    }
  }
  return domaines;
}
