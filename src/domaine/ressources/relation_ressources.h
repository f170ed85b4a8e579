/*
 * Describes a directed link between two resources and the table that holds such links. A link
 * stores the numbers of its ends together with copies of their kind, code and name, plus four sort
 * values and display flags. The copies feed the index keys, so a search by kind or a listing by
 * name needs no visit to the table of resources. RecopierChamps brings the copies up to date and
 * ApresLecture adjusts the flags once a link is read.
 */
#pragma once

#include "domaine/ressources/ressource_ex.h"
#include "domaine/table.h"

struct TypeRelationRessources {
  static constexpr Integer kSansTri = -2147483647;  // before every other value

  Cardinal Ident = 0;
  // Compared in this order by the index keys below: the second value counts only when the first
  // ones are equal, and so on.
  Integer ValeurTriRessource = kSansTri, ValeurTriRessource2 = kSansTri;
  Integer ValeurTriRessource3 = kSansTri, ValeurTriRessource4 = kSansTri;
  bool EstExtrait = true, EstVisualisable = true;
  bool Obligatoire = false;
  Cardinal NumeroRessource1 = 0, NumeroRessource2 = 0;
  // As in the table of resources, when the relation was last written or read.
  TypeGenreRessource GenreRessource1 = TypeGenreRessource::Professeur;
  TypeGenreRessource GenreRessource2 = TypeGenreRessource::Professeur;
  // Copies, not sources: change the resource itself, since RecopierChamps overwrites these
  // whenever it finds the resource.
  std::string CodeRessource1, NomRessource1, CodeRessource2, NomRessource2;
};

// Links from one resource to another, each in its own direction.
class TXiRelationRessources : public TXiCX<TypeRelationRessources> {
 public:
  explicit TXiRelationRessources(TBaseXiCX& base);

  // The caller supplies the kinds, which must be those held in the link.
  // NumeroArticleDeRessource1EtRessource2 finds them when only the numbers are known.
  Cardinal NumeroArticleDeGenre1Ressource1Genre2EtRessource2(TypeGenreRessource genre1, Cardinal ressource1,
                                                             TypeGenreRessource genre2, Cardinal ressource2) const {
    return FIndexParGenre1Ressource1Genre2EtRessource2.Trouver(genre1, ressource1, genre2, ressource2);
  }
  Cardinal NumeroArticleDeRessource1EtRessource2(Cardinal ressource1, Cardinal ressource2) const;
  // Links that start from this resource. The key of the index begins with the kind and number of
  // the first end, so these two are enough to delimit them.
  TCardinalDynArray NumerosArticlesDeRessource1Numero(Cardinal ressource) const {
    return ArticlesDeRessource(FIndexParGenre1Ressource1Genre2EtRessource2, ressource);
  }
  // Links that arrive at this resource, through the mirrored index, whose key begins with the
  // second end.
  TCardinalDynArray NumerosArticlesDeRessource2Numero(Cardinal ressource) const {
    return ArticlesDeRessource(FIndexParGenre2Ressource2Genre1EtRessource1, ressource);
  }
  Cardinal NumeroRessourceDeRelation(Cardinal relation) const;  // the second one; 0 for no relation
  // The second resources of these relations, sorted, once each; those that are gone are left out.
  TypeRessourceExDynArray RelationsEnRessourceExs(const TCardinalDynArray& relations) const;

  // At most one link for a pair in a given direction; the reverse link has a different key and may
  // exist beside it.
  IndexUnique<&R::GenreRessource1, &R::NumeroRessource1, &R::GenreRessource2, &R::NumeroRessource2>
      FIndexParGenre1Ressource1Genre2EtRessource2{*this};
  // Same four fields with the ends swapped, for searches from the second resource.
  IndexMultiple<&R::GenreRessource2, &R::NumeroRessource2, &R::GenreRessource1, &R::NumeroRessource1>
      FIndexParGenre2Ressource2Genre1EtRessource1{*this};
  // The flags come first so that one state of display forms a continuous range. Within it come the
  // kind, the four sort values, and then the name to separate links whose sort values are equal.
  IndexMultiple<&R::EstVisualisable, &R::EstExtrait, &R::GenreRessource1, &R::ValeurTriRessource,
                &R::ValeurTriRessource2, &R::ValeurTriRessource3, &R::ValeurTriRessource4, &R::NomRessource1,
                &R::GenreRessource2, &R::NomRessource2>
      FIndexParVisualisableExtraitGenre1TrisNom1Genre2EtNom2{*this};
  IndexMultiple<&R::GenreRessource1, &R::NomRessource1, &R::GenreRessource2, &R::NomRessource2>
      FIndexParGenre1Nom1Genre2EtNom2{*this};
  IndexMultiple<&R::GenreRessource1, &R::ValeurTriRessource, &R::ValeurTriRessource2, &R::ValeurTriRessource3,
                &R::ValeurTriRessource4, &R::NomRessource1, &R::GenreRessource2, &R::NomRessource2>
      FIndexParGenre1TrisNom1Genre2EtNom2{*this};
  IndexMultiple<&R::GenreRessource1, &R::GenreRessource2, &R::EstVisualisable, &R::EstExtrait>
      FIndexParGenre1Genre2VisualisableEtExtrait{*this};
  // With both kinds at the head, links between two given kinds can be read in the order of their
  // sort values. Names take no part here.
  IndexMultiple<&R::GenreRessource1, &R::GenreRessource2, &R::ValeurTriRessource, &R::ValeurTriRessource2,
                &R::ValeurTriRessource3, &R::ValeurTriRessource4>
      FIndexParGenre1Genre2EtTris{*this};
  IndexMultiple<&R::EstVisualisable, &R::GenreRessource1, &R::ValeurTriRessource, &R::ValeurTriRessource2,
                &R::ValeurTriRessource3, &R::ValeurTriRessource4, &R::NomRessource1, &R::GenreRessource2,
                &R::NomRessource2>
      FIndexParVisualisableGenre1TrisNom1Genre2EtNom2{*this};
  // The same order as the index by both kinds and sort values, with visibility placed before it.
  IndexMultiple<&R::EstVisualisable, &R::GenreRessource1, &R::GenreRessource2, &R::ValeurTriRessource,
                &R::ValeurTriRessource2, &R::ValeurTriRessource3, &R::ValeurTriRessource4>
      FIndexParVisualisableGenre1Genre2EtTris{*this};

 protected:
  // Several index keys above are made of the fields this fills in.
  void RecopierChamps(R& relation) const override;
  void ApresLecture(R& relation, ContexteLecture& contexte) const override;
};
