// Only the product's other programs use it.
#pragma once

#include <string>
#include <string_view>

#include "plateforme/types.h"

enum class TypeFormatHeure { FH_HeuresMinutesSecondes, FH_HeuresMinutes, FH_CentiemesHeures };

// Times of day and lengths of time as the timetable shows them: "8h30", or "8,50" in hundredths of an hour, which
// are called centihours. Reading a text that is no number throws EConvertError.
class TCustomTime {
 public:
  TCustomTime() = delete;

  static constexpr char kSeparateurHeure = 'h';
  static constexpr char kSeparateurHeureEtranger = '.';  // understood too
  static constexpr char kSeparateurCentiemes = ',';

  // Each field through its picture; without one, hours as they are and the others on two digits. Seconds that the
  // format does not show are dropped.
  static std::string FormaterHeure(std::int64_t secondes, TypeFormatHeure format, std::string_view separateur,
                                   std::string_view modeleHeures = "", std::string_view modeleMinutes = "",
                                   std::string_view modeleSecondes = "");
  // A picture is read from its end: "0" takes a digit, "#" a digit or a blank, "*" a digit if one is left; "[..]" is
  // kept while digits are left; anything else is copied. No digit is ever lost: "0" gives "123".
  static std::string FormaterNombreSelonModele(std::uint64_t nombre, std::string_view modele);

  // To the nearest minute: "01h31", "01h31mn00s" or "1,51". `remplissage` precedes hours below 10.
  static std::string TempsEnChaine(std::int64_t secondes, std::string_view remplissage, bool enCentiemes, bool avecMn,
                                   std::string_view caractereHeure = "", bool avecSepMilliers = false);
  // 850 gives "8h30", or "8,50" in hundredths; without `format` "830".
  static std::string HeureEnChaine(Integer centihours, bool enCentiemes, bool format, std::string_view separateur = "");
  static std::string DureeEnChaineSelonFormat(Integer duree, bool dureeEnCentieme, bool formatCentieme);
  // A length in thousandths of a place of the grid, of which `placesHeure` make an hour: "01h30", else "1,50".
  static std::string DureePlaceEnChaine(bool enHeure, Cardinal placesHeure, Integer milliemesDePlace);

  static Integer StringToMinute(std::string_view texte);  // "1h30" or "1.30" is 90, "45" is 45
  static std::string MinuteToString(Integer minutes);     // "-1h30"
  static Integer CentihourToMinute(Integer centihours);
  static Integer MinuteToCentihour(Integer minutes);
  static double MinuteToHour(Integer minutes) { return MinuteToCentihour(minutes) / 100.0; }
  static Integer StringToCentihour(std::string_view texte);                  // "1,50" is 150, but "1,5" is 105
  static std::string CentihourToString(Integer centihours, bool minimiser);  // "1,50", at the shortest "1,5" or "1"

  static std::int64_t DifferenceDateTime(TDateTime date1, TDateTime date2);    // whole minutes, never negative
  static std::int64_t DifferenceDateTimeMS(TDateTime date1, TDateTime date2);  // whole hundredths of a second
  static TDateTime EncoderHeures(Cardinal heures, Cardinal minutes);           // a whole day from 24 hours on
  static Integer DateTimeEnMinutes(TDateTime date);                            // since midnight
  static TDateTime MinutesEnDateTime(Cardinal minutes) { return EncoderHeures(minutes / 60, minutes % 60); }

  // Checks what was typed between the digits and the letter of "  h  ", and puts zeros for its blanks.
  static bool ValideTime(std::string& texte, char abreviationHeure = kSeparateurHeure);
  static bool EmptyTime(std::string& texte);  // empties a text without any digit
};
