#include "fondation/valeurs/comparateurs.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <functional>

#include "fondation/serialisation/objet_serialisable.h"

namespace {

constexpr double kTolerance = 1e-12;

std::chrono::year_month MoisDe(TDateTime date) {
  using namespace std::chrono;
  constexpr sys_days kJourZero = year(1899) / 12 / 30;
  constexpr double kBorne = 10e6;  // days: beyond it a year does not fit
  const int jours = static_cast<int>(std::floor(std::fmax(-kBorne, std::fmin(kBorne, date.jours))));
  const year_month_day jour = kJourZero + days(jours);
  return jour.year() / jour.month();
}

}  // namespace

int ComparerReal(double a, double b) {
  if (a == b) return 0;
  if (std::isnan(a) || std::isnan(b)) return std::isnan(a) - std::isnan(b);
  const double ecart = std::abs(a - b);
  const double tolerance = std::max(kTolerance, kTolerance * std::min(std::abs(a), std::abs(b)));
  if (std::isfinite(ecart) && ecart <= tolerance) return 0;
  return a < b ? -1 : 1;
}

int ComparerMois(TDateTime a, TDateTime b) { return ComparerValeurs(MoisDe(a), MoisDe(b)); }

int ComparerInstances(const TObjetSerialisable* a, const TObjetSerialisable* b, int mode) {
  if (const auto* comparable = dynamic_cast<const IComparable*>(a)) return comparable->ComparerAvec(b, mode);
  if (const auto* comparable = dynamic_cast<const IComparable*>(b)) return -comparable->ComparerAvec(a, mode);
  const std::less<> avant;
  return AppliquerMode(avant(b, a) - avant(a, b), mode);
}
