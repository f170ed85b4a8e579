/*
 * Stores the web publication settings as a tree and aligns it with the program's defaults. The
 * constructor registers a handler with the base. Its pass walks through the defaults, finds or
 * creates each one under its parent, and notes in a set the records to keep; what is not in that
 * set is then deleted where possible. Parents have to come before their children in the list of
 * defaults, because a child needs the Ident that its parent has in this base.
 */
#include "domaine/web/publication_sur_internet.h"

#include <set>

#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"
#include "domaine/referentiel/etablissement.h"
#include "moteur/netbase/net_donnee.h"

namespace {

// Keeps the settings of a base in step with the defaults of this program, except those that a user changed.
class ArticlesInitiauxPublicationSurInternet : public TGestionnaireArticlesInitiauxCX {
 public:
  ArticlesInitiauxPublicationSurInternet(TBaseXiCX& base, TXiPublicationSurInternet& reglages)
      : TGestionnaireArticlesInitiauxCX(base), FReglages(reglages) {}

  void GererArticlesPreExistants(bool chercherSeulement) override {
    // A pure search changes nothing, and this pass has no result to report.
    if (chercherSeulement) return;
    // Each default appends one entry, so their Idents have to run 1, 2, 3 in list order: a child
    // with IdentPere 1 reads the entry left by the first default.
    std::vector<Cardinal> idents = {0};  // here, by the Idents of the defaults; 0 for one that was refused
    std::set<Cardinal> gardes;
    for (TypePublicationSurInternet& defaut : Defauts()) {
      // Tested before IdentPere is replaced. Otherwise a child of a refused category would get
      // parent 0 and turn up at the top of the tree.
      const bool sansCategorie = defaut.IdentPere != 0 && idents[defaut.IdentPere] == 0;
      defaut.IdentPere = idents[defaut.IdentPere];
      // The 0 is passed down: what lies below a skipped setting is skipped as well.
      idents.push_back(sansCategorie ? 0 : Assurer(defaut, gardes));
    }
    // Has to wait until gardes is complete, or settings still in use would be deleted.
    SupprimerAutres(gardes);
  }

 private:
  std::vector<TypePublicationSurInternet> Defauts() const {
    const TXiEtablissement& etablissements = FBaseXiCX.Etablissement;
    // May be null when there is no main establishment; the default name then takes its place.
    const TypeEtablissement* principal = etablissements.TryGet(etablissements.FNumeroEtablissementPrincipal);
    // Older bases let teachers have passwords of any length.
    const bool ancienne =
        FBaseXiCX.InfosNetBase && VersionInferieureATableau(FBaseXiCX.InfosNetBase->GetVersionLue(), {6, 0, 99});
    // The 0 lifts the limit on password length for those older bases.
    return ReglagesPublicationParDefaut(principal ? principal->Nom : TXiEtablissement::NomEtablissementParDefaut(),
                                        ancienne ? 0 : kLongueurMotDePasse);
  }

  // Answers the Ident of the setting.
  Cardinal Assurer(const TypePublicationSurInternet& defaut, std::set<Cardinal>& gardes) {
    // A setting is recognised by parent, name and index together, so the parent must already be
    // translated to an Ident of this base.
    const Cardinal numero = FReglages.NumeroArticleDIdentPereNomEtIndice(defaut.IdentPere, defaut.Nom, defaut.Indice);
    if (numero == 0) return Creer(defaut, gardes);
    const TypePublicationSurInternet& present = FReglages.Get(numero);
    // With another type the record stays out of gardes, and SupprimerAutres will try to delete it;
    // its Ident is still answered for its children.
    if (present.TypeVariable == defaut.TypeVariable) {
      gardes.insert(numero);
      // A value that a user changed is kept, and a default that is itself marked Modifie is not
      // imposed.
      if (!present.Modifie && !defaut.Modifie) MettreAJour(numero, defaut);
    }
    return present.Ident;
  }

  Cardinal Creer(const TypePublicationSurInternet& defaut, std::set<Cardinal>& gardes) {
    Cardinal numero = 0;
    // When the creation is refused numero stays 0, which is the number of no setting to keep.
    Tenter([&] { numero = FReglages.Creer([&](auto& reglage) { reglage = defaut; }); });
    gardes.insert(numero);
    return FReglages.NumeroEnIdent(numero);
  }

  // No change of the base, which would have to be written before it is served: each start does it again.
  void MettreAJour(Cardinal numero, const TypePublicationSurInternet& defaut) {
    TypePublicationSurInternet article = FReglages.Get(numero);
    // Leaves a record that already agrees unwritten.
    if (article.Publie == defaut.Publie && article.Valeur == defaut.Valeur) return;
    article.Publie = defaut.Publie;
    // Both move together, so the record remembers the default that it was given.
    article.Valeur = article.ValeurParDefaut = defaut.Valeur;
    FReglages.ModifierArticle(numero, article);
  }

  // Those without a place in the tree any more; a category goes after what it holds.
  void SupprimerAutres(const std::set<Cardinal>& gardes) {
    TCardinalDynArray autres = FReglages.NumerosArticles();
    std::erase_if(autres, [&](Cardinal numero) { return gardes.contains(numero); });
    const auto supprimer = [this](Cardinal numero) {
      // The reference test comes first, so a category that still holds something is not even
      // tried. A refused deletion answers false and the record stays in the list.
      return !FReglages.ArticleEstReference(numero) && Tenter([&] { FReglages.DetruireCS(numero); });
    };
    // Each pass may free the parents of what it deleted: a category listed before its one setting
    // is skipped in the first pass and goes in the second. The loop ends at the first pass that
    // deletes nothing, so refused records cannot keep it running.
    while (std::erase_if(autres, supprimer) != 0) {
    }
  }

  // A setting that somebody refuses to change must not cost the others.
  template <typename Changement>
  static bool Tenter(Changement changement) {
    // Exceptions derived from std::exception become false; others pass through and end the whole
    // pass.
    try {
      changement();
      return true;
    } catch (const std::exception&) {
      return false;
    }
  }

  TXiPublicationSurInternet& FReglages;
};

}  // namespace

// IdentPere points to the Ident of another record of this same table, and may be null for settings
// at the top of the tree.
TXiPublicationSurInternet::TXiPublicationSurInternet(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiPublicationSurInternet", "PUBLICATIONSURINTERNET")
                      .champ("Ident", &R::Ident)
                      .refIdent("IdentPere", &R::IdentPere, "TXiPublicationSurInternet", Nul::Autorise)
                      .champ("Nom", &R::Nom)
                      .champ("TypeVariable", &R::TypeVariable)
                      .champ("Indice", &R::Indice)
                      .champ("Valeur", &R::Valeur)
                      .champ("ValeurParDefaut", &R::ValeurParDefaut)
                      .champ("Publie", &R::Publie)
                      .champ("Modifie", &R::Modifie)
                      .fichier(".PSI")
                      .avant({7, 0, 99}, {"Ident",
                                          "IdentPere",
                                          {"Nom", TexteAnsi(30)},
                                          1,
                                          "Indice",
                                          {"Valeur", TexteAnsi(255)},
                                          {"ValeurParDefaut", TexteAnsi(255)},
                                          "TypeVariable",
                                          "Publie",
                                          "Modifie",
                                          1})) {
  // The handler keeps a reference to this table, so it must not be used after the table is gone.
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxPublicationSurInternet>(base, *this));
}

// Takes the parent's number, while children store its Ident, hence the lookup first. An unknown
// parent gives an empty list.
TCardinalDynArray TXiPublicationSurInternet::NumerosArticlesDePereNumero(Cardinal numero) const {
  const R* pere = TryGet(numero);
  return pere ? Filtrer(&R::IdentPere, pere->Ident) : TCardinalDynArray();
}
