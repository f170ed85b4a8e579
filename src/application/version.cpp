#include "application/version.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <array>
#include <compare>
#include <span>

namespace {

using NumerosVersion = std::array<Cardinal, 4>;

NumerosVersion Numeros(const TypeVersion& v) { return {v.NoVersion, v.NoSousVersion, v.NoRelease, v.NoSousRelease}; }

std::strong_ordering ComparerNumeros(const TypeVersion& a, std::span<const Cardinal> b) {
  const NumerosVersion numeros = Numeros(a);
  return std::lexicographical_compare_three_way(numeros.begin(), numeros.begin() + b.size(), b.begin(), b.end());
}

// Above 4 the comparison stops at the third number.
std::strong_ordering ComparerVersions(const TypeVersion& a, const TypeVersion& b, int niveau) {
  return ComparerNumeros(
      a, std::span<const Cardinal>(Numeros(b)).first(niveau > 4 ? 3 : static_cast<std::size_t>(niveau)));
}

}  // namespace

bool VersionInferieure(const TypeVersion& a, const TypeVersion& b, int niveau) {
  return niveau > 0 && ComparerVersions(a, b, niveau) < 0;
}

bool VersionInferieureOuEgale(const TypeVersion& a, const TypeVersion& b, int niveau) {
  return niveau > 0 && ComparerVersions(a, b, niveau) <= 0;
}

bool VersionsEgales(const TypeVersion& a, const TypeVersion& b, int niveau) {
  return niveau > 0 && ComparerVersions(a, b, niveau) == 0;
}

bool VersionInferieureATableau(const TypeVersion& a, std::initializer_list<Cardinal> numeros) {
  return ComparerNumeros(a, numeros) < 0;
}

bool VersionEgaleATableau(const TypeVersion& a, std::initializer_list<Cardinal> numeros) {
  return numeros.size() > 0 && ComparerNumeros(a, numeros) == 0;
}

std::string VersionEnChaine(const TypeVersion& version, bool avecNom, int niveau, std::string_view libelle) {
  std::string texte;
  if (avecNom && !version.NomApplication.EstVide())
    texte = fmt::format("{} {} ", version.NomApplication.Texte(), libelle);
  const NumerosVersion numeros = Numeros(version);
  const auto nombre = niveau > 4 ? 3 : static_cast<std::size_t>(std::max(niveau, 0));
  return texte + fmt::format("{}", fmt::join(numeros.begin(), numeros.begin() + nombre, "."));
}
