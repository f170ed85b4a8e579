#pragma once

#include <string>
#include <string_view>

#include "plateforme/types.h"

class TBaseXiCX;

namespace THttpParametres {
// How many characters it has at least, as the settings of the teachers' space say; 0 when they don't.
Cardinal GetLongueurMotDePasseProfesseur(const TBaseXiCX& base);
}  // namespace THttpParametres

enum class Lisibilite { EnClair, Masque };  // masked: one "*" for each character
std::string MotDePasseRessource(const TBaseXiCX& base, Cardinal ressource, Lisibilite lisibilite);

// Whether a teacher may choose it: long enough, and without what everybody knows of him.
bool EstMotDePasseProfesseurAcceptable(const TBaseXiCX& base, Cardinal ressource, std::string_view motDePasse);
