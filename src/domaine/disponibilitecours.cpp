/*
 * Sets up the availabilities of courses through the constructor of TXiDisponibilite.
 */
#include "domaine/disponibilitecours.h"

TXiDisponibiliteCours::TXiDisponibiliteCours(TBaseXiCX& base)
    : TXiDisponibilite(base, "TXiDisponibiliteCours", "DISPONIBILITECOURS", "TXiCours", ".ICR") {}
