#include "mesures.h"

int main() {
  MesurerStockage();
  MesurerSemaines();
  MesurerTextes();
}
