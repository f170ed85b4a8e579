#pragma once

#include <string>
#include <string_view>

#include "fondation/langue/texte.h"

// The text of a key, whatever its letter case, in the current language; empty when the module has none. Any thread.
std::string TraduireCle(std::string_view cle);
// False as long as no module gave a text: the program must not go on then.
bool TraductionsChargees();
