/*
 * Enters the service of courses, the first subject that the constructor adds.
 */
#include "services/interfaces/cours/cours.h"

#include "services/listes/proxies_cx.h"

void TProxiesServicesCX::AjouterCours() { Ajouter<IServiceCours>(); }
