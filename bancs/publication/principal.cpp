// banc_publication PROGRAM BASE [SECONDS]
#include <string>

#include "mesures.h"
#include "programme_mesure.h"

int main(int nombre, char** arguments) try {
  if (nombre < 3) return 2;
  bool atteintes = MesurerPremiereReponse();
  atteintes &= MesurerEmploiDuTemps(200'000);
  ProgrammeMesure programme(arguments[1], arguments[2]);
  atteintes &= MesurerAppels(programme);
  atteintes &= MesurerCharge(programme, std::chrono::seconds(nombre > 3 ? std::stoi(arguments[3]) : 300));
  return atteintes ? 0 : 1;
} catch (const std::exception& erreur) {
  fmt::print(stderr, "{}\n", erreur.what());
  return 2;
}
