/*
 * Opens UDP sockets and moves datagrams through recvmsg and sendmsg, with an IP_PKTINFO control
 * message beside the bytes. On arrival that message tells the address aimed at and the interface;
 * on departure it names the source address. OuvrirUdp turns the option on, without which a
 * received datagram would show address 0 and interface 0.
 */
#include "plateforme/reseau/datagrammes.h"

#include <cstring>

#include "plateforme/reseau/prises_systeme.h"

namespace {

// Beside a datagram: where it came in, or where it leaves.
struct Accompagnement {
  // Aligned as cmsghdr because the CMSG macros read headers straight out of these bytes.
  alignas(cmsghdr) std::array<char, CMSG_SPACE(sizeof(in_pktinfo))> octets{};

  // The result only points at pair, contenu and octets: all three must outlive the system call.
  msghdr Message(sockaddr_in& pair, iovec& contenu) {
    return {.msg_name = &pair,
            .msg_namelen = sizeof(pair),
            .msg_iov = &contenu,
            .msg_iovlen = 1,
            .msg_control = octets.data(),
            .msg_controllen = octets.size()};
  }
};

in_pktinfo ChercherChemin(msghdr& message) {
  // Stays zero when no element matches.
  in_pktinfo chemin{};
  for (cmsghdr* element = CMSG_FIRSTHDR(&message); element; element = CMSG_NXTHDR(&message, element)) {
    if (element->cmsg_level != IPPROTO_IP || element->cmsg_type != IP_PKTINFO) continue;
    std::memcpy(&chemin, CMSG_DATA(element), sizeof(chemin));
  }
  return chemin;
}

}  // namespace

Descripteur OuvrirUdp(TIPEndPoint local) {
  Descripteur prise = OuvrirPrise(SOCK_DGRAM | SOCK_NONBLOCK);
  ReglerPrise(prise, SOL_SOCKET, SO_BROADCAST);
  ReglerPrise(prise, IPPROTO_IP, IP_PKTINFO);
  AttacherPrise(prise, local.Address, local.Port);
  return prise;
}

std::optional<Datagramme> RecevoirDatagramme(const Descripteur& prise, std::size_t tailleMax) {
  Octets contenu(tailleMax, '\0');
  sockaddr_in emetteur{};
  iovec place{contenu.data(), tailleMax};
  Accompagnement accompagnement;
  msghdr message = accompagnement.Message(emetteur, place);
  const ssize_t lus = recvmsg(prise.Numero(), &message, 0);
  // An empty datagram gives 0, not an error, and is still answered, with empty contents.
  if (lus < 0) return {};
  contenu.resize(static_cast<std::size_t>(lus));
  const in_pktinfo chemin = ChercherChemin(message);
  return Datagramme{{AdresseDe(emetteur), ntohs(emetteur.sin_port)},
                    TIPAddress(ntohl(chemin.ipi_addr.s_addr)),
                    static_cast<unsigned>(chemin.ipi_ifindex),
                    std::move(contenu)};
}

int EnvoyerDatagramme(const Descripteur& prise, TIPEndPoint destinataire, std::string_view contenu, TIPAddress depuis) {
  sockaddr_in adresse = EnSockaddr(destinataire.Address, destinataire.Port);
  iovec place{const_cast<char*>(contenu.data()), contenu.size()};
  Accompagnement accompagnement;
  msghdr message = accompagnement.Message(adresse, place);
  cmsghdr* const element = CMSG_FIRSTHDR(&message);
  element->cmsg_level = IPPROTO_IP;
  element->cmsg_type = IP_PKTINFO;
  element->cmsg_len = CMSG_LEN(sizeof(in_pktinfo));
  // Index 0 leaves the choice of the interface to the routing table; ipi_spec_dst is the source
  // address.
  const in_pktinfo chemin{.ipi_ifindex = 0, .ipi_spec_dst = {htonl(depuis.EnNombre())}, .ipi_addr = {}};
  std::memcpy(CMSG_DATA(element), &chemin, sizeof(chemin));
  // Cut only now, since CMSG_FIRSTHDR answers null when the control length is 0. The system then
  // picks the source address itself.
  if (depuis == TIPAddress()) message.msg_controllen = 0;
  return sendmsg(prise.Numero(), &message, 0) < 0 ? errno : 0;
}
