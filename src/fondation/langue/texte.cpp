#include "fondation/langue/texte.h"

#include <fmt/args.h>
#include <fmt/printf.h>

#include <algorithm>
#include <atomic>
#include <cstdlib>

namespace {

constinit std::atomic<std::string (*)(std::string_view)> gTraducteur;

// Each "%" gets the number of its value, which translators may have changed: "%1:s %s" becomes "%2$s %3$s".
std::string EnFormatNumerote(std::string_view texte) {
  std::string format;
  int valeur = 0;
  for (std::size_t i = 0; i < texte.size(); ++i) {
    format += texte[i];
    if (texte[i] != '%') continue;
    if (texte.substr(i + 1).starts_with('%')) {
      format += texte[++i];
      continue;
    }
    const std::size_t fin = std::min(texte.find_first_not_of("0123456789", i + 1), texte.size());
    if (fin > i + 1 && fin < texte.size() && texte[fin] == ':') {
      valeur = std::atoi(texte.data() + i + 1);
      i = fin;
    }
    format += std::to_string(++valeur) + "$";
  }
  return format;
}

}  // namespace

void SetTraducteur(std::string (*traduire)(std::string_view cle)) { gTraducteur = traduire; }

std::string AvecRetoursChariot(std::string_view texte) {
  std::string resultat;
  for (const char caractere : texte) {
    if (caractere == '\n' && !resultat.ends_with('\r')) resultat += '\r';
    resultat += caractere;
  }
  return resultat;
}

std::string Texte::operator()() const {
  const auto traduire = gTraducteur.load();
  std::string texte = traduire && !cle.empty() ? traduire(cle) : std::string();
  if (texte.empty()) texte = AvecRetoursChariot(francais);
  return texte;
}

std::string Texte::Remplir(std::span<const ValeurTexte> valeurs) const {
  fmt::dynamic_format_arg_store<fmt::printf_context> arguments;
  for (const ValeurTexte& valeur : valeurs) std::visit([&](const auto& v) { arguments.push_back(v); }, valeur.valeur);
  const auto remplir = [&](std::string_view texte) {
    return fmt::vsprintf(fmt::string_view(EnFormatNumerote(texte)), {arguments});
  };
  try {
    return remplir((*this)());
  } catch (const fmt::format_error&) {  // a translator's slip
    return remplir(francais);
  }
}
