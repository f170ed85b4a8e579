/*
 * Declares the weighting table and supplies its first articles: the default one, whose number is
 * kept for the table's guards, and a set of examples. Both go through DeValeur, which looks the
 * value up before creating it, so that no value is entered twice.
 */
#include "domaine/cours/ponderation.h"

#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"

namespace {

class ArticlesInitiauxPonderation : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  void GererArticlesPreExistants(bool chercherSeulement) override {
    FBaseXiCX.Ponderation.FNumeroArticleDefaut = DeValeur(TypePonderation::kValeurDefaut, chercherSeulement);
  }
  void GererArticlesExemples(Cardinal nombreArticlesInitiaux) override {
    if (nombreArticlesInitiaux != 0) return;
    // Since 36000 counts as one, 18000 is a half and 72000 a double. 36000 itself is not listed
    // because GererArticlesPreExistants takes care of it.
    for (const Cardinal valeur : {0, 9000, 12000, 18000, 24000, 27000, 45000, 48000, 54000, 60000, 63000, 72000}) {
      DeValeur(valeur, false);
    }
  }

 private:
  Cardinal DeValeur(Cardinal valeur, bool chercherSeulement) {
    TXiPonderation& ponderations = FBaseXiCX.Ponderation;
    return TrouverOuCreer(
        ponderations, ponderations.NumeroArticleDeValeur(valeur), [&](auto& r) { r.Valeur = valeur; },
        chercherSeulement);
  }
};

}  // namespace

TXiPonderation::TXiPonderation(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiPonderation", "PONDERATION")
                      .champ("Ident", &R::Ident)
                      .champ("Valeur", &R::Valeur)
                      .fichier(".PON")
                      .avant({6, 0, 99}, {"Valeur"})) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxPonderation>(base));
}
