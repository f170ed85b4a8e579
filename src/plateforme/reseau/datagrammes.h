#pragma once

#include "plateforme/fichiers/fichiers.h"
#include "plateforme/reseau/point_terminal.h"

// UDP sockets that never block, and may broadcast.

inline constexpr TIPAddress kAdresseDiffusion{0xFFFFFFFF};

Descripteur OuvrirUdp(TIPEndPoint local);  // throws std::system_error when the port is taken

struct Datagramme {
  TIPEndPoint emetteur;
  TIPAddress destinataire;  // which may be everybody
  unsigned interface = 0;   // by which it came
  Octets contenu;
};
std::optional<Datagramme> RecevoirDatagramme(const Descripteur& prise, std::size_t tailleMax);  // a longer one is cut
// 0, or errno when the system did not take it. It leaves from the address `depuis` of this machine, when that is named.
int EnvoyerDatagramme(const Descripteur& prise, TIPEndPoint destinataire, std::string_view contenu,
                      TIPAddress depuis = {});
