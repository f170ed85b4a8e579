#include "fondation/options/encodage_set_of.h"

#include <optional>

#include "fondation/valeurs/intervalles.h"

namespace {

std::string_view SansBlancs(std::string_view texte) {
  const std::size_t debut = texte.find_first_not_of(' ');
  if (debut == std::string_view::npos) return {};
  return texte.substr(debut, texte.find_last_not_of(' ') + 1 - debut);
}

// What stands before the separator; `texte` keeps the rest, without the blanks around it.
std::string_view Detacher(std::string_view& texte, std::string_view separateur) {
  const std::string_view partie = texte.substr(0, texte.find(separateur));
  texte =
      partie.size() == texte.size() ? std::string_view() : SansBlancs(texte.substr(partie.size() + separateur.size()));
  return partie;
}

bool DecoderItem(std::string_view item, TypeByteSet& ensemble) {
  const bool intervalle = item.find("..") != std::string_view::npos;
  const auto debut = EnNombre<std::uint8_t>(Detacher(item, ".."));
  const auto fin = intervalle ? EnNombre<std::uint8_t>(item) : debut;
  if (!debut || !fin) return false;
  for (int membre = *debut; membre <= *fin; ++membre) ensemble.Ajouter(static_cast<std::uint8_t>(membre));
  return true;
}

}  // namespace

std::string TEncodageSetOf::EncoderSetOfEnChaine(const TypeByteSet& ensemble) {
  return IntervallesEnChaine(
      TypeByteSet::kNombre, [&](Cardinal rang) { return ensemble.Contient(static_cast<std::uint8_t>(rang - 1)); },
      [](Cardinal rang) { return std::to_string(rang - 1); });
}

bool TEncodageSetOf::DecoderChaineEnSetOf(std::string_view chaine, TypeByteSet& ensemble) {
  ensemble = {};
  chaine = SansBlancs(chaine);
  if (chaine.size() < 2 || chaine.front() != '[' || chaine.back() != ']') return false;
  for (chaine = SansBlancs(chaine.substr(1, chaine.size() - 2)); !chaine.empty();) {
    if (!DecoderItem(SansBlancs(Detacher(chaine, ",")), ensemble)) return false;
  }
  return true;
}
