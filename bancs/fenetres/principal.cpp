/*
 * Runs both window measurements under one Bureau and returns 0 only when both meet their targets.
 */
#include <fmt/format.h>

#include "controles/socle/bureau.h"
#include "mesures.h"

int main(int nombre, char* parametres[]) {
  const Bureau bureau;
  if (!Bureau::AUnEcran() || nombre != 2) {
    fmt::print("Start it with ./bench fenetres\n");
    return 1;
  }
  const bool liste = MesurerListe();
  // MesurerSite stands on the left, so it runs even after a missed list.
  return MesurerSite(parametres[1]) && liste ? 0 : 1;
}
