#pragma once

#include <map>

#include "placement/contexte/contexte_master.h"
#include "placement/resultats/diagnostics.h"

// What hinders the course that a teacher describes when he asks for a room. Limits on hours and wishes do not.
class DiagnosticReservation {
 public:
  // All resources exist. Subject 0 is that of bookings.
  DiagnosticReservation(const TBaseXiCX& base, Cardinal matiere, Cardinal duree, TypeDomaine semaines,
                        const TCardinalDynArray& ressources, CoursEstProtege estProtege = {});

  TypeDiagnostics Raisons(Cardinal place) const;  // of the course, and of those resources
  TypeDiagnostics RaisonsDeRessource(Cardinal place, Cardinal ressource) const;  // one of those

 private:
  TDiagnostic FDeTous;
  std::map<Cardinal, TDiagnostic> FParRessource;
};
