/*
 * Decides whether the page of a space may be served, then builds it. Verifier adds the space's own
 * conditions to those of TTraitementRequeteCx, and ComposerReponse chooses between the page and
 * the "not published" answer.
 */
#include "web/traitementespace.h"

#include "domaine/parametresconfiguration.h"
#include "web/categoriepublication.h"
#include "web/pageespace.h"
#include "web/pageserreur.h"

bool TTraitementRequeteEspace::Verifier(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  if (!TTraitementRequeteCx::Verifier(connexion, reponse)) return false;
  // A request with an identifiant skips the direct access test, but ComposerReponse then answers
  // it with the "not published" page.
  const bool admis = EstPublie() && (!connexion.GetArgument("identifiant").empty() || AccesDirectPermis());
  if (!admis) reponse.Corps = ComposerPageNonPublie();
  return admis;
}

bool TTraitementRequeteEspace::EstPublie() const {
  const TXiPublicationSurInternet& reglages = FSite.Base.PublicationSurInternet;
  if (FGenreEspace == HttpEspace_Accueil) return TCategoriePublication(reglages, "PageAccueil").EstPubliee();
  // This space needs GestionParEleves as well as its own published category.
  if (FGenreEspace == HttpMobile_Etudiants && !FSite.Base.ParametresConfiguration->GestionParEleves) return false;
  return TCategoriePublication(reglages, "Espace", FGenreEspace).EstPubliee();
}

bool TTraitementRequeteEspace::AccesDirectPermis() const {
  const TParametresServeurHttp& parametres = FSite.Parametres;
  // The two Permettre settings count only while ActiverLAccesENT is on, and each governs one kind
  // of space; other kinds stay open.
  if (!parametres->ActiverLAccesENT) return true;
  if (FGenreEspace == HttpEspace_Enseignants) return parametres->PermettreAccesEnseignant;
  return FGenreEspace != HttpEspace_Etudiants || parametres->PermettreAccesEtudiant;
}

void TTraitementRequeteEspace::ComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  // Only connection tokens are identifiers, and none has been given out.
  reponse.Corps = connexion.GetArgument("identifiant").empty()
                      ? ComposerPageEspace(FSite, connexion, reponse, {.GenreEspace = FGenreEspace})
                      : ComposerPageNonPublie();
}
