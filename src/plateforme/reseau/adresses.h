#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

#include "plateforme/types.h"

// An IPv4 address.
class TIPAddress {
 public:
  constexpr TIPAddress() = default;  // 0.0.0.0: any
  constexpr explicit TIPAddress(Cardinal nombre) : FNombre(nombre) {}
  static constexpr TIPAddress Loopback() { return TIPAddress(0x7F000001); }
  static std::optional<TIPAddress> TryParse(std::string_view texte);  // four decimal numbers; blanks do not count
  // Reads IPv6 too: a stand-in for the visitor's network, from 240.0.0.0 on, where nobody has an address.
  static std::optional<TIPAddress> TryParseVisiteur(std::string_view texte);

  constexpr Cardinal EnNombre() const { return FNombre; }  // a.b.c.d: a is the highest byte
  constexpr bool IsLoopback() const { return FNombre >> 24 == 127; }
  std::string EnChaine() const;

  auto operator<=>(const TIPAddress&) const = default;

 private:
  Cardinal FNombre = 0;
};
