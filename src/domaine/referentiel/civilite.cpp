/*
 * Describes how titles are stored, now and in older bases, and provides the articles that a base
 * starts with. The constructor hands the base a handler, which finds or creates the title without
 * a name and, when there are no initial articles, three translated examples. Both go through one
 * private method, and the number of the nameless title is kept in the table, which uses it as its
 * default.
 */
#include "domaine/referentiel/civilite.h"

#include "application/langues/traductions.h"
#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"
#include "fondation/valeurs/chaine_courte.h"

namespace {

constexpr std::array<Texte, 3> kExemplesCivilites = {
    Texte{"SupCivilite/DefautM", "M."}, Texte{"SupCivilite/DefautMlle", "Mlle"}, Texte{"SupCivilite/DefautMme", "Mme"}};

class ArticlesInitiauxCivilite : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  void GererArticleVide(bool chercherSeulement) override {
    FBaseXiCX.Civilite.FNumeroArticleVide = TrouverOuCreerCivilite("", chercherSeulement);
  }
  void GererArticlesExemples(Cardinal nombreArticlesInitiaux) override {
    // One article is enough to leave the examples out.
    if (nombreArticlesInitiaux != 0) return;
    for (const Texte& exemple : kExemplesCivilites) TrouverOuCreerCivilite(exemple(), false);
  }

 private:
  Cardinal TrouverOuCreerCivilite(const std::string& nom, bool chercherSeulement) {
    TXiCivilite& civilites = FBaseXiCX.Civilite;
    // The same shortened text serves for the search and for the record. Searching with the full
    // text would miss a title that had been stored short.
    const std::string court = ChaineCourte<5>(nom).Texte();  // what a translation may give
    return TrouverOuCreer(
        civilites, civilites.NumeroArticleDeNom(court), [&](auto& r) { r.Nom = court; }, chercherSeulement);
  }
};

}  // namespace

TXiCivilite::TXiCivilite(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCivilite", "CIVILITE")
                      .champ("Ident", &R::Ident)
                      .champ("Nom", &R::Nom, TexteCourt(5))
                      .fichier(".CIV")
                      .avant({6, 0, 99}, {{"Nom", TexteAnsi(5)}})
                      .avant({7, 0, 99}, {"Ident", {"Nom", TexteAnsi(5)}})) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxCivilite>(base));
}
