#include "application/client/parametres_connexion.h"

#include <charconv>

#include "application/dialogue.h"
#include "application/langues/traductions.h"

namespace {

constexpr Texte RS_TitrePort{"VclSaisiePort_RS_Titre", "Port"};
constexpr Texte RS_ServiceNonTrouve{
    "VclSaisiePort_RS_ServiceNonTrouve",
    "Impossible de trouver le service %s. Vérifier l'orthographe ou définir le service."};
constexpr Texte RS_PortInvalide{"VclSaisiePort_RS_PortInvalide", "%d n'est pas un numéro de port valide."};
constexpr Texte RS_PortTcpReserve{
    "VclSaisiePort_RS_PortReserve",
    "%d est un numéro de port TCP réservé. Il est possible que cela pose des problèmes de "
    "compatibilité avec d'autres applications."};

// Nothing for a service that the system does not know.
std::optional<long> NumeroDuPort(std::string_view texte, Protocole protocole) {
  long port = 0;  // stays so for more digits than it holds
  const auto [fin, erreur] = std::from_chars(texte.data(), texte.data() + texte.size(), port);
  if (erreur != std::errc::invalid_argument && fin == texte.data() + texte.size()) return port;
  return PortDuService(std::string(texte), protocole);
}

}  // namespace

ClassePort ClasserPort(std::string_view texte, Protocole protocole) {
  const auto port = NumeroDuPort(texte, protocole);
  if (!port) return ClassePort::ServiceInconnu;
  if (*port < 1 || *port > 65535) return ClassePort::Invalide;
  return *port < 49152 ? ClassePort::Reserve : ClassePort::Valide;
}

bool VerifierPort(std::string_view texte, Protocole protocole, IDialogue& dialogue) {
  const ClassePort classe = ClasserPort(texte, protocole);
  const long port = NumeroDuPort(texte, protocole).value_or(0);
  if (classe == ClassePort::ServiceInconnu) dialogue.Afficher(RS_TitrePort(), RS_ServiceNonTrouve(texte));
  if (classe == ClassePort::Invalide) dialogue.Afficher(RS_TitrePort(), RS_PortInvalide(port));
  if (classe == ClassePort::Reserve) dialogue.Afficher(RS_TitrePort(), RS_PortTcpReserve(port));
  return classe != ClassePort::Invalide;
}

bool TParametresConnexionClient::Verifier() const {
  const ClassePort classe =
      RechercheUdpActivee ? ClasserPort(PortUdpServeur, Protocole::Udp) : ClasserPort(PortTcpServeur, Protocole::Tcp);
  return classe == ClassePort::Valide || classe == ClassePort::Reserve;
}
