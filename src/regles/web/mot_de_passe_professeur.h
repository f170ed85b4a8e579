#pragma once

#include <string_view>

#include "plateforme/types.h"

class TBaseXiCX;

// Whether a teacher may choose it: long enough, and without what everybody knows of him.
bool EstMotDePasseProfesseurAcceptable(const TBaseXiCX& base, Cardinal ressource, std::string_view motDePasse);
