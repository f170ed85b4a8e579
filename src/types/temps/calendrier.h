#pragma once

#include <string>
#include <string_view>

#include "types/temps/dates.h"

struct SemaineEtJour {
  int semaine;
  int jour;  // 0 on the first day of the week
};

struct IntervalleSemaines {
  int debut;
  int fin;
};

struct SemainesEtMois {
  IntervalleSemaines semaines;
  int mois;  // of the calendar
  int rang;  // in the school year
};

struct JoursDuMois {
  int annee;
  int mois;
  int premier;
  int dernier;
};

// The school year begins on its first date, normally a Monday. Month 1 is the calendar month of the first date, month
// 13 the same a year later. Only whole days count.
class TMethodesCalendrier {
 public:
  TMethodesCalendrier() = delete;

  static int NombreJours(int annee, int mois) { return NombreJoursDuMois(annee, mois); }

  static TDateTime DebutDeSemaine(int semaine, TDateTime premiereDate) { return premiereDate + 7.0 * (semaine - 1); }
  // Below 1 for days before the first date. `calendaire` asks for the week of the calendar instead.
  static int NumeroSemaine(TDateTime date, TDateTime premiereDate, bool calendaire = false);
  static SemaineEtJour DateEnSemaineEtJour(TDateTime date, TDateTime premiereDate);

  // The nearest Monday: Thursdays go back, Fridays go on.
  static TDateTime LundiLePlusProche(TDateTime date) { return PremierJourSemaineLePlusProche(2, date); }
  // The nearest day that begins, or ends, a week starting on that day of week (1 Sunday .. 7 Saturday).
  static TDateTime PremierJourSemaineLePlusProche(int premierJourSemaine, TDateTime date);
  static TDateTime DernierJourSemaineLePlusProche(int premierJourSemaine, TDateTime date);

  // The Monday that begins the school year of that date, which changes on 1 August.
  static TDateTime PremierJourAnneeScolaireParDefaut(TDateTime date);

  static int NumeroDuMoisDeRang(TDateTime premiereDate, int rang);
  static TDateTime PremierJourDuMois(TDateTime premiereDate, int rang, bool chercherLundi);  // or the Monday before it
  // From the week of its first day to that of its last: a week between two months counts in both.
  static IntervalleSemaines CalculerSemainesDuMoisNumero(int rang, TDateTime premiereDate, bool corrigerHorsAnnee);
  // The month that holds most of the week, and all the weeks of which it holds most.
  static SemainesEtMois CalculerSemainesEtMoisPourLaSemaineNumero(int semaine, TDateTime premiereDate);
  // The days of the month that lie in the school year.
  static JoursDuMois AnalyserMois(int rang, TDateTime premiereDate);
  static int GetNumeroMoisAbsolu(int rang, TDateTime premiereDate) { return AnalyserMois(rang, premiereDate).mois; }

  static TDateTime ChaineEnDate(std::string_view texte);        // -1 when the text is no date
  static std::string StrAnneeScolaire(TDateTime premiereDate);  // "2010-2011"
  static std::string NumeroSemaineEnChaine(int semaine, TDateTime premiereDate, bool calendaire);
  static std::string PlusXSemainesEnChaine(TDateTime date, int nombreSemaines);
  static std::string StrNumeroMoisEnFrancais(int mois, FormeNom forme, bool premiereLettreMajuscule);
  // "5 09 2011" becomes "5 septembre 2011"; a text without a month after its first blank stays as it is.
  static std::string ConvertirLeMoisEnFrancais(std::string_view date, FormeNom forme, bool premiereLettreMajuscule);
};
