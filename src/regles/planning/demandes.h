#pragma once

#include "domaine/ressources/genre_ressource.h"
#include "types/collections/collection.h"

class TBaseXiCX;

namespace TRequetesDemandeReservation {
// What a booking request asks for or got.
TCardinalDynArray ListeRessource(const TBaseXiCX& base, Cardinal demande, const TypeListeGenreRessource& genres);
}  // namespace TRequetesDemandeReservation

namespace TDemandeReservation {
bool EstUnCreneauValide(const TBaseXiCX& base, Cardinal demande);  // whether it has a place in the week
}  // namespace TDemandeReservation
