#pragma once

#include <optional>

#include "serveurhttp/etage_base.h"
#include "web/site.h"

// Publishes the site.
class EtageServeurHttp : public Etage {
 public:
  EtageServeurHttp(TApplicationServeurHttp& application, EtageBase& base) : FApplication(application), FBase(base) {}

  void Initialiser() override { FSite.emplace(FApplication, FBase.Base()); }
  void Lancer() override;
  bool Fermer() override;
  void Finaliser() noexcept override { FSite.reset(); }

 private:
  void Demarrer(std::uint16_t port);

  TApplicationServeurHttp& FApplication;
  EtageBase& FBase;
  std::optional<TSiteWeb> FSite;
};
