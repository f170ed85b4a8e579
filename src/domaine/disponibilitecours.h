/*
 * Reuses the common availability table and its row type for courses.
 */
#pragma once

#include "domaine/disponibilite.h"

using TypeDisponibiliteCours = TypeDisponibilite;

class TXiDisponibiliteCours : public TXiDisponibilite {
 public:
  explicit TXiDisponibiliteCours(TBaseXiCX& base);
};
