#pragma once

#include <string_view>

#include "plateforme/types.h"

// Numbers that nobody can guess: keys, challenges, tokens.
Octets OctetsAleatoires(std::size_t nombre);
Cardinal NombreAleatoire(Cardinal borne);  // 0 to borne - 1, each as likely as the others
std::string TexteAleatoire(std::string_view alphabet, std::size_t longueur);
