#pragma once

#include "web/traitement_cx.h"

// "krt?genre=ENSEIGNANT&identifiant=DUPONT": the timetable of one resource or student, for the pages of other sites.
// "genre=LISTEETUDIANT" lists the students of a class for the school's programs on this machine.
class TTraitementRequeteKrt : public TTraitementRequeteCx {
 public:
  using TTraitementRequeteCx::TTraitementRequeteCx;

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};

// "direct?identifiant=TOKEN": the page for which a connection token was made.
class TTraitementRequeteDirect : public TTraitementRequeteCx {
 public:
  using TTraitementRequeteCx::TTraitementRequeteCx;

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};

// "emploidutemps": the addresses of all timetables, for the school's programs on this machine.
class TTraitementRequeteEmploiDuTemps : public TTraitementRequeteCx {
 public:
  using TTraitementRequeteCx::TTraitementRequeteCx;

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};

// "testjeton.html": signs in as the teacher whose Ident is 27, with a token. For developers, on this machine.
class TTraitementRequeteTestJeton : public TTraitementRequeteCx {
 public:
  explicit TTraitementRequeteTestJeton(TSiteWeb& site) : TTraitementRequeteCx(site) { SetIpsAutorisees("127.0.0.1"); }

 protected:
  void ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) override;
};
