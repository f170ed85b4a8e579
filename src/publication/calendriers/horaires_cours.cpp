#include "publication/calendriers/horaires_cours.h"

#include <unicode/ucal.h>

#include <array>
#include <cmath>
#include <cstdlib>
#include <string_view>

#include "domaine/base_xi.h"
#include "domaine/parametres/libelle_heure.h"
#include "domaine/parametres/temps.h"
#include "plateforme/textes.h"
#include "types/temps/dates.h"

namespace {

constexpr int kMinutesParJour = 24 * 60;

// Takes the next digits, and what stands before them, off the text.
std::string_view PrendreChiffres(std::string_view& texte) {
  constexpr std::string_view kChiffres = "0123456789";
  texte.remove_prefix(std::min(texte.find_first_of(kChiffres), texte.size()));
  const std::string_view chiffres = texte.substr(0, texte.find_first_not_of(kChiffres));
  texte.remove_prefix(chiffres.size());
  return chiffres;
}

std::optional<int> LireHoraire(std::string_view libelle) {
  std::string_view heures = PrendreChiffres(libelle);
  const bool heuresRondes = libelle == "h" || libelle == "H";
  std::string_view minutes = PrendreChiffres(libelle);
  if (minutes.empty() && heures.size() >= 3) {
    minutes = heures.substr(heures.size() - 2);
    heures.remove_suffix(2);
  }
  if (heures.empty() || (minutes.empty() && !heuresRondes)) return {};
  const int minute = EnNombre<int>(minutes).value_or(0);
  const int horaire = EnNombre<int>(heures).value_or(0) * 60 + minute;
  return minute < 60 && horaire <= kMinutesParJour ? std::optional(horaire) : std::nullopt;
}

}  // namespace

HorairesCours::HorairesCours(const TBaseXiCX& base) : FPlaces(base.ParametresTemps->PlacesParJour) {
  const auto lire = [&](TypePositionPlage position, std::size_t place) {
    return LireHoraire(base.LibelleHeure->Heure(position, static_cast<Cardinal>(place)).StrHeure);
  };
  const auto depuisMinuit = [&](std::size_t places) {
    return static_cast<int>(places * 60 / base.ParametresTemps->PlacesParHeure);
  };
  int premier = 8 * 60;
  for (std::size_t place = 0; place < FPlaces.size(); ++place) {
    if (const auto debut = lire(H_Debut, place)) {
      premier = *debut - depuisMinuit(place);
      break;
    }
  }
  for (std::size_t place = 0; place < FPlaces.size(); ++place) {
    FPlaces[place] = {lire(H_Debut, place).value_or(premier + depuisMinuit(place)),
                      lire(H_Fin, place).value_or(premier + depuisMinuit(place + 1))};
  }
}

HorairesCours::Horaire HorairesCours::DuCours(Cardinal place, Cardinal duree) const {
  const Horaire horaire = {FPlaces[place % FPlaces.size()].debut,
                           FPlaces[(place + std::max(duree, 1u) - 1) % FPlaces.size()].fin};
  return {horaire.debut, horaire.fin < horaire.debut ? horaire.fin + kMinutesParJour : horaire.fin};
}

TDateTime TMethodesFuseauHoraire::TempsEnTempsUtc(TDateTime temps) {
  constexpr double kQuelquesHeures = 0.25;
  const std::optional<TDateTime> utc = LocalEnUtc(temps);
  return utc ? *utc : LocalEnUtc(temps - kQuelquesHeures).value_or(temps - kQuelquesHeures) + kQuelquesHeures;
}

std::string TMethodesFuseauHoraire::Nom() {
  std::array<UChar, 128> lu{}, connu{};  // of a zone that was renamed, the name that older agendas know too
  UBool estConnu = false;
  UErrorCode etat = U_ZERO_ERROR;
  ucal_getHostTimeZone(lu.data(), lu.size() - 1, &etat);
  ucal_getCanonicalTimeZoneID(lu.data(), -1, connu.data(), connu.size() - 1, &estConnu, &etat);
  if (U_FAILURE(etat) || !estConnu) return {};
  // Where TZ tells rules instead of a name, ICU answers the zone that the machine has without it.
  const char* regle = std::getenv("TZ");
  if (regle && !std::string_view(regle).ends_with(DepuisUtf16(lu.data()))) return {};
  const std::string nom = DepuisUtf16(connu.data());
  return nom == "Etc/UTC" || nom == "Etc/GMT" ? "" : nom;
}

FuseauDeLaSemaine::FuseauDeLaSemaine(TDateTime lundi) {
  constexpr int kApresLeDernierCours = 9;  // one may end on the day after
  const double avant = TMethodesFuseauHoraire::TempsEnTempsUtc(lundi) - lundi;
  const TDateTime ensuite = lundi + kApresLeDernierCours;
  const double apres = TMethodesFuseauHoraire::TempsEnTempsUtc(ensuite) - ensuite;
  if (std::abs(avant - apres) < 1e-6) FDecalage = avant;
}
