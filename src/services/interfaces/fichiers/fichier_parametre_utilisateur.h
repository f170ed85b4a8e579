#pragma once

#include "liaison/services/service.h"

class TServiceCX;

// Deletes a user's own settings beside the timetable, for the screen or for printing, unless he is the connected one.
// What is called his number is his Ident.
struct IServiceFichierParametreUtilisateur : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceFichierParametreUtilisateur",
                                             "{AB9BA197-755A-493D-8F91-BEEE1D5A671B}"_guid, kTousLesClients,
                                             kEnConsultTemporaire | kEnModeExclusif};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(SupprimerFichierParametreUtilisateur, Cardinal ANumeroUtilisateur, bool& AUtilisateurConnecte,
            bool& AFichierInexistant);
  OPERATION(SupprimerFichierParametreImpression, Cardinal ANumeroUtilisateur, bool& AUtilisateurConnecte,
            bool& AFichierInexistant);
};
void Definir(IServiceFichierParametreUtilisateur& s, TServiceCX& c);
