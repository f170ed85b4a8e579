/*
 * Enters the services for resources, settings and copies of users. Each kind of resource is
 * declared beside IServiceRessource, not in its place.
 */
#include "services/interfaces/administration/copies.h"
#include "services/interfaces/parametres/configuration.h"
#include "services/interfaces/parametres/entete.h"
#include "services/interfaces/parametres/libelle_heure.h"
#include "services/interfaces/parametres/publication.h"
#include "services/interfaces/parametres/taches.h"
#include "services/interfaces/ressources/professeur.h"
#include "services/interfaces/ressources/publics.h"
#include "services/interfaces/ressources/ressource.h"
#include "services/interfaces/ressources/salle.h"
#include "services/listes/proxies_cx.h"

void TProxiesServicesCX::AjouterRessources() {
  // The kinds inherit the common operations as members of their own. Filling in IServiceRessource
  // does not fill in theirs: each gets its own call of Definir.
  Ajouter<IServiceRessource, IServiceRelationRessources, IServiceClasse, IServiceGroupe, IServiceOption, IServiceTD,
          IServicePartition>();
  Ajouter<IServiceProfesseur, IServiceStatutProfesseur, IServiceParametresStatutProfesseur, IServiceSalle>();
  Ajouter<IServicePublicationSurInternet, IServiceParametresConfiguration, IServiceParametresEtablissementEntete,
          IServiceParametresTaches, IServiceLibelleHeure>();
  Ajouter<IServiceCopieGroupeUtilisateur, IServiceCopieUtilisateur, IServiceAdministreUtilisateur>();
}
