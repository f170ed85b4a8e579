#pragma once

#include <bitset>
#include <string>
#include <string_view>
#include <vector>

#include "domaine/temps/jour.h"
#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// The holidays by start date are base.JourFerie.FIndexParDateDebut.

namespace TRequetesParametresTemps {
TypeJourCX PlaceDansLaGrilleEnJourCX(const TBaseXiCX& base, Cardinal place);  // the weekday of a place of the week
// The same in a grid that begins with another working day than the first.
TypeJourCX PlaceDansLaGrilleEnJourCXAvec1erJourDeGrille(const TBaseXiCX& base, Cardinal place, TypeJourCX premierJour);
Cardinal MinutesEnDuree(const TBaseXiCX& base, Cardinal minutes);  // in whole places
}  // namespace TRequetesParametresTemps

// The day, without its time, on which that place of the week falls.
TDateTime DateDePlace(const TBaseXiCX& base, Cardinal semaine, Cardinal place);

// One bit for each day of the year, from its first Monday on.
using JoursDeLAnnee = std::bitset<365>;
JoursDeLAnnee JoursFeriesDeLAnnee(const TBaseXiCX& base);
bool EstJourFerie(const TBaseXiCX& base, TDateTime date);
// The weeks that are holidays from Monday to Sunday.
TypeDomaine DomaineJoursFeries(const TBaseXiCX& base, TypeDomaine domaine = TypeDomaine::Complet());

// What becomes of the holidays when periods change. Both bounds of a period belong to it.
struct ModificationJourFerie {
  Cardinal Numero = 0;  // 0: to be created
  TDateTime DateDebut, DateFin;
  bool operator==(const ModificationJourFerie&) const = default;
};
struct ModificationsJoursFeries {
  TCardinalDynArray ASupprimer;  // both by start date
  std::vector<ModificationJourFerie> AModifier;
};
struct FusionJoursFeries {
  TCardinalDynArray AFusionner;  // those that meet the period or touch it, by start date
  TDateTime DateDebut, DateFin;  // of all of them and the period together
};
FusionJoursFeries JoursFeriesAFusionner(const TBaseXiCX& base, TDateTime debut, TDateTime fin);
// So that no day of the period is a holiday.
ModificationsJoursFeries ModificationsPourRetraitPeriode(const TBaseXiCX& base, TDateTime debut, TDateTime fin);
// So that no day outside the period is one.
ModificationsJoursFeries ModificationsPourChangementPeriode(const TBaseXiCX& base, TDateTime debut, TDateTime fin);

namespace TMethodesDomaineCX {
// From one weekday of the first week to another of the last one. `descripteur`: see TMethodesDomaine::ToStrDate.
std::string ToStrDateCX(const TBaseXiCX& base, TypeDomaine domaine, TypeJourCX jourDebut, TypeJourCX jourFin,
                        std::string_view descripteur);
// Each run of weeks on its own, with "-" between them.
std::string ToStrDatesCX(const TBaseXiCX& base, TypeDomaine domaine, TypeJourCX jourDebut, TypeJourCX jourFin,
                         std::string_view descripteur);
std::string ToStrDatePremiereSemaineCX(const TBaseXiCX& base, TypeDomaine domaine, TypeJourCX jour,
                                       std::string_view descripteur);
}  // namespace TMethodesDomaineCX
