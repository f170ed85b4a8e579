#pragma once

#include "application/application_serveur_http.h"
#include "domaine/net_base.h"
#include "moteur/netbase/liste_net_bases.h"

// The bases of this program.
class TInstanciateurBaseServeurHttp : public TCustomInstanciateurBase {
 public:
  explicit TInstanciateurBaseServeurHttp(TApplicationServeurHttp& application) : FApplication(application) {}
  TypeCoupleBaseXiNetBase InstancierBase(Cardinal rang) override;

 private:
  TApplicationServeurHttp& FApplication;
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
