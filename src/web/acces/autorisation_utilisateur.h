#pragma once

#include "publication/appel.h"

// What the visitors of a space may read and enter, as the school publishes its tabs. What asks for more than a visit
// opens once the visitor has signed in, see ElargirAutorisationUtilisateur.
TypeAutorisationUtilisateur RemplirAutorisationUtilisateur(const ParametresPublication& reglages,
                                                           TypeHttpEspace espace);
void ElargirAutorisationUtilisateur(TypeAutorisationUtilisateur& droits);
