/*
 * Maps links between two resources to their stored form and answers questions about them by
 * number. The kind, code and name of both ends are copied into each link from the table of
 * resources, so the indexes of the class can sort and search on them directly. Lookups go the
 * other way: they ask the table of resources for the present kind of an end, then search the index
 * with it. Results that leave the class as typed references are filtered for resources that still
 * exist.
 */
#include "domaine/ressources/relation_ressources.h"

#include "domaine/base_xi.h"
#include "domaine/ressources/ressource.h"

// The two references are declared with Nul::Interdit, so a link needs both ends. The four sort
// values are declared as Tri1 to Tri4, names that differ from their members: look for both when
// renaming.
TXiRelationRessources::TXiRelationRessources(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiRelationRessources", "RELATIONRESSOURCES")
                .champ("Ident", &R::Ident)
                .ref("NumeroRessource1", &R::NumeroRessource1, "TXiRessource", Nul::Interdit)
                .ref("NumeroRessource2", &R::NumeroRessource2, "TXiRessource", Nul::Interdit)
                .champ("Obligatoire", &R::Obligatoire)
                .champ("GenreRessource1", &R::GenreRessource1)
                .enMemoire()
                .champ("GenreRessource2", &R::GenreRessource2)
                .enMemoire()
                .champ("NomRessource1", &R::NomRessource1)
                .enMemoire()
                .champ("NomRessource2", &R::NomRessource2)
                .enMemoire()
                .champ("EstVisualisable", &R::EstVisualisable)
                .enMemoire()
                .champ("EstExtrait", &R::EstExtrait)
                .enMemoire()
                .champ("Tri1", &R::ValeurTriRessource)
                .enMemoire()
                .champ("Tri2", &R::ValeurTriRessource2)
                .enMemoire()
                .champ("Tri3", &R::ValeurTriRessource3)
                .enMemoire()
                .champ("Tri4", &R::ValeurTriRessource4)
                .enMemoire()
                .fichier(".RLR")
                .avant({6, 0, 99},
                       {{"NumeroRessource1", kParPosition}, {"NumeroRessource2", kParPosition}, "Obligatoire", 3})) {}

Cardinal TXiRelationRessources::NumeroArticleDeRessource1EtRessource2(Cardinal ressource1, Cardinal ressource2) const {
  // The unique index begins with a kind, so the kinds have to be found first. They must equal
  // those copied into the link, or the search misses it. The pair is directed: 3 then 7 is not the
  // same key as 7 then 3.
  return NumeroArticleDeGenre1Ressource1Genre2EtRessource2(FBase.Ressource.GenreRessourceNumero(ressource1), ressource1,
                                                           FBase.Ressource.GenreRessourceNumero(ressource2),
                                                           ressource2);
}

Cardinal TXiRelationRessources::NumeroRessourceDeRelation(Cardinal relation) const {
  const R* article = TryGet(relation);
  // An unknown link gives 0, which RelationsEnRessourceExs then puts through its own existence
  // test.
  return article ? article->NumeroRessource2 : 0;
}

TypeRessourceExDynArray TXiRelationRessources::RelationsEnRessourceExs(const TCardinalDynArray& relations) const {
  TypeRessourceExDynArray ressources;
  for (const Cardinal relation : relations) {
    const Cardinal ressource = NumeroRessourceDeRelation(relation);
    // GetRessourceEx reads the article with Get and has no answer for a missing one, hence the
    // test before it.
    if (FBase.Ressource.Existe(ressource)) ressources.push_back(FBase.Ressource.GetRessourceEx(ressource));
  }
  // Passing through a set removes repeats: links leading to rooms 7, 4 and 7 give 4, 7.
  return EnsembleRessourceEx(std::move(ressources)).ToArray();
}

// Each end is refreshed on its own. If its resource is not found, the former kind, code and name
// stay in the link.
void TXiRelationRessources::RecopierChamps(R& relation) const {
  if (const TypeRessource* ressource = FBase.Ressource.TryGet(relation.NumeroRessource1)) {
    relation.GenreRessource1 = ressource->Genre;
    relation.CodeRessource1 = ressource->Code;
    relation.NomRessource1 = ressource->Nom;
  }
  if (const TypeRessource* ressource = FBase.Ressource.TryGet(relation.NumeroRessource2)) {
    relation.GenreRessource2 = ressource->Genre;
    relation.CodeRessource2 = ressource->Code;
    relation.NomRessource2 = ressource->Nom;
  }
}

void TXiRelationRessources::ApresLecture(R& relation, ContexteLecture& contexte) const {
  if (contexte.commande == T_NetCommande::C) {
    // Only command C forces these two flags; with other commands the link keeps the values it has
    // on arrival here. EstExtrait has to be cleared explicitly because a new link starts with
    // true.
    relation.EstExtrait = false;
    relation.EstVisualisable = true;
  }
}
