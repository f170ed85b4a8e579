#include "application/client/parametres_connexion.h"

#include <charconv>

ClassePort ClasserPort(std::string_view texte, Protocole protocole) {
  long port = 0;
  const auto [fin, erreur] = std::from_chars(texte.data(), texte.data() + texte.size(), port);
  if (erreur == std::errc::result_out_of_range) return ClassePort::Invalide;
  if (erreur != std::errc() || fin != texte.data() + texte.size()) {
    const auto trouve = PortDuService(std::string(texte), protocole);
    if (!trouve) return ClassePort::ServiceInconnu;
    port = *trouve;
  }
  if (port < 1 || port > 65535) return ClassePort::Invalide;
  return port < 49152 ? ClassePort::Reserve : ClassePort::Valide;
}

bool TParametresConnexionClient::Verifier() const {
  const ClassePort classe =
      RechercheUdpActivee ? ClasserPort(PortUdpServeur, Protocole::Udp) : ClasserPort(PortTcpServeur, Protocole::Tcp);
  return classe == ClassePort::Valide || classe == ClassePort::Reserve;
}
