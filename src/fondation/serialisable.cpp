/*
 * Keeps one process-wide map from upper-cased class names to factories, through which an object is
 * rebuilt from a name. Declaring and looking up fold the name with the same function, and a class
 * must be declared before an instance is asked for.
 */
#include "fondation/serialisable.h"

#include <fmt/format.h>

#include <map>

#include "plateforme/textes.h"

namespace {

using Fabriques = std::map<std::string, std::function<std::shared_ptr<TObjetSerialisable>()>, std::less<>>;

Fabriques& LesFabriques() {
  // Built on the first call, so the map exists however early a declaration comes.
  static Fabriques fabriques;
  return fabriques;
}

}  // namespace

void TSingletonMetaInfo::Declarer(std::string_view nomClasse, Fabrique fabrique) {
  LesFabriques().try_emplace(MajusculesAscii(nomClasse), std::move(fabrique));
}

bool TSingletonMetaInfo::EstDeclaree(std::string_view nomClasse) {
  return LesFabriques().contains(MajusculesAscii(nomClasse));
}

std::shared_ptr<TObjetSerialisable> TSingletonMetaInfo::CreerInstance(std::string_view nomClasse) {
  const auto trouvee = LesFabriques().find(MajusculesAscii(nomClasse));
  if (trouvee == LesFabriques().end()) {
    throw EReadError(fmt::format("Les méta-informations de nom \"{}\" sont incomplètes ou manquantes.", nomClasse));
  }
  return trouvee->second();
}
