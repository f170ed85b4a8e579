#pragma once

#include <optional>

#include "liaison/client/net_client.h"
#include "serveurhttp/etage_serveur_http.h"
#include "web/liaison_du_site.h"

// Keeps the timetable equal to the main server's, and has the site publish it as long as it is. With a base that was
// read from a file it connects to nobody.
class EtageLiaison : public Etage {
 public:
  EtageLiaison(TApplicationServeurHttp& application, EtageBase& base, EtageServeurHttp& serveurHttp);

  // Both from Initialiser on.
  TNetClient& Client() { return *FClient; }
  EnvironnementLien& Liens() { return *FLiens; }
  // Windows that ask for the account, and decide when to try again. Before Lancer; without them nobody is asked.
  void ConfierAuxFenetres(IPiloteFenetres& fenetres) { FFenetres = &fenetres; }

  void Initialiser() override;
  void Lancer() override;
  bool Fermer() override { return !FSite || FSite->Transmission.Arreter(); }
  void Finaliser() noexcept override;

 private:
  void CreerLiens();
  IdentifiantsService Compte();
  void InitialiserParametresServiceNT();

  TApplicationServeurHttp& FApplication;
  EtageBase& FBase;
  EtageServeurHttp& FServeurHttp;
  std::optional<EnvironnementLien> FLiens;
  std::optional<TNetClient> FClient;
  std::optional<LiaisonDuSite> FSite;  // none for a base that was read from a file
  std::optional<TPiloteSansFenetre> FSansFenetre;
  IPiloteFenetres* FFenetres = nullptr;
  std::vector<AbonnementEvenement> FAbonnements;
};
