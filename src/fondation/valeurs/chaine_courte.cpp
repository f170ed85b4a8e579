#include "fondation/valeurs/chaine_courte.h"

#include <fmt/format.h>

EExceptionChaineCourte::EExceptionChaineCourte(Genre genre, std::size_t longueur, std::size_t capacite)
    : std::runtime_error(fmt::format("Une chaîne courte {}de taille {} ne peut être traitée en tant que "
                                     "TypeChaineCourte{}{}",
                                     genre == Genre::Ansi ? "ANSI " : "", longueur, capacite,
                                     genre == Genre::Ansi ? "Ansi" : "")) {}

std::string LireChaineCourteAnsi(std::string_view octets) {
  const std::size_t longueur = static_cast<std::uint8_t>(octets.front()), capacite = octets.size() - 1;
  if (longueur > capacite) throw EExceptionChaineCourte(EExceptionChaineCourte::Genre::Ansi, longueur, capacite);
  return DepuisCp1252(octets.substr(1, longueur));
}
