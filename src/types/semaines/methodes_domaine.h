#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "fondation/valeurs/methodes.h"
#include "types/semaines/domaine.h"
#include "types/semaines/domaine_mensuel.h"
#include "types/temps/calendrier.h"

// An unbroken run of weeks; 0 and 0 when there is none.
struct SuiteSemaines {
  Cardinal debut = 0;
  Cardinal fin = 0;
  bool estComplet = false;  // the set holds nothing else
};

struct SuiteQuinzaines {
  Cardinal debut = 0;
  Cardinal fin = 0;
  bool estEnQuinzaine = false;
};

// What to write of a set: from one working day (0 is the first of the week) of its first week to another of its last.
struct PeriodeDomaine {
  int jourDebut;
  int jourFin;
  TDateTime dateMin;
  TDateTime dateMax;
  TDateTime premiereDate;
};

template <>
struct TMethodes<TypeDomaine> : MethodesDeValeur<TypeDomaine> {
  static constexpr std::array<std::string_view, 1> kNoms{"TypeDomaine"};
  static constexpr std::string_view kParametre = "TParametreDomaine";
  static bool EstValeurNulle(TypeDomaine valeur) { return valeur.EstVide(); }
  // As signed numbers of all their bits, the greatest first: the order of typed arrays, unlike that of indexes.
  static int Comparer(TypeDomaine a, TypeDomaine b, int mode = 0) {
    return -TMethodesInt64::Comparer(a.EnInt64(), b.EnInt64(), mode);
  }
  static void Serialiser(TypeDomaine valeur, IFormatter& formatter, FormatSerialisation) {
    formatter.Write(valeur.EnInt64());
  }
  static TypeDomaine Deserialiser(Lecteur& lecteur, FormatSerialisation) {
    return TypeDomaine::DepuisInt64(lecteur.Read<std::int64_t>());
  }
  static std::string Texte(TypeDomaine valeur) { return valeur.EnChaine(); }
};

// Operations on week sets beyond those of the sets themselves. `premiereDate` begins the school year. They answer the
// new set and leave the given one alone.
class TMethodesDomaine : public TMethodes<TypeDomaine> {
 public:
  TMethodesDomaine() = delete;

  static Cardinal ChercherLaPremiereSemaine(TypeDomaine domaine) { return domaine.PremiereSemaine(); }
  static Cardinal ChercherLaDerniereSemaine(TypeDomaine domaine) { return domaine.DerniereSemaine(); }
  static Cardinal ChercherLaIemeSemaine(TypeDomaine domaine, Cardinal ieme);  // from 1; 0 when there are fewer
  static Cardinal ChercherLePremierMois(TypeDomaineMensuel mois) { return mois.PremierMois(); }
  static Cardinal ChercherLeDernierMois(TypeDomaineMensuel mois) { return mois.DernierMois(); }
  static Cardinal CompterSemaines(TypeDomaine domaine) { return domaine.NombreSemaines(); }
  static Cardinal CompterMois(TypeDomaineMensuel mois) { return mois.NombreMois(); }
  // How many weeks up to this one are like it: in the set, or outside it.
  static Cardinal RangSemaine(Cardinal semaine, TypeDomaine domaine);
  static bool PlusTardQue(TypeDomaine domaine1, TypeDomaine domaine2) { return domaine1 > domaine2; }

  static SuiteSemaines Decomposer(TypeDomaine domaine);  // the first run
  static bool EstContinu(TypeDomaine domaine) { return Decomposer(domaine).estComplet; }
  // The single weeks at the head of the set that follow each other by two; without such a sequence, the first run.
  static SuiteQuinzaines EstEnQuinzaine(TypeDomaine domaine);

  [[nodiscard]] static TypeDomaine PremieresSemaines(TypeDomaine domaine, Cardinal nombre);
  [[nodiscard]] static TypeDomaine RendreContinu(TypeDomaine domaine);
  [[nodiscard]] static TypeDomaine RemplirLesSemainesEnQuinzaine(TypeDomaine domaine);
  [[nodiscard]] static TypeDomaine SupprimerLesSemaines(Cardinal debut, Cardinal fin, TypeDomaine domaine) {
    return domaine - TypeDomaine::Intervalle(debut, fin);
  }
  [[nodiscard]] static TypeDomaine InverserLesSemaines(TypeDomaine domaine, TypeDomaine masque) {
    return domaine ^ masque;
  }
  // Widens each run. One that an earlier run came to cover is not widened itself.
  [[nodiscard]] static TypeDomaine Etendre(Cardinal semainesAvant, Cardinal semainesApres, TypeDomaine domaine);
  // Lights or clears, between the first and the last week, part of every cycle of `sur` weeks: its first
  // `nombre` - 1 weeks, or else its last `nombre`.
  [[nodiscard]] static TypeDomaine Alterner(bool onAllume, bool auDebut, Cardinal nombre, Cardinal sur,
                                            TypeDomaine domaine);

  // The week of a date, or with `onRemplit` the weeks from the first to it.
  static TypeDomaine CreerDepuisDate(TDateTime date, TDateTime premiereDate, bool onRemplit, bool dateComprise);
  // In either order; empty when a date is outside the year.
  static TypeDomaine CreerDepuisDates(TDateTime debut, TDateTime fin, TDateTime premiereDate);

  static std::int64_t DomaineEnInt64(TypeDomaine domaine) { return domaine.EnInt64(); }
  static TypeDomaine Int64EnDomaine(std::int64_t bits) { return TypeDomaine::DepuisInt64(bits); }
  static Cardinal TypeDomaineMensuelToCardinal(TypeDomaineMensuel mois) { return mois.EnCardinal(); }
  static TypeDomaineMensuel CardinalToTypeDomaineMensuel(Cardinal bits) {
    return TypeDomaineMensuel::DepuisCardinal(bits);
  }

  // The months in which the weeks of the set begin.
  static TypeDomaineMensuel DomaineHebdomadaireEnDomaineMensuel(TypeDomaine domaine, TDateTime premiereDate);
  // The months whose weeks are all in the set: with `surSelection` those of which they hold most, else all they touch.
  static TypeDomaineMensuel DomaineHebdomadaireEnDomaineMensuelSiMoisComplet(TypeDomaine domaine,
                                                                             TDateTime premiereDate, bool surSelection);
  static TypeDomaine DomaineMensuelEnDomaineHebdomadaire(TypeDomaineMensuel mois, TDateTime premiereDate);
  static TypeDomaine SemainesDuMois(Cardinal rang, TDateTime premiereDate);  // empty for a rank outside 1 to 13

  // 52 characters, "1" for a week of the set and "0" for another; read back with anything but "0" for a week.
  static std::string ToStringWithoutBracket(TypeDomaine domaine);
  static TypeDomaine CreerDepuisString(std::string_view texte);

  // "[36..40,45]", with `calendaire` in weeks of the calendar. A range may pass the end of the year: "[50..2]".
  static std::string ToStrDomaine(TypeDomaine domaine, bool calendaire, TDateTime premiereDate);
  static TypeDomaine CreerDepuisStrDomaine(std::string_view texte, bool calendaire, TDateTime premiereDate);
  static std::vector<int> ListeSemainesDepuisChaine(std::string_view texte);  // empty when malformed
  static std::string ToStrSemaineDomaine(TypeDomaine domaine, TDateTime premiereDate,
                                         bool calendaire);  // "semaine 1 - 5"
  static std::string ToStringRepr(TypeDomaine domaine);     // for dumps of records: "[3,4,5]", weeks 1 to 31 alone
  // Of any set given by its bytes, the lowest bit first: its elements 1 to `dernier`, as "[1..5,7]".
  static std::string TraceDebug(std::string_view octets, std::uint8_t dernier);

  // Dates of a set, "?" when it is empty. `descripteur` is a keyword, then the letters of a date: "j" (name of the
  // day), "d", "m", and "y" or "fyy" (the year only if the period has two): "duau dd mmmm yyyy" gives "du 05 au 09
  // septembre 2011". Keywords: "le" for one date; "au", "duau", "entrele" and "tiret" for a period.
  static std::string ToStrDatePremiereSemaine(TypeDomaine domaine, int jour, std::string_view descripteur,
                                              TDateTime dateMin, TDateTime premiereDate);
  static std::string ToStrDate(TypeDomaine domaine, const PeriodeDomaine& periode, std::string_view descripteur);
  // Each run of the set on its own.
  static std::string ToStrDates(TypeDomaine domaine, const PeriodeDomaine& periode, std::string_view descripteur,
                                std::string_view separateur);
};
