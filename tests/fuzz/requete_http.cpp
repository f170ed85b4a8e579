// salle: http
#include <cstdint>
#include <cstdlib>
#include <string>

#include "http/compression.h"
#include "http/connexion.h"

namespace {

// Unlike assert, this also checks in builds with NDEBUG.
void Exiger(bool condition) {
  if (!condition) std::abort();
}

// However the bytes arrive, the same request is read.
void LireEnDeuxFois(std::string_view octets, const TLectureRequete& entiere) {
  // The half is copied into a string of its own, so that reading past its end cannot quietly find
  // the other half.
  const std::string debut(octets.substr(0, octets.size() / 2));
  const TLectureRequete partielle = LireRequete(debut);
  const auto* incomplet = std::get_if<TEnteteIncomplet>(&partielle);
  // Reading resumes at reprise with all the bytes. Only the kind of result is compared, not its
  // fields.
  if (incomplet) Exiger(LireRequete(octets, incomplet->reprise).index() == entiere.index());
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* donnees, std::size_t taille) {
  const std::string_view octets(reinterpret_cast<const char*>(donnees), taille);
  const TLectureRequete lecture = LireRequete(octets);
  LireEnDeuxFois(octets, lecture);
  const auto* requete = std::get_if<TRequeteHttp>(&lecture);
  if (!requete) return 0;

  // Must hold before the substr below, which throws when it starts past the end; a LongueurCorps
  // beyond the bytes received is merely cut.
  Exiger(requete->Taille <= taille);
  TQoConnexionHttp connexion(*requete, TIPAddress::Loopback(), 1);
  connexion.Corps = octets.substr(requete->Taille, requete->LongueurCorps);
  connexion.GetArgument("a", true);
  Exiger(connexion.GetFichier("f").Contenu.size() <= connexion.Corps.size());
  connexion.EcrireDansLogEvenements(1, "2", connexion.Chemin, connexion.GetArgument("b"));
  // A '<' may stand in the log only if the log's own list tag is there too.
  Exiger(connexion.SuiviConnexion.find('<') == std::string::npos ||
         connexion.SuiviConnexion.find("<LI>") != std::string::npos);
  NormaliserChemin(connexion.Chemin);
  connexion.AdresseClient();
  // Some format must remain, whatever the header holds.
  Exiger(!LireFormatsCompression(connexion.Entete("Accept-Encoding")).empty());
  return 0;
}
