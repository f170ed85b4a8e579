#pragma once

#include <string_view>
#include <vector>

#include "domaine/ressources/genre_ressource.h"
#include "types/collections/collection.h"
#include "types/graphisme/couleurs.h"

class TBaseXiCX;

// Classes and their parts. The partitions that have a name hold TDs, the one without holds the options.

namespace TRequetesClasses {

// The number must exist; what is no class has none.
TCardinalDynArray ListeTdsOptionsDeClasseNumero(const TBaseXiCX& base, Cardinal classe);
TCardinalDynArray ListeTdsDeClasseNumero(const TBaseXiCX& base, Cardinal classe);
TCardinalDynArray ListeRelationsTdsOptionsDeClasseNumero(const TBaseXiCX& base, Cardinal classe);
// The parts that belong to that sub-family; for 0, those that belong to none of the family.
Cardinal NombreTDOptDeLaClassePourLaRubrique(const TBaseXiCX& base, Cardinal classe, Cardinal famille,
                                             Cardinal rubrique);
bool IlExisteUneRessourceDeNomEtPartition(const TBaseXiCX& base, std::string_view nom, Cardinal partition);
bool LesRessourcesOntLeMemeCalendrier(const TBaseXiCX& base, const TCardinalDynArray& ressources);
Cardinal NumeroMere(const TBaseXiCX& base, Cardinal ressource);  // the class of a part; any other, a room too, itself

}  // namespace TRequetesClasses

TCardinalDynArray PartiesDeClasseDuGenre(const TBaseXiCX& base, TypeGenreRessource genre, Cardinal classe);
TCardinalDynArray TDsDeClasse(const TBaseXiCX& base, Cardinal classe);

// By name. Others: base.Partition.NumeroArticleDeClasseEtNom, base.RelationRessourcePartition.
TCardinalDynArray PartitionsDeClasse(const TBaseXiCX& base, Cardinal classe, TypeGenreRessource genre);
Cardinal NombreRessourcesDePartition(const TBaseXiCX& base, Cardinal partition);
TCardinalDynArray RessourcesDesPartitionsDeClasse(const TBaseXiCX& base, Cardinal classe);

// The colour that each partition of the class is to have: yellow for the options, two that alternate for the others.
// One that has a name and no part is not among them.
struct TypeCouleurPartition {
  Cardinal Partition = 0;
  TColor Couleur = 0;
  bool operator==(const TypeCouleurPartition&) const = default;
};
std::vector<TypeCouleurPartition> CouleursPartitionsDeClasse(const TBaseXiCX& base, Cardinal classe);
