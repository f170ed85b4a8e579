/*
 * Finds the name and IPv4 addresses of this machine, and the address behind another machine's
 * name. The interfaces are listed anew at each call, so a changed address is seen without any
 * cache to refresh.
 */
#include "plateforme/reseau/noms.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <netdb.h>
#include <unistd.h>

#include <memory>

#include "plateforme/reseau/prises_systeme.h"

namespace {

struct AdresseInterface {
  TIPAddress adresse;
  unsigned interface;
};

std::vector<AdresseInterface> AdressesDesInterfaces() {
  ifaddrs* premiere = nullptr;
  // When the list cannot be had, the loopback stands in for it, with 0 as its interface number.
  if (getifaddrs(&premiere) < 0) return {{TIPAddress::Loopback(), 0}};
  const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> liste(premiere, freeifaddrs);
  std::vector<AdresseInterface> adresses;
  for (const ifaddrs* interface = premiere; interface; interface = interface->ifa_next) {
    // An interface without an address has a null ifa_addr; one with several addresses comes up
    // once for each.
    if (!interface->ifa_addr || interface->ifa_addr->sa_family != AF_INET) continue;
    adresses.push_back(
        {AdresseDe(*reinterpret_cast<const sockaddr_in*>(interface->ifa_addr)), if_nametoindex(interface->ifa_name)});
  }
  return adresses;
}

}  // namespace

std::string NomHoteLocal() {
  std::array<char, 256> nom{};
  // The last byte stays zero, so the text ends even when the name fills the rest.
  gethostname(nom.data(), nom.size() - 1);
  return nom.data();
}

std::vector<TIPAddress> AdressesLocales() {
  std::vector<TIPAddress> adresses;
  for (const AdresseInterface& locale : AdressesDesInterfaces()) adresses.push_back(locale.adresse);
  return adresses;
}

unsigned InterfaceDe(TIPAddress adresse) {
  for (const AdresseInterface& locale : AdressesDesInterfaces()) {
    if (locale.adresse == adresse) return locale.interface;
  }
  return 0;
}

std::optional<TIPAddress> ResoudreNom(const std::string& nom) {
  // AF_INET makes the cast below valid: no IPv6 address can come back.
  const addrinfo voulu{.ai_family = AF_INET, .ai_socktype = SOCK_STREAM};
  addrinfo* trouve = nullptr;
  if (getaddrinfo(nom.c_str(), nullptr, &voulu, &trouve) != 0) return {};
  const TIPAddress adresse = AdresseDe(*reinterpret_cast<const sockaddr_in*>(trouve->ai_addr));
  freeaddrinfo(trouve);
  return adresse;
}
