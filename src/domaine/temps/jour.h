#pragma once

#include <string>

#include "types/temps/calendrier.h"

// Days of the week as the timetable counts them: 1 Monday .. 7 Sunday.
using TypeJourCX = int;

struct TJourCX {
  static TypeJourCX JourCXDuJourDeDate(TDateTime date) { return (JourDeSemaine(date) + 5) % 7 + 1; }
  static constexpr int IJourCXEnIJourOuvreDesLibrairies(TypeJourCX jour) { return jour - 1; }
  // 0 Sunday, 1 Monday .. 6 Saturday. What is no day is Monday.
  static constexpr int IJourCXEnDaysOfWeek(TypeJourCX jour) {
    return jour == 7 ? 0 : jour >= 2 && jour <= 6 ? jour : 1;
  }
  static constexpr TypeJourCX DaysOfWeekEnIJourCX(int jour) {
    return jour == 0 ? 7 : jour >= 2 && jour <= 6 ? jour : 1;
  }

  // That day of the week in which `date` lies, at the same time of day.
  static TDateTime DateDuJourCXDeLaMemeSemaineQueDate(TypeJourCX jour, TDateTime date) {
    return date + (jour - JourCXDuJourDeDate(date));
  }
  // Weeks count from 1, the one of `premiereDate`.
  static TDateTime DateDuJourCXEtDeLaSemaineNumero(TypeJourCX jour, int semaine, TDateTime premiereDate) {
    return DateDuJourCXDeLaMemeSemaineQueDate(jour, TMethodesCalendrier::DebutDeSemaine(semaine, premiereDate));
  }

  enum class Lettres { Minuscules, PremiereMajuscule, Majuscules };
  // "lundi" or "lun." in the current language; empty for what is no day.
  static std::string JourToStr(TypeJourCX jour, FormeNom forme = FormeNom::Longue,
                               Lettres lettres = Lettres::Minuscules);

  // The day `delta` days later. It stays in the week that begins on `premierJour`: `delta` becomes what was possible.
  static TypeJourCX JourCXDecaleDeDeltaJoursMemeSemaine(TypeJourCX jour, int& delta, TypeJourCX premierJour);
};
