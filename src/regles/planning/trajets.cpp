/*
 * Reads the travel time between two sites, kept as a single Integer, and turns it into a text, a
 * unit with an amount, or a row of the lists offered to the user. The three week codes are
 * negative too, so they are tested before a negative value is read as days. Minutes become places
 * through PlacesParHeure: the text rounds down to half places, the amount rounds up to whole ones.
 * ChoixDureeTrajet and GetTypePresentationDureeTrajet must stay in step, since the second gives
 * row numbers in the lists of the first.
 */
#include "regles/planning/trajets.h"

#include <algorithm>

#include "application/langues/traductions.h"
#include "domaine/base_xi.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/site.h"
#include "domaine/referentiel/trajet_site.h"
#include "domaine/temps/duree_places.h"

namespace {

inline constexpr Texte SupTrajetSiteDelaiAucun{"SupTrajetSiteDelaiAucun", "Aucun délai"};
inline constexpr Texte SupTrajetSitePasAvantDemain{"SupTrajetSitePasAvantDemain", "Pas avant le lendemain"};
inline constexpr Texte SupTrajetSitePasAvantApresDemain{"SupTrajetSitePasAvantApresDemain",
                                                        "Pas avant le surlendemain"};
// Used from 3 days up, as 1 and 2 have texts of their own.
inline constexpr Texte SupTrajetSitePasAvantNJours{"SupTrajetSitePasAvantNJours", "Pas avant %d jours"};
inline constexpr Texte SupTrajetSitePasAvantSemaineProchaine{"SupTrajetSitePasAvantSemaineProchaine",
                                                             "Pas avant la semaine suivante"};
inline constexpr Texte SupTrajetSitePasAvantQuinzaineProchaine{"SupTrajetSitePasAvantQuinzaineProchaine",
                                                               "Pas avant la quinzaine suivante"};
inline constexpr Texte SupTrajetSitePasAvantMoisProchain{"SupTrajetSitePasAvantMoisProchain",
                                                         "Pas avant le mois suivant"};

constexpr Integer kJoursDeTrajetProposes = 14;

// Works because the three codes follow one another. The lowest Integer lies just below them and so
// counts as days.
bool EstEnSemaines(Integer dureeTrajet) {
  return dureeTrajet >= kTrajetSemaineProchaine && dureeTrajet <= kTrajetMoisProchain;
}

// The lowest Integer has no opposite.
Integer JoursDeTrajet(Integer dureeTrajet) { return -std::max(dureeTrajet, -std::numeric_limits<Integer>::max()); }

// Sixtieths of a place.
std::int64_t MinutesSurLaGrille(const TBaseXiCX& base, Integer minutes) {
  // Widened before the multiplication, which could overflow an Integer.
  return std::int64_t{minutes} * base.ParametresTemps->PlacesParHeure;
}

// Drops the remainder, so a caller that wants to round up adds 59 first. The cap keeps the cast in
// range.
Integer PlacesEntieres(std::int64_t soixantiemes) {
  return static_cast<Integer>(std::min<std::int64_t>(soixantiemes / 60, std::numeric_limits<Integer>::max()));
}

}  // namespace

std::string ChaineDureeTrajet(const TBaseXiCX& base, Integer dureeTrajet) {
  switch (dureeTrajet) {
    case -1:
      return SupTrajetSitePasAvantDemain();
    case -2:
      return SupTrajetSitePasAvantApresDemain();
    case kTrajetSemaineProchaine:
      return SupTrajetSitePasAvantSemaineProchaine();
    case kTrajetQuinzaineProchaine:
      return SupTrajetSitePasAvantQuinzaineProchaine();
    case kTrajetMoisProchain:
      return SupTrajetSitePasAvantMoisProchain();
    default:
      break;
  }
  if (dureeTrajet < 0) return SupTrajetSitePasAvantNJours(JoursDeTrajet(dureeTrajet));
  // Doubled to count half places: 45 minutes at 2 places per hour are 90 sixtieths, doubled 180,
  // hence 3. Less than half a place gives 0 and reads as no delay.
  const auto demiPlaces = static_cast<Cardinal>(PlacesEntieres(2 * MinutesSurLaGrille(base, dureeTrajet)));
  if (demiPlaces == 0) return SupTrajetSiteDelaiAucun();
  return ConvertirDureeEnChaine(demiPlaces, base.ParametresTemps->PlacesParHeure);
}

namespace TSites {

TypeDureeTrajetSite GetDureeTrajetEntreSites(const TBaseXiCX& base, Cardinal depart, Cardinal arrivee) {
  const Integer duree = base.TrajetSite.DureeTrajetSite(base.TrajetSite.NumeroArticleDeSiteAEtSiteB(depart, arrivee));
  if (duree == 0) return {};
  // Rounds up: at 2 places per hour, 60 minutes give (120 + 59) / 60 = 2 places and 61 minutes
  // give (122 + 59) / 60 = 3.
  if (duree > 0) return {cDureeEnPlaces, PlacesEntieres(MinutesSurLaGrille(base, duree) + 59)};
  // The codes are consecutive, so the shift gives 1, 2 or 4 weeks.
  if (EstEnSemaines(duree)) return {cDureeEnSemaines, 1 << (duree - kTrajetSemaineProchaine)};
  return {cDureeEnJours, JoursDeTrajet(duree)};
}

bool BaseContientSiteLointain(const TBaseXiCX& base) {
  for (const Cardinal trajet : base.TrajetSite.Numeros()) {
    if (!GetTrajetAutorise(base, trajet)) return true;
  }
  return false;
}

std::string GetNomSiteA(const TBaseXiCX& base, Cardinal trajet) {
  return base.Site.GetNom(base.TrajetSite.NumeroSiteATrajetSite(trajet));
}

std::string GetNomSiteB(const TBaseXiCX& base, Cardinal trajet) {
  return base.Site.GetNom(base.TrajetSite.NumeroSiteBTrajetSite(trajet));
}

bool GetTrajetAutorise(const TBaseXiCX& base, Cardinal trajet) {
  return EstDureeTrajetAutorisee(base.TrajetSite.DureeTrajetSite(trajet));
}

std::string GetStrDureeTrajet(const TBaseXiCX& base, Cardinal trajet) {
  return ChaineDureeTrajet(base, base.TrajetSite.DureeTrajetSite(trajet));
}

std::vector<Integer> ChoixDureeTrajet(const TBaseXiCX& base, TypePresentationDureeTrajet presentation) {
  if (presentation == TPDTSemaine) return {kTrajetSemaineProchaine, kTrajetQuinzaineProchaine, kTrajetMoisProchain};
  std::vector<Integer> choix;
  if (presentation == TPDTJour) {
    for (Integer jours = 1; jours <= kJoursDeTrajetProposes; ++jours) choix.push_back(-jours);
  } else if (presentation == TPDTHeure) {
    const TypeParametresTemps& temps = *base.ParametresTemps;
    // Row r stands for r + 1 places, in minutes: at 4 places per hour 15, 30, 45 and so on, up to
    // a full day.
    for (Cardinal places = 1; places <= temps.PlacesParJour; ++places) {
      choix.push_back(static_cast<Integer>(places * 60 / temps.PlacesParHeure));
    }
  }
  return choix;
}

TypeChoixDureeTrajet GetTypePresentationDureeTrajet(const TBaseXiCX& base, Integer dureeTrajet) {
  if (dureeTrajet == 0) return {};
  // Rows start at 0: at 4 places per hour, 45 minutes are 3 places, hence row 2.
  if (dureeTrajet > 0) return {TPDTHeure, PlacesEntieres(MinutesSurLaGrille(base, dureeTrajet)) - 1};
  if (EstEnSemaines(dureeTrajet)) return {TPDTSemaine, dureeTrajet - kTrajetSemaineProchaine};
  return {TPDTJour, JoursDeTrajet(dureeTrajet) - 1};
}

}  // namespace TSites
