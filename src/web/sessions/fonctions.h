#pragma once

#include <span>

#include "publication/fonction.h"

// The functions that browsers may call, once their session is open.
std::span<const Fonction> Fonctions();
const Fonction* TrouverFonction(std::string_view nom);  // null for another name

// A few letters, digits and "_": the name of a function becomes that of an element.
bool EstUnNomDeFonction(std::string_view nom);
