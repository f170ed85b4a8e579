#pragma once

#include "application/systeme/ligne_de_commande.h"

// Prints how the program is used when "--help" or "-h" stands anywhere on its command line; false when it does not.
bool AfficherAide(const TCmdLine& ligne);
