/*
 * Converts between a `TDateTime`, a count of days with the time as its fraction, and calendar
 * fields, text, week numbers and UTC. Nearly everything passes through `InstantDe`, which rounds
 * to the millisecond and clips to years 1 to 9999, so that all functions agree on the day a value
 * belongs to. `EncoderDate` goes the other way and accepts fields out of range, which month
 * lengths and strict validation both build on. Time zone conversions work on milliseconds since
 * 1970 and depend on the zone set on the machine.
 */
#include "types/temps/dates.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <ctime>

#include "plateforme/textes.h"

namespace {

using std::chrono::days;
using std::chrono::sys_days;

constexpr std::int64_t kMillisecondesParJour = 86'400'000;
constexpr sys_days kJourZero = std::chrono::year(1899) / 12 / 30;
constexpr int kPremierJour = (sys_days(std::chrono::year(1) / 1 / 1) - kJourZero).count();
constexpr int kDernierJour = (sys_days(std::chrono::year(9999) / 12 / 31) - kJourZero).count();

// A whole day, counted like a TDateTime, and the milliseconds since it began.
struct InstantDate {
  int jour;
  int millisecondes;
};

InstantDate InstantDe(std::int64_t millisecondes) {
  std::int64_t jour = millisecondes / kMillisecondesParJour;
  // Division truncates towards zero, so a negative instant with a remainder needs one day less.
  // The time thus runs forward before day 0 too: -0.25 is day -1 at 18:00.
  if (millisecondes < jour * kMillisecondesParJour) --jour;
  if (jour < kPremierJour) return {kPremierJour, 0};
  if (jour > kDernierJour) return {kDernierJour, kMillisecondesParJour - 1};
  return {static_cast<int>(jour), static_cast<int>(millisecondes - jour * kMillisecondesParJour)};
}

InstantDate InstantDe(TDateTime date) {
  // Written as a negation so that a value that is not a number also ends here, every comparison
  // with it being false.
  if (!(date.jours > kPremierJour)) return {kPremierJour, 0};
  // The cap comes before the multiplication and rounding, where a huge value would not fit the
  // integer. One day past the last is enough for the other overload to clip it. Rounding keeps a
  // fraction a hair below midnight from showing as the day before.
  return InstantDe(std::llround(std::min(date.jours, kDernierJour + 1.0) * kMillisecondesParJour));
}

TDateTime DateDe(InstantDate instant) {
  return TDateTime(instant.jour + static_cast<double>(instant.millisecondes) / kMillisecondesParJour);
}

std::chrono::year_month_day JourCivil(int jour) { return kJourZero + days(jour); }

// The double modulo keeps the result between 1 and 7 for negative days: day -1 gives 6, a Friday.
int JourDeSemaineDe(int jour) { return ((jour + 6) % 7 + 7) % 7 + 1; }  // day 0 was a Saturday

constexpr std::array<std::string_view, 12> kNomsMois = {"janvier",   "février", "mars",     "avril",
                                                        "mai",       "juin",    "juillet",  "août",
                                                        "septembre", "octobre", "novembre", "décembre"};
constexpr std::array<std::string_view, 12> kNomsMoisCourts = {"janv.", "févr.", "mars",  "avr.", "mai",  "juin",
                                                              "juil.", "août",  "sept.", "oct.", "nov.", "déc."};
constexpr std::array<std::string_view, 7> kNomsJours = {"dimanche", "lundi",    "mardi", "mercredi",
                                                        "jeudi",    "vendredi", "samedi"};
constexpr std::array<std::string_view, 7> kNomsJoursCourts = {"dim.", "lun.", "mar.", "mer.", "jeu.", "ven.", "sam."};

void AjouterChampNombre(std::string& texte, int nombre, std::size_t chiffres) {
  // Room for any 32-bit integer with its sign.
  char tampon[12];
  const std::size_t longueur = std::to_chars(tampon, tampon + sizeof tampon, nombre).ptr - tampon;
  // Pads but never cuts: 9 in two digits gives "09", 123 in one digit stays "123".
  texte.append(chiffres > longueur ? chiffres - longueur : 0, '0').append(tampon, longueur);
}

void AjouterChampNom(std::string& texte, std::size_t longueur, std::string_view (*nom)(int, FormeNom), int numero) {
  texte += nom(numero, longueur == 3 ? FormeNom::Courte : FormeNom::Longue);
}

// The pointer leads into `champs` and is valid only as long as that object.
const int* ChampDeLettre(char lettre, const ChampsDate& champs) {
  switch (lettre) {
    case 'd':
      return &champs.jour;
    case 'm':
      return &champs.mois;
    case 'h':
      return &champs.heures;
    case 'n':
      return &champs.minutes;
    case 's':
      return &champs.secondes;
    case 'z':
      return &champs.millisecondes;
    default:
      return nullptr;
  }
}

// False when the letter names no field.
bool AjouterChamp(std::string& texte, char lettre, std::size_t longueur, const ChampsDate& champs) {
  // The order of the tests matters, longest run first. The inner model has no run of `d` longer
  // than two, so the call does not come back here.
  if (lettre == 'd' && longueur >= 5) {
    texte += FormaterDate("dd/mm/yyyy", EncoderDate(champs));
  } else if (lettre == 'd' && longueur >= 3) {
    AjouterChampNom(texte, longueur, NomJourDeSemaine, JourDeSemaine(EncoderDate(champs)));
  } else if (lettre == 'm' && longueur >= 3) {
    AjouterChampNom(texte, longueur, NomMois, champs.mois);
  } else if (lettre == 'y') {
    // One or two letters give the last two digits, 2011 becoming "11"; more give at least four
    // digits.
    AjouterChampNombre(texte, longueur <= 2 ? champs.annee % 100 : champs.annee, longueur <= 2 ? 2 : 4);
  } else if (const int* champ = ChampDeLettre(lettre, champs)) {
    AjouterChampNombre(texte, *champ, longueur);
  } else {
    return false;
  }
  return true;
}

// Digits up to `separateur`, which is taken off with them.
std::optional<int> PrendreChampNombre(std::string_view& texte, char separateur) {
  const std::string_view chiffres = texte.substr(0, texte.find(separateur));
  // Without a separator the whole text is the number, and the `min` avoids removing one character
  // too many.
  texte.remove_prefix(std::min(chiffres.size() + 1, texte.size()));
  const auto nombre = EnNombre<int>(chiffres);
  // An empty optional compares less than any number, so one test turns away both unreadable and
  // negative values.
  return nombre >= 0 ? nombre : std::nullopt;
}

int AnneeLaPlusProche(int deuxChiffres) {
  const int premiere = DecoderDate(Maintenant()).annee - 50;
  // The window runs from 50 years back to 49 ahead. If the current year were 2011 it would start
  // at 1961: 61 gives 1961, 60 gives 2060 and 11 gives 2011.
  return premiere + ((deuxChiffres - premiere) % 100 + 100) % 100;
}

std::int64_t MillisecondesUnix(TDateTime date) {
  const InstantDate instant = InstantDe(date);
  // Day 0 lies before 1970, so its own count is negative and shifts the days to the Unix origin.
  return (kJourZero.time_since_epoch().count() + instant.jour) * kMillisecondesParJour + instant.millisecondes;
}

TDateTime DepuisMillisecondesUnix(std::int64_t millisecondes) {
  return DateDe(InstantDe(millisecondes - kJourZero.time_since_epoch().count() * kMillisecondesParJour));
}

// What the machine's time zone adds to UTC at that moment.
std::int64_t DecalageLocal(std::int64_t millisecondesUnix) {
  // `floor` rather than a cast, which would round moments before 1970 up to the next second.
  const std::time_t instant =
      std::chrono::floor<std::chrono::seconds>(std::chrono::milliseconds(millisecondesUnix)).count();
  std::tm local{};
  localtime_r(&instant, &local);
  // `tm_gmtoff` is in seconds, positive east of Greenwich, with summer time included.
  return local.tm_gmtoff * std::int64_t{1000};
}

}  // namespace

ChampsDate DecoderDate(TDateTime date) {
  const auto [jour, reste] = InstantDe(date);
  const auto civil = JourCivil(jour);
  return {static_cast<int>(civil.year()),
          static_cast<int>(static_cast<unsigned>(civil.month())),
          static_cast<int>(static_cast<unsigned>(civil.day())),
          reste / 3'600'000,
          reste / 60'000 % 60,
          reste / 1000 % 60,
          reste % 1000};
}

// Fields may overflow and are carried: month 14 is February of the next year, day 0 the last day
// of the month before, and hours or minutes are simply added. Months are counted from year 0 and
// clamped so that the calendar type gets a valid year; `InstantDe` then clips the day.
TDateTime EncoderDate(const ChampsDate& champs) {
  const std::int64_t mois = std::clamp<std::int64_t>(champs.annee * std::int64_t{12} + champs.mois - 1, 0, 10'000 * 12);
  const sys_days premier = std::chrono::year(static_cast<int>(mois / 12)) / static_cast<int>(mois % 12 + 1) / 1;
  const std::int64_t jour = (premier - kJourZero).count() + std::int64_t{champs.jour} - 1;
  return DateDe(InstantDe(jour * kMillisecondesParJour + champs.heures * std::int64_t{3'600'000} +
                          champs.minutes * std::int64_t{60'000} + champs.secondes * std::int64_t{1000} +
                          champs.millisecondes));
}

std::optional<TDateTime> TryEncoderDate(const ChampsDate& champs) {
  const TDateTime date = EncoderDate(champs);
  // Fields that were carried or clipped do not come back the same: 31 April decodes as 1 May and
  // is refused.
  if (DecoderDate(date) != champs) return {};
  return date;
}

TDateTime JourEntier(TDateTime date) { return TDateTime(InstantDe(date).jour); }

// Day 0 of the following month is the last of this one: February 2012 asks for 0 March and gets
// 29. December works through the carry to month 13.
int NombreJoursDuMois(int annee, int mois) { return DecoderDate(EncoderDate({annee, mois + 1, 0})).jour; }

int JourDeSemaine(TDateTime date) { return JourDeSemaineDe(InstantDe(date).jour); }

TDateTime LundiDe(TDateTime date) {
  const int jour = InstantDe(date).jour;
  // Goes back 0 days from a Monday (2 + 5 = 7) and 6 from a Sunday (1 + 5), so the result is never
  // later than the date.
  return TDateTime(jour - (JourDeSemaineDe(jour) + 5) % 7);
}

SemaineCalendaire SemaineCalendaireDe(TDateTime date) {
  // A week belongs to the year of its Thursday. Saturday 1 January 2011 has Thursday 30 December
  // 2010, which is 363 days after 1 January 2010: 363 / 7 + 1 makes it week 52 of 2010.
  const TDateTime jeudi = LundiDe(date) + 3;
  const int annee = DecoderDate(jeudi).annee;
  return {annee, static_cast<int>(jeudi - EncoderDate({annee, 1, 1})) / 7 + 1};
}

std::optional<TDateTime> LundiDeSemaine(SemaineCalendaire semaine) {
  // 4 January is always in week 1, so whole weeks are added to its Monday.
  const TDateTime lundi = LundiDe(EncoderDate({semaine.annee, 1, 4})) + 7.0 * (semaine.numero - 1);
  // Refuses numbers the year does not have: week 53 of 2011 lands on 2 January 2012, which is week
  // 1 of 2012.
  if (SemaineCalendaireDe(lundi) != semaine) return {};
  return lundi;
}

std::string_view NomMois(int mois, FormeNom forme) {
  // `at` throws `std::out_of_range` for a month outside 1 to 12.
  return (forme == FormeNom::Longue ? kNomsMois : kNomsMoisCourts).at(mois - 1);
}

std::string_view NomJourDeSemaine(int jourDeSemaine, FormeNom forme) {
  return (forme == FormeNom::Longue ? kNomsJours : kNomsJoursCourts).at(jourDeSemaine - 1);
}

std::string FormaterDate(std::string_view modele, TDateTime date) {
  const ChampsDate champs = DecoderDate(date);
  std::string texte;
  // Tells minutes from months for the letter `m`. In "hh:mm" the colon leaves it set, so `m` is
  // read as minutes; any field other than the hours clears it, and a later `m` is a month again.
  bool apresHeures = false;
  while (!modele.empty()) {
    const char lettre = modele.front();
    if (lettre == '\'' || lettre == '"') {
      // Quoted text is copied as it stands, without its quotes; if the closing quote is absent, it
      // runs to the end of the model.
      const std::size_t fin = std::min(modele.find(lettre, 1), modele.size());
      texte += modele.substr(1, fin - 1);
      modele.remove_prefix(std::min(fin + 1, modele.size()));
      continue;
    }
    const std::size_t longueur = std::min(modele.find_first_not_of(lettre), modele.size());
    modele.remove_prefix(longueur);
    // Lowers the letter for the lookup only: a run that names no field is copied below with its
    // own case.
    char champ = static_cast<char>(lettre | 0x20);
    if (champ == 'm' && apresHeures) champ = 'n';
    if (AjouterChamp(texte, champ, longueur, champs)) {
      apresHeures = champ == 'h';
    } else {
      texte.append(longueur, lettre);
    }
  }
  return texte;
}

std::string DateEnChaine(TDateTime date) { return FormaterDate("dd/mm/yyyy", date); }

std::string DateHeureEnChaine(TDateTime date) {
  // A date at exactly midnight is written without its time.
  return InstantDe(date).millisecondes == 0 ? DateEnChaine(date) : FormaterDate("dd/mm/yyyy hh:nn:ss", date);
}

std::optional<TDateTime> LireDate(std::string_view texte) {
  const auto jour = PrendreChampNombre(texte, '/');
  const auto mois = PrendreChampNombre(texte, '/');
  // Must be read before the next call, which consumes the text. The number of characters decides,
  // not the value: "5/9/11" gets its century, while "5/9/0011" means year 11.
  const bool siecleOmis = texte.size() <= 2;
  // A separator that ordinary text does not contain, so the year takes all that remains.
  const auto annee = PrendreChampNombre(texte, '\0');
  if (!jour || !mois || !annee) return {};
  return TryEncoderDate({siecleOmis ? AnneeLaPlusProche(*annee) : *annee, *mois, *jour});
}

TDateTime Maintenant() { return UtcEnLocal(DepuisHorloge(std::chrono::system_clock::now())); }

TDateTime DepuisHorloge(std::chrono::system_clock::time_point instant) {
  return DepuisMillisecondesUnix(std::chrono::floor<std::chrono::milliseconds>(instant.time_since_epoch()).count());
}

TDateTime UtcEnLocal(TDateTime utc) {
  const std::int64_t instant = MillisecondesUnix(utc);
  // The offset is the one in force at that very instant, so the result follows summer time.
  return DepuisMillisecondesUnix(instant + DecalageLocal(instant));
}

std::optional<TDateTime> LocalEnUtc(TDateTime local) {
  // A zone changes its offset at most once within two days: one of the offsets around is the right one. Neither is
  // in an hour that is skipped, both are in an hour that comes twice.
  const std::int64_t heure = MillisecondesUnix(local);
  // The local time is treated as if it were UTC; the error is at most some hours, so a day either
  // way falls on both sides of a nearby change.
  const std::int64_t avant = DecalageLocal(heure - kMillisecondesParJour);
  const std::int64_t apres = DecalageLocal(heure + kMillisecondesParJour);
  // An offset is right when the instant it leads to really has that offset. If clocks go from +1
  // to +2 at 01:00 UTC, 02:30 local gives 01:30 UTC with +1, where +2 already holds, and 00:30 UTC
  // with +2, where +1 still holds: neither fits, and the result is empty.
  const bool avantJuste = DecalageLocal(heure - avant) == avant;
  const bool apresJuste = DecalageLocal(heure - apres) == apres;
  if (avant != apres && avantJuste == apresJuste) return {};
  return DepuisMillisecondesUnix(heure - (avantJuste ? avant : apres));
}

std::string NomFuseauHoraire() {
  // Fills `tzname` from the current settings; its first entry is the name of standard time, even
  // in summer.
  tzset();
  return tzname[0];
}
