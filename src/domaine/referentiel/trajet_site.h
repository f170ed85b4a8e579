/*
 * Stores directed journeys between two sites with their duration, and finds them from either end.
 * Two indexes hold the same pairs in opposite order, so a search by departure or by arrival each
 * has its own; the accessors by article number answer 0 when the article does not exist.
 */
#pragma once

#include "domaine/table.h"

struct TypeTrajetSite {
  Cardinal Ident = 0, NumeroSiteA = 0, NumeroSiteB = 0;
  // 0 by default, so a result of 0 from DureeTrajetSite does not prove that the journey is
  // missing.
  Integer DureeTrajet = 0;
};

// How long it takes to go from one site to another.
class TXiTrajetSite : public TXiCX<TypeTrajetSite> {
 public:
  explicit TXiTrajetSite(TBaseXiCX& base);

  // The order counts: 2 to 3 and 3 to 2 are two articles.
  Cardinal NumeroArticleDeSiteAEtSiteB(Cardinal siteA, Cardinal siteB) const {
    return FIndexParSiteAEtSiteB.Trouver(siteA, siteB);
  }
  TCardinalDynArray NumerosArticlesDeSiteANumero(Cardinal site) const { return FIndexParSiteAEtSiteB.Lister(site); }
  TCardinalDynArray NumerosArticlesDeSiteBNumero(Cardinal site) const { return FIndexParSiteBEtSiteA.Lister(site); }
  TCardinalDynArray NumerosSiteBsDeSiteANumero(Cardinal site) const {
    return FIndexParSiteAEtSiteB.Extraire(&R::NumeroSiteB, site);
  }
  TCardinalDynArray NumerosSiteAsDeSiteBNumero(Cardinal site) const {
    return FIndexParSiteBEtSiteA.Extraire(&R::NumeroSiteA, site);
  }
  // Neither index covers a condition on both ends, hence the predicate.
  TCardinalDynArray NumerosArticlesDeSiteNumero(Cardinal site) const {  // from there or to there
    return Filtrer([site](const R& r) { return r.NumeroSiteA == site || r.NumeroSiteB == site; });
  }

  // 0 for no journey.
  Integer DureeTrajetSite(Cardinal numero) const { return Existe(numero) ? Get(numero).DureeTrajet : 0; }
  Cardinal NumeroSiteATrajetSite(Cardinal numero) const { return Existe(numero) ? Get(numero).NumeroSiteA : 0; }
  Cardinal NumeroSiteBTrajetSite(Cardinal numero) const { return Existe(numero) ? Get(numero).NumeroSiteB : 0; }

  // At most one article for each ordered pair.
  IndexUnique<&R::NumeroSiteA, &R::NumeroSiteB> FIndexParSiteAEtSiteB{*this};
  IndexMultiple<&R::NumeroSiteB, &R::NumeroSiteA> FIndexParSiteBEtSiteA{*this};
};
