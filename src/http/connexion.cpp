#include "http/connexion.h"

#include <fmt/format.h>

#include <algorithm>

#include "http/navigateur.h"
#include "http/reponse.h"
#include "plateforme/textes.h"

std::string PourJournal(std::string_view texte) {
  constexpr std::size_t kTailleMax = 256;
  std::string sur = EnReferencesHtml(texte.substr(0, kTailleMax + 1));
  if (sur.size() <= kTailleMax) return sur;
  std::size_t fin = kTailleMax;
  while (fin > 0 && (sur[fin] & 0xC0) == 0x80) --fin;  // not within a character, nor within a reference
  if (const std::size_t reference = sur.rfind('&', fin); sur.find(';', reference) >= fin)
    fin = std::min(fin, reference);
  return sur.substr(0, fin) + "...";
}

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
  if (!EstUnProxy) return Adresse;
  // The last address of the last line is the one that the proxy saw itself; the client may have invented the others.
  const auto adresses = Requete.DernierEntete("X-Forwarded-For");
  if (!adresses) return Adresse;
  return TIPAddress::TryParseVisiteur(adresses->substr(adresses->rfind(',') + 1)).value_or(TIPAddress());
}

std::string TQoConnexionHttp::GetArgument(std::string_view nom, bool hexa) const {
  const auto lire = [&](std::string valeur) { return hexa ? DecoderHexa(valeur) : std::move(valeur); };
  if (auto valeur = ExtraireParametre(Requete.Parametres, nom)) return lire(*std::move(valeur));
  if (Corps.empty()) return {};
  if (EstMultipart()) return std::string(GetFichier(nom).Contenu);
  return lire(GetFormulaire().ExtraireArgumentUrlEncode(nom).value_or(""));
}

TArgumentMultipart TQoConnexionHttp::GetFichier(std::string_view nom) const {
  return !Corps.empty() && EstMultipart() ? GetFormulaire().ExtraireArgumentMultipart(nom) : TArgumentMultipart();
}

bool TQoConnexionHttp::EstMultipart() const { return EgauxSansCasseAscii(TypeContenuRequete(), "multipart/form-data"); }

const Formulaire& TQoConnexionHttp::GetFormulaire() const {
  if (!FFormulaire) {
    FFormulaire =
        EstMultipart() ? std::make_unique<Formulaire>(Corps, FrontiereRequete()) : std::make_unique<Formulaire>(Corps);
  }
  return *FFormulaire;
}

void TQoConnexionHttp::EcrireDansLogEvenements(Cardinal numeroConnexion, std::string_view numeroOrdre,
                                               std::string_view message, std::string_view erreurRequete) {
  const TypeUserAgent agent = THttpNavigateur::GetUserAgent(Entete("User-Agent"));
  const bool reconnu = agent.NomSysteme != TypeGenreNomSysteme::SystemeInconnu &&
                       agent.NomNavigateur != TypeGenreNomNavigateur::NavigateurInconnu;
  std::string texte = PourJournal(message);
  if (!reconnu) texte += "<LI>" + PourJournal(agent.UserAgentString);
  if (!erreurRequete.empty()) texte += " " + PourJournal(erreurRequete);
  SuiviConnexion = fmt::format(R"("{}_{}", "{}", "{}", "{}")", numeroConnexion, numeroOrdre,
                               THttpNavigateur::GetSysteme(agent), THttpNavigateur::GetNavigateur(agent), texte);
}

void TQoConnexionHttp::AjouterErreurAuSuivi(std::string_view message) {
  const std::string texte = PourJournal(message);
  if (SuiviConnexion.empty()) {
    SuiviConnexion = fmt::format(R"("", "", "", "{}")", texte);
  } else {
    SuiviConnexion.pop_back();  // the closing quote
    SuiviConnexion += "<br>" + texte + "\"";
  }
}
