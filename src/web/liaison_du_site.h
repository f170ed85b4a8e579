#pragma once

#include "liaison/client/net_client.h"
#include "web/documents/cache_fichiers_externes.h"
#include "web/documents/documents_publies.h"
#include "web/saisies/transmission_saisies.h"
#include "web/site.h"

// Joins a site to the main server: while the client has the base, the site publishes it with its documents and takes
// entries. All three outlive it.
class LiaisonDuSite {
 public:
  LiaisonDuSite(TSiteWeb& site, TNetClient& client, TNetBaseCX& netBase, CadenceCache cadence = {});
  ~LiaisonDuSite();

  THttpThreadSaisieClientLeger Transmission;
  TGestionnaireCacheFichiersExternes Cache;

 private:
  void Publier();
  void Suspendre();

  TSiteWeb& FSite;
  TNetClient& FClient;
  TNetBaseCX& FNetBase;
  std::optional<DocumentsPublies> FDocuments;
  const AbonnementEvenement FSurPublication, FSurSuspension;
};
