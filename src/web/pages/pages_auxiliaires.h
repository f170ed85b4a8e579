#pragma once

#include "web/traitement_cx.h"

// "test.html": what the browser says of itself, and the date of this machine.
class TTraitementRequeteTest : public TTraitementRequeteHttp {
 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};

// "navigateurnoncompatible": for those who link to it.
class TTraitementRequeteNavigateurNonCompatible : public TTraitementRequeteCx {
 public:
  using TTraitementRequeteCx::TTraitementRequeteCx;

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};

// "testmobileenseignant.html" and "testmobileetudiant.html": a space for phones, within the picture of one.
class TTraitementRequetePageMobile : public TTraitementRequeteCx {
 public:
  TTraitementRequetePageMobile(TSiteWeb& site, TypeHttpEspace genreEspace)
      : TTraitementRequeteCx(site), FGenreEspace(genreEspace) {}

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;

 private:
  const TypeHttpEspace FGenreEspace;
};

// "framejeton": hands the text of a connection token, which is the name of the frame, to the browser client.
class TTraitementtRequetePourUtilisationJeton : public TTraitementRequeteCx {
 public:
  using TTraitementRequeteCx::TTraitementRequeteCx;

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};
