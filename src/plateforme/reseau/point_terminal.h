/*
 * Pairs an address with a port, as a value that orders by address, then port.
 */
#pragma once

#include "plateforme/reseau/adresses.h"

// An address and a port.
struct TIPEndPoint {
  TIPAddress Address;
  std::uint16_t Port = 0;

  std::string ToString() const { return Address.EnChaine() + ":" + std::to_string(Port); }
  auto operator<=>(const TIPEndPoint&) const = default;
};
