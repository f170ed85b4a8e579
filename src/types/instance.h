#pragma once

#include "plateforme/instances.h"

// Tells whether another instance of the program already works in this folder. When none does, this one shows itself to
// the others as long as `verrou` lives; whatever ends it, the folder is free again.
inline bool InstanceDejaLancee(const std::filesystem::path& dossier, Descripteur& verrou) {
  verrou = VerrouillerDossier(dossier);
  if (!verrou) Sonner(dossier);  // its window comes to the front
  return !verrou;
}
