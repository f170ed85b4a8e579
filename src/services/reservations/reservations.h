#pragma once

#include "services/interfaces/planning/demande_reservation.h"
#include "services/service_cx.h"

// What the operations on booking requests share. These run in the transaction of their caller and throw when they fail.

void DefinirDestinatairesDesDemandes(IServiceDemandeReservation& s, TServiceCX& c);
void DefinirCoursDesDemandes(IServiceDemandeReservation& s, TServiceCX& c);

// The state of a request, or who the user is, forbids the change: "Erreur sur traitement comptabilisée dans les
// Echecs".
inline void VerifierDemande(bool permis) {
  if (!permis) Refuser<TResultatBaseAnnulationTraitementAvecErreur>();
}

// Whether the connected user may answer it, which nobody may once it has been answered.
bool ConnecteEstDestinataire(const TServiceCX& c, Cardinal demande);
// One that it has already, or that cannot be added, is passed over.
void AjouterDestinataires(TServiceCX& c, Cardinal demande, const TCardinalDynArray& utilisateurs,
                          const TCardinalDynArray& groupes);
// Its course, when it has one, is open to its recipients and to nobody else.
void MettreAjourLesProtectionsCours(TServiceCX& c, Cardinal demande);

// The course that holds the place while the request waits. That of a teacher is placed if it can be, without rooms.
Cardinal CreerCoursDeDemande(TServiceCX& c, Cardinal demande);
