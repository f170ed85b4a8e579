#pragma once

#include "publication/fonction.h"

// The functions that browsers may call, once their session is open. Null for another name.
const Fonction* TrouverFonction(std::string_view nom);

// Letters, digits and "_": the name of a function becomes that of an element.
bool EstUnNomDeFonction(std::string_view nom);
