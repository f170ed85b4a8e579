// salle: moteur
// A base file of any content, then a command of any content.
#include <cstdint>
#include <cstdlib>

#include "moteur/netbase/exceptions_net.h"
#include "tests/moteur/base.h"

// The same bytes serve as file and as command.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  const std::string_view entree(reinterpret_cast<const char*>(octets), taille);
  BaseEssai base;
  try {
    base.Lire(entree);
  } catch (const EExceptionNet&) {
    // A refused file must leave nothing behind, not even the articles read before the error.
    if (base.Net.EstChargee() || base.NombreArticles() != 0) std::abort();
  }
  // After a refusal the command still needs a base to work on.
  if (!base.Net.EstChargee()) base.Remplir();
  Lecteur lecteur(entree);
  try {
    const auto commande = TCommandeModification::LireDepuisFichierCommandes(lecteur, FormeCommande::Fichier);
    base.Net.TraiterCommande(*commande);
  } catch (const EReadError&) {
  }
  // Whatever the command did, the base must still be writable.
  Octets image;
  base.Net.ControleBase().EcrireImage(image);
  return 0;
}
