#pragma once

#include <set>

#include "types/semaines/domaine.h"

class TBaseXiCX;

// Those whose names are called: the students of its classes, groups, TDs and options in that week.
std::set<Cardinal> ElevesDuCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine semaine);

// Whether that teacher calls the roll of that course then. Not while it only asks for a room: whoever asks for one
// names any class that he likes.
bool FaitLAppel(const TBaseXiCX& base, Cardinal professeur, Cardinal cours, Cardinal semaine);
