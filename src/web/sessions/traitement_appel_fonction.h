#pragma once

#include "web/traitement_cx.h"

// "appelfonction": the calls of the browser client.
class TTraitementRequeteAppelFonction : public TTraitementRequeteCx {
 public:
  using TTraitementRequeteCx::TTraitementRequeteCx;
  std::size_t TailleMaximaleCorps(const TQoConnexionHttp& connexion) const override;
  std::string ComposerErreur(std::string_view titre, std::string_view message) const override;

 protected:
  // Told by the path, which comes before the body and shows the key of the session.
  bool EstAuthentifie(const TQoConnexionHttp& connexion) const;
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};

// "uploadfichier": a file that a session has announced, for one of its entries.
class TTraitementRequeteUploadFichier : public TTraitementRequeteAppelFonction {
 public:
  using TTraitementRequeteAppelFonction::TTraitementRequeteAppelFonction;
  std::size_t TailleMaximaleCorps(const TQoConnexionHttp& connexion) const override;

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};

// "erreursurpost": calls of a session that is over.
class TTraitementRequeteErreurSurPost : public TTraitementRequeteHttp {
 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};
