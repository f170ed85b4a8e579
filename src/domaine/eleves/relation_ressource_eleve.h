/*
 * Records which students belong to which resources, and searches that link by student, by resource
 * or by both. A relation repeats the kind of its resource, so that the indexes can group by it.
 * Methods differ in what they return: relation numbers, resource numbers or student numbers.
 */
#pragma once

#include "domaine/ressources/ressource.h"

// A student belongs to a class, a group, a TD or an option, the whole year.
struct TypeRelationRessourceEleve {
  Cardinal Ident = 0;
  // Must agree with the kind of the resource itself: NumerosElevesDeRessourceNumero searches with
  // the latter and would miss a relation that holds another.
  TypeGenreRessource GenreRessource = TypeGenreRessource::Classe;
  Cardinal NumeroRessource = 0, NumeroEleve = 0;
};

class TXiRelationRessourceEleve : public TXiCX<TypeRelationRessourceEleve> {
 public:
  explicit TXiRelationRessourceEleve(TBaseXiCX& base);

  Cardinal NumeroArticleDeGenreRessourceEtEleve(TypeGenreRessource genre, Cardinal ressource, Cardinal eleve) const {
    return FIndexParGenreRessourceEtEleve.Trouver(genre, ressource, eleve);
  }
  TCardinalDynArray NumerosArticlesDEleveNumero(Cardinal eleve) const {
    return FIndexParEleveGenreEtRessource.Lister(eleve);
  }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {
    // The kind is not given and the indexes have it ahead of the resource, so the relations are
    // compared by value.
    return Filtrer(&R::NumeroRessource, ressource);
  }

  // Resources of a student, by kind then number.
  TCardinalDynArray NumerosRessourcesDEleveNumero(Cardinal eleve) const {
    return FIndexParEleveGenreEtRessource.Extraire(&R::NumeroRessource, eleve);
  }
  // Despite the name these are resource numbers, ready to be used as such.
  TCardinalDynArray NumerosArticlesClassesTdsEtOptionsDEleveNumero(Cardinal eleve) const;
  TCardinalDynArray ListeClassesDeLEleve(Cardinal eleve) const { return DeGenre(eleve, TypeGenreRessource::Classe); }
  TCardinalDynArray ListeTDDeLEleve(Cardinal eleve) const { return DeGenre(eleve, TypeGenreRessource::TD); }
  TCardinalDynArray ListeOptionsDeLEleve(Cardinal eleve) const { return DeGenre(eleve, TypeGenreRessource::Option); }
  Cardinal NombreClassesDeLEleve(Cardinal eleve) const {
    // Counts the relations that match the first two keys, without building a list of them.
    return FIndexParEleveGenreEtRessource.Compter(eleve, TypeGenreRessource::Classe);
  }
  Cardinal NombreTDsDeLEleve(Cardinal eleve) const {
    return FIndexParEleveGenreEtRessource.Compter(eleve, TypeGenreRessource::TD);
  }
  Cardinal NombreOptionsDeLEleve(Cardinal eleve) const {
    return FIndexParEleveGenreEtRessource.Compter(eleve, TypeGenreRessource::Option);
  }

  // Students come out ascending because the student is the last key of the index, after kind and
  // resource.
  TCardinalDynArray NumerosElevesDeRessourceNumero(Cardinal ressource) const;  // ascending; throws for no resource
  // Whether two classes, TDs or options share a student. The students of each come back too.
  bool RessourcesOntDesElevesCommuns(Cardinal ressource1, Cardinal ressource2, TCardinalDynArray& eleves1,
                                     TCardinalDynArray& eleves2) const;

  // A student belongs to a given resource at most once, so the three values lead to at most one
  // relation.
  IndexUnique<&R::GenreRessource, &R::NumeroRessource, &R::NumeroEleve> FIndexParGenreRessourceEtEleve{*this};
  IndexMultiple<&R::NumeroEleve, &R::GenreRessource, &R::NumeroRessource> FIndexParEleveGenreEtRessource{*this};
  // Leaves out the resource, so a student in two options has two entries under the same key.
  IndexMultiple<&R::GenreRessource, &R::NumeroEleve> FIndexParGenreEtEleve{*this};

 private:
  // With student and kind fixed, the resource is the one key left, so the numbers come out
  // ascending.
  TCardinalDynArray DeGenre(Cardinal eleve, TypeGenreRessource genre) const {
    return FIndexParEleveGenreEtRessource.Extraire(&R::NumeroRessource, eleve, genre);
  }
};
