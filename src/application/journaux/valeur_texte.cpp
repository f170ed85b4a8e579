#include "application/journaux/valeur_texte.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "fondation/serialisation/formatter.h"
#include "fondation/valeurs/guid.h"
#include "plateforme/encodages.h"
#include "plateforme/textes.h"
#include "types/erreurs.h"

namespace {

[[noreturn]] void RefuserValeur(std::string_view texte, std::string_view genre) {
  throw EConvertError(fmt::format("'{}' n'est pas une valeur {}", texte, genre));
}

template <typename T>
T LireNombreDuTexte(std::string_view texte, std::string_view genre) {
  if (const auto nombre = EnNombre<T>(texte)) return *nombre;
  RefuserValeur(texte, genre);
}

}  // namespace

bool valeurs_texte::LireBooleen(std::string_view texte) {
  if (texte != "true" && texte != "false") RefuserValeur(texte, "booléenne");
  return texte == "true";
}

char16_t valeurs_texte::LireCaractere(std::string_view texte) {
  const std::u16string unites = EnUtf16(texte);
  if (unites.size() == 1) return unites[0];
  throw EConvertError(fmt::format("L'expression \"{}\" n'a pas le nombre de caractères attendu.", texte));
}

std::int64_t valeurs_texte::LireEntier(std::string_view texte, std::int64_t minimum, std::int64_t maximum) {
  const auto nombre = LireNombreDuTexte<std::int64_t>(texte, "entière");
  if (nombre < minimum || nombre > maximum) throw EConvertError("Débordement d'entier");
  return nombre;
}

long double valeurs_texte::LireReel(std::string_view texte, long double maximum) {
  const auto nombre = LireNombreDuTexte<long double>(texte, "en virgule flottante");
  if (std::isfinite(nombre) && std::abs(nombre) > maximum) throw EConvertError("Débordement en virgule flottante");
  return nombre;
}

std::size_t valeurs_texte::LireRang(std::string_view texte, std::span<const std::string_view> noms) {
  const auto nom =
      std::ranges::find_if(noms, [&](std::string_view autre) { return EgauxSansCasseAscii(autre, texte); });
  if (texte.empty() || nom == noms.end()) throw EReadError();
  return static_cast<std::size_t>(nom - noms.begin());
}

TGuid valeurs_texte::LireGuid(std::string_view texte) {
  const auto guid = ChaineEnGuid(texte);
  if (!guid) RefuserValeur(texte, "GUID");
  return *guid;
}
