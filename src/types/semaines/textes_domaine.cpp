/*
 * Writes week sets as text and reads them back, in three forms: one character per week, a
 * bracketed list of numbers and ranges, and a phrase with dates. The dated phrases start from a
 * descriptor: it is trimmed and lowercased, a leading keyword is taken off, and what is left is
 * counted letter by letter into a `LettresDate`. Weeks become days by way of the first date of the
 * school year, are clipped to the allowed limits, and go through `EcrireDate` to `FormaterDate`.
 * `JoindreMots` then puts the words and dates together. Nothing is kept between calls.
 */
#include <algorithm>
#include <optional>

#include "fondation/langue/texte.h"
#include "fondation/valeurs/intervalles.h"
#include "plateforme/textes.h"
#include "types/semaines/methodes_domaine.h"
#include "types/textes/chaine.h"

namespace {

constexpr Texte RS_DomaineSemaine{"Domaine_RS_Semaine", "semaine"};
constexpr Texte RS_DomaineLe{"Domaine_RS_Le", "le"};
constexpr Texte RS_DomaineDu{"Domaine_RS_Du", "du"};
constexpr Texte RS_DomaineAu{"Domaine_RS_Au", "au"};
constexpr Texte RS_DomaineEntreLe{"Domaine_RS_EntreLe", "entre le"};
constexpr Texte RS_DomaineEtLe{"Domaine_RS_EtLe", "et le"};

// A number of one byte, blanks before it ignored.
std::optional<int> LireNumeroSemaine(std::string_view texte) {
  // In a text of blanks only, `find_first_not_of` gives `npos`, and removing more than the size is
  // undefined: hence the `min`.
  texte.remove_prefix(std::min(texte.find_first_not_of(' '), texte.size()));
  return EnNombre<std::uint8_t>(texte);
}

// From `debut` to `fin`, week 1 following week 53. False when one of them is no week of the calendar.
bool AjouterSemainesCycliques(std::vector<int>& semaines, int debut, int fin) {
  constexpr int kDerniere = 53;
  // The test also makes the loop end: a `fin` outside 1 to 53 would never be reached.
  if (std::min(debut, fin) < 1 || std::max(debut, fin) > kDerniere) return false;
  // From 52 to 2 this gives 52, 53, 1, then the line below adds 2. Week 53 is included whether or
  // not the year has one.
  for (int semaine = debut; semaine != fin; semaine = semaine % kDerniere + 1) semaines.push_back(semaine);
  semaines.push_back(fin);
  return true;
}

// How many letters each field of a date takes.
struct LettresDate {
  // Counts, not text: 0 means that the field is not written. The letter `j` stands for the name of
  // the day, `d` for its number.
  std::size_t nomJour;
  std::size_t jour;
  std::size_t mois;
  std::size_t annee;
  // Set by the letter `f`: `annee` stays 0 until `ToStrDate` finds that the period spans two
  // years.
  bool anneeSiUtile;
};

// Skips blanks, then takes the run of `lettre` off the front. When another letter comes next the
// result is 0 and that letter stays for the next call.
std::size_t PrendreLettres(std::string_view& lettres, char lettre) {
  lettres.remove_prefix(std::min(lettres.find_first_not_of(' '), lettres.size()));
  const std::size_t nombre = std::min(lettres.find_first_not_of(lettre), lettres.size());
  lettres.remove_prefix(nombre);
  return nombre;
}

// The fields are read in one fixed order, name, day, month, year, so a letter out of its place is
// not counted. "jjj dd mmmm yyyy" gives 3, 2, 4 and 4.
LettresDate LireLettresDate(std::string_view lettres) {
  LettresDate lues{};
  lues.nomJour = PrendreLettres(lettres, 'j');
  lues.jour = PrendreLettres(lettres, 'd');
  lues.mois = PrendreLettres(lettres, 'm');
  lues.anneeSiUtile = PrendreLettres(lettres, 'f') > 0;
  if (!lues.anneeSiUtile) lues.annee = PrendreLettres(lettres, 'y');
  return lues;
}

// Builds a model for `FormaterDate`, where `d` serves for both the day's name and its number. The
// blank between the two runs keeps them apart: "dddd" and "dd" joined would be one run of six,
// which means a whole date.
std::string EcrireDate(const LettresDate& lettres, TDateTime date) {
  const char separateur = lettres.mois == 2 ? '/' : ' ';
  const std::string modele = std::string(lettres.nomJour, 'd') + ' ' + std::string(lettres.jour, 'd') + separateur +
                             std::string(lettres.mois, 'm') + separateur + std::string(lettres.annee, 'y');
  std::string_view utile = SansBlancsAutour(modele);
  // With two letters for the month and none for the year the model ends in a slash, as in
  // "dd/mm/".
  if (utile.ends_with('/')) utile.remove_suffix(1);
  return std::string(SansBlancsAutour(FormaterDate(utile, date)));
}

// `avant` goes before the first date of a period and `entre` between the two. `ToStrDate` also
// looks at `avant` to decide whether a single date gets an article.
struct MotCleDate {
  std::string_view nom;
  Texte avant;
  Texte entre;
};
constexpr MotCleDate kMotsClesDate[] = {{"duau", RS_DomaineDu, RS_DomaineAu},
                                        {"au", {}, RS_DomaineAu},
                                        {"entrele", RS_DomaineEntreLe, RS_DomaineEtLe},
                                        {"tiret", {}, {{}, "-"}}};

// On a match the keyword is removed from the descriptor, leaving the date letters. Without one the
// descriptor is untouched and the result has neither name nor words.
MotCleDate PrendreMotCle(std::string_view& descripteur) {
  for (const MotCleDate& mot : kMotsClesDate) {
    if (!descripteur.starts_with(mot.nom)) continue;
    descripteur.remove_prefix(mot.nom.size());
    return mot;
  }
  return {};
}

// One blank between words, none around an empty one, so callers can pass an optional word as an
// empty text.
std::string JoindreMots(std::initializer_list<std::string_view> mots) {
  std::string texte;
  for (const std::string_view mot : mots) {
    if (!texte.empty() && !mot.empty()) texte += ' ';
    texte += mot;
  }
  return texte;
}

// `jour` counts from 0 within the week: week 3 and day 4 give the first date plus 14 plus 4 days.
// The time of day of the first date is dropped.
TDateTime JourDuDomaine(TDateTime premiereDate, Cardinal semaine, int jour) {
  return TMethodesCalendrier::DebutDeSemaine(static_cast<int>(semaine), JourEntier(premiereDate)) + jour;
}

// What the start of a period need not say again.
LettresDate LettresDuDebut(LettresDate lettres, TDateTime debut, TDateTime fin) {
  const ChampsDate premier = DecoderDate(debut);
  const ChampsDate dernier = DecoderDate(fin);
  // A month in figures keeps its full date. With a written month, 5 to 9 September 2011 leaves
  // only the day at the start, and 26 September to 7 October leaves day and month. Across two
  // years nothing is dropped, so the month comparison below only ever sees dates of one year.
  if (lettres.mois <= 2 || premier.annee != dernier.annee) return lettres;
  lettres.annee = 0;
  if (premier.mois == dernier.mois) lettres.mois = 0;
  return lettres;
}

}  // namespace

std::string TMethodesDomaine::ToStringWithoutBracket(TypeDomaine domaine) {
  std::string texte(TypeDomaine::kDerniereSemaine, '0');
  // Week 1 is the first character, hence the shift by one, which `CreerDepuisString` undoes.
  for (const Cardinal semaine : domaine) texte[semaine - 1] = '1';
  return texte;
}

TypeDomaine TMethodesDomaine::CreerDepuisString(std::string_view texte) {
  TypeDomaine domaine;
  // A text that is too short gives the empty set, not a partial one. Characters after the last
  // week are ignored, and any character but '0' includes its week.
  if (texte.size() < TypeDomaine::kDerniereSemaine) return domaine;
  for (Cardinal semaine = 1; semaine <= TypeDomaine::kDerniereSemaine; ++semaine) {
    if (texte[semaine - 1] != '0') domaine.InclureSemaine(semaine);
  }
  return domaine;
}

// Membership is asked for weeks of the school year even when `calendaire` is set: that flag
// changes only the number written for a week.
std::string TMethodesDomaine::ToStrDomaine(TypeDomaine domaine, bool calendaire, TDateTime premiereDate) {
  return IntervallesEnChaine(
      TypeDomaine::kDerniereSemaine, [&](Cardinal semaine) { return domaine.Contient(semaine); },
      [&](Cardinal semaine) {
        return TMethodesCalendrier::NumeroSemaineEnChaine(static_cast<int>(semaine), premiereDate, calendaire);
      });
}

std::vector<int> TMethodesDomaine::ListeSemainesDepuisChaine(std::string_view texte) {
  texte = SansBlancsAutour(texte);
  // The first closing bracket must also be the last character, so a text with anything after it,
  // or with a second one, gives an empty list.
  if (!texte.starts_with('[') || texte.find(']') != texte.size() - 1) return {};
  texte = texte.substr(1, texte.size() - 2);
  std::vector<int> semaines;
  int debut = -1;  // of an open range
  while (!texte.empty()) {
    // "3..5" is cut into "3", an empty piece and "5". The first point marks 3 as the open start,
    // the empty piece is skipped, and 5 then closes the range and adds 3, 4, 5.
    const std::string_view element = texte.substr(0, texte.find_first_of(",."));
    const bool ouvreIntervalle = element.size() < texte.size() && texte[element.size()] == '.';
    // The separator goes with its element; the last element has none, hence the `min`.
    texte.remove_prefix(std::min(element.size() + 1, texte.size()));
    if (element.empty()) continue;  // between the two points of a range
    const std::optional<int> numero = LireNumeroSemaine(element);
    // One unreadable number empties the whole result, including the weeks read before it.
    if (!numero) return {};
    if (ouvreIntervalle) {
      debut = *numero;
    } else if (debut < 0) {
      semaines.push_back(*numero);
    } else if (AjouterSemainesCycliques(semaines, debut, *numero)) {
      // Back to -1, so that the next number stands alone again.
      debut = -1;
    } else {
      return {};
    }
  }
  return semaines;
}

TypeDomaine TMethodesDomaine::CreerDepuisStrDomaine(std::string_view texte, bool calendaire, TDateTime premiereDate) {
  // The year of the first week, not of the first day: they differ around 1 January.
  const auto [annee, premiereSemaine] = SemaineCalendaireDe(premiereDate);
  TypeDomaine domaine;
  // In calendar mode a number below that of the first week falls in the next year. With a first
  // date of 5 September 2011, in week 36, number 40 is taken in 2011 and number 2 in 2012. A week
  // 53 that the year does not have yields no Monday and is skipped, which lets "[52..2]" work in
  // any year.
  for (const int numero : ListeSemainesDepuisChaine(texte)) {
    if (!calendaire) {
      domaine.InclureSemaine(static_cast<Cardinal>(numero));
    } else if (const auto lundi = LundiDeSemaine({numero < premiereSemaine ? annee + 1 : annee, numero})) {
      domaine |= CreerDepuisDates(*lundi, *lundi, premiereDate);
    }
  }
  return domaine;
}

std::string TMethodesDomaine::ToStrSemaineDomaine(TypeDomaine domaine, TDateTime premiereDate, bool calendaire) {
  const auto enTexte = [&](Cardinal semaine) {
    return TMethodesCalendrier::NumeroSemaineEnChaine(static_cast<int>(semaine), premiereDate, calendaire);
  };
  // Only the two ends are written, so weeks 3, 5 and 9 read as 3 - 9, and a single week is written
  // once.
  const Cardinal premiere = domaine.PremiereSemaine();
  const Cardinal derniere = domaine.DerniereSemaine();
  return RS_DomaineSemaine() + " " + enTexte(premiere) + (derniere == premiere ? "" : " - " + enTexte(derniere));
}

std::string TMethodesDomaine::ToStringRepr(TypeDomaine domaine) {
  std::string texte = "[";
  // Weeks above 31 are not written: 3, 31 and 40 give "[3,31]".
  for (const Cardinal semaine : domaine& TypeDomaine::Intervalle(1, 31)) {
    texte += (texte.size() > 1 ? "," : "") + std::to_string(semaine);
  }
  return texte + "]";
}

// Lists the bits that are set, lowest bit of each byte first: element 10 is bit 2 of byte 1.
// Elements past the end of `octets` count as absent.
std::string TMethodesDomaine::TraceDebug(std::string_view octets, std::uint8_t dernier) {
  return IntervallesEnChaine(
      dernier,
      [&](Cardinal element) { return element / 8 < octets.size() && (octets[element / 8] >> element % 8 & 1) != 0; },
      [](Cardinal element) { return std::to_string(element); });
}

std::string TMethodesDomaine::ToStrDatePremiereSemaine(TypeDomaine domaine, int jour, std::string_view descripteur,
                                                       TDateTime dateMin, TDateTime premiereDate) {
  if (domaine.EstVide()) return "?";
  // Must outlive `lettres`, which is only a view of it. The letters are counted in lower case.
  const std::string minuscules = MinusculesAscii(SansBlancsAutour(descripteur));
  std::string_view lettres = minuscules;
  const bool avecLe = lettres.starts_with("le");
  if (avecLe) lettres.remove_prefix(2);
  // A first week that starts before `dateMin` is shown with `dateMin` itself.
  const TDateTime date = std::max(JourDuDomaine(premiereDate, domaine.PremiereSemaine(), jour), dateMin);
  return JoindreMots({avecLe ? RS_DomaineLe() : "", EcrireDate(LireLettresDate(lettres), date)});
}

std::string TMethodesDomaine::ToStrDate(TypeDomaine domaine, const PeriodeDomaine& periode,
                                        std::string_view descripteur) {
  if (domaine.EstVide()) return "?";
  const std::string minuscules = MinusculesAscii(SansBlancsAutour(descripteur));
  std::string_view reste = minuscules;
  // Must come before the letters are counted, since the keyword stands in front of them.
  const MotCleDate mot = PrendreMotCle(reste);
  LettresDate lettres = LireLettresDate(reste);

  const TDateTime debut = std::max(JourDuDomaine(periode.premiereDate, domaine.PremiereSemaine(), periode.jourDebut),
                                   JourEntier(periode.dateMin));
  // One week with the same first and last day is a single date. It takes "le" only after a keyword
  // that has a word of its own before the first date.
  if (domaine.NombreSemaines() == 1 && periode.jourDebut == periode.jourFin) {
    return JoindreMots({mot.avant.francais.empty() ? "" : RS_DomaineLe(), EcrireDate(lettres, debut)});
  }
  const TDateTime fin = std::min(JourDuDomaine(periode.premiereDate, domaine.DerniereSemaine(), periode.jourFin),
                                 JourEntier(periode.dateMax));
  // Must precede the choice of the start's letters, which copies `lettres`: both dates then show a
  // year of two digits.
  if (lettres.anneeSiUtile && DecoderDate(debut).annee != DecoderDate(fin).annee) lettres.annee = 2;
  // With a dash both dates keep all their fields; the other forms shorten the start.
  const LettresDate duDebut = mot.nom == "tiret" ? lettres : LettresDuDebut(lettres, debut, fin);
  return JoindreMots({mot.avant(), EcrireDate(duDebut, debut), mot.entre(), EcrireDate(lettres, fin)});
}

std::string TMethodesDomaine::ToStrDates(TypeDomaine domaine, const PeriodeDomaine& periode,
                                         std::string_view descripteur, std::string_view separateur) {
  std::string texte;
  // Each run of weeks is written and then taken out of the local copy of the set. Without that
  // subtraction the same run would come back and the loop would not end.
  for (SuiteSemaines suite = Decomposer(domaine); suite.debut != 0; suite = Decomposer(domaine)) {
    const TypeDomaine semaines = TypeDomaine::Intervalle(suite.debut, suite.fin);
    // `JoindreMots` puts a blank on both sides of the separator.
    texte = JoindreMots({texte, texte.empty() ? "" : separateur, ToStrDate(semaines, periode, descripteur)});
    domaine -= semaines;
  }
  return texte;
}
