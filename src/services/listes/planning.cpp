#include "services/interfaces/planning/site.h"
#include "services/listes/proxies_cx.h"

void TProxiesServicesCX::AjouterPlanning() { Ajouter<IServiceSite>(); }
