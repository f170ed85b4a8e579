// salle: application
#include <cstdlib>

#include "application/reglages/registre_texte.h"

// What was read once reads the same for ever.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  const std::string ecrit = RegistreTexte({reinterpret_cast<const char*>(octets), taille}).EnTexte();
  if (RegistreTexte(ecrit).EnTexte() != ecrit) std::abort();
  return 0;
}
