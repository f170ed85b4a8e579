/*
 * Builds the list of services and hands it to the network base, which owns it from then on. For a
 * local list the constructor gives each service its bodies; for a distant one it declares them
 * only, and the main server is asked afterwards.
 */
#include "services/listes.h"

#include "liaison/services/invocation.h"
#include "moteur/netbase/net_base.h"
#include "services/interfaces/administration/saisies_net.h"
#include "services/interfaces/fichiers/fichier_externe.h"
#include "services/listes/proxies_cx.h"
#include "services/messages/lettres_initiales.h"

// FService receives the list while it is still empty. Bodies therefore have to look up other
// services when they are called, not while Definir runs.
TProxiesServicesCX::TProxiesServicesCX(TNetBase& netBase, const IUtilisateurConnecte& utilisateur, Corps corps)
    : TListeProxiesServicesInvocables(&netBase.BaseXi()), FCorps(corps), FService(*this, netBase, utilisateur) {
  AjouterCours();
  AjouterPlanning();
  AjouterRessources();
  AjouterReferences();
  Ajouter<IServiceRirazOve>();
  // Declared with the base as its argument and without Doter, so no Definir is called for it in
  // either mode.
  Declarer<IServiceFichierExterne>(netBase);
}

TListeProxiesServicesInvocables& InstallerServicesLocaux(TNetBase& netBase, const IUtilisateurConnecte& utilisateur) {
  auto liste = std::make_unique<TProxiesServicesCX>(netBase, utilisateur, TProxiesServicesCX::Corps::Ici);
  // Taken before the move: the pointer changes hands, but the object stays where it is.
  TProxiesServicesCX& installee = *liste;
  netBase.SetProxiesServicesLocaux(std::move(liste));
  installee.Acceder<IServiceFichierExterne>().ApresChargement();
  if (netBase.ControleBase().SauverModifications()) CreerLettresInitiales(netBase);  // a copy gets its owner's
  return installee;
}

TListeProxiesServicesInvocables& PreparerServicesDistants(TNetBase& netBase, const IUtilisateurConnecte& utilisateur) {
  auto liste = std::make_unique<TProxiesServicesCX>(netBase, utilisateur, TProxiesServicesCX::Corps::AuServeur);
  TProxiesServicesCX& installee = *liste;
  netBase.SetProxiesServicesDistants(std::move(liste));
  return installee;
}

void InstallerServicesDistants(TNetBase& netBase, const IUtilisateurConnecte& utilisateur, TInterlocuteur& serveur) {
  // The list is installed before the server is asked, so it stays in the base if that call throws.
  ChargerProxiesDistants(PreparerServicesDistants(netBase, utilisateur), serveur, kBaseProduit);
}
