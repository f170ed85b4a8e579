#include "plateforme/reseau/adresses.h"

#include <arpa/inet.h>
#include <fmt/format.h>

#include <algorithm>

std::optional<TIPAddress> TIPAddress::TryParse(std::string_view texte) {
  std::string sansBlancs(texte);
  std::erase_if(sansBlancs, [](char c) { return c == ' ' || c == '\t'; });
  in_addr adresse;
  if (inet_pton(AF_INET, sansBlancs.c_str(), &adresse) != 1) return {};
  return TIPAddress(ntohl(adresse.s_addr));
}

std::string TIPAddress::EnChaine() const {
  return fmt::format("{}.{}.{}.{}", FNombre >> 24, FNombre >> 16 & 255, FNombre >> 8 & 255, FNombre & 255);
}
