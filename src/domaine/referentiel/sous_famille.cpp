/*
 * Describes how sub-families are stored and provides the five that apprentice training needs. The
 * handler puts them in the family whose number the handler of families has recorded, so that one
 * must run first. The table remembers them and refuses to delete them while training is on and
 * they stay in that family.
 */
#include "domaine/referentiel/sous_famille.h"

#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"
#include "domaine/parametres/configuration.h"
#include "domaine/referentiel/famille.h"

namespace {

class ArticlesInitiauxSousFamille : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  void GererArticlesPreExistants(bool chercherSeulement) override {
    const Cardinal famille = FBaseXiCX.Famille.FNumeroFamilleCFA;
    // Without the family there is nothing to attach them to, and with training off none are looked
    // for or created.
    if (famille == 0 || !FBaseXiCX.ParametresConfiguration->CFAActive) return;
    TXiSousFamille& sousFamilles = FBaseXiCX.SousFamille;
    for (const char* nom : {"T1", "T2", "T3", "A1", "A2"}) {
      sousFamilles.AjouterSousFamilleCFA(TrouverOuCreer(
          sousFamilles, sousFamilles.NumeroArticleDeFamilleEtNom(famille, nom),
          [&](auto& r) {
            r.NumeroFamille = famille;
            r.Nom = nom;
          },
          chercherSeulement));
    }
  }
};

}  // namespace

TXiSousFamille::TXiSousFamille(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiSousFamille", "SOUSFAMILLE")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroFamille", &R::NumeroFamille, "TXiFamille", Nul::Interdit)
                      .champ("Nom", &R::Nom)
                      .fichier(".SFM")
                      .avant({6, 0, 99}, {{"NumeroFamille", kParPosition}, {"Nom", TexteAnsi(13)}, 2})
                      .avant({7, 0, 99}, {"Ident", "NumeroFamille", {"Nom", TexteAnsi(30)}})) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxSousFamille>(base));
}

bool TXiSousFamille::EstSupprimable(Cardinal numero) const {
  const R* sousFamille = TryGet(numero);
  // Four conditions must hold to block a deletion: training is on, the article exists, it is one
  // of those remembered, and it is still in the training family. One moved to another family can
  // be deleted.
  return !FBase.ParametresConfiguration->CFAActive || !sousFamille || !FArticlesCFA.Contains(numero) ||
         sousFamille->NumeroFamille != FBase.Famille.FNumeroFamilleCFA;
}

void TXiSousFamille::Vider() {
  TXiCX::Vider();
  // Numbers left from the former content could otherwise match new articles and block their
  // deletion.
  FArticlesCFA.Clear();
}
