#include "application/reglages/registre_fenetres.h"

#include <fmt/format.h>

#include <array>
#include <charconv>

namespace {

std::string CleFenetres(const TRegistreApplication& registre, std::span<const std::string> sousCles) {
  std::string cle = registre.RacineRegistre() + "Windows";
  for (const std::string& sousCle : sousCles) cle += "\\" + sousCle;
  return cle;
}

// "1;0;0;600;800", nothing more and nothing less.
std::optional<PositionFenetre> LirePosition(std::string_view texte) {
  std::array<int, 5> nombres;
  const char* debut = texte.data();
  const char* const fin = debut + texte.size();
  for (std::size_t i = 0; i < nombres.size(); ++i) {
    if (i > 0 && (debut == fin || *debut++ != ';')) return {};
    const auto lu = std::from_chars(debut, fin, nombres[i]);
    if (lu.ec != std::errc()) return {};
    debut = lu.ptr;
  }
  if (debut != fin) return {};
  return PositionFenetre{nombres[0] != 0, nombres[1], nombres[2], nombres[3], nombres[4]};
}

}  // namespace

void SauverPositionFenetre(TRegistreApplication& registre, std::span<const std::string> sousCles,
                           std::string_view fenetre, const PositionFenetre& position) {
  const std::string texte = fmt::format("{:d};{};{};{};{}", position.maximisee, position.haut, position.gauche,
                                        position.bas, position.droite);
  registre.Registre().EcrireClef(Branche::Utilisateur, CleFenetres(registre, sousCles),
                                 {{std::string(fenetre), texte}});
}

std::optional<PositionFenetre> RestaurerPositionFenetre(TRegistreApplication& registre,
                                                        std::span<const std::string> sousCles, std::string_view fenetre,
                                                        const PositionFenetre& bureau) {
  const auto texte = registre.Registre().LireClefStr(Branche::Utilisateur, CleFenetres(registre, sousCles), fenetre);
  const auto position = LirePosition(texte.value_or(""));
  const bool visible = position && position->haut >= bureau.haut && position->gauche >= bureau.gauche &&
                       position->bas <= bureau.bas && position->droite <= bureau.droite;
  return position && (position->maximisee || visible) ? position : std::nullopt;
}
