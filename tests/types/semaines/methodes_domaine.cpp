/*
 * Checks the operations on sets of weeks: runs and fortnights, ranks, orders, widening,
 * alternation, and conversions to and from dates, months and text. Week 1 is the one that holds
 * the first date, here kRentree, and the other weeks follow in steps of seven days. D reads a
 * domain from its text and Mois lists months as numbers, which keeps the tables of cases readable.
 * Calendar week numbers differ from these ranks, and several tests go from one to the other.
 */
#include "types/semaines/methodes_domaine.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

using Methodes = TMethodesDomaine;

// A Monday, in calendar week 36. It is the origin of weeks and months in most tests below.
const TDateTime kRentree = EncoderDate({2011, 9, 5});

TypeDomaine D(std::string_view texte) {
  TypeDomaine domaine;
  // A text that does not read well fails the calling test but does not stop it.
  EXPECT_TRUE(domaine.DepuisChaine(texte)) << texte;
  return domaine;
}

std::string Mois(TypeDomaineMensuel mois) {
  std::string texte;
  for (const Cardinal rang : mois) texte += (texte.empty() ? "" : ",") + std::to_string(rang);
  return texte;
}

TEST(MethodesDomaine, FirstRunAndFortnights) {
  struct Cas {
    const char* domaine;
    Cardinal finSuite;
    bool continu;
    Cardinal finQuinzaine;
    bool quinzaine;
    const char* rempli;
    const char* continue_;
  };
  // finSuite ends the first unbroken run, and finQuinzaine the first chain of lone weeks two
  // apart. [1,3,5,7..8] stops at 5 because 7 has a neighbour. Filling works on later chains too,
  // so [1,4,6] becomes [1,4..6], whereas RendreContinu fills everything from first to last. A
  // single week is not a fortnight.
  for (const auto& cas : std::vector<Cas>{{"[]", 0, false, 0, false, "[]", "[]"},
                                          {"[3]", 3, true, 3, false, "[3]", "[3]"},
                                          {"[3..52]", 52, true, 52, false, "[3..52]", "[3..52]"},
                                          {"[3,5]", 3, false, 5, true, "[3..5]", "[3..5]"},
                                          {"[1,3,5,10]", 1, false, 5, true, "[1..5,10]", "[1..10]"},
                                          {"[1,3,5,7..8]", 1, false, 5, true, "[1..5,7..8]", "[1..8]"},
                                          {"[1,4,6]", 1, false, 1, false, "[1,4..6]", "[1..6]"},
                                          {"[1..2,4,6]", 2, false, 2, false, "[1..2,4..6]", "[1..6]"}}) {
    const TypeDomaine domaine = D(cas.domaine);
    const SuiteSemaines suite = Methodes::Decomposer(domaine);
    const SuiteQuinzaines quinzaines = Methodes::EstEnQuinzaine(domaine);
    EXPECT_EQ(suite.debut, domaine.PremiereSemaine()) << cas.domaine;
    EXPECT_EQ(suite.fin, cas.finSuite) << cas.domaine;
    EXPECT_EQ(Methodes::EstContinu(domaine), cas.continu) << cas.domaine;
    EXPECT_EQ(quinzaines.debut, domaine.PremiereSemaine()) << cas.domaine;
    EXPECT_EQ(quinzaines.fin, cas.finQuinzaine) << cas.domaine;
    EXPECT_EQ(quinzaines.estEnQuinzaine, cas.quinzaine) << cas.domaine;
    EXPECT_EQ(Methodes::RemplirLesSemainesEnQuinzaine(domaine).EnChaine(), cas.rempli);
    EXPECT_EQ(Methodes::RendreContinu(domaine).EnChaine(), cas.continue_);
  }
}

TEST(MethodesDomaine, CountsWeeks) {
  const TypeDomaine domaine = D("[2,5..6,52]");
  // Positions start at 1. Position 0, or one beyond the four weeks, gives 0, which is no week.
  EXPECT_EQ(Methodes::ChercherLaIemeSemaine(domaine, 0), 0u);
  EXPECT_EQ(Methodes::ChercherLaIemeSemaine(domaine, 3), 6u);
  EXPECT_EQ(Methodes::ChercherLaIemeSemaine(domaine, 5), 0u);
  EXPECT_EQ(Methodes::RangSemaine(6, domaine), 3u);
  // A week missing from the domain is ranked among the missing ones, whereas 6 above is the third
  // of 2, 5 and 6.
  EXPECT_EQ(Methodes::RangSemaine(7, domaine), 4u);  // 1, 3, 4, 7
  EXPECT_EQ(Methodes::PremieresSemaines(domaine, 0), TypeDomaine());
  EXPECT_EQ(Methodes::PremieresSemaines(domaine, 2), D("[2,5]"));
  EXPECT_EQ(Methodes::PremieresSemaines(domaine, 4), domaine);
  // A count far above 52 simply returns the whole domain.
  EXPECT_EQ(Methodes::PremieresSemaines(domaine, 4'000'000'000), domaine);
  EXPECT_EQ(Methodes::SupprimerLesSemaines(5, 51, domaine), D("[2,52]"));
  // Reversed bounds remove nothing.
  EXPECT_EQ(Methodes::SupprimerLesSemaines(6, 5, domaine), domaine);
  // Weeks 1 to 5 are switched: 2 and 5 go, 1, 3 and 4 come in, and those outside the mask stay.
  EXPECT_EQ(Methodes::InverserLesSemaines(domaine, D("[1..5]")), D("[1,3..4,6,52]"));
}

TEST(MethodesDomaine, Orders) {
  struct Cas {
    const char* a;
    const char* b;
    int parNombre;
    int parSemaine;
  };
  // ComparerDomaines lets the highest differing week decide, so [1] comes before [1,4].
  // ComparerDomainesCompat goes through the weeks from the first and ranks the domain that ends
  // early after the other. Both must change sign when the arguments are swapped.
  for (const auto& [a, b, parNombre, parSemaine] : std::vector<Cas>{
           {"[52]", "[1..51]", 1, 1}, {"[1,3]", "[1,4]", -1, -1}, {"[1]", "[1,4]", -1, 1}, {"[7]", "[7]", 0, 0}}) {
    EXPECT_EQ(ComparerDomaines(D(a), D(b)), parNombre) << a << b;
    EXPECT_EQ(ComparerDomaines(D(b), D(a)), -parNombre) << a << b;
    EXPECT_EQ(ComparerDomainesCompat(D(a), D(b)), parSemaine) << a << b;
    EXPECT_EQ(ComparerDomainesCompat(D(b), D(a)), -parSemaine) << a << b;
  }
}

TEST(MethodesDomaine, WidensRuns) {
  struct Cas {
    const char* domaine;
    Cardinal avant;
    Cardinal apres;
    const char* etendu;
  };
  // Results are cut at weeks 1 and 52. The largest Cardinal as apres must not overflow when added
  // to a week: [10,50] then simply runs to 52.
  for (const auto& [domaine, avant, apres, etendu] :
       std::vector<Cas>{{"[1,3]", 0, 2, "[1..3]"},     // the second run is covered, hence not widened
                        {"[1,3..4]", 0, 2, "[1..6]"},  // what is left of it is
                        {"[10]", 20, 0, "[1..10]"},
                        {"[10,50]", 1, 4'294'967'295, "[9..52]"},
                        {"[10,20]", 1, 1, "[9..11,19..21]"},
                        {"[]", 5, 5, "[]"}}) {
    EXPECT_EQ(Methodes::Etendre(avant, apres, D(domaine)).EnChaine(), etendu) << domaine;
  }
}

TEST(MethodesDomaine, AlternatesWeeks) {
  struct Cas {
    bool onAllume;
    bool auDebut;
    Cardinal nombre;
    Cardinal sur;
    const char* domaine;
    const char* alterne;
  };
  // Cycles of sur weeks start at the first week and stop at the last: lighting the last of every 2
  // in [3,9] adds 4, 6 and 8 but not 10. When switching off, nombre is what remains: 2 in 3 from
  // the start removes only 1 and 4. A cycle of 0 changes nothing.
  for (const auto& cas : std::vector<Cas>{{true, true, 2, 3, "[1..6]", "[1..6]"},
                                          {false, true, 2, 3, "[1..6]", "[2..3,5..6]"},
                                          {false, false, 1, 2, "[1..6]", "[1,3,5]"},
                                          {true, false, 1, 2, "[3,9]", "[3..4,6,8..9]"},
                                          {false, false, 5, 2, "[1..6]", "[]"},
                                          {true, true, 2, 0, "[1..6]", "[1..6]"}}) {
    EXPECT_EQ(Methodes::Alterner(cas.onAllume, cas.auDebut, cas.nombre, cas.sur, D(cas.domaine)).EnChaine(),
              cas.alterne);
  }
}

TEST(MethodesDomaine, FromDates) {
  struct Cas {
    int jours;
    const char* seule;
    const char* rempli;
    const char* avant;
  };
  // The week is jours / 7 + 1: day 13 is in week 2 and day 363 in week 52. The third argument adds
  // all earlier weeks and the fourth tells whether the week itself is kept. Day 364 falls after
  // the year, so alone it gives nothing, but with the earlier weeks it gives them all.
  for (const auto& [jours, seule, rempli, avant] : std::vector<Cas>{{-1, "[]", "[]", "[]"},
                                                                    {0, "[1]", "[1]", "[]"},
                                                                    {13, "[2]", "[1..2]", "[1]"},
                                                                    {363, "[52]", "[1..52]", "[1..51]"},
                                                                    {364, "[]", "[1..52]", "[1..52]"}}) {
    EXPECT_EQ(Methodes::CreerDepuisDate(kRentree + jours, kRentree, false, true).EnChaine(), seule) << jours;
    EXPECT_EQ(Methodes::CreerDepuisDate(kRentree + jours, kRentree, true, true).EnChaine(), rempli) << jours;
    EXPECT_EQ(Methodes::CreerDepuisDate(kRentree + jours, kRentree, true, false).EnChaine(), avant) << jours;
  }
  // The two dates may come in either order: days 20 and 7 are weeks 3 and 2. If one of them lies
  // outside the year, as day 364 does below, the result is empty.
  EXPECT_EQ(Methodes::CreerDepuisDates(kRentree + 20, kRentree + 7, kRentree).EnChaine(), "[2..3]");
  EXPECT_EQ(Methodes::CreerDepuisDates(kRentree, kRentree + 364, kRentree).EnChaine(), "[]");
}

TEST(MethodesDomaine, MonthsOfWeeks) {
  // September has weeks 1 to 4, October 4 to 9, August 47 to 52 (of 52).
  EXPECT_EQ(Mois(Methodes::DomaineHebdomadaireEnDomaineMensuel(D("[4..5,52]"), kRentree)), "1,2,12");
  // Months are ranked from that of the first date, so 2 is October. Week 4 runs from 26 September
  // to 2 October and belongs to both months. Ranks go from 1 to 13; others give an empty domain.
  EXPECT_EQ(Methodes::SemainesDuMois(2, kRentree), D("[4..9]"));
  EXPECT_EQ(Methodes::SemainesDuMois(0, kRentree), TypeDomaine());
  EXPECT_EQ(Methodes::SemainesDuMois(14, kRentree), TypeDomaine());
  const TypeDomaineMensuel extremes = TypeDomaineMensuel::Mois(1) | TypeDomaineMensuel::Mois(13);
  // Rank 13 is the following September, which the year only touches in week 52, from 27 August to
  // 2 September 2012.
  EXPECT_EQ(Methodes::DomaineMensuelEnDomaineHebdomadaire(extremes, kRentree), D("[1..4,52]"));
  // October needs weeks 4 to 9. Without week 9 it is counted only when the last argument is true.
  EXPECT_EQ(Mois(Methodes::DomaineHebdomadaireEnDomaineMensuelSiMoisComplet(D("[1..8]"), kRentree, false)), "1");
  EXPECT_EQ(Mois(Methodes::DomaineHebdomadaireEnDomaineMensuelSiMoisComplet(D("[1..8]"), kRentree, true)), "1,2");

  // Rank 1 is bit 0 and rank 13 is bit 12, hence 0x1001. Reading back ignores the bits above 12.
  EXPECT_EQ(Methodes::TypeDomaineMensuelToCardinal(extremes), 0x1001u);
  EXPECT_EQ(Methodes::CardinalToTypeDomaineMensuel(0xFFFFF001), extremes);
  EXPECT_EQ(Methodes::ChercherLePremierMois(extremes), 1u);
  EXPECT_EQ(Methodes::ChercherLeDernierMois(extremes), 13u);
  EXPECT_EQ(Methodes::ChercherLeDernierMois({}), 0u);
  EXPECT_EQ(Methodes::CompterMois(extremes), 2u);
}

TEST(MethodesDomaine, CompleteMonthsEndWhateverTheFirstDate) {
  // Tries every day of 31 years as the first date, since the place of month ends within the weeks
  // changes with it. A full year must always give at least 11 complete months, and an empty domain
  // none.
  for (TDateTime premiere = EncoderDate({2000, 1, 1}); premiere < EncoderDate({2031, 1, 1}); premiere = premiere + 1) {
    const auto complets = [&](TypeDomaine domaine) {
      return Methodes::DomaineHebdomadaireEnDomaineMensuelSiMoisComplet(domaine, premiere, true);
    };
    ASSERT_GE(complets(TypeDomaine::Complet()).NombreMois(), 11u) << DateEnChaine(premiere);
    ASSERT_TRUE(complets({}).EstVide());
  }
}

TEST(MethodesDomaine, FixedTexts) {
  // One character per week, week 1 first, 52 in all.
  EXPECT_EQ(Methodes::ToStringWithoutBracket(D("[1,52]")), "1" + std::string(50, '0') + "1");
  // This text has 53 characters. Any character other than 0 sets its week, so the x at place 51
  // counts, and the 1 at place 53 is ignored. A text of 51 characters, below, is too short and
  // gives nothing.
  EXPECT_EQ(Methodes::CreerDepuisString("1" + std::string(49, '0') + "x01"), D("[1,51]"));
  EXPECT_EQ(Methodes::CreerDepuisString(std::string(51, '1')), TypeDomaine());
  // Lists weeks one by one and stops at 31.
  EXPECT_EQ(Methodes::ToStringRepr(D("[3..4,31..52]")), "[3,4,31]");
  // Bits are read from the lowest of each byte. Bit 0 is not shown, and the 0x81 of the second
  // byte gives 8 and 15. A limit beyond the data stops at its end.
  EXPECT_EQ(Methodes::TraceDebug("\xFF\x81", 15), "[1..8,15]");
  EXPECT_EQ(Methodes::TraceDebug("\xFF", 255), "[1..7]");
}

TEST(MethodesDomaine, WeekNumbersInTexts) {
  struct Cas {
    const char* texte;
    const char* rangs;
    const char* calendaires;
  };
  // The same text is read as ranks, then as calendar weeks, where 36 is rank 1 and week 1 follows
  // 52 as rank 18. "[50..2]" therefore passes over the new year. Blanks and empty items are
  // skipped, but one bad number empties the whole result.
  for (const auto& [texte, rangs, calendaires] : std::vector<Cas>{{"[36..37]", "[36..37]", "[1..2]"},
                                                                  {" [36..52,1..2] ", "[1..2,36..52]", "[1..19]"},
                                                                  {"[50..2]", "[1..2,50..52]", "[15..19]"},
                                                                  {"[ 3, 5,,]", "[3,5]", "[20,22]"},
                                                                  {"[0,200]", "[]", "[]"},
                                                                  {"[53]", "[]", "[]"},
                                                                  {"[36..99]", "[]", "[]"},
                                                                  {"[1,x]", "[]", "[]"},
                                                                  {"[1,300]", "[]", "[]"},
                                                                  {"[1],[2]", "[]", "[]"},
                                                                  {"[", "[]", "[]"},
                                                                  {"", "[]", "[]"}}) {
    EXPECT_EQ(Methodes::CreerDepuisStrDomaine(texte, false, kRentree).EnChaine(), rangs) << texte;
    EXPECT_EQ(Methodes::CreerDepuisStrDomaine(texte, true, kRentree).EnChaine(), calendaires) << texte;
  }
  EXPECT_EQ(Methodes::ToStrDomaine(D("[1..19,21]"), true, kRentree), "[36..2,4]");
  // Only the first and last weeks are named: the gap at rank 4 does not show in "36 - 40".
  EXPECT_EQ(Methodes::ToStrSemaineDomaine(D("[1..3,5]"), kRentree, true), "semaine 36 - 40");
  EXPECT_EQ(Methodes::ToStrSemaineDomaine(D("[7]"), kRentree, false), "semaine 7");
  EXPECT_EQ(Methodes::ToStrSemaineDomaine({}, kRentree, false), "semaine 0");
}

TEST(MethodesDomaine, PeriodsInDates) {
  struct Cas {
    const char* domaine;
    const char* descripteur;
    const char* texte;
  };
  // The first word of the descriptor picks the phrase, whatever its case; the rest is the date
  // format. With duau, the first date drops the month and year it shares with the second: 5 to 9
  // September names them once. With tiret, both dates are written in full. The form fyy shows the
  // year only when the two dates fall in different years.
  for (const auto& [domaine, descripteur, texte] :
       std::vector<Cas>{{"[1]", "duau dd mmmm yyyy", "du 05 au 09 septembre 2011"},
                        {"[1..4]", "DuAu dd mmmm yyyy", "du 05 au 30 septembre 2011"},
                        {"[1..5]", "duau d mmmm yyyy", "du 5 septembre au 7 octobre 2011"},
                        {"[1..20]", "duau d mmmm yyyy", "du 5 septembre 2011 au 20 janvier 2012"},
                        {"[1..20]", "duau d mmmm fyy", "du 5 septembre 11 au 20 janvier 12"},
                        {"[1..5]", "duau d mmm fyy", "du 5 sept. au 7 oct."},
                        {"[1]", "au dd mm", "05/09 au 09/09"},
                        {"[1]", "entrele jjjj d mmmm", "entre le lundi 5 et le vendredi 9 septembre"},
                        {"[1]", "tiret dd mm yyyy", "05/09/2011 - 09/09/2011"},
                        {"[1]", "tiret d mmmm", "5 septembre - 9 septembre"},
                        {"[51..52]", "duau dd mm yy", "du 20/08/12 au 31/08/12"},  // the last date allowed
                        {"[]", "duau dd mm yy", "?"}}) {
    // Days count from 0 for Monday, so 0 to 4 goes from Monday to Friday of the weeks chosen.
    const PeriodeDomaine periode{0, 4, kRentree, EncoderDate({2012, 8, 31, 12}), kRentree};
    EXPECT_EQ(Methodes::ToStrDate(D(domaine), periode, descripteur), texte) << domaine << descripteur;
  }
  // First and last day are both Tuesday, so a single week gives one date and the phrase changes to
  // "le".
  const PeriodeDomaine mardi{1, 1, kRentree + 8, kRentree + 363, kRentree};
  EXPECT_EQ(Methodes::ToStrDate(D("[3]"), mardi, "duau d mmmm"), "le 20 septembre");
  EXPECT_EQ(Methodes::ToStrDate(D("[3]"), mardi, "tiret d mmmm"), "20 septembre");
  // Each run of weeks has its own phrase: week 3 is the single day 20/09, weeks 5 and 6 go from
  // one Tuesday to the next.
  EXPECT_EQ(Methodes::ToStrDates(D("[3,5..6]"), mardi, "duau dd mm", "-"), "le 20/09 - du 04/10 au 11/10");
  EXPECT_EQ(Methodes::ToStrDatePremiereSemaine(D("[2..3]"), 1, "le dd mmmm", kRentree, kRentree), "le 13 septembre");
  // Tuesday of week 1 comes before the first date allowed, so that date, a Wednesday, is used
  // instead.
  EXPECT_EQ(Methodes::ToStrDatePremiereSemaine(D("[1]"), 1, "jjjj", kRentree + 2, kRentree), "mercredi");
  EXPECT_EQ(Methodes::ToStrDatePremiereSemaine({}, 1, "le dd", kRentree, kRentree), "?");
}

TEST(MethodesDomaine, CalendarWeeksOfAYearThatBeginsAroundNewYear) {
  const TypeDomaine semaines = TypeDomaine::Intervalle(1, 3) | TypeDomaine::Semaine(40);
  // Both dates are Mondays of a calendar week 1 that begins in December. Numbering by the year of
  // the date itself would go wrong here, so the text is read back and must give the same weeks.
  for (const TDateTime debut : {EncoderDate({2025, 12, 29}), EncoderDate({2024, 12, 30})}) {
    EXPECT_EQ(Methodes::CreerDepuisStrDomaine(Methodes::ToStrDomaine(semaines, true, debut), true, debut), semaines);
  }
}

}  // namespace
