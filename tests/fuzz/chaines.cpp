// salle: application
#include "application/langues/table_traductions.h"
#include "types/erreurs.h"

// A refused table ends quietly with EConvertError; one that loads must also bear a lookup, whether
// it holds the key or not.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  try {
    const TTableTraductions traductions({reinterpret_cast<const char*>(octets), taille});
    traductions.ChercherTraduction("SupConstH");
  } catch (const EConvertError&) {
  }
  return 0;
}
