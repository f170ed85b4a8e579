#include "web/liaison_du_site.h"

#include "domaine/documents/fichier_externe.h"

LiaisonDuSite::LiaisonDuSite(TSiteWeb& site, TNetClient& client, TNetBaseCX& netBase, CadenceCache cadence)
    : Transmission(site.Application.GetBoucle(), site.Saisies, client, netBase.BaseXi()),
      Cache(site.Application, netBase.BaseXiCX(), client.ClientDonnees.Interlocuteur, cadence),
      FSite(site),
      FClient(client),
      FNetBase(netBase),
      FSurPublication(client.SurPublication.Add([this] { Publier(); })),
      FSurSuspension(client.SurSuspension.Add([this] { Suspendre(); })) {
  netBase.BaseXiCX().FichierExterne.SetInstanciateurConfiguration(
      ConfigurationFichierExterneServeurHttp(site.Application.RepertoireApplication()));
  client.Interlocuteurs.Programme.Offrir<IGestionnaireCacheFichiersExternes>(Cache);
  site.CacheDocuments = &Cache;
  Transmission.SurFichiersEnregistres = [this](const TDictionnaireFlux& fichiers, Tache suite) {
    Cache.Deposer(fichiers, std::move(suite));
  };
}

LiaisonDuSite::~LiaisonDuSite() {
  FSite.CacheDocuments = nullptr;
  FClient.Interlocuteurs.Programme.Retirer<IGestionnaireCacheFichiersExternes>();
}

void LiaisonDuSite::Publier() {
  // Two main servers may keep bases of the same name.
  FSite.Publier(FClient.ClientDonnees.SocketTcp.Pair().ToString() + FNetBase.NomBase().native());
  FSite.Saisies.Activer();
  FDocuments.emplace(*FSite.Fichiers, FNetBase.BaseXiCX());
  Cache.Demarrer(FNetBase.NomBase());
}

void LiaisonDuSite::Suspendre() {
  Cache.Stopper();
  FDocuments.reset();
  FSite.Saisies.Arreter();
  FSite.Suspendre();
}
