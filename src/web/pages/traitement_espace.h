#pragma once

#include "web/traitement_cx.h"

// The page of a space, and the home page.
class TTraitementRequeteEspace : public TTraitementRequeteCx {
 public:
  TTraitementRequeteEspace(TSiteWeb& site, TypeHttpEspace genreEspace)
      : TTraitementRequeteCx(site), FGenreEspace(genreEspace) {}

 protected:
  bool Verifier(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;

 private:
  bool EstPublie() const;
  bool AccesDirectPermis() const;  // without the portal of the school

  const TypeHttpEspace FGenreEspace;
};
