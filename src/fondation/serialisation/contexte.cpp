/*
 * Finds lent objects by exact name, in a map that holds bare pointers and deletes none of them.
 */
#include "fondation/serialisation/contexte.h"

TObjetInterfacable& TContexteSerialisation::GetObjetConnu(std::string_view nom) const {
  const auto trouve = FObjetsConnus.find(nom);
  if (trouve == FObjetsConnus.end()) throw EListError();
  return *trouve->second;
}

void TContexteSerialisation::SetObjetConnu(std::string_view nom, TObjetInterfacable* objet) {
  if (objet) {
    // A name set twice leads to the later object.
    FObjetsConnus.insert_or_assign(std::string(nom), objet);
  } else if (const auto trouve = FObjetsConnus.find(nom); trouve != FObjetsConnus.end()) {
    FObjetsConnus.erase(trouve);
  }
}
