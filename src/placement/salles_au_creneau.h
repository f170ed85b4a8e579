#pragma once

#include "types/collections/collection.h"

class TBaseXiCX;

// The rooms, among these and in their order, that could take a course at that place of that week: neither taken nor
// unavailable, in a group that is not full, and left their lunch time where rooms have one. A holiday hides none. None
// for a slot that is not in the grid.
TCardinalDynArray SallesLibresAuCreneau(const TBaseXiCX& base, TCardinalDynArray salles, Cardinal place, Cardinal duree,
                                        Cardinal semaine);
