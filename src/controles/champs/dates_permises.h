#pragma once

#include <set>
#include <span>
#include <string_view>

#include "fondation/valeurs/ensemble_de.h"
#include "plateforme/types.h"

enum class TbsDaysOfWeek : std::uint8_t { Sun, Mon, Tue, Wed, Thu, Fri, Sat };
using TbsDaysOfWeeks = EnsembleDe<TbsDaysOfWeek>;

// Which days a calendar or a date field lets the user choose. The time of day never counts.
struct DatesPermises {
  TDateTime DateMin;  // 0: no bound
  TDateTime DateMax;
  TbsDaysOfWeeks JoursInterdits;
  std::set<TDateTime> DateInterdites;

  void AjouterJourInterdit(TDateTime date);
  void AjouterPeriodeInterdite(TDateTime debut, TDateTime fin);  // both included
  void AjouterJoursInterdits(std::span<const TDateTime> jours);

  bool EstDateInterdite(TDateTime date) const;
  TDateTime Borner(TDateTime date) const;  // its day, or the nearest bound
  // Whether "jj/mm/aaaa", with blanks where nothing is typed yet, is or may still become a day that is allowed.
  bool TexteAcceptable(std::string_view texte) const;
};
