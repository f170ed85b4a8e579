/*
 * Looks up a service name in the system's services database.
 */
#include "plateforme/reseau/ports.h"

#include <arpa/inet.h>
#include <netdb.h>

#include <array>

std::optional<std::uint16_t> PortDuService(const std::string& nom, Protocole protocole) {
  std::array<char, 4096> tampon;
  servent service{};
  servent* trouve = nullptr;
  getservbyname_r(nom.c_str(), protocole == Protocole::Udp ? "udp" : "tcp", &service, tampon.data(), tampon.size(),
                  &trouve);
  if (!trouve) return {};
  // s_port is an int that holds 16 bits in network order: narrow first, then swap.
  return ntohs(static_cast<std::uint16_t>(trouve->s_port));
}
