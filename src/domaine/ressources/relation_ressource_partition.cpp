/*
 * Goes from a resource to its partition and on to the class that is divided, and finds a resource
 * in a partition by its name, code and kind. The links are held here, while names and classes are
 * read from the resource and partition tables of the base.
 */
#include "domaine/ressources/relation_ressource_partition.h"

#include "domaine/base_xi.h"
#include "domaine/ressources/partition.h"
#include "domaine/ressources/ressource.h"

TXiRelationRessourcePartition::TXiRelationRessourcePartition(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiRelationRessourcePartition", "RELATIONRESSOURCEPARTITION")
                      .champ("Ident", &R::Ident)
                      .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                      .ref("NumeroPartition", &R::NumeroPartition, "TXiPartition", Nul::Interdit)
                      .fichier(".RRP")
                      .existeDepuis({8, 0, 0})) {}

Cardinal TXiRelationRessourcePartition::NumeroPartitionDeRessourceNumero(Cardinal ressource) const {
  // For a resource without link, the search gives 0 and TryGet finds no article, so the result is
  // 0 as well.
  const R* relation = TryGet(NumeroArticleDeRessourceNumero(ressource));
  return relation ? relation->NumeroPartition : 0;
}

Cardinal TXiRelationRessourcePartition::NumeroClasseMere(Cardinal ressource) const {
  // Two steps: resource 40 leads to partition 7, and partition 7 to class 3, which is returned. If
  // either step fails the result is 0.
  const TypePartition* partition = FBase.Partition.TryGet(NumeroPartitionDeRessourceNumero(ressource));
  return partition ? partition->NumeroClasse : 0;
}

Cardinal TXiRelationRessourcePartition::NumeroRessourceDeNomEtNumeroPartition(Cardinal partition, std::string_view nom,
                                                                              std::string_view code,
                                                                              TypeGenreRessource genre) const {
  Cardinal trouvee = 0;
  for (const Cardinal numero : FIndexParPartitionEtRessource.Egaux(partition)) {
    const Cardinal candidate = Get(numero).NumeroRessource;
    // Get and not TryGet: a link is expected to refer to a resource that exists.
    const TypeRessource& ressource = FBase.Ressource.Get(candidate);
    // The loop doesn't stop at a match. The index orders the links of a partition by resource, so
    // if 12 and 30 both match, 30 is returned.
    if (ressource.Nom == nom && ressource.Code == code && ressource.Genre == genre) trouvee = candidate;
  }
  return trouvee;
}
