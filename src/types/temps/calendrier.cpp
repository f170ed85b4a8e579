/*
 * Converts between dates, weeks and months of a school year that is described by its first date
 * alone. Weeks come from whole days elapsed since that date, divided by seven; months come from
 * its calendar month plus a rank, with `EncoderDate` carrying past December. The functions share
 * no state. Those that decide by days of the week, such as the majority month of a week, count on
 * a first date that is a Monday.
 */
#include "types/temps/calendrier.h"

#include <algorithm>
#include <charconv>

namespace {

int JoursEcoules(TDateTime depuis, TDateTime date) { return static_cast<int>(JourEntier(date) - JourEntier(depuis)); }

// The month may exceed 12: from September, rank 6 asks for month 14, which `EncoderDate` turns
// into February of the next year.
TDateTime PremierDuMois(TDateTime premiereDate, int rang) {
  const ChampsDate champs = DecoderDate(premiereDate);
  return EncoderDate({champs.annee, champs.mois + rang - 1, 1});
}

TDateTime DernierDuMois(TDateTime premiereDate, int rang) { return PremierDuMois(premiereDate, rang + 1) - 1; }

}  // namespace

int TMethodesCalendrier::NumeroSemaine(TDateTime date, TDateTime premiereDate, bool calendaire) {
  return calendaire ? SemaineCalendaireDe(date).numero : DateEnSemaineEtJour(date, premiereDate).semaine;
}

SemaineEtJour TMethodesCalendrier::DateEnSemaineEtJour(TDateTime date, TDateTime premiereDate) {
  const int jours = JoursEcoules(premiereDate, date);
  // `%` keeps the sign of a negative count, so 7 is added before the second modulo. The day before
  // the first date gives -1, hence day 6, and then (-1 - 6) / 7 + 1 = week 0.
  const int jour = (jours % 7 + 7) % 7;
  return {(jours - jour) / 7 + 1, jour};
}

TDateTime TMethodesCalendrier::PremierJourSemaineLePlusProche(int premierJourSemaine, TDateTime date) {
  // The modulo gives 0 to 6, so the move is -3 to +3 days. For Monday (2), a Thursday (5) gives 7
  // % 7 - 3 = -3 and a Friday (6) gives 6 - 3 = +3. Adding 10 keeps the left operand positive for
  // every pair of days.
  return JourEntier(date) + (premierJourSemaine - JourDeSemaine(date) + 10) % 7 - 3;
}

TDateTime TMethodesCalendrier::DernierJourSemaineLePlusProche(int premierJourSemaine, TDateTime date) {
  // 9 in place of 10 aims one day earlier, at the eve of `premierJourSemaine`. For weeks starting
  // on Monday, a Wednesday goes back three days to Sunday and a Thursday goes on three.
  return JourEntier(date) + (premierJourSemaine - JourDeSemaine(date) + 9) % 7 - 3;
}

TDateTime TMethodesCalendrier::PremierJourAnneeScolaireParDefaut(TDateTime date) {
  // Up to July the school year is the one begun the autumn before: 15 July 2011 leads to 5
  // September 2010, a Sunday, and so to Monday 30 August 2010.
  const ChampsDate champs = DecoderDate(date);
  // The Monday before 1 September when that is a Tuesday or a Wednesday, else the one that follows.
  return LundiDe(EncoderDate({champs.mois > 7 ? champs.annee : champs.annee - 1, 9, 5}));
}

int TMethodesCalendrier::NumeroDuMoisDeRang(TDateTime premiereDate, int rang) {
  return DecoderDate(PremierDuMois(premiereDate, rang)).mois;
}

TDateTime TMethodesCalendrier::PremierJourDuMois(TDateTime premiereDate, int rang, bool chercherLundi) {
  const TDateTime premier = PremierDuMois(premiereDate, rang);
  // That Monday may lie in the previous month, or before the first date for rank 1.
  return chercherLundi ? LundiDe(premier) : premier;
}

IntervalleSemaines TMethodesCalendrier::CalculerSemainesDuMoisNumero(int rang, TDateTime premiereDate,
                                                                     bool corrigerHorsAnnee) {
  // For rank 1 the first of the month can precede the first date by several weeks, giving a number
  // below 1 that the `max` raises.
  const int debut = JoursEcoules(premiereDate, PremierDuMois(premiereDate, rang)) / 7 + 1;
  const int fin = JoursEcoules(premiereDate, DernierDuMois(premiereDate, rang)) / 7 + 1;
  return {std::max(debut, 1), corrigerHorsAnnee ? std::min(fin, 52) : fin};
}

SemainesEtMois TMethodesCalendrier::CalculerSemainesEtMoisPourLaSemaineNumero(int semaine, TDateTime premiereDate) {
  const ChampsDate origine = DecoderDate(premiereDate);
  const TDateTime debut = DebutDeSemaine(semaine, JourEntier(premiereDate));
  const ChampsDate dernierJour = DecoderDate(debut + 6);
  // The last day tells how the week is split: on the 1st, 2nd or 3rd, at most three days belong to
  // the new month, so the first day's month wins. 26 September to 2 October counts as September.
  const ChampsDate milieu = dernierJour.jour < 4 ? DecoderDate(debut) : dernierJour;
  const bool anneeSuivante = milieu.annee != origine.annee || (semaine == 52 && milieu.mois == origine.mois);
  const int rang = milieu.mois + (anneeSuivante ? 12 : 0) - origine.mois + 1;

  // The end is left uncapped here, since it may still lose a week below; capping first would take
  // that week off 52 instead of off the real end.
  IntervalleSemaines semaines = CalculerSemainesDuMoisNumero(rang, premiereDate, false);
  // Weeks of which a neighbouring month holds at least four days.
  const int jourDuPremier = JourDeSemaine(PremierDuMois(premiereDate, rang));
  const int jourDuDernier = JourDeSemaine(DernierDuMois(premiereDate, rang));
  // A month starting on Friday, Saturday or Sunday has three days or fewer in its first week, and
  // one ending on Monday, Tuesday or Wednesday has as few in its last. With a first date of 5
  // September 2011, October runs from week 4 to 9; it starts on a Saturday and ends on a Monday,
  // which leaves 5 to 8.
  if (rang > 1 && (jourDuPremier >= 6 || jourDuPremier == 1)) ++semaines.debut;
  if (rang <= 12 && jourDuDernier >= 2 && jourDuDernier <= 4) --semaines.fin;
  semaines.fin = std::min(semaines.fin, 52);
  return {semaines, milieu.mois, rang};
}

JoursDuMois TMethodesCalendrier::AnalyserMois(int rang, TDateTime premiereDate) {
  const int premierJour = DecoderDate(premiereDate).jour;
  const ChampsDate dernier = DecoderDate(DernierDuMois(premiereDate, rang));
  // Months 1 and 13 share one calendar month. With a first date of 5 September, month 1 covers the
  // 5th to the 30th and month 13 the 1st to the 4th. A first date on the 1st gives month 13 a last
  // day of 0, that is no day.
  return {dernier.annee, dernier.mois, rang == 1 ? premierJour : 1, rang == 13 ? premierJour - 1 : dernier.jour};
}

TDateTime TMethodesCalendrier::ChaineEnDate(std::string_view texte) { return LireDate(texte).value_or(TDateTime(-1)); }

std::string TMethodesCalendrier::StrAnneeScolaire(TDateTime premiereDate) {
  const int annee = DecoderDate(premiereDate).annee;
  return std::to_string(annee) + "-" + std::to_string(annee + 1);
}

std::string TMethodesCalendrier::NumeroSemaineEnChaine(int semaine, TDateTime premiereDate, bool calendaire) {
  // The calendar number is that of the week in which the school week's first day lies.
  return std::to_string(calendaire ? SemaineCalendaireDe(DebutDeSemaine(semaine, premiereDate)).numero : semaine);
}

std::string TMethodesCalendrier::PlusXSemainesEnChaine(TDateTime date, int nombreSemaines) {
  return DateEnChaine(date + 7.0 * nombreSemaines);
}

std::string TMethodesCalendrier::StrNumeroMoisEnFrancais(int mois, FormeNom forme, bool premiereLettreMajuscule) {
  std::string nom(NomMois(mois, forme));
  // Plain ASCII arithmetic is enough because every month name begins with an unaccented lower-case
  // letter.
  if (premiereLettreMajuscule) nom.front() = static_cast<char>(nom.front() - 'a' + 'A');
  return nom;
}

std::string TMethodesCalendrier::ConvertirLeMoisEnFrancais(std::string_view date, FormeNom forme,
                                                           bool premiereLettreMajuscule) {
  const std::size_t blanc = date.find(' ');
  if (blanc == std::string_view::npos) return std::string(date);
  const std::string_view numero = date.substr(blanc + 1, 2);
  // Stays 0 when no digit follows the blank, which the range test below then turns into an
  // unchanged text.
  int mois = 0;
  std::from_chars(numero.data(), numero.data() + numero.size(), mois);
  if (mois < 1 || mois > 12) return std::string(date);
  return std::string(date.substr(0, blanc + 1)) + StrNumeroMoisEnFrancais(mois, forme, premiereLettreMajuscule) +
         std::string(date.substr(blanc + 1 + numero.size()));
}
