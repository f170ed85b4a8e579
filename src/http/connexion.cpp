#include "http/connexion.h"

#include <fmt/format.h>

#include <algorithm>

#include "http/navigateur.h"
#include "http/reponse.h"
#include "plateforme/encodages.h"
#include "plateforme/textes.h"

namespace {

std::string TexteDuFormulaire(std::string_view corps) {
  TypeEncodage encodage;
  const std::size_t signature = DetecterEncodage(corps, encodage, TypeEncodage::Utf8);
  return DecoderTexte(corps.substr(signature), encodage);
}

}  // namespace

std::string_view TQoConnexionHttp::TypeContenuRequete() const {
  const std::string_view type = Entete("Content-Type");
  return type.substr(0, type.find(';'));
}

std::string_view TQoConnexionHttp::FrontiereRequete() const {
  constexpr std::string_view debut = "boundary=";
  const std::string_view type = Entete("Content-Type");
  const auto position = type.find(debut);
  return position == std::string_view::npos ? std::string_view() : type.substr(position + debut.size());
}

std::string_view TQoConnexionHttp::NomHote() const {
  const std::string_view hote = Entete("Host");
  return hote.substr(0, hote.find(':'));
}

std::string_view TQoConnexionHttp::PortHote() const {
  const std::string_view hote = Entete("Host");
  return hote.substr(std::min(NomHote().size() + 1, hote.size()));
}

TIPAddress TQoConnexionHttp::AdresseClient() const {
  if (!Adresse.IsLoopback()) return Adresse;
  // The last address is the one that the proxy saw itself; the client may have invented those before it.
  const std::string_view adresses = Entete("X-Forwarded-For");
  if (adresses.empty()) return Adresse;
  return TIPAddress::TryParse(adresses.substr(adresses.rfind(',') + 1)).value_or(TIPAddress());
}

std::string TQoConnexionHttp::GetArgument(std::string_view nom, bool hexa) const {
  const auto lire = [&](const std::string& valeur) { return hexa ? DecoderHexa(valeur) : valeur; };
  if (const auto valeur = ExtraireParametre(Requete.Parametres, nom)) return lire(*valeur);
  if (Requete.Methode != "POST") return {};
  if (EgauxSansCasseAscii(TypeContenuRequete(), "multipart/form-data")) return std::string(GetFichier(nom).Contenu);
  return lire(ExtraireArgumentUrlEncode(TexteDuFormulaire(Corps), nom).value_or(""));
}

TArgumentMultipart TQoConnexionHttp::GetFichier(std::string_view nom) const {
  if (Requete.Methode != "POST" || !EgauxSansCasseAscii(TypeContenuRequete(), "multipart/form-data")) return {};
  return ExtraireArgumentMultipart(Corps, FrontiereRequete(), nom);
}

void TQoConnexionHttp::EcrireDansLogEvenements(Cardinal numeroConnexion, std::string_view numeroOrdre,
                                               std::string_view message, std::string_view erreurRequete) {
  const TypeUserAgent agent = THttpNavigateur::GetUserAgent(Entete("User-Agent"));
  const bool reconnu = agent.NomSysteme != TypeGenreNomSysteme::SystemeInconnu &&
                       agent.NomNavigateur != TypeGenreNomNavigateur::NavigateurInconnu;
  std::string texte = EnReferencesHtml(message);
  if (!reconnu) texte += "<LI>" + EnReferencesHtml(agent.UserAgentString);
  if (!erreurRequete.empty()) texte += " " + EnReferencesHtml(erreurRequete);
  SuiviConnexion = fmt::format(R"("{}_{}", "{}", "{}", "{}")", numeroConnexion, numeroOrdre,
                               THttpNavigateur::GetSysteme(agent), THttpNavigateur::GetNavigateur(agent), texte);
}

void TQoConnexionHttp::AjouterErreurAuSuivi(std::string_view message) {
  const std::string texte = EnReferencesHtml(message);
  if (SuiviConnexion.empty()) {
    SuiviConnexion = fmt::format(R"("", "", "", "{}")", texte);
  } else {
    SuiviConnexion.pop_back();  // the closing quote
    SuiviConnexion += "<br>" + texte + "\"";
  }
}
