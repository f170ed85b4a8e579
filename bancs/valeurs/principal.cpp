#include "mesures.h"

int main() {
  MesurerStockage();
  MesurerSemaines();
  MesurerTextes();
  return ciblesManquees == 0 ? 0 : 1;
}
