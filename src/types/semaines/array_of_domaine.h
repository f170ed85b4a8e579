#pragma once

#include "fondation/valeurs/array_of.h"
#include "types/semaines/methodes_domaine.h"

class TArrayOfDomaine : public TArrayOf<TypeDomaine> {
 public:
  std::shared_ptr<TCustomArray> Dupliquer() const override { return std::make_shared<TArrayOfDomaine>(*this); }

  // Adds each run of consecutive weeks, in their order.
  void DecouperDomaineEnTableauDomaines(TypeDomaine domaine);
  // Adds the runs of active weeks that no element has: one before each element that begins later, the others at the
  // end.
  void AjouterIntervallesVidesAuTableauDomaines(TypeDomaine domaineActif);
};
