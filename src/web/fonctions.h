#pragma once

#include "publication/fonction.h"

// The functions that browsers may call, once their session is open. Null for another name.
const Fonction* TrouverFonction(std::string_view nom);
