/*
 * Formats, reads and converts times held as seconds, minutes, hundredths of an hour or TDateTime.
 * Most routines split off the sign, work on the magnitude in 64 bits and put the sign back at the
 * end, because integer division would lose it for values under an hour. Reading goes through one
 * two-part parser, given the separators and the size of the larger unit. ValideTime and EmptyTime
 * deal with text still being typed, before it is parsed.
 */
#include "types/temps/times.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <limits>

#include "plateforme/textes.h"
#include "types/erreurs.h"
#include "types/temps/dates.h"

namespace {

// Written apart from the digits so that -30 minutes shows as "-0h30"; dividing -30 by 60 gives a
// plain 0.
std::string_view Signe(std::int64_t valeur) { return valeur < 0 ? "-" : ""; }

std::string_view OuDefaut(std::string_view texte, std::string_view defaut) { return texte.empty() ? defaut : texte; }

// Of a position just before a "]", that of the "[" that opens its group.
std::size_t DebutDeGroupe(std::string_view modele, std::size_t position) {
  // The depth starts at 1 for the "]" already read, and inner pairs raise and lower it, so
  // "[[0]h]" goes back to its first character. Without an opening bracket the walk ends at 0.
  for (int profondeur = 1; position > 0 && profondeur > 0;) {
    --position;
    profondeur += modele[position] == ']' ? 1 : modele[position] == '[' ? -1 : 0;
  }
  return position;
}

std::string AvecMilliers(std::int64_t nombre) {
  std::string texte = std::to_string(nombre);
  // Works from the right, so an insertion never shifts the places still to come: "1234567" becomes
  // "1234 567", then "1 234 567". Expects a number without a sign, whose "-" would count as a
  // digit.
  for (std::size_t position = texte.size(); position > 3;) texte.insert(position -= 3, 1, ' ');
  return texte;
}

[[noreturn]] void RefuserEntier(std::string_view texte) {
  throw EConvertError(fmt::format("Nombre entier incorrect : \"{}\"", texte));
}

std::int64_t LireEntier(std::string_view texte) {
  // The minimum covers a text of blanks alone, where the search answers npos and the whole length
  // is removed.
  texte.remove_prefix(std::min(texte.find_first_not_of(' '), texte.size()));  // ValideTime leaves " 8h30"
  if (const auto nombre = EnNombre<Integer>(texte)) return *nombre;
  RefuserEntier(texte);
}

// "A<separator>B" is A x `unite` + B, and B alone when nothing stands before the separator. What follows a minus,
// wherever it is, counts as negative and all there is.
Integer LireDeuxParties(std::string_view texte, std::string_view separateurs, int unite) {
  // "-1h30" drops the minus, reads 30, adds 1 x 60 and negates to -90. The second part has no
  // upper limit, so "1h75" with a unit of 60 is 135.
  const std::size_t moins = texte.find('-');
  const std::string_view utile = texte.substr(moins == std::string_view::npos ? 0 : moins + 1);
  const std::size_t position = utile.find_first_of(separateurs);
  std::int64_t valeur = LireEntier(utile.substr(position == std::string_view::npos ? 0 : position + 1));
  if (position != std::string_view::npos && position > 0) valeur += LireEntier(utile.substr(0, position)) * unite;
  // The sum is made in 64 bits and checked before it is narrowed to Integer.
  if (std::abs(valeur) > std::numeric_limits<Integer>::max()) RefuserEntier(texte);
  return static_cast<Integer>(moins == std::string_view::npos ? valeur : -valeur);
}

std::int64_t MillisecondesEntre(TDateTime date1, TDateTime date2) {
  constexpr double kBorne = 1e7;  // days: more than any two dates are apart
  // The bound keeps the product within 64 bits. Rounding comes before the callers' truncating
  // divisions, or a minute stored as slightly less would count as 0.
  return std::llround(std::min(std::abs(date1 - date2), kBorne) * 86'400'000);
}

// Nothing but blanks beside the hour's letter.
bool EstSansChiffre(std::string_view texte) {
  // Looks at places 0-1 and 3-4 and skips the letter at 2. The size test must come first, since
  // substr throws when it starts beyond the end.
  return texte.substr(0, 2).find_first_not_of(' ') == std::string_view::npos &&
         (texte.size() < 4 || texte.substr(3, 2).find_first_not_of(' ') == std::string_view::npos);
}

bool EstChiffreJusqua(char signe, char maximum) { return signe >= '0' && signe <= maximum; }

bool CompleterChiffre(char& signe, char maximum) {
  // A blank is filled in the caller's text and then passes the range test as a zero.
  if (signe == ' ') signe = '0';
  return EstChiffreJusqua(signe, maximum);
}

}  // namespace

std::string TCustomTime::FormaterNombreSelonModele(std::uint64_t nombre, std::string_view modele) {
  std::string inverse;
  const auto prendreChiffre = [&] {
    inverse += static_cast<char>('0' + nombre % 10);
    nombre /= 10;
  };
  // Builds the result backwards, last character first, and goes on while either digits or picture
  // remain.
  for (std::size_t position = modele.size(); nombre != 0 || position > 0;) {
    // Once the picture is used up, the remaining digits are taken as if by "*", which is how "0"
    // yields all of "123".
    const char signe = position > 0 ? modele[--position] : '*';
    if (signe == '0' || (nombre != 0 && (signe == '#' || signe == '*'))) {
      prendreChiffre();
    } else if (signe == '#') {
      inverse += ' ';
    } else if (signe == ']' && nombre == 0) {
      // Nothing is left to show, so the group is jumped over: "[0h]00" gives "1h23" for 123 but
      // "05" for 5.
      position = DebutDeGroupe(modele, position);
    } else if (signe != '*' && signe != '[' && signe != ']') {
      inverse += signe;
    }
    // With the digits used up, what stands between the first "*" and this one is skipped. "* ***"
    // gives "1 234" for 1234, and "12" without a stray blank for 12.
    if (signe == '*' && nombre == 0) position = std::min(position, modele.find('*'));
  }
  return {inverse.rbegin(), inverse.rend()};
}

std::string TCustomTime::FormaterHeure(std::int64_t secondes, TypeFormatHeure format, std::string_view separateur,
                                       std::string_view modeleHeures, std::string_view modeleMinutes,
                                       std::string_view modeleSecondes) {
  const std::uint64_t valeur = std::abs(secondes);
  const std::uint64_t resteHeure = valeur % 3600;
  const bool enCentiemes = format == TypeFormatHeure::FH_CentiemesHeures;
  if (enCentiemes) separateur = OuDefaut(separateur, ",");
  std::string texte(Signe(secondes));
  texte += FormaterNombreSelonModele(valeur / 3600, OuDefaut(modeleHeures, "0"));
  texte += separateur;
  // A hundredth of an hour is 36 seconds: 30,600 s leaves 1,800 after 8 hours, shown as 50
  // hundredths or 30 minutes. Both divisions truncate.
  texte += FormaterNombreSelonModele(enCentiemes ? resteHeure / 36 : resteHeure / 60, OuDefaut(modeleMinutes, "00"));
  if (format == TypeFormatHeure::FH_HeuresMinutesSecondes) {
    texte += separateur;
    texte += FormaterNombreSelonModele(valeur % 60, OuDefaut(modeleSecondes, "00"));
  }
  return texte;
}

std::string TCustomTime::TempsEnChaine(std::int64_t secondes, std::string_view remplissage, bool enCentiemes,
                                       bool avecMn, std::string_view caractereHeure, bool avecSepMilliers) {
  const std::int64_t valeur = std::abs(secondes);
  // Exactly 30 seconds round down: 90 s is 1 minute, 91 s is 2.
  const std::int64_t minutes = valeur / 60 + (valeur % 60 > 30 ? 1 : 0);
  const std::int64_t heures = minutes / 60;
  std::string texte(Signe(secondes));
  if (heures < 10) texte += remplissage;
  texte += avecSepMilliers ? AvecMilliers(heures) : std::to_string(heures);
  // Truncates: 31 minutes give 310 / 6 = 51 hundredths. `caractereHeure` and `avecMn` have no
  // effect in this form.
  if (enCentiemes) return fmt::format("{}{}{:02}", texte, kSeparateurCentiemes, minutes % 60 * 10 / 6);
  if (caractereHeure.empty()) caractereHeure = std::string_view(&kSeparateurHeure, 1);
  return fmt::format("{}{}{:02}{}", texte, caractereHeure, minutes % 60, avecMn ? "mn00s" : "");
}

std::string TCustomTime::HeureEnChaine(Integer centihours, bool enCentiemes, bool format, std::string_view separateur) {
  // Widened before abs, since the lowest Integer has no positive counterpart in its own type.
  const std::int64_t valeur = std::abs(std::int64_t{centihours});
  const std::int64_t reste = valeur % 100;
  if (enCentiemes) separateur = std::string_view(&kSeparateurCentiemes, 1);
  if (separateur.empty()) separateur = std::string_view(&kSeparateurHeure, 1);
  // Minutes are rounded to the nearest, and even 99 hundredths give 5990 / 100 = 59, so there is
  // no carry into the hours.
  return fmt::format("{}{}{}{:02}", Signe(centihours), valeur / 100, format ? separateur : "",
                     enCentiemes ? reste : (reste * 60 + 50) / 100);
}

std::string TCustomTime::DureeEnChaineSelonFormat(Integer duree, bool dureeEnCentieme, bool formatCentieme) {
  return HeureEnChaine(dureeEnCentieme ? duree : MinuteToCentihour(duree), formatCentieme, true);
}

std::string TCustomTime::DureePlaceEnChaine(bool enHeure, Cardinal placesHeure, Integer milliemesDePlace) {
  // Both branches divide by the places in an hour.
  if (placesHeure == 0) return {};
  if (enHeure) {
    // Thousandths of a place become seconds: 1500 at one place an hour is 1500 x 36 / 10 = 5400,
    // shown as "01h30".
    return TempsEnChaine(std::int64_t{milliemesDePlace} * 36 / (std::int64_t{placesHeure} * 10), "0", false, false);
  }
  // To the nearest hundredth of an hour, halves down.
  const std::int64_t parCentieme = std::int64_t{placesHeure} * 10;
  // With 2 places an hour a hundredth is 20 thousandths: 30 gives 39 / 20 = 1, and 31 gives 40 /
  // 20 = 2.
  const std::int64_t centiemes = (std::abs(std::int64_t{milliemesDePlace}) + (parCentieme - 1) / 2) / parCentieme;
  return fmt::format("{}{}{}{:02}", Signe(milliemesDePlace), centiemes / 100, kSeparateurCentiemes, centiemes % 100);
}

Integer TCustomTime::StringToMinute(std::string_view texte) {
  constexpr char kSeparateurs[] = {kSeparateurHeure, kSeparateurHeureEtranger};
  return LireDeuxParties(texte, {kSeparateurs, 2}, 60);
}

std::string TCustomTime::MinuteToString(Integer minutes) {
  const std::int64_t valeur = std::abs(std::int64_t{minutes});
  return fmt::format("{}{}{}{:02}", Signe(minutes), valeur / 60, kSeparateurHeure, valeur % 60);
}

Integer TCustomTime::CentihourToMinute(Integer centihours) {
  const std::int64_t valeur = std::abs(std::int64_t{centihours});
  // 133 gives 60 + 2030 / 100 = 80 minutes, and MinuteToCentihour turns 80 back into 133. Minutes
  // survive that round trip but hundredths may not: 1 becomes 1 minute, then 2 hundredths.
  const std::int64_t minutes = valeur / 100 * 60 + (valeur % 100 * 60 + 50) / 100;
  return static_cast<Integer>(centihours < 0 ? -minutes : minutes);
}

Integer TCustomTime::MinuteToCentihour(Integer minutes) {
  const std::int64_t valeur = std::abs(std::int64_t{minutes});
  const std::int64_t centihours = valeur / 60 * 100 + (valeur % 60 * 100 + 30) / 60;
  return static_cast<Integer>(minutes < 0 ? -centihours : centihours);
}

Integer TCustomTime::StringToCentihour(std::string_view texte) {
  return LireDeuxParties(texte, {&kSeparateurCentiemes, 1}, 100);
}

std::string TCustomTime::CentihourToString(Integer centihours, bool minimiser) {
  const std::int64_t valeur = std::abs(std::int64_t{centihours});
  std::string texte = fmt::format("{}{}{}{:02}", Signe(centihours), valeur / 100, kSeparateurCentiemes, valeur % 100);
  if (minimiser && valeur % 10 == 0) texte.pop_back();
  // Follows the cut above, which has already reduced "1,00" to "1,0"; the two characters left to
  // drop are the comma and a zero.
  if (minimiser && valeur % 100 == 0) texte.resize(texte.size() - 2);
  return texte;
}

std::int64_t TCustomTime::DifferenceDateTime(TDateTime date1, TDateTime date2) {
  return MillisecondesEntre(date1, date2) / 60'000;
}

std::int64_t TCustomTime::DifferenceDateTimeMS(TDateTime date1, TDateTime date2) {
  return MillisecondesEntre(date1, date2) / 10;
}

TDateTime TCustomTime::EncoderHeures(Cardinal heures, Cardinal minutes) {
  // From 24 hours on the minutes are ignored as well. 8 and 30 give 510 / 1440 of a day.
  return TDateTime(heures > 23 ? 1 : (heures * 60 + minutes) / 1440.0);
}

Integer TCustomTime::DateTimeEnMinutes(TDateTime date) {
  // Decoding to the nearest millisecond keeps a time stored just under 8:30 from reading as 8:29.
  // Seconds are then dropped.
  const ChampsDate champs = DecoderDate(date);
  return champs.heures * 60 + champs.minutes;
}

bool TCustomTime::ValideTime(std::string& texte, char abreviationHeure) {
  // The length test guards the indexing that follows it. Setting bit 0x20 on both sides makes "H"
  // match "h".
  if (texte.size() != 5 || (texte[2] | 0x20) != (abreviationHeure | 0x20) || EstSansChiffre(texte)) return false;
  std::string complet = texte;
  // Moves a lone hour digit to the right: "8 h3 " becomes " 8h3 " here and " 8h30" after the
  // minutes are filled. The leading blank stays.
  if (complet[1] == ' ') std::swap(complet[0], complet[1]);
  const bool dizaineJuste = complet[0] == ' ' || EstChiffreJusqua(complet[0], complet[1] == '0' ? '9' : '2');
  // After a 2 the second digit stops at 3, so 23 passes and 24 does not.
  const char uniteMaximale = complet[0] == '2' ? '3' : '9';
  if (!dizaineJuste || !CompleterChiffre(complet[1], uniteMaximale) || !CompleterChiffre(complet[3], '5') ||
      !CompleterChiffre(complet[4], '9')) {
    return false;
  }
  // Assigned only once the tests have passed, so a refused text stays as typed.
  texte = complet;
  return true;
}

bool TCustomTime::EmptyTime(std::string& texte) {
  // Any character but a blank in the four places, even a letter, leaves the text alone.
  if (!EstSansChiffre(texte)) return false;
  texte.clear();
  return true;
}
