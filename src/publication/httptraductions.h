#pragma once

#include "publication/xml.h"

namespace THttpTraductions {

// Writes the element "Traductions": every text that the browser client shows in that space, in the current language.
void Global(Xml& x, TypeHttpEspace espace);

}  // namespace THttpTraductions
