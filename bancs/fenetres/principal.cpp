#include <fmt/format.h>

#include "controles/socle/bureau.h"
#include "mesures.h"

int main() {
  const Bureau bureau;
  if (!Bureau::AUnEcran()) {
    fmt::print("No display: start it with ./bench fenetres\n");
    return 1;
  }
  return MesurerListe() ? 0 : 1;
}
