#include "liaison/liaison.h"

#include "domaine/domaine.h"
#include "liaison/fichiers/ordre_telechargement.h"
#include "liaison/ordres/auto_test.h"
#include "liaison/ordres/notifications.h"
#include "liaison/services/descripteurs.h"
#include "liaison/services/invocation.h"
#include "liaison/utilisateurs/ordres.h"

void DeclarerClassesLiaison() {
  DeclarerClassesDomaine();
  TSingletonMetaInfo::Declarer<TOrdreDeclencherException>();
  TSingletonMetaInfo::Declarer<TNotificationsReseau>();
  TSingletonMetaInfo::Declarer<TPremierOrdre>();
  TSingletonMetaInfo::Declarer<TDeuxiemeOrdre>();
  TSingletonMetaInfo::Declarer<TTroisiemeOrdre>();
  TSingletonMetaInfo::Declarer<TOrdreInvocationService>();
  TSingletonMetaInfo::Declarer<TProxyAutoServiceInvocable>();
  TSingletonMetaInfo::Declarer<TOrdreTelechargementFichierExterne>();
  DeclarerOrdresBaseUtilisateurs();
}
