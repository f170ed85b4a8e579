#include "liaison/liaison.h"

#include "liaison/services/descripteurs.h"
#include "liaison/services/invocation.h"
#include "liaison/utilisateurs/ordres.h"

void DeclarerClassesLiaison() {
  TSingletonMetaInfo::Declarer<TOrdreDeclencherException>();
  TSingletonMetaInfo::Declarer<TOrdreInvocationService>();
  TSingletonMetaInfo::Declarer<TProxyAutoServiceInvocable>();
  DeclarerOrdresBaseUtilisateurs();
}
