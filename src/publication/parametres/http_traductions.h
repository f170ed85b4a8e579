#pragma once

#include "application/langues/traductions.h"
#include "regles/web/xml.h"

// The client shows them too.
inline constexpr Texte RS_DemandeDu{"SupHttp.ReservationDeSalle.DemandeDu", "Demande du"};
inline constexpr Texte RS_PageQuittee{"SupHttp.PageQuittee",
                                      "Vous aviez quitté cette page. Rechargez-la pour y revenir."};

namespace THttpTraductions {

// Writes the element "Traductions": every text that the browser client shows in that space, in the current language.
void Global(Xml& x, TypeHttpEspace espace);

}  // namespace THttpTraductions
