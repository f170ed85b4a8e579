// salle: domaine
// A whole base of any version and content, with its journal. What could be taken over is written, and reads back whole.
#include <cstdint>
#include <cstdlib>

#include "domaine/anciens/apport_matiere.h"
#include "moteur/netbase/exceptions_net.h"
#include "tests/domaine/base.h"

namespace {

std::size_t NombreArticles(const TBaseXi& base) {
  std::size_t nombre = 0;
  for (const auto& table : base.Tables()) nombre += table->NombreArticles();
  return nombre;
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  static BaseCX lue, relue;
  try {
    lue.Lire({reinterpret_cast<const char*>(octets), taille});
  } catch (const EExceptionNet&) {
    if (lue.Net.EstChargee() || NombreArticles(lue.Xi) != 0) std::abort();
    return 0;
  }
  if (const auto* apports = lue.Xi.TableDeClasse<TXiApportMatiere>()) {
    apports->Convertir();
    lue.Xi.TableDeClasse<TXiRelationApportPeriode>()->Convertir();
  }
  TBinaryFormatter flux;
  lue.Net.SerialiserBase(flux);
  Lecteur lecteur(flux.Contenu());
  relue.Net.LireBaseDepuisStream(lecteur);
  if (NombreArticles(relue.Xi) != NombreArticles(lue.Xi)) std::abort();
  return 0;
}
