/*
 * Sets up a working table of totals, whose four key fields are declared by name, and looks up one
 * family of subjects that depends on a configuration switch.
 */
#include "regles/cursus/cumuls_familles.h"

#include "domaine/base_xi.h"
#include "domaine/parametres/configuration.h"
#include "regles/ressources/familles.h"

TXiCumulFamille::TXiCumulFamille()
    : TableTypee(Declare<R>("TXiCumulFamille")
                     .champ("SurRessource", &R::SurRessource)
                     .champ("NumeroElement", &R::NumeroElement)
                     .champ("NumeroFamilleMatiere", &R::NumeroFamilleMatiere)
                     .champ("NumeroRubrique", &R::NumeroRubrique)) {}

TCardinalDynArray RecenserFamilleCFA(const TBaseXiCX& base) {
  // With the switch off the lookup is skipped; 0 from either branch gives an empty list, not a
  // list holding 0.
  const Cardinal famille = base.ParametresConfiguration->CFAActive ? FamilleDuGenreParNom(base, "CFA", GF_Matieres) : 0;
  return famille != 0 ? TCardinalDynArray{famille} : TCardinalDynArray();
}
