#pragma once

#include "domaine/ressources/disponibilite.h"

using TypeDisponibiliteRessource = TypeDisponibilite;

struct TypeDomainesIndispoVoeux {
  TypeDomaine Indisponible, Souhaite;
};

class TXiDisponibiliteRessource : public TXiDisponibilite {
 public:
  explicit TXiDisponibiliteRessource(TBaseXiCX& base);

  // The articles that hold in some of these weeks: of one resource, wishes first; of several, by number.
  TCardinalDynArray ListeDisponibilitesDeRessource(Cardinal ressource, TypeDomaine domaine) const;
  TCardinalDynArray ListeDisponibilitesDeRessources(const TCardinalDynArray& ressources, TypeDomaine domaine) const;

  // The weeks in which one of the resources refuses that place, or wishes it. An article that holds in some of the
  // weeks asked for counts with all of its own.
  TypeDomainesIndispoVoeux GetDomaineIndipoVoeuxRessources(const TCardinalDynArray& ressources, Cardinal place,
                                                           TypeDomaine domaineRecherche) const;
};
