#include <cstdio>
#include <exception>

#include "application/applicationserveurhttp.h"
#include "plateforme/processus.h"

int main(int nombre, char* parametres[]) try {
  TDialogueSansFenetre dialogue;
  TApplicationServeurHttp application(TCmdLine(nombre, parametres), dialogue);
  const Signaux signaux(application.GetBoucle(), [&] { application.Terminer(); });

  // One line a stage; each may use those before it.

  return application.Execute();
} catch (const std::exception& erreur) {
  std::fprintf(stderr, "%s\n", erreur.what());
  return 1;
}
