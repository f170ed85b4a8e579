/*
 * Describes how kinds of school are stored and provides the first ones. The registered handler
 * finds or creates the kind without label, whose number new schools receive, and adds three
 * translated examples when there are no initial articles. Both steps share one private method that
 * searches by label before it creates, so running them again does not double a kind.
 */
#include "domaine/referentiel/genre_etablissement.h"

#include "application/langues/traductions.h"
#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"

namespace {

constexpr std::array<Texte, 3> kGenresExemples = {Texte{"TableCX_GenreEtablissement_Centre", "Centre de formation"},
                                                  Texte{"TableCX_GenreEtablissement_Universite", "Université"},
                                                  Texte{"TableCX_GenreEtablissement_Lycee", "Lycée"}};

class ArticlesInitiauxGenreEtablissement : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  void GererArticleVide(bool chercherSeulement) override {
    // The number must be kept in the table, since it is what protects this article from change and
    // deletion.
    FBaseXiCX.GenreEtablissement.FNumeroArticleVide = DeLibelle("", chercherSeulement);
  }
  void GererArticlesExemples(Cardinal nombreArticlesInitiaux) override {
    // Examples are for a base that starts with none; any other count leaves its kinds as they are.
    if (nombreArticlesInitiaux != 0) return;
    for (const Texte& libelle : kGenresExemples) DeLibelle(libelle(), false);
  }

 private:
  Cardinal DeLibelle(const std::string& libelle, bool chercherSeulement) {
    TXiGenreEtablissement& genres = FBaseXiCX.GenreEtablissement;
    return TrouverOuCreer(
        genres, genres.NumeroArticleDeLibelle(libelle), [&](auto& r) { r.Libelle = libelle; }, chercherSeulement);
  }
};

}  // namespace

TXiGenreEtablissement::TXiGenreEtablissement(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiGenreEtablissement", "GENREETABLISSEMENT")
                      .champ("Ident", &R::Ident)
                      .champ("Libelle", &R::Libelle, TexteCourt(25))
                      .fichier("GENREETABLISSEMENT")
                      .existeDepuis({7, 0, 0})
                      .avant({7, 0, 99}, {"Ident", {"Libelle", TexteAnsi(25)}})) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxGenreEtablissement>(base));
}
