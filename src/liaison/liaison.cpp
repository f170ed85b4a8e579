#include "liaison/liaison.h"

#include "domaine/domaine.h"
#include "fondation/fondation.h"
#include "liaison/fichiers/ordre_telechargement.h"
#include "liaison/ordres/auto_test.h"
#include "liaison/ordres/notifications.h"
#include "liaison/services/descripteurs.h"
#include "liaison/services/invocation.h"
#include "liaison/utilisateurs/ordres.h"

void DeclarerClassesLiaison() {
  DeclarerClassesDomaine();
  DeclarerClasses<TOrdreDeclencherException, TNotificationsReseau, TPremierOrdre, TDeuxiemeOrdre, TTroisiemeOrdre,
                  TOrdreInvocationService, TProxyAutoServiceInvocable, TOrdreTelechargementFichierExterne>();
  DeclarerOrdresBaseUtilisateurs();
}
