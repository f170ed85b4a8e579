/*
 * Gives the socket sources their common steps: open, set and bind an IPv4 socket, convert
 * addresses between host and network order, and turn errno into an exception.
 */
#pragma once

#include <netinet/in.h>
#include <sys/socket.h>

#include <cerrno>
#include <system_error>

#include "plateforme/fichiers/fichiers.h"
#include "plateforme/reseau/adresses.h"

// What the sources of this folder share.

[[noreturn]] inline void EchouerPrise(const char* action) {
  // Takes errno as it stands, so nothing may run between the failed call and this one.
  throw std::system_error(errno, std::generic_category(), action);
}

inline sockaddr_in EnSockaddr(TIPAddress adresse, std::uint16_t port) {
  return {.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(adresse.EnNombre())}, .sin_zero = {}};
}

inline TIPAddress AdresseDe(const sockaddr_in& adresse) { return TIPAddress(ntohl(adresse.sin_addr.s_addr)); }

// The default of 1 switches a yes-or-no option on.
inline void ReglerPrise(const Descripteur& prise, int niveau, int option, int valeur = 1) {
  setsockopt(prise.Numero(), niveau, option, &valeur, sizeof(valeur));
}

inline Descripteur OuvrirPrise(int genre) {
  // Set at creation, so that a program started by another thread at that moment cannot inherit the
  // socket.
  Descripteur prise(socket(AF_INET, genre | SOCK_CLOEXEC, 0));
  if (!prise) EchouerPrise("opening a socket");
  return prise;
}

inline void AttacherPrise(const Descripteur& prise, TIPAddress adresse, std::uint16_t port) {
  const sockaddr_in locale = EnSockaddr(adresse, port);
  if (bind(prise.Numero(), reinterpret_cast<const sockaddr*>(&locale), sizeof(locale)) < 0) EchouerPrise("bind");
}
