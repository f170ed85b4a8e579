#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <string>

// The number types that stored records and the main server speak of.
using Integer = std::int32_t;
using Cardinal = std::uint32_t;

// Bytes on their way in or out. Text is UTF-8 in the same type.
using Octets = std::string;

// Days since 30 December 1899; the fraction is the time of day. Local time unless a name says otherwise.
struct TDateTime {
  double jours = 0;

  constexpr TDateTime() = default;
  constexpr explicit TDateTime(double valeur) : jours(valeur) {}
  auto operator<=>(const TDateTime&) const = default;
  friend constexpr TDateTime operator+(TDateTime date, double duree) { return TDateTime(date.jours + duree); }
  friend constexpr TDateTime operator-(TDateTime date, double duree) { return TDateTime(date.jours - duree); }
  friend constexpr double operator-(TDateTime fin, TDateTime debut) { return fin.jours - debut.jours; }
};

struct TGuid {
  std::array<std::uint8_t, 16> octets{};  // in the order in which they are stored
  auto operator<=>(const TGuid&) const = default;
};
