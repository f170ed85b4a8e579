#pragma once

#include "types/collections/collection.h"

class TBaseXiCX;

// Which rooms can be asked for.

TCardinalDynArray SallesAccessiblesALaReservation(const TBaseXiCX& base);  // by name

namespace TSalle {

// What a room must offer; 0 and an empty list ask for nothing.
struct TypeCriteres {
  Cardinal Site = 0;
  TCardinalDynArray SousFamilles = {};  // all of them
  Cardinal Effectif = 0;                // a room whose size is not known takes any number
};
bool LaSalleEstConformeAuCritereSiteFamilleEffectif(const TBaseXiCX& base, Cardinal salle,
                                                    const TypeCriteres& criteres);
bool ListeSalleEstConformeSiteFamilleEffectif(const TBaseXiCX& base, const TCardinalDynArray& salles,
                                              const TypeCriteres& criteres);
TCardinalDynArray ListeSalleDeSiteFamilleEffectif(const TBaseXiCX& base, const TypeCriteres& criteres);

}  // namespace TSalle
