#include "plateforme/reseau/adresses.h"

#include <arpa/inet.h>
#include <fmt/format.h>

#include <algorithm>

namespace {

std::string SansBlancs(std::string_view texte) {
  std::string resultat(texte);
  std::erase_if(resultat, [](char c) { return c == ' ' || c == '\t'; });
  return resultat;
}

}  // namespace

std::optional<TIPAddress> TIPAddress::TryParse(std::string_view texte) {
  in_addr adresse;
  if (inet_pton(AF_INET, SansBlancs(texte).c_str(), &adresse) != 1) return {};
  return TIPAddress(ntohl(adresse.s_addr));
}

std::optional<TIPAddress> TIPAddress::TryParseVisiteur(std::string_view texte) {
  constexpr std::size_t kTailleReseau = 8;  // a visitor has all addresses that begin alike
  if (const auto adresse = TryParse(texte)) return adresse;
  in6_addr adresse;
  if (inet_pton(AF_INET6, SansBlancs(texte).c_str(), &adresse) != 1) return {};
  if (IN6_IS_ADDR_V4MAPPED(&adresse)) return TIPAddress(ntohl(adresse.s6_addr32[3]));
  const std::string_view reseau(reinterpret_cast<const char*>(&adresse), kTailleReseau);
  return TIPAddress(0xF0000000 | static_cast<Cardinal>(std::hash<std::string_view>()(reseau) >> 36));
}

std::string TIPAddress::EnChaine() const {
  return fmt::format("{}.{}.{}.{}", FNombre >> 24, FNombre >> 16 & 255, FNombre >> 8 & 255, FNombre & 255);
}
