#pragma once

#include <optional>

#include "serveurhttp/etage_base.h"
#include "web/documents/documents_publies.h"
#include "web/site.h"

// Serves the site. It stays suspended until a base is published: at once when that was read from a file.
class EtageServeurHttp : public Etage {
 public:
  EtageServeurHttp(TApplicationServeurHttp& application, EtageBase& base) : FApplication(application), FBase(base) {}

  TSiteWeb& Site() { return *FSite; }  // from Initialiser on
  void Ouvrir();                       // its port; throws when it cannot
  bool OuvertureAuLancement = true;    // windows leave that to the administrator

  void Initialiser() override;
  void Lancer() override;
  bool Fermer() override;
  void Finaliser() noexcept override;

 private:
  void Demarrer(std::uint16_t port);

  TApplicationServeurHttp& FApplication;
  EtageBase& FBase;
  std::optional<TSiteWeb> FSite;
  std::optional<DocumentsPublies> FDocuments;  // of a base that was read from a file
};
