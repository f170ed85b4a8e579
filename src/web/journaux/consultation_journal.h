#pragma once

#include "http/fichiers/traitement_fichier.h"
#include "web/journaux/liste_journaux_http.h"

// "log.html": lists the journals, switches them on and off, shows and deletes their days. Only this machine may ask,
// unless the address ranges are changed.
class TTraitementRequeteConsultationJournalHttp : public TTraitementRequeteHttpFichier {
 public:
  explicit TTraitementRequeteConsultationJournalHttp(TListeJournauxHttp& journaux) : FListeJournauxHttp(journaux) {
    SetIpsAutorisees("127.0.0.1");
  }

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
  std::string GetNomFichier(const TQoConnexionHttp& connexion) override;

 private:
  void EnvoyerJour(const IAdministrationJournal& journal, TQoConnexionHttp& connexion, TReponseHttp& reponse);

  TListeJournauxHttp& FListeJournauxHttp;
};
