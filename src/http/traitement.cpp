#include "http/traitement.h"

#include <fmt/format.h>

void TTraitementRequeteHttp::VerifierEtComposerReponse(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  if (Verifier(connexion, reponse)) ComposerReponse(connexion, reponse);
}

std::string TTraitementRequeteHttp::ComposerErreur(std::string_view titre, std::string_view message) const {
  return fmt::format("{}<BR>{}", titre, message);
}

bool TTraitementRequeteHttp::Verifier(TQoConnexionHttp& connexion, TReponseHttp& reponse) {
  const bool autorise = EstAdresseAutorisee(connexion);
  if (!autorise) reponse.Forbidden();
  return autorise;
}

bool TTraitementRequeteHttp::EstAdresseAutorisee(const TQoConnexionHttp& connexion) const {
  if (!FIpsAutorisees || FIpsAutorisees->Contient(connexion.AdresseClient())) return true;
  if (!FProxysAutorises || !FProxysAutorises->Contient(connexion.Adresse)) return false;
  const std::string_view adresses = connexion.Entete("X-Forwarded-For");
  const auto premiere = TIPAddress::TryParse(adresses.substr(0, adresses.find(',')));
  return premiere && FIpsAutorisees->Contient(*premiere);
}
