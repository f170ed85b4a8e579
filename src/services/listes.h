#pragma once

#include "liaison/services/service.h"

class IUtilisateurConnecte;
class TInterlocuteur;
class TNetBase;

// The services of the timetable. Its network base keeps both lists and empties them when it closes: install them after
// each load. All that these take is lent.

// Those that run in this program: for the owner of the base, and in trials. The folders of its files are tidied, so
// that they must be known by now; an owner gets the letters that come with the program.
TListeProxiesServicesInvocables& InstallerServicesLocaux(TNetBase& netBase, const IUtilisateurConnecte& utilisateur);
// Those that the main server offers. Waits for its answers, and throws when it cannot be asked.
void InstallerServicesDistants(TNetBase& netBase, const IUtilisateurConnecte& utilisateur, TInterlocuteur& serveur);
// The same before anybody was asked: the caller links the list.
TListeProxiesServicesInvocables& PreparerServicesDistants(TNetBase& netBase, const IUtilisateurConnecte& utilisateur);
