#pragma once

#include "liaison/services/service.h"

class IUtilisateurConnecte;
class TInterlocuteur;
class TNetBase;

// The services of the timetable. Its network base keeps both lists and empties them when it closes: install them after
// each load. All that these take is lent.

// Those that run in this program: for the owner of the base, and in trials.
TListeProxiesServicesInvocables& InstallerServicesLocaux(TNetBase& netBase, const IUtilisateurConnecte& utilisateur);
// Those that the main server offers. Waits for its answers, and throws when it cannot be asked.
void InstallerServicesDistants(TNetBase& netBase, const IUtilisateurConnecte& utilisateur, TInterlocuteur& serveur);
// The same before anybody was asked: the caller links the list.
TListeProxiesServicesInvocables& PreparerServicesDistants(TNetBase& netBase, const IUtilisateurConnecte& utilisateur);
