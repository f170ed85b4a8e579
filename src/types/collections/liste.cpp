/*
 * Stacks domains into layers, each passing its overlap down to the next.
 */
#include "types/collections/liste.h"

ListeDomaine RepartirEnCouches(const ListeDomaine& domaines) {
  if (domaines.Count() <= 1) return domaines;
  std::vector<TypeDomaine> couches;
  for (TypeDomaine reste : domaines) {
    for (TypeDomaine& couche : couches) {
      // Weeks {1, 2} then {2, 3} give {1, 2, 3} and {2}.
      const TypeDomaine dejaTenues = couche & reste;
      couche |= reste;
      reste = dejaTenues;
    }
    if (!reste.EstVide()) couches.push_back(reste);
  }
  return ListeDomaine(std::move(couches));
}
