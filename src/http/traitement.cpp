/*
 * Checks a request before its answer is composed: unless a derived class decides otherwise, a
 * client whose address lies outside the configured ranges gets a Forbidden answer, and
 * ComposerReponse is not reached.
 */
#include "http/traitement.h"

#include <fmt/format.h>

void TTraitementRequeteHttp::VerifierEtComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  if (Verifier(connexion, reponse)) ComposerReponse(connexion, reponse);
}

std::string TTraitementRequeteHttp::ComposerErreur(std::string_view titre, std::string_view message) const {
  return fmt::format("{}<BR>{}", titre, message);
}

bool TTraitementRequeteHttp::Verifier(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  const bool autorise = !FIpsAutorisees || FIpsAutorisees->Contient(connexion.AdresseClient());
  if (!autorise) reponse.Forbidden();
  return autorise;
}
