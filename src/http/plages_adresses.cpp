/*
 * Reads a list of address ranges from a setting, tells whether an address lies in one of them, and
 * writes the list back as text.
 */
#include "http/plages_adresses.h"

#include <algorithm>

bool TPlagesAdressesIp::Initialiser(std::string_view plages) {
  FPlages.clear();
  // Spaces left after the last ";" are not an entry.
  while (plages.find_first_not_of(' ') != std::string_view::npos) {
    const std::string_view entree = plages.substr(0, plages.find(';'));
    plages.remove_prefix(std::min(entree.size() + 1, plages.size()));
    const auto tiret = entree.find('-');
    const auto debut = TIPAddress::TryParse(entree.substr(0, tiret));
    // A single address becomes a range that begins and ends with it; EnChaine writes it back
    // without "-".
    const auto fin = tiret == std::string_view::npos ? debut : TIPAddress::TryParse(entree.substr(tiret + 1));
    if (!debut || !fin) return false;
    FPlages.push_back({*debut, *fin});
  }
  return true;
}

bool TPlagesAdressesIp::Contient(TIPAddress adresse) const {
  // Both ends count. An empty list contains nothing, nor does a range whose end is below its
  // start.
  return std::ranges::any_of(
      FPlages, [&](const TPlageAdressesIp& plage) { return plage.Debut <= adresse && adresse <= plage.Fin; });
}

std::string TPlagesAdressesIp::EnChaine() const {
  std::string texte;
  for (const auto& [debut, fin] : FPlages) {
    texte += debut.EnChaine();
    if (fin != debut) texte += "-" + fin.EnChaine();
    texte += ";";
  }
  return texte;
}
