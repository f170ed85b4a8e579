#pragma once

#include "services/service_cx.h"

// Gives the placed courses on display that ask for the group one of the chosen rooms in its place, week by week. Each
// course is changed in a transaction of its own: when one finds no room, those before it keep theirs.
void GenererSallesDuGroupe(TServiceCX& c, Cardinal groupe, const TCardinalDynArray& salles, TypeDomaine domaine);
