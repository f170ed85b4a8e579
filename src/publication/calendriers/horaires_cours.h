#pragma once

#include <optional>
#include <string>
#include <vector>

#include "plateforme/types.h"

class TBaseXiCX;

// When the places of a day begin and end, in minutes from midnight on, as their labels say: "08h30", "8:30", "0830".
// One that tells no time follows from the grid and the first label that does.
class HorairesCours {
 public:
  explicit HorairesCours(const TBaseXiCX& base);

  struct Horaire {
    int debut, fin;
  };
  // Of a course, by its first place of the week. The one that ends at midnight ends the next day.
  Horaire DuCours(Cardinal place, Cardinal duree) const;

 private:
  std::vector<Horaire> FPlaces;
};

namespace TMethodesFuseauHoraire {
// In the machine's time zone. In the hour that comes twice, or never, the offset that held before it counts.
TDateTime TempsEnTempsUtc(TDateTime temps);
// As agendas know that zone: "Europe/Paris". Empty where it has no such name, and in UTC, where rented machines stand
// wherever the school is. Slow: it may compare the files of all zones.
std::string Nom();
}  // namespace TMethodesFuseauHoraire

// The same for the times of one week, where the clocks seldom change.
class FuseauDeLaSemaine {
 public:
  explicit FuseauDeLaSemaine(TDateTime lundi);
  TDateTime EnUtc(TDateTime temps) const {
    return FDecalage ? temps + *FDecalage : TMethodesFuseauHoraire::TempsEnTempsUtc(temps);
  }

 private:
  std::optional<double> FDecalage;  // nothing when they do
};
