#pragma once

#include "http/traitement.h"
#include "web/site.h"

// Answers requests for the product's pages: none is shown while the publication is stopped, or while the main server
// is away or works alone on its base.
class TTraitementRequeteCx : public TTraitementRequeteHttp {
 public:
  explicit TTraitementRequeteCx(TSiteWeb& site) : FSite(site) {}
  std::string ComposerErreur(std::string_view titre, std::string_view message) const override;

 protected:
  bool Verifier(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;

  TSiteWeb& FSite;
};
