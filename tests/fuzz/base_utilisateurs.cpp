// salle: liaison
// What a main server may send of its user base, even before the login: a stream of any layout, or an order.
#include <cstdint>
#include <cstdlib>

#include "domaine/base_xi.h"
#include "liaison/utilisateurs/client_base_utilisateur.h"
#include "liaison/utilisateurs/ordres.h"

namespace {

// Only the reading may fail quietly. The order is executed outside the try block, so an exception
// thrown there ends the run.
template <typename Ordre>
void Recevoir(std::string_view entree, const Hote& programme) {
  Ordre ordre;
  Lecteur lecteur(entree);
  try {
    ordre.DeserialiserRequete(lecteur);
  } catch (const std::exception&) {
    return;
  }
  ordre.TraiterLocalement({programme});
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  const std::string_view entree(reinterpret_cast<const char*>(octets), taille);
  // The timetable base is shared by all inputs; the user base and its client are new for each one.
  static TBaseXiCX emploiDuTemps(0);
  Hote programme;
  TGestionBaseUtilisateurs gestion(modeCli);
  gestion.GetNetBaseUTI().CreerBaseMemoire(nullptr, true);
  ClientBaseUtilisateur client(programme, gestion, emploiDuTemps);
  // Taken before the answer is handled: when TraiterReponse returns true, the user base must still
  // serialise to the same bytes.
  const Octets avant = gestion.SerialiserDansFlux(false);
  if (client.TraiterReponse(entree, false) && gestion.SerialiserDansFlux(false) != avant) std::abort();
  Recevoir<TOrdreModificationUtilisateur>(entree, programme);
  Recevoir<TOrdreModificationGroupeUtilisateurs>(entree, programme);
  Recevoir<TOrdreModificationAffectationUtilisateur>(entree, programme);
  Recevoir<TOrdreModificationProfilServeur>(entree, programme);
  // The four orders acted on one programme in turn; what they leave must still be writable.
  gestion.SerialiserDansFlux(false);
  return 0;
}
