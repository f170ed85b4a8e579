/*
 * Converts durations counted in days to text and back. Reading reports failure through a returned
 * error object, and the two convenience readers build on that, turning it into a default value or
 * an exception. For a finite duration other than zero, the debug formatter writes the raw number
 * first and the breakdown into units after it, so that reading back needs the leading number
 * alone.
 */
#include "types/temps/duree.h"

#include <fmt/format.h>

#include <limits>

#include "fondation/langue/texte.h"

namespace {

constexpr Texte RS_ChaineEnDuree{"Duree_RS_ChaineEnDuree", "Impossible de convertir en durée la chaîne \"%s\"."};

constexpr std::string_view kPasUnNombre = "NAN";
constexpr std::string_view kPlusInfini = "+ infini";
constexpr std::string_view kMoinsInfini = "- infini";
constexpr double kInfini = std::numeric_limits<double>::infinity();

// Largest unit first, since each takes what it can and passes the remainder down. The first entry
// also serves as the number of milliseconds in a day.
struct UniteDeDuree {
  double millisecondes;
  std::string_view singulier;
  std::string_view pluriel;
};
constexpr UniteDeDuree kUnitesDeDuree[] = {{86'400'000, "jour", "jours"},
                                           {3'600'000, "heure", "heures"},
                                           {60'000, "minute", "minutes"},
                                           {1000, "seconde", "secondes"},
                                           {1, "milli-seconde", "milli-secondes"}};

}  // namespace

TErreurChaineEnDuree::TErreurChaineEnDuree(std::string_view chaine, std::string_view precision)
    : TErreur(RS_ChaineEnDuree(chaine).append(precision.empty() ? "" : " ").append(precision)) {}

TypeDuree TCustomFormateurDuree::ChaineEnDureeDef(std::string_view chaine, TypeDuree defaut) const {
  TypeDuree duree;
  // A non-null answer is the error, which is why the default stands on that side.
  return TryChaineEnDuree(chaine, duree) ? defaut : duree;
}

TypeDuree TCustomFormateurDuree::ChaineEnDuree(std::string_view chaine) const {
  TypeDuree duree;
  if (const auto erreur = TryChaineEnDuree(chaine, duree)) throw EConvertError(erreur->GetMessage());
  return duree;
}

std::string TFormateurDureePourDebogage::DureeEnChaine(TypeDuree duree) const {
  if (duree.EstNaN()) return std::string(kPasUnNombre);
  if (duree.EstInfinie()) return std::string(duree.FValeur > 0 ? kPlusInfini : kMoinsInfini);
  if (duree.FValeur == 0) return "0";
  std::string texte = fmt::format("{:.15g} soit{}", duree.FValeur, duree.FValeur < 0 ? "- " : "");
  // Rounded to whole milliseconds before the split, or a product just short of a unit would be
  // floored one too low. 1.5 becomes 129,600,000, takes 1 day, leaves 43,200,000 and so gives 12
  // hours.
  double reste = std::round(std::abs(duree.FValeur) * kUnitesDeDuree[0].millisecondes);
  for (const UniteDeDuree& unite : kUnitesDeDuree) {
    const double nombre = std::floor(reste / unite.millisecondes);
    reste -= nombre * unite.millisecondes;
    if (nombre > 0) texte += fmt::format(" {:.0f} {}", nombre, nombre == 1 ? unite.singulier : unite.pluriel);
  }
  return texte;
}

std::shared_ptr<TErreurChaineEnDuree> TFormateurDureePourDebogage::TryChaineEnDuree(std::string_view chaine,
                                                                                    TypeDuree& duree) const {
  // Set before any test, so that the failure return below has nothing left to do.
  duree = std::numeric_limits<double>::quiet_NaN();
  if (chaine == kPasUnNombre) return nullptr;
  if (chaine == kPlusInfini || chaine == kMoinsInfini) {
    duree = chaine == kPlusInfini ? kInfini : -kInfini;
    return nullptr;
  }
  // Stops at the first space, so "1.5 soit 1 jour 12 heures" reads as 1.5. The infinities contain
  // a space themselves and must be recognised before this.
  const auto jours = EnNombre<double>(chaine.substr(0, chaine.find(' ')));
  if (!jours || !std::isfinite(*jours)) return std::make_shared<TErreurChaineEnDuree>(chaine);
  duree = *jours;
  return nullptr;
}
