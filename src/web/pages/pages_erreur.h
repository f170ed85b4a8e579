#pragma once

#include <string>
#include <string_view>

// Pages that tell why there is nothing to see. Their status is 200: portals show them as they are.
struct TypeMessageErreur {
  std::string Titre, Message;
};
TypeMessageErreur ErreurFichiersModifies();
TypeMessageErreur ErreurModeExclusif();

// These try again by themselves.
std::string ComposerPageErreur(std::string_view titre, std::string_view message);
std::string ComposerPageNonPublie();

std::string ComposerPageQuittee();  // an address of the portal opens once, and nobody learns whether there was one
std::string ComposerPageRessourceNonTrouvee(std::string_view identifiant);  // as the request gave it
