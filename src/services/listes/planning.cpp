/*
 * Enters the services for sites, calendars and time settings, then those around courses, then
 * reservation requests and tests. Each name goes through Ajouter, which declares the service and
 * assigns its bodies when the list runs here.
 */
#include "services/interfaces/administration/tests.h"
#include "services/interfaces/cours/appel.h"
#include "services/interfaces/cours/modele_cours.h"
#include "services/interfaces/cours/references.h"
#include "services/interfaces/planning/demande_reservation.h"
#include "services/interfaces/planning/site.h"
#include "services/interfaces/planning/temps.h"
#include "services/listes/proxies_cx.h"

void TProxiesServicesCX::AjouterPlanning() {
  Ajouter<IServiceSite, IServiceCalendrier, IServiceJourFerie, IServiceParametresTemps, IServiceDemiPension>();
  Ajouter<IServiceAppel, IServiceModeleCours, IServicePonderation, IServiceTypologieCours, IServiceRegroupementCours>();
  Ajouter<IServiceDemandeReservation, IServiceTests>();
}
