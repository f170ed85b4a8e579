/*
 * Carries the application's operations on the open timetable over to the local base and the server
 * link: saving is a synchronous exchange with the server that throws when it fails, while the rest
 * acts on the local base alone.
 */
#include "liaison/client/base_courante.h"

#include "liaison/client/client.h"
#include "moteur/controle/verification.h"
#include "moteur/netbase/exceptions_net.h"
#include "moteur/netbase/net_base.h"

bool BaseCourante::EstChargee() const { return FNetBase.EstChargee(); }

void BaseCourante::SetVerificationActive(bool active) {
  if (const auto& verifiable = FNetBase.DelegueVerifiable()) verifiable->SetVerificationActive(active);
}

void BaseCourante::FermerBase() { FNetBase.FermerBase(); }

void BaseCourante::Sauver() {
  if (!FClient.SauverStream(StreamBase)) Lever<EExceptionEcritureFichier>("Le serveur n'a pas enregistré la base");
}

void BaseCourante::InitSessionDeTravail() { FNetBase.SessionDeTravail().ReInitialiserSession(); }
