#include "fondation/objets/extensions.h"

void TDictionnaireExtensions::Ajouter(std::type_index cle, std::shared_ptr<void> objet) {
  if (!FExtensions.try_emplace(cle, std::move(objet)).second) throw EDoublon();
}

std::shared_ptr<void> TDictionnaireExtensions::Trouver(std::type_index cle) const {
  const auto trouvee = FExtensions.find(cle);
  return trouvee == FExtensions.end() ? nullptr : trouvee->second;
}

void TDictionnaireExtensions::Supprimer(std::type_index cle) {
  const std::shared_ptr<void> objet = Trouver(cle);
  if (!objet) return;
  // Two interfaces of one object differ in address, not in owner.
  std::erase_if(FExtensions, [&](const auto& extension) {
    return !objet.owner_before(extension.second) && !extension.second.owner_before(objet);
  });
}

TDictionnaireExtensions& TSingletonDictionnaireExtensions::Extensions() {
  static TDictionnaireExtensions extensions;
  return extensions;
}
