#include "liaison/utilisateurs/services.h"

#include "liaison/services/declarer.h"

std::unique_ptr<TListeProxiesServicesInvocables> DeclarerServicesBaseUtilisateurs(TBaseXiUtilisateurs& base) {
  auto liste = std::make_unique<TListeProxiesServicesInvocables>(&base);
  liste->Declarer<IServiceUtilisateur>();
  liste->Declarer<IServiceGroupeUtilisateurs>();
  liste->Declarer<IServiceAffectationUtilisateur>();
  liste->Declarer<IServiceProfilServeur>();
  return liste;
}
