#pragma once

#include "web/traitementcx.h"

// "appelfonction": the calls of the browser client.
class TTraitementRequeteAppelFonction : public TTraitementRequeteCx {
 public:
  explicit TTraitementRequeteAppelFonction(TSiteWeb& site) : TTraitementRequeteCx(site), FSessions(site.Sessions) {}
  std::string ComposerErreur(std::string_view titre, std::string_view message) const override;

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;

 private:
  Objet_AnalyseRequeteXML& FSessions;
};

// "erreursurpost": calls of a session that is over.
class TTraitementRequeteErreurSurPost : public TTraitementRequeteHttp {
 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};
