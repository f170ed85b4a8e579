/*
 * Stores which resources a student belongs to and answers questions from both sides of that link.
 * The lookups depend on the key order of the indexes in the header, and the search by resource
 * takes its kind from the Ressource table.
 */
#include "domaine/eleves/relation_ressource_eleve.h"

#include "domaine/base_xi.h"
#include "domaine/ressources/ressource.h"

namespace {

constexpr auto kClassesEtParties = {TypeGenreRessource::Classe, TypeGenreRessource::TD, TypeGenreRessource::Option};

}  // namespace

// Below 6.0.99 a record had no Ident, three filler bytes after the kind, and references by
// position.
TXiRelationRessourceEleve::TXiRelationRessourceEleve(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationRessourceEleve", "RelationRessourceEleve")
                      .champ("Ident", &R::Ident)
                      .champ("GenreRessource", &R::GenreRessource)
                      .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                      .ref("NumeroEleve", &R::NumeroEleve, "TXiEleve", Nul::Interdit)
                      .fichier(".RRE")
                      .avant({6, 0, 99},
                             {"GenreRessource", 3, {"NumeroRessource", kParPosition}, {"NumeroEleve", kParPosition}})) {
}

// Gives resource numbers, not relation numbers: classes first, then TDs, then options.
TCardinalDynArray TXiRelationRessourceEleve::NumerosArticlesClassesTdsEtOptionsDEleveNumero(Cardinal eleve) const {
  TCardinalDynArray ressources;
  for (const TypeGenreRessource genre : kClassesEtParties) {
    for (const Cardinal numero : FIndexParEleveGenreEtRessource.Egaux(eleve, genre))
      ressources.push_back(Get(numero).NumeroRessource);
  }
  return ressources;
}

TCardinalDynArray TXiRelationRessourceEleve::NumerosElevesDeRessourceNumero(Cardinal ressource) const {
  // The index starts with the kind, so the resource is looked up for it first.
  return FIndexParGenreRessourceEtEleve.Extraire(&R::NumeroEleve, FBase.Ressource.Get(ressource).Genre, ressource);
}

bool TXiRelationRessourceEleve::RessourcesOntDesElevesCommuns(Cardinal ressource1, Cardinal ressource2,
                                                              TCardinalDynArray& eleves1,
                                                              TCardinalDynArray& eleves2) const {
  // A resource of another kind gets an empty list, which makes the answer false.
  const auto elevesDe = [this](Cardinal ressource) {
    return FBase.Ressource.ArticleNumeroEstDeGenre(ressource, kClassesEtParties)
               ? NumerosElevesDeRessourceNumero(ressource)
               : TCardinalDynArray();
  };
  eleves1 = elevesDe(ressource1);
  eleves2 = elevesDe(ressource2);
  // binary_search needs eleves2 ascending, as the index delivers it. With 3, 8 against 5, 8, the 3
  // is not found but the 8 is, so the result is true.
  return std::any_of(eleves1.begin(), eleves1.end(),
                     [&](Cardinal eleve) { return std::binary_search(eleves2.begin(), eleves2.end(), eleve); });
}
