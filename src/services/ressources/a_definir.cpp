/*
 * Gives the services for resources, some settings and the copies of users and groups a Definir
 * that assigns nothing. The overload is chosen by the type of the first argument alone, and since
 * neither parameter is used, a call leaves the service and the base as they were.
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

// Definir for classes in classe.cpp calls this overload through a cast to the base interface,
// before it assigns its own operations, so it has to exist although its body is empty.
void Definir(IServiceRessource&, TServiceCX&) {}
void Definir(IServiceRelationRessources&, TServiceCX&) {}
void Definir(IServiceClasse&, TServiceCX&) {}
void Definir(IServiceGroupe&, TServiceCX&) {}
void Definir(IServiceOption&, TServiceCX&) {}
void Definir(IServiceTD&, TServiceCX&) {}
void Definir(IServicePartition&, TServiceCX&) {}
void Definir(IServiceProfesseur&, TServiceCX&) {}
void Definir(IServiceStatutProfesseur&, TServiceCX&) {}
void Definir(IServiceParametresStatutProfesseur&, TServiceCX&) {}
void Definir(IServiceSalle&, TServiceCX&) {}
void Definir(IServicePublicationSurInternet&, TServiceCX&) {}
void Definir(IServiceParametresConfiguration&, TServiceCX&) {}
void Definir(IServiceParametresEtablissementEntete&, TServiceCX&) {}
void Definir(IServiceParametresTaches&, TServiceCX&) {}
void Definir(IServiceLibelleHeure&, TServiceCX&) {}
void Definir(IServiceCopieGroupeUtilisateur&, TServiceCX&) {}
void Definir(IServiceCopieUtilisateur&, TServiceCX&) {}
void Definir(IServiceAdministreUtilisateur&, TServiceCX&) {}
