#pragma once

#include <set>

#include "types/semaines/domaine.h"

class TBaseXiCX;

// Those whose names are called: the students of its classes, groups, TDs and options in that week.
std::set<Cardinal> ElevesDuCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine semaine);
