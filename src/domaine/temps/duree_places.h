#pragma once

#include <string>
#include <string_view>

#include "plateforme/types.h"

// A length in half places of the grid as hours and minutes: " 1h30", "12h07". Empty for a grid whose hours are not made
// of 1, 2, 4 or 6 places. Without a separator, that of the language.
std::string ConvertirDureeEnChaine(Cardinal demiPlaces, Cardinal placesParHeure, std::string_view separateur = {});
