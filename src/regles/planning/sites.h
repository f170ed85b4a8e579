#pragma once

#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// Whether people go from one site to another is in base.ParametresSite, names and colours are in base.Site, and the
// sites by name base.Site.Index(2).

namespace TSites {
Cardinal GetOrdreDansTri(const TBaseXiCX& base, Cardinal site);  // from 1 by name; what is no site comes last
// Where a course takes place: its own site or, when it has none, those of its rooms in these weeks.
TCardinalDynArray NumerosSitesDuCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine);
}  // namespace TSites

namespace TRequetesSites {
Cardinal NumeroSiteDeRessourceNumero(const TBaseXiCX& base, Cardinal salle);  // that of its group when it has one
}  // namespace TRequetesSites
