#include "plateforme/boucle.h"

int main() {
  Boucle boucle;
  boucle.Executer();
}
