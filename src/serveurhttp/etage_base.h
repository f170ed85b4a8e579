#pragma once

#include "application/application_serveur_http.h"
#include "domaine/net_base.h"
#include "moteur/controle/verification.h"
#include "moteur/netbase/liste_net_bases.h"

// The bases of this program.
class TInstanciateurBaseServeurHttp : public TCustomInstanciateurBase {
 public:
  explicit TInstanciateurBaseServeurHttp(TApplicationServeurHttp& application);
  ~TInstanciateurBaseServeurHttp() override { FApplication.GetServices().Enlever(*FVerifiables); }
  TypeCoupleBaseXiNetBase InstancierBase(Cardinal rang) override;

  // Whether the bases that have a verifier are verified while the program is idle; at first they are not.
  void SetVerificationActive(bool active) { FVerifiables->SetServiceActif(active); }

 private:
  void AfficherBoiteTrace(const IResultat& resultat) const;

  TApplicationServeurHttp& FApplication;
  std::shared_ptr<TServiceVerifiables> FVerifiables;
};

// The timetable: empty until somebody fills it, unless a developer names the file of a base.
class EtageBase : public Etage {
 public:
  explicit EtageBase(TApplicationServeurHttp& application)
      : FApplication(application), FInstanciateur(application), FBases(FInstanciateur) {}

  TNetBaseCX& NetBase() { return static_cast<TNetBaseCX&>(FBases.GetNetBase(0)); }
  const TBaseXiCX& Base() { return NetBase().BaseXiCX(); }

  void Initialiser() override;
  void Finaliser() noexcept override { FBases.Vider(); }

 private:
  TApplicationServeurHttp& FApplication;
  TInstanciateurBaseServeurHttp FInstanciateur;
  TListeNetBases FBases;
};
