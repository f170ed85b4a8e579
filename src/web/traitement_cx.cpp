/*
 * Puts a gate before the answer to a page request: Verifier lets it pass, or fills the body with
 * an error page and returns false.
 */
#include "web/traitement_cx.h"

#include "web/pages/pages_erreur.h"

std::string TTraitementRequeteCx::ComposerErreur(std::string_view titre, std::string_view message) const {
  return ComposerPageErreur(titre, message);
}

bool TTraitementRequeteCx::Verifier(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  if (!TTraitementRequeteHttp::Verifier(connexion, reponse)) return false;
  TypeMessageErreur erreur;
  // The emergency stop is tested first, so its message wins even when the site is also unpublished
  // or in exclusive mode.
  if (FSite.StopperPublicationUrgence) {
    erreur = ErreurFichiersModifies();
  } else if (!FSite.EstPublie() ||
             FSite.Application.IsModeExclusifInfo(TypeInfoModeExclusif::IME_ConsultationTemporaire)) {
    erreur = ErreurModeExclusif();
  } else {
    return true;
  }
  // ComposerErreur is virtual, so a derived class can give the same refusal in its own form.
  reponse.Corps = ComposerErreur(erreur.Titre, erreur.Message);
  return false;
}
