/*
 * Declares the course types, lists them without the one numbered FNumeroTypologieAucun, and
 * prepares new ones. The two lists differ in their order alone.
 */
#include "domaine/typologiecours.h"

#include "domaine/basexicx.h"
#include "plateforme/textes.h"

TXiTypologieCours::TXiTypologieCours(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiTypologieCours", "TYPOLOGIECOURS")
                      .champ("Ident", &R::Ident)
                      .champ("Couleur", &R::Couleur)
                      .champ("Nom", &R::Nom)
                      .champ("Duree", &R::Duree)
                      .champ("AppelObligatoire", &R::AppelObligatoire, kSurOctet)
                      .unique({"Nom"})
                      .fichier(".TYP")) {}

TCardinalDynArray TXiTypologieCours::NumerosArticlesSaufTypologieAucun() const {
  // A local copy, so that leaving out a number does not touch the table.
  TCardinalDynArray numeros = NumerosArticles();
  std::erase(numeros, FNumeroTypologieAucun);
  return numeros;
}

TCardinalDynArray TXiTypologieCours::NumerosArticlesSaufTypologieAucunTriesParNom() const {
  // Index 2 supplies the order by name, and the removal keeps it.
  TCardinalDynArray numeros = Index(2).NumerosArticles();
  std::erase(numeros, FNumeroTypologieAucun);
  return numeros;
}

// The protected type is recognised here by its name, not by FNumeroTypologieAucun as in the lists.
bool TXiTypologieCours::EstSupprimable(Cardinal numero) const { return ComparerTextes(Get(numero).Nom, "Aucun") != 0; }

void TXiTypologieCours::InitialiserArticle(R& typologie) const {
  typologie = R();
  // As many places as an hour has, so a new type lasts one hour whatever the grid.
  typologie.Duree = static_cast<Integer>(FBase.ParametresTemps->PlacesParHeure);
}
