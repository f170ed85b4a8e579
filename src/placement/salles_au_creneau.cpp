#include "placement/salles_au_creneau.h"

#include "placement/evaluation/evaluateur.h"

TCardinalDynArray SallesLibresAuCreneau(const TBaseXiCX& base, TCardinalDynArray salles, Cardinal place, Cardinal duree,
                                        Cardinal semaine) {
  // No other constraint speaks of a room.
  constexpr TypeContraintes kDesSalles = {TypeContrainte::Superposition, TypeContrainte::PicOccupation,
                                          TypeContrainte::Indispo, TypeContrainte::DemiPension};
  const TypeDomaine domaine = TypeDomaine::Semaine(semaine);
  if (domaine.EstVide()) return {};
  TContexteMaster master(base, domaine);
  master.SetGrillePlaceUnique(place);
  std::erase_if(salles, [&](Cardinal salle) {
    std::optional<CoursEvalue> cours = CoursDecrit(base, 0, duree, domaine, {salle});
    if (!cours) return true;
    TEvaluation evaluation(std::move(*cours), master, kDesSalles);
    return !evaluation.DomaineParSymptomes(master.PlaceEnCoord(place), kSymptomesProblemes, domaine).EstVide();
  });
  return salles;
}
