#pragma once

#include <bitset>
#include <string>
#include <string_view>

#include "domaine/temps/jour.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// The holidays by start date are base.JourFerie.Index(2).

namespace TRequetesParametresTemps {
TypeJourCX PlaceDansLaGrilleEnJourCX(const TBaseXiCX& base, Cardinal place);  // the weekday of a place of the week
}  // namespace TRequetesParametresTemps

// The day, without its time, on which that place of the week falls.
TDateTime DateDePlace(const TBaseXiCX& base, Cardinal semaine, Cardinal place);

// One bit for each day of the year, from its first Monday on.
using JoursDeLAnnee = std::bitset<365>;
JoursDeLAnnee JoursFeriesDeLAnnee(const TBaseXiCX& base);
bool EstJourFerie(const TBaseXiCX& base, TDateTime date);
// The weeks that are holidays from Monday to Sunday.
TypeDomaine DomaineJoursFeries(const TBaseXiCX& base, TypeDomaine domaine = TypeDomaine::Complet());

namespace TMethodesDomaineCX {
// From one weekday of the first week to another of the last one. `descripteur`: see TMethodesDomaine::ToStrDate.
std::string ToStrDateCX(const TBaseXiCX& base, TypeDomaine domaine, TypeJourCX jourDebut, TypeJourCX jourFin,
                        std::string_view descripteur);
}  // namespace TMethodesDomaineCX
