#include "web/pages/traitement_espace.h"

#include "domaine/parametres/configuration.h"
#include "publication/parametres/http_parametres.h"
#include "web/pages/page_espace.h"
#include "web/pages/pages_erreur.h"

bool TTraitementRequeteEspace::Verifier(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  if (!TTraitementRequeteCx::Verifier(connexion, reponse)) return false;
  const bool admis = EstPublie() && (!connexion.GetArgument("identifiant").empty() || AccesDirectPermis());
  if (!admis) reponse.Corps = ComposerPageNonPublie();
  return admis;
}

bool TTraitementRequeteEspace::EstPublie() const {
  if (FGenreEspace == HttpMobile_Etudiants && !FSite.Base.ParametresConfiguration->GestionParEleves) return false;
  return EstPublieEspace(FSite.Reponses.Parametres(), FGenreEspace);
}

bool TTraitementRequeteEspace::AccesDirectPermis() const {
  const TParametresServeurHttp& parametres = FSite.Parametres;
  if (!parametres->ActiverLAccesENT) return true;
  if (FGenreEspace == HttpEspace_Enseignants) return parametres->PermettreAccesEnseignant;
  return FGenreEspace != HttpEspace_Etudiants || parametres->PermettreAccesEtudiant;
}

void TTraitementRequeteEspace::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  TypeOuvertureEspace ouverture{.GenreEspace = FGenreEspace};
  const std::string identifiant = connexion.GetArgument("identifiant");
  if (!identifiant.empty()) {
    const auto [jeton, acces] = FSite.Jetons.UtiliserJetonHttp(identifiant, connexion.Tour);
    if (jeton == 0) {
      reponse.Corps = ComposerPageQuittee();
      return;
    }
    ouverture.ModeAcces = acces.Modalite;
    ouverture.Onglet = acces.Onglet;
    ouverture.SousOnglet = acces.SousOnglet;
    ouverture.Ident = acces.Genre == RessourceInternetEtudiants ? acces.IdentUtilisateur : jeton;
  }
  reponse.Corps = ComposerPageEspace(FSite, connexion, reponse, ouverture);
}
