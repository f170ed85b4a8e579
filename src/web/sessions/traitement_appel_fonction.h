#pragma once

#include "web/traitement_cx.h"

// "appelfonction": the calls of the browser client.
class TTraitementRequeteAppelFonction : public TTraitementRequeteCx {
 public:
  // Only who has signed in enters texts: what others ask for fits into a short form.
  static constexpr std::size_t kTailleMaxSansCompte = 64 << 10;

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
