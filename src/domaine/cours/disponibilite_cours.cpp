/*
 * Gives the shared availability table the names that tie it to courses.
 */
#include "domaine/cours/disponibilite_cours.h"

TXiDisponibiliteCours::TXiDisponibiliteCours(TBaseXiCX& base)
    : TXiDisponibilite(base, "TXiDisponibiliteCours", "DISPONIBILITECOURS", "TXiCours", ".ICR") {}
