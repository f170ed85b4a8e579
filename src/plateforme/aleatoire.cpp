#include "plateforme/aleatoire.h"

#include <sys/random.h>

#include <cerrno>
#include <system_error>
#include <vector>

namespace {

void Tirer(void* destination, std::size_t nombre) {
  auto* suite = static_cast<char*>(destination);
  while (nombre > 0) {
    const ssize_t tires = getrandom(suite, nombre, 0);
    if (tires < 0 && errno != EINTR) throw std::system_error(errno, std::generic_category(), "getrandom");
    if (tires > 0) {
      suite += tires;
      nombre -= static_cast<std::size_t>(tires);
    }
  }
}

}  // namespace

Octets OctetsAleatoires(std::size_t nombre) {
  Octets octets(nombre, '\0');
  Tirer(octets.data(), nombre);
  return octets;
}

Cardinal NombreAleatoire(Cardinal borne) {
  // Draws above the last whole multiple of `borne` would favour the small numbers.
  const std::uint64_t limite = (std::uint64_t{1} << 32) / borne * borne;
  Cardinal tirage;
  do Tirer(&tirage, sizeof(tirage));
  while (tirage >= limite);
  return tirage % borne;
}

std::string TexteAleatoire(std::string_view alphabet, std::size_t longueur) {
  // One call of the system for all characters. Of 64 bits the remainder favours none by anything that could be seen.
  std::vector<std::uint64_t> tirages(longueur);
  Tirer(tirages.data(), longueur * sizeof(std::uint64_t));
  std::string texte;
  for (const std::uint64_t tirage : tirages) texte += alphabet[tirage % alphabet.size()];
  return texte;
}
