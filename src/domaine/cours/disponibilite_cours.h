/*
 * Gives courses their own availability table, with the records and behaviour of TXiDisponibilite.
 */
#pragma once

#include "domaine/ressources/disponibilite.h"

using TypeDisponibiliteCours = TypeDisponibilite;

class TXiDisponibiliteCours : public TXiDisponibilite {
 public:
  explicit TXiDisponibiliteCours(TBaseXiCX& base);
};
