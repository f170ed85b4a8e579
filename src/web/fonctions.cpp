/*
 * Finds a function by comparing the name, case included, with a fixed table; a new one needs its
 * entry in kFonctions.
 */
#include "web/fonctions.h"

#include <algorithm>

#include "publication/domainepresence.h"

namespace {

constexpr Fonction kFonctions[] = {
    {.Nom = "FonctionDomaineDePresence", .Ecrire = DomaineDePresence, .Refus = InfosRessourceVides},
};

}  // namespace

const Fonction* TrouverFonction(std::string_view nom) {
  const Fonction* fonction = std::ranges::find(kFonctions, nom, &Fonction::Nom);
  return fonction != std::end(kFonctions) ? fonction : nullptr;
}
