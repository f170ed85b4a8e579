// Only the product's other programs use it.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "domaine/ressources/genre_ressource.h"
#include "domaine/ressources/ressource_ex.h"
#include "types/collections/collection.h"

class TBaseXiCX;
class TBaseXiUtilisateurs;

// Resources and recipients as lists show them. Sorting drops the numbers without article.

enum TypeParamChampTri : std::uint8_t {
  CT_Couleur,
  CT_Code,
  CT_LibelleLong,
  CT_Nom,
  CT_CodeTDOpt,
  CT_NomTDOpt,
  CT_LibelleLongTDOpt,
  CT_Site
};
using TypeParamsChampTri = EnsembleDe<TypeParamChampTri>;

namespace TRequetesVisuRessources {

std::string_view StrLibelleLongRessourceNumero(const TBaseXiCX& base, Cardinal ressource);
std::string_view StrSiteRessourceNumero(const TBaseXiCX& base, Cardinal salle);
// Whether something that it holds is on display; for a class with `avecPartitions`, one of its partitions.
bool LaRessourceNumeroEstDeployee(const TBaseXiCX& base, Cardinal ressource, bool avecPartitions);

// Those without a full name are left out.
TCardinalDynArray GetTableauSallesTrieesParLibelleLong(const TBaseXiCX& base, const TCardinalDynArray& salles);
TCardinalDynArray GetTableauSallesTrieesParSite(const TBaseXiCX& base, const TCardinalDynArray& salles);
// Classes by the last of CT_Code to CT_Nom in the set, parts by the last of the other values; by name without any.
TCardinalDynArray GetTableauPromotionsTrieesSelonParams(const TBaseXiCX& base, const TCardinalDynArray& promotions,
                                                        TypeParamsChampTri params);

}  // namespace TRequetesVisuRessources

namespace TRequetesVisuDemandeReservation {
// Black, or grey for those who are gone from the user base.
std::vector<TypeNomEtCouleur> ListeChaineDestinataireCouleur(const TBaseXiCX& base,
                                                             const TBaseXiUtilisateurs& utilisateurs, Cardinal demande);
std::string ChaineDestinataire(const TBaseXiCX& base, Cardinal demande);
}  // namespace TRequetesVisuDemandeReservation
