#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "http/fichiers/fichier_http.h"
#include "http/fichiers/fichiers_publies.h"
#include "http/traitement.h"

// Answers with a file of the disk, or with 304 when the client has it already.
class TTraitementRequeteHttpFichier : public TTraitementRequeteHttp {
 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;

  // The file to send; null: 404. May set `reponse.Travail` instead.
  virtual std::shared_ptr<TFichierHttp> OuvrirFichier(TQoConnexionHttp& connexion, TReponseHttp& reponse);
  virtual std::string GetNomFichier(const TQoConnexionHttp& connexion) = 0;  // its full name; empty: none
  virtual bool EstFichierModifie(const TQoConnexionHttp& connexion, const TFichierHttp& fichier) const;
  virtual std::string_view GetTypeMime(std::string_view extension) const;  // without its dot
  virtual void ReponseCachable(const TFichierHttp& fichier, TReponseHttp& reponse) const;

  TCacheFichiersHttp FFichiers;
};

// Answers with published files that hold what was declared, and with nothing else.
class TTraitementRequeteFichierPublie : public TTraitementRequeteHttpFichier {
 public:
  explicit TTraitementRequeteFichierPublie(std::shared_ptr<const TGestionnaireFichiersPubliesServeurHttp> gestionnaire)
      : FGestionnaire(std::move(gestionnaire)) {}

  // Serves every file of the document folders: for developers.
  bool DesactiverFiltreFichiers = false;

 protected:
  std::shared_ptr<TFichierHttp> OuvrirFichier(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
  std::string GetNomFichier(const TQoConnexionHttp& connexion) override;

 private:
  std::shared_ptr<const TGestionnaireFichiersPubliesServeurHttp> FGestionnaire;
};
