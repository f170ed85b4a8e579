#include "application/langues/entites.h"

#include <fmt/format.h>

#include <algorithm>

#include "plateforme/textes.h"
#include "types/textes/chaine.h"

namespace {

std::string EntiteNumerique(char32_t caractere) { return fmt::format("&#{};", static_cast<std::uint32_t>(caractere)); }

std::string Utf8DuCaractere(char32_t caractere) {
  if (caractere <= 0xFFFF) return DepuisUtf16(std::u16string(1, static_cast<char16_t>(caractere)));
  const char32_t reste = caractere - 0x10000;
  return DepuisUtf16(
      std::u16string{static_cast<char16_t>(0xD800 + (reste >> 10)), static_cast<char16_t>(0xDC00 + (reste & 0x3FF))});
}

char32_t CaractereDUtf8(std::string_view utf8) {
  const std::u16string unites = EnUtf16(utf8);
  return unites.size() == 1 ? unites[0] : 0x10000 + ((unites[0] & 0x3FFu) << 10) + (unites[1] & 0x3FFu);
}

std::size_t RangCaractere(std::string_view chaine, std::size_t position) {
  return LongueurUtf16(chaine.substr(0, position)) + 1;
}

}  // namespace

std::string TEntitesSgml::EntiteDuCaractere(char32_t caractere) const {
  const auto entite = std::ranges::find(FEntites, caractere, &Entite::caractere);
  return entite == FEntites.end() ? EntiteNumerique(caractere) : std::string(entite->texte);
}

char32_t TEntitesSgml::CaractereDe(std::string_view entite, std::string_view chaine, std::size_t position) const {
  if (!entite.starts_with("&#")) {
    const auto connue = std::ranges::find(FEntites, entite, &Entite::texte);
    if (connue == FEntites.end()) throw EConvertError(fmt::format("L'entité '{}' est inconnue", entite));
    return connue->caractere;
  }
  const std::string_view chiffres = entite.substr(2, entite.size() - 3);
  const auto code = EnNombre<std::uint32_t>(chiffres);
  if (!code || *code > 0x10FFFF) {
    throw EConvertError(fmt::format("L'entité '&#{};' est invalide, chaîne '{}', position {}", chiffres, chaine,
                                    RangCaractere(chaine, position)));
  }
  return *code;
}

std::string TEntitesSgml::RemplacerEntites(std::string_view chaine, const Remplacement& remplacer) const {
  std::string resultat;
  std::size_t debut = 0;
  for (std::size_t position; (position = chaine.find('&', debut)) != std::string_view::npos;) {
    const std::size_t fin = chaine.find(';', position);
    if (fin == std::string_view::npos) {
      throw EConvertError(fmt::format("Une entité n'est pas terminée dans la chaîne '{}' à la position {}", chaine,
                                      RangCaractere(chaine, position)));
    }
    const std::string_view entite = chaine.substr(position, fin + 1 - position);
    resultat += chaine.substr(debut, position - debut);
    resultat += remplacer(entite, CaractereDe(entite, chaine, position));
    debut = fin + 1;
  }
  return resultat += chaine.substr(debut);
}

std::string TEntitesSgml::RemplacerNomsEntitesParCodes(std::string_view chaine) const {
  return RemplacerEntites(chaine, [](std::string_view entite, char32_t caractere) {
    return entite.starts_with("&#") ? std::string(entite) : EntiteNumerique(caractere);
  });
}

std::string TEntitesSgml::RemplacerCodesEntitesParNoms(std::string_view chaine) const {
  std::string resultat(chaine);
  for (const Entite& entite : FEntites) RemplacerTout(resultat, EntiteNumerique(entite.caractere), entite.texte);
  return resultat;
}

std::string RemplacerEntitesParCaracteres(std::string_view chaine, const TEntitesSgml& table, bool garderCodesSous128) {
  return table.RemplacerEntites(chaine, [&](std::string_view, char32_t caractere) {
    return garderCodesSous128 && caractere < 128 ? table.EntiteDuCaractere(caractere) : Utf8DuCaractere(caractere);
  });
}

std::string RemplacerCaracteresNonEncodables(std::string_view chaine, TypeEncodage encodage,
                                             const TEntitesSgml& table) {
  std::string resultat;
  while (!chaine.empty()) {
    const std::string_view caractere = chaine.substr(0, PositionCaractere(chaine, 1));
    chaine.remove_prefix(caractere.size());
    const bool encodable = RestreindreAEncodage(caractere, encodage) == caractere;
    resultat += encodable ? std::string(caractere) : table.EntiteDuCaractere(CaractereDUtf8(caractere));
  }
  return resultat;
}

std::string EchapperCaracteresXml(std::string_view chaine, bool avecGuillemets) {
  std::string resultat;
  resultat.reserve(chaine.size());
  for (const char c : chaine) {
    if (c == '&') {
      resultat += "&amp;";
    } else if (c == '<') {
      resultat += "&lt;";
    } else if (c == '>') {
      resultat += "&gt;";
    } else if (c == '"' && avecGuillemets) {
      resultat += "&quot;";
    } else {
      resultat += c;
    }
  }
  return resultat;
}
