/*
 * Declares the table of course typologies, with the layouts that older bases used, and supplies
 * its first articles. The manager registered by the constructor looks up or creates "Aucun" and
 * keeps its number in the table, where the lists without "Aucun" use it. While an old article is
 * read, a one-byte reader leaves its result in FEstDeGenreClasse, and ApresChargement then moves
 * it into FTypesDeGenreClasse.
 */
#include "domaine/cours/typologie_cours.h"

#include "application/langues/traductions.h"
#include "domaine/articles_initiaux.h"
#include "domaine/base_xi.h"
#include "domaine/parametres/temps.h"
#include "plateforme/textes.h"

namespace {

constexpr std::string_view kNomAucun = "Aucun";  // the main server writes it so in every language
inline constexpr Texte RS_TypologieParDefaut{"SupAffTypologieCoursParDefaut", "Cours"};
inline constexpr Texte RS_TypologieTD{"SupTypologieCoursTD", "TD"};
inline constexpr Texte RS_TypologieTP{"SupTypologieCoursTP", "TP"};
inline constexpr Texte RS_TypologieOption{"SupTypologieCoursOption", "Option"};

class ArticlesInitiauxTypologieCours : public TGestionnaireArticlesInitiauxCX {
 public:
  using TGestionnaireArticlesInitiauxCX::TGestionnaireArticlesInitiauxCX;

  // The number kept here stands for "no typology" in the rest of the table, so it is found again
  // by name and not assumed.
  void GererArticlesPreExistants(bool chercherSeulement) override {
    FBaseXiCX.TypologieCours.FNumeroTypologieAucun = DeNom(kNomAucun, chercherSeulement);
  }
  void GererArticlesExemples(Cardinal nombreArticlesInitiaux) override {
    // Examples go only into a table that began empty; otherwise a base would get back typologies
    // that its users had deleted.
    if (nombreArticlesInitiaux != 0) return;
    for (const Texte& nom : {RS_TypologieParDefaut, RS_TypologieTD, RS_TypologieTP, RS_TypologieOption}) {
      DeNom(nom(), false);
    }
  }

 private:
  Cardinal DeNom(std::string_view nom, bool chercherSeulement) {
    TXiTypologieCours& typologies = FBaseXiCX.TypologieCours;
    return TrouverOuCreer(
        typologies, typologies.NumeroArticleDeNom(nom), [&](auto& r) { r.Nom = nom; }, chercherSeulement);
  }
};

// What a kind of course was for: 0 anything, 1 classes, 2 TDs, 3 options.
auto LireStructure(bool& estDeGenreClasse) {
  // Only the byte 1 gives true; 0, 2 and 3 give false.
  return [&](TypeTypologieCours&, std::string_view octets, ContexteLecture&) { estDeGenreClasse = octets == "\1"; };
}

}  // namespace

// The reader holds a reference to FEstDeGenreClasse, bound before that member is initialised, so
// it may run only once construction is over.
TXiTypologieCours::TXiTypologieCours(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiTypologieCours", "TYPOLOGIECOURS")
                .champ("Ident", &R::Ident)
                .champ("Couleur", &R::Couleur)
                .champ("Nom", &R::Nom)
                .champ("Duree", &R::Duree)
                .champ("AppelObligatoire", &R::AppelObligatoire, kSurOctet)
                .fichier(".TYP")
                .avant({6, 0, 99},
                       {{"Nom", TexteAnsi(13)}, 2, "Couleur", "Duree", {1, LireStructure(FEstDeGenreClasse)}, 3})
                .avant({7, 0, 99},
                       {"Ident", "Couleur", {"Nom", TexteAnsi(13)}, "Duree", {1, LireStructure(FEstDeGenreClasse)}})) {
  base.SetGestionnaireArticlesInitiaux(*this, std::make_unique<ArticlesInitiauxTypologieCours>(base));
}

TCardinalDynArray TXiTypologieCours::NumerosArticlesSaufTypologieAucun() const {
  TCardinalDynArray numeros = NumerosArticles();
  std::erase(numeros, FNumeroTypologieAucun);
  return numeros;
}

TCardinalDynArray TXiTypologieCours::NumerosArticlesSaufTypologieAucunTriesParNom() const {
  TCardinalDynArray numeros = FIndexParNom.NumerosArticles();
  std::erase(numeros, FNumeroTypologieAucun);
  return numeros;
}

// Goes by the name and not by FNumeroTypologieAucun, so it does not depend on that number being
// set.
bool TXiTypologieCours::EstSupprimable(Cardinal numero) const {
  return ComparerTextes(Get(numero).Nom, kNomAucun) != 0;
}

void TXiTypologieCours::ApresChargement(Cardinal numero, ContexteLecture&) {
  FTypesDeGenreClasse.erase(numero);  // a command behind the tables changes it
  // Taking and clearing the flag in one step keeps it from the next article: if 5 has the byte 1
  // and 6 has none, only 5 is inserted.
  if (std::exchange(FEstDeGenreClasse, false)) FTypesDeGenreClasse.insert(numero);
}

// The set holds article numbers, which would point at other articles after a new load.
void TXiTypologieCours::Vider() {
  TXiCX::Vider();
  FTypesDeGenreClasse.clear();
}

void TXiTypologieCours::InitialiserArticle(R& typologie) const {
  typologie = R();
  // One hour by default: with 4 places per hour, Duree is 4.
  typologie.Duree = static_cast<Integer>(FBase.ParametresTemps->PlacesParHeure);
}
