#pragma once

#include "domaine/ressources/genre_ressource.h"
#include "domaine/table.h"

struct TypeRelationRessourcePartition {
  Cardinal Ident = 0, NumeroRessource = 0, NumeroPartition = 0;
};

// The partition to which a TD or an option belongs: one at most.
class TXiRelationRessourcePartition : public TXiCX<TypeRelationRessourcePartition> {
 public:
  explicit TXiRelationRessourcePartition(TBaseXiCX& base);

  Cardinal NumeroArticleDeRessourceNumero(Cardinal ressource) const { return FIndexParRessource.Trouver(ressource); }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {
    return FIndexParRessource.Lister(ressource);
  }
  TCardinalDynArray NumerosArticlesDePartitionNumero(Cardinal partition) const {
    return FIndexParPartitionEtRessource.Lister(partition);
  }

  // 0 for a resource without partition.
  Cardinal NumeroPartitionDeRessourceNumero(Cardinal ressource) const;
  Cardinal NumeroClasseMere(Cardinal ressource) const;

  TCardinalDynArray ListeRessourcesDePartitionNumero(Cardinal partition) const {  // ascending
    return FIndexParPartitionEtRessource.Extraire(&R::NumeroRessource, partition);
  }
  // The last one with exactly this name and this code, 0 when there is none.
  Cardinal NumeroRessourceDeNomEtNumeroPartition(Cardinal partition, std::string_view nom, std::string_view code,
                                                 TypeGenreRessource genre) const;

  IndexUnique<&R::NumeroRessource> FIndexParRessource{*this};
  IndexMultiple<&R::NumeroPartition, &R::NumeroRessource> FIndexParPartitionEtRessource{*this};
};
