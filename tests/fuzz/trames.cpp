// salle: liaison
#include <cstdlib>

#include "liaison/lien/charges.h"
#include "liaison/lien/trame.h"

// What a peer sends, in pieces of the size that the first byte gives. A frame that can be read is written and read
// again without a change.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* octets, std::size_t taille) {
  if (taille == 0) return 0;
  const TClassCryptageClientServeur crypteur("clé");
  LecteurTrames lecteur, relecteur;
  lecteur.TailleMax = 1 << 16;
  for (std::string_view reste(reinterpret_cast<const char*>(octets) + 1, taille - 1); !reste.empty();) {
    const std::string_view morceau = reste.substr(0, octets[0] + 1u);
    reste.remove_prefix(morceau.size());
    lecteur.Ajouter(morceau);
    Trame trame, relue;
    for (LecteurTrames::Lecture lecture;
         (lecture = lecteur.LireTrame(trame, &crypteur)) != LecteurTrames::Lecture::Incomplete;) {
      if (lecture != LecteurTrames::Lecture::Lue) continue;
      ConvertirHostServeur(trame.Charge);
      Octets ecrite;
      AppliquerModeFlux(ComposerEnveloppe(trame.OrdreID, trame.Echange, {}, trame.Charge, EffortZlib::Aucun), &crypteur,
                        ecrite);
      relecteur.Ajouter(ecrite);
      if (relecteur.LireTrame(relue, &crypteur) != lecture || relue.Charge != trame.Charge) std::abort();
    }
  }
  return 0;
}
