#include <string>

#include "mesures.h"

int main(int nombre, char** arguments) {
  MesurerPremiereReponse();
  MesurerEmploiDuTemps(nombre > 1 ? static_cast<Cardinal>(std::stoul(arguments[1])) : 200'000);
}
