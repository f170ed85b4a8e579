#pragma once

#include <cstdint>

#include "fondation/valeurs/ensemble_de.h"

class TBaseXiCX;

// How the weeks of a course are chosen, and which other ways are open to it. These throw for a number without course.

enum class TypeMobiliteCours : std::uint8_t {
  Determine,  // they are given
  Mobile,     // NombreSemaines of its potential ones
  Cumulable,  // and its sons may share a week
};

bool CoursEstFractionnable(const TBaseXiCX& base, Cardinal cours);
TypeMobiliteCours MobiliteCours(const TBaseXiCX& base, Cardinal cours);
// False too when nothing would change.
bool ChangementProprietesPlacementPossible(const TBaseXiCX& base, Cardinal cours, bool fractionnable,
                                           TypeMobiliteCours mobilite);
// Never the one that it has.
EnsembleDe<TypeMobiliteCours> MobilitesPossiblesCours(const TBaseXiCX& base, Cardinal cours);
