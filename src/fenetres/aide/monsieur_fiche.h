#pragma once

#include <string>

#include "controles/socle/monsieur_fiche.h"

class TChangementDeLangue;

// Shows the formatted messages of the current language module. One that cannot be read leaves a line in the journal.
class TMonsieurFiche : public IMonsieurFiche {
 public:
  explicit TMonsieurFiche(const TChangementDeLangue& langue) : FLangue(langue) {}

  TModalResult AfficherMessageFormate(const std::string& identifiant) override;
  std::string TitreMessageFormate(const std::string& identifiant) override;

 private:
  const TChangementDeLangue& FLangue;
};
