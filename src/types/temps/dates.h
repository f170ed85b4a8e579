#pragma once

#include <chrono>
#include <optional>
#include <string>
#include <string_view>

#include "plateforme/types.h"

// Between a TDateTime and what people read and write. Everything counts in whole milliseconds, the nearest to the
// stored number, and in the years 1 to 9999: what lies beyond, or is no number, takes the nearest bound.

// {2011, 9, 5} is a day, {.heures = 8, .minutes = 30} a time of day.
struct ChampsDate {
  int annee = 1899;
  int mois = 12;
  int jour = 30;
  int heures = 0;
  int minutes = 0;
  int secondes = 0;
  int millisecondes = 0;
  bool operator==(const ChampsDate&) const = default;
};

ChampsDate DecoderDate(TDateTime date);
// What exceeds a field carries over: month 13 is the next January, day 0 the last of the month before.
TDateTime EncoderDate(const ChampsDate& champs);
std::optional<TDateTime> TryEncoderDate(const ChampsDate& champs);  // nothing when there is no such day or time
TDateTime JourEntier(TDateTime date);                               // the time of day cut off
int NombreJoursDuMois(int annee, int mois);

int JourDeSemaine(TDateTime date);  // 1 Sunday, 2 Monday .. 7 Saturday
TDateTime LundiDe(TDateTime date);  // the Monday on or before that day

// Weeks of the calendar (ISO 8601): they begin on Monday, week 1 holds the first Thursday of the year.
struct SemaineCalendaire {
  int annee;  // the year that owns the week, not always that of the day
  int numero;
  bool operator==(const SemaineCalendaire&) const = default;
};
SemaineCalendaire SemaineCalendaireDe(TDateTime date);
std::optional<TDateTime> LundiDeSemaine(SemaineCalendaire semaine);  // nothing when the year lacks that week

// French names: "septembre" or "sept.", "lundi" or "lun.".
enum class FormeNom { Longue, Courte };
std::string_view NomMois(int mois, FormeNom forme = FormeNom::Longue);
std::string_view NomJourDeSemaine(int jourDeSemaine, FormeNom forme = FormeNom::Longue);

// Fields of a pattern, in either letter case:
//   d dd (day) ddd dddd (its name) ddddd (dd/mm/yyyy)   m mm (month) mmm mmmm (its name)   yy yyyy
//   h hh (hours) n nn (minutes; m and mm too right after hours) s ss (seconds) z zzz (milliseconds)
// What stands between quotes, '..' or "..", and any other character is copied.
std::string FormaterDate(std::string_view modele, TDateTime date);
std::string DateEnChaine(TDateTime date);       // "05/09/2011"
std::string DateHeureEnChaine(TDateTime date);  // "05/09/2011 08:30:00", the day alone at midnight
// Reads "05/09/2011", "5/9/2011" or "5/9/11" (the century that brings it nearest to today).
std::optional<TDateTime> LireDate(std::string_view texte);

// The machine's clock and time zone.
TDateTime Maintenant();
TDateTime DepuisHorloge(std::chrono::system_clock::time_point instant);  // in UTC
TDateTime UtcEnLocal(TDateTime utc);
std::optional<TDateTime> LocalEnUtc(TDateTime local);  // nothing for an hour that does not exist or occurs twice
std::string NomFuseauHoraire();                        // outside daylight saving: "CET"
