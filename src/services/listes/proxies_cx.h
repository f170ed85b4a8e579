#pragma once

#include "domaine/tables.h"
#include "liaison/services/declarer.h"
#include "services/service_cx.h"

// Every service of the timetable. This folder alone compiles their codecs: each file names those of one subject.
class TProxiesServicesCX : public TListeProxiesServicesInvocables {
 public:
  enum class Corps { Ici, AuServeur };
  TProxiesServicesCX(TNetBase& netBase, const IUtilisateurConnecte& utilisateur, Corps corps);

  const TServiceCX& Service() const { return FService; }

 private:
  template <typename... I>
  void Ajouter() {
    (Doter(Declarer<I>()), ...);
  }
  void Doter(auto& service) {
    if (FCorps == Corps::Ici) Definir(service, FService);
  }

  void AjouterCours();
  void AjouterPlanning();
  void AjouterRessources();
  void AjouterReferences();

  const Corps FCorps;
  TServiceCX FService;
};
