#include "services/listes/proxies_cx.h"

void TProxiesServicesCX::AjouterReferences() {}
