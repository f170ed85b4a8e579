/*
 * Declares the table TRAJETSITE and supplies its initial articles. The constructor hands the base
 * a manager which, when called, pairs the principal site with each other site in both directions
 * and looks each pair up in the table, so an existing journey is found again instead of being
 * doubled.
 */
#include "domaine/referentiel/trajet_site.h"

#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"
#include "domaine/referentiel/site.h"

namespace {

// From the principal site to every other one and back.
class ArticlesInitiauxTrajetSite : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  // With principal site 1 and other sites 2 and 3, this handles 1-2, 2-1, 1-3 and 3-1, but nothing
  // between 2 and 3.
  void GererArticlesPreExistants(bool chercherSeulement) override {
    const Cardinal principal = FBaseXiCX.Site.FNumeroSitePrincipal;
    // Without a principal site there is no centre to pair from.
    if (principal == 0) return;
    for (const Cardinal site : FBaseXiCX.Site.Numeros()) {
      if (site == principal) continue;
      TrouverOuCreerTrajet(principal, site, chercherSeulement);
      TrouverOuCreerTrajet(site, principal, chercherSeulement);
    }
  }

 private:
  void TrouverOuCreerTrajet(Cardinal siteA, Cardinal siteB, bool chercherSeulement) {
    TXiTrajetSite& trajets = FBaseXiCX.TrajetSite;
    TrouverOuCreer(
        trajets, trajets.NumeroArticleDeSiteAEtSiteB(siteA, siteB),
        [&](auto& r) {
          // Both references are declared Nul::Interdit, so a new article needs them filled;
          // DureeTrajet is not set here.
          r.NumeroSiteA = siteA;
          r.NumeroSiteB = siteB;
        },
        chercherSeulement);
  }
};

}  // namespace

TXiTrajetSite::TXiTrajetSite(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiTrajetSite", "TRAJETSITE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroSiteA", &R::NumeroSiteA, "TXiSite", Nul::Interdit)
                      .ref("NumeroSiteB", &R::NumeroSiteB, "TXiSite", Nul::Interdit)
                      .champ("DureeTrajet", &R::DureeTrajet)
                      .fichier(".TSI")
                      .existeDepuis({5, 0, 0})) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxTrajetSite>(base));
}
