// salle: types
#include <cstdlib>

#include "types/collections/tableau_indices.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  const std::string_view entree(reinterpret_cast<const char*>(octets), taille);
  try {
    Lecteur lecteur(entree);
    TTableauIndices tableau;
    tableau.DeserialiserTout(lecteur, FormatSerialisation::Complet);
    TBinaryFormatter formatter;
    tableau.SerialiserTout(formatter, FormatSerialisation::Complet);
    // Bytes after the table are ignored: if 6 of 10 are read, the written form must equal those 6.
    // Input that ends too soon leaves by EReadError.
    if (formatter.Contenu() != entree.substr(0, lecteur.Position())) std::abort();
  } catch (const EReadError&) {
  }
  return 0;
}
