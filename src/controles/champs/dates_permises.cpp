/*
 * Decides which days may be chosen, and whether a half-typed date can still become one of them.
 * Forbidden days are stored without their time, and a date is cut to its day before it is looked
 * up. TexteAcceptable checks the shape, then each field alone, and consults the forbidden days
 * only once no blank is left.
 */
#include "controles/champs/dates_permises.h"

#include <algorithm>
#include <string>

#include "types/temps/dates.h"

namespace {

// Half of each run of blanks: a field in which one digit is missing is read as the others alone.
std::string Eclaircir(std::string_view champ) {
  std::string reste;
  int blancs = 0;
  for (const char c : champ) {
    blancs = c == ' ' ? blancs + 1 : 0;
    // Keeps the second, fourth... blank of a run: "202 " gives "202", but "20  " gives "20 ",
    // whose blank tells the caller that it is too early to judge.
    if (blancs % 2 == 0) reste += c;
  }
  return reste;
}

// A lone digit is the first of two when there is a `premierChiffreMax`.
bool ChampPlausible(std::string_view saisi, int maximum, int premierChiffreMax = -1) {
  const std::string champ = Eclaircir(saisi);
  if (champ.empty() || champ.find(' ') != std::string::npos) return true;
  const int valeur = std::stoi(champ);
  // For a day, "3 " passes and "4 " fails, as no day begins with 4. "0 " passes too, while "00"
  // fails.
  return champ.size() == 1 && premierChiffreMax >= 0 ? valeur <= premierChiffreMax : valeur > 0 && valeur <= maximum;
}

}  // namespace

void DatesPermises::AjouterJourInterdit(TDateTime date) { DateInterdites.insert(JourEntier(date)); }

void DatesPermises::AjouterPeriodeInterdite(TDateTime debut, TDateTime fin) {
  for (TDateTime jour = JourEntier(debut); jour <= JourEntier(fin); jour = jour + 1) DateInterdites.insert(jour);
}

void DatesPermises::AjouterJoursInterdits(std::span<const TDateTime> jours) {
  for (const TDateTime jour : jours) AjouterJourInterdit(jour);
}

bool DatesPermises::EstDateInterdite(TDateTime date) const {
  const TDateTime jour = JourEntier(date);
  return Borner(jour) != jour || JoursInterdits.Contient(static_cast<TbsDaysOfWeek>(JourDeSemaine(jour) - 1)) ||
         DateInterdites.contains(jour);
}

TDateTime DatesPermises::Borner(TDateTime date) const {
  if (DateMin != TDateTime()) date = std::max(date, DateMin);
  if (DateMax != TDateTime()) date = std::min(date, DateMax);
  // Cutting comes after comparing, so a bound with a time of day still admits its own day. If the
  // bounds cross, DateMax wins.
  return JourEntier(date);
}

bool DatesPermises::TexteAcceptable(std::string_view texte) const {
  const auto convient = [](char c, char place) { return place == '/' ? c == '/' : c == ' ' || (c >= '0' && c <= '9'); };
  if (!std::ranges::equal(texte, std::string_view("99/99/9999"), convient)) return false;
  const std::string jour(texte.substr(0, 2)), mois(texte.substr(3, 2)), annee(texte.substr(6));
  if (!ChampPlausible(jour, 31, 3) || !ChampPlausible(mois, 12, 1) || !ChampPlausible(annee, 9999)) return false;
  // "31/02/202 " passes here: day and month are judged together only when the last digit is in.
  if (texte.find(' ') != std::string_view::npos) return true;
  const auto date = TryEncoderDate({std::stoi(annee), std::stoi(mois), std::stoi(jour)});
  return date && !EstDateInterdite(*date);
}
