/*
 * Describes how sites are stored and keeps track of the principal one. The handler finds the site
 * marked as default, or creates it with the translated name, and stores its number in the table,
 * which then protects it. Bases older than 8.0.6 lack the mark, so it is set from the name when a
 * record is read, before the handler looks for it.
 */
#include "domaine/referentiel/site.h"

#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"

namespace {

class ArticlesInitiauxSite : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  void GererArticlesPreExistants(bool chercherSeulement) override {
    TXiSite& sites = FBaseXiCX.Site;
    sites.FNumeroSitePrincipal = TrouverOuCreer(
        sites, sites.FIndexParEstParDefaut.Trouver(true),
        [&](auto& r) {
          r.Nom = SupEtatNomSiteDefaut();
          // Without this mark the next search would not find the site and would try to create
          // another.
          r.EstParDefaut = true;
        },
        chercherSeulement);
  }
};

}  // namespace

TXiSite::TXiSite(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiSite", "SITE")
                      .champ("Ident", &R::Ident)
                      .champ("Nom", &R::Nom, TexteCourt(30))
                      .champ("Couleur", &R::Couleur)
                      .champ("EstParDefaut", &R::EstParDefaut)
                      .fichier(".SIT")
                      .existeDepuis({5, 0, 0})
                      .avant({6, 0, 99}, {"Ident", {"Nom", TexteAnsi(30)}, 1, "Couleur"})
                      .avant({7, 0, 99}, {"Ident", {"Nom", TexteAnsi(30)}, "Couleur"})
                      .avantSans({8, 0, 6}, {"EstParDefaut"})) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxSite>(base));
}

std::string TXiSite::GetNom(Cardinal site) const {
  // A number without an article, 0 among them, gives an empty name and, in the method below, the
  // default colour.
  const R* article = TryGet(site);
  return article ? article->Nom : std::string();
}

TColor TXiSite::GetColCouleur(Cardinal site) const {
  const R* article = TryGet(site);
  return article ? article->Couleur : clBtnFace;
}

// Older bases tell the principal site by its name.
void TXiSite::ApresLecture(R& site, ContexteLecture& contexte) const {
  // The version is the same as in avantSans above; the two must change together, or the mark would
  // be neither read nor deduced.
  if (contexte.version < NumeroVersion{8, 0, 6}) site.EstParDefaut = site.Nom == SupEtatNomSiteDefaut();
}
