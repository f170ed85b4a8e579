#pragma once

#include <vector>

#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// For each place of the week the rooms, among these and in their order, where a course of that many places could begin
// in all of the weeks. Where it would pass the end of the day, no room is to blame: all stand there. Nothing for no
// week, no place, or more than a day has.
std::vector<TCardinalDynArray> SallesLibresParPlace(const TBaseXiCX& base, const TCardinalDynArray& salles,
                                                    Cardinal duree, TypeDomaine domaine);
