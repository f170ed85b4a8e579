// Only the product's other programs use it.
#pragma once

#include "plateforme/types.h"

class TBaseXiCX;

// A town, a country or a province can go when no address, no birth and no town names it.

namespace TRequetesLieu {
bool EstSupprimable(const TBaseXiCX& base, Cardinal lieu);
}  // namespace TRequetesLieu

namespace TRequetesPays {
bool EstSupprimable(const TBaseXiCX& base, Cardinal pays);
}  // namespace TRequetesPays

namespace TRequetesProvince {
bool EstSupprimable(const TBaseXiCX& base, Cardinal province);
}  // namespace TRequetesProvince
