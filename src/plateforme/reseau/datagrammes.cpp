#include "plateforme/reseau/datagrammes.h"

#include "plateforme/reseau/prises_systeme.h"

Descripteur OuvrirUdp(TIPEndPoint local) {
  Descripteur prise = OuvrirPrise(SOCK_DGRAM | SOCK_NONBLOCK);
  ReglerPrise(prise, SOL_SOCKET, SO_BROADCAST);
  AttacherPrise(prise, local.Address, local.Port);
  return prise;
}

std::optional<Datagramme> RecevoirDatagramme(const Descripteur& prise, std::size_t tailleMax) {
  Octets contenu(tailleMax, '\0');
  sockaddr_in emetteur{};
  socklen_t taille = sizeof(emetteur);
  const ssize_t lus =
      recvfrom(prise.Numero(), contenu.data(), tailleMax, 0, reinterpret_cast<sockaddr*>(&emetteur), &taille);
  if (lus < 0) return {};
  contenu.resize(static_cast<std::size_t>(lus));
  return Datagramme{{AdresseDe(emetteur), ntohs(emetteur.sin_port)}, std::move(contenu)};
}

int EnvoyerDatagramme(const Descripteur& prise, TIPEndPoint destinataire, std::string_view contenu) {
  const sockaddr_in adresse = EnSockaddr(destinataire.Address, destinataire.Port);
  const ssize_t envoyes = sendto(prise.Numero(), contenu.data(), contenu.size(), 0,
                                 reinterpret_cast<const sockaddr*>(&adresse), sizeof(adresse));
  return envoyes < 0 ? errno : 0;
}
