#pragma once

#include "application/langues/traductions.h"
#include "regles/web/xml.h"

// The client shows it too.
inline constexpr Texte RS_DemandeDu{"SupHttp.ReservationDeSalle.DemandeDu", "Demande du"};

namespace THttpTraductions {

// Writes the element "Traductions": every text that the browser client shows in that space, in the current language.
void Global(Xml& x, TypeHttpEspace espace);

}  // namespace THttpTraductions
