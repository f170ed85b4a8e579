#pragma once

#include <compare>
#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "plateforme/types.h"

class TBaseXiCX;

// How long it takes from one site to another. TypeTrajetSite::DureeTrajet holds minutes, 0 for no delay, -n for "not
// before n days", or one of these.
inline constexpr Integer kTrajetSemaineProchaine = std::numeric_limits<Integer>::min() + 1;
inline constexpr Integer kTrajetQuinzaineProchaine = kTrajetSemaineProchaine + 1;
inline constexpr Integer kTrajetMoisProchain = kTrajetSemaineProchaine + 2;
constexpr bool EstDureeTrajetAutorisee(Integer dureeTrajet) { return dureeTrajet >= 0; }  // within the day

enum TypeUniteDureeTrajet : std::uint8_t { cDureeAucune, cDureeEnPlaces, cDureeEnJours, cDureeEnSemaines };
struct TypeDureeTrajetSite {
  TypeUniteDureeTrajet Unite = cDureeAucune;
  Integer Duree = 0;
  auto operator<=>(const TypeDureeTrajetSite&) const = default;  // the unit first: a week is longer than 14 days
};
constexpr void MaxDureeTrajetSite(TypeDureeTrajetSite& duree, TypeDureeTrajetSite autre) {
  if (autre > duree) duree = autre;
}

std::string ChaineDureeTrajet(const TBaseXiCX& base, Integer dureeTrajet);

namespace TSites {

// In that direction; minutes are rounded up to places.
TypeDureeTrajetSite GetDureeTrajetEntreSites(const TBaseXiCX& base, Cardinal depart, Cardinal arrivee);
bool BaseContientSiteLointain(const TBaseXiCX& base);  // some journey takes days or weeks

// Of a journey of base.TrajetSite.
std::string GetNomSiteA(const TBaseXiCX& base, Cardinal trajet);
std::string GetNomSiteB(const TBaseXiCX& base, Cardinal trajet);
bool GetTrajetAutorise(const TBaseXiCX& base, Cardinal trajet);
std::string GetStrDureeTrajet(const TBaseXiCX& base, Cardinal trajet);

// A user chooses a delay from one of three lists.
enum TypePresentationDureeTrajet : std::uint8_t { TPDTAucun, TPDTHeure, TPDTJour, TPDTSemaine };
std::vector<Integer> ChoixDureeTrajet(const TBaseXiCX& base, TypePresentationDureeTrajet presentation);
struct TypeChoixDureeTrajet {
  TypePresentationDureeTrajet Presentation = TPDTAucun;
  Integer Ligne = -1;  // in that list
  bool operator==(const TypeChoixDureeTrajet&) const = default;
};
TypeChoixDureeTrajet GetTypePresentationDureeTrajet(const TBaseXiCX& base, Integer dureeTrajet);

}  // namespace TSites
