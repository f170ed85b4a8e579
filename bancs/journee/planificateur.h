#pragma once

#include "bancs/journee/troupe.h"
#include "tests/serveur/client_de_test.h"

// Somebody of the timetable office: a client of the main server with a copy of its own, who changes courses through
// the services. His link breaks only when the main server ends. For one thread at a time.
class Planificateur {
 public:
  explicit Planificateur(Journee& journee);

  void Engager(Troupe& troupe);
  TNetBaseCX& CopieAJour();  // with all that the main server has done so far

 private:
  void ChangerUnCours();

  Journee& FJournee;
  Relais FReseau{FJournee.Machines.Serveur.Port};
  Boucle FBoucle;
  ClientDeTest FClient{FBoucle, FJournee.Machines.Base.parent_path() / "planificateur"};
};
