/*
 * Gives several services a definition that assigns none of their operations, and gives the
 * reservation requests the operation that frees a request from its lesson.
 */
#include "domaine/cours/cours.h"
#include "services/interfaces/administration/tests.h"
#include "services/interfaces/cours/modele_cours.h"
#include "services/interfaces/cours/references.h"
#include "services/interfaces/planning/demande_reservation.h"
#include "services/interfaces/planning/temps.h"
#include "services/service_cx.h"

void Definir(IServiceCalendrier&, TServiceCX&) {}
void Definir(IServiceJourFerie&, TServiceCX&) {}
void Definir(IServiceParametresTemps&, TServiceCX&) {}
void Definir(IServiceDemiPension&, TServiceCX&) {}
void Definir(IServiceModeleCours&, TServiceCX&) {}
void Definir(IServicePonderation&, TServiceCX&) {}
void Definir(IServiceTypologieCours&, TServiceCX&) {}
void Definir(IServiceRegroupementCours&, TServiceCX&) {}
void Definir(IServiceTests&, TServiceCX&) {}

void Definir(IServiceDemandeReservation& s, TServiceCX& c) {
  s.SupprimerLienDuCours = [&base = c.Base](Cardinal cours) {
    VerifierContexte(base.Cours.Existe(cours));
    // A lesson without a request gives 0 and nothing is written. Otherwise the request stays and
    // only its lesson number goes back to 0.
    if (const Cardinal demande = base.DemandeReservation.FIndexParCours.Trouver(cours)) {
      base.DemandeReservation.Modifier(demande, [](TypeDemandeReservation& r) { r.NumeroCours = 0; });
    }
  };
}
