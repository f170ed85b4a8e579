#pragma once

#include <map>
#include <set>
#include <string>

#include "domaine/base_xi.h"

// The timetable as people see it, whatever the courses that hold it.

// What takes place in one week.
struct Lecon {
  Cardinal Semaine;
  Cardinal Place, Duree;
  std::string Ressources;
  std::string Memo;
  Cardinal Typologie, Matiere, Ponderation, PonderationT2, Site;
  auto operator<=>(const Lecon&) const = default;
};
void PrintTo(const Lecon& lecon, std::ostream* os);
using Lecons = std::multiset<Lecon>;
Lecons LeconsDe(const TBaseXiCX& base, const TCardinalDynArray& cours);

// Who attends in each week in which a family, told by the Ident of its father, takes place or may.
using Presents = std::map<std::pair<Cardinal, Cardinal>, std::set<std::string>>;
Presents PresentsDe(const TBaseXiCX& base);

// What hangs on a course and has not followed it: the roll calls of its sessions, the request of a user for it.
std::string AppelsSansSeance(const TBaseXiCX& base);
std::string DemandesEnDesaccord(const TBaseXiCX& base);
