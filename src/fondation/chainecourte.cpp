#include "fondation/chainecourte.h"

#include <fmt/format.h>

EExceptionChaineCourte::EExceptionChaineCourte(Genre genre, std::size_t longueur, std::size_t capacite)
    : std::runtime_error(fmt::format("Une chaîne courte {}de taille {} ne peut être traitée en tant que "
                                     "TypeChaineCourte{}{}",
                                     genre == Genre::Ansi ? "ANSI " : "", longueur, capacite,
                                     genre == Genre::Ansi ? "Ansi" : "")) {}
