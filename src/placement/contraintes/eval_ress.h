#pragma once

#include <span>
#include <vector>

#include "domaine/ressources/genre_ressource.h"
#include "placement/contexte/ponderations.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// How well a course would sit among the others of a resource: filling a hole is good; leaving one, or cutting up a
// free stretch, is bad. No stretch runs across the middle of the day or the ends of lunch time.

// What lies around one place of a day.
struct Alentours {
  bool CoursAvant = false, CoursApres = false;  // a course at the place itself is both
  std::uint8_t DistCours = 0;                   // with courses on one side only: the free places up to the nearest
  std::uint8_t TrouAvant = 0, TrouApres = 0;    // the free places of its stretch
};

std::vector<Alentours> JourneeLibre(const TBaseXiCX& base);
enum class Occupation { Cousin, Indisponibilite };
void AjouterOccupation(std::span<Alentours> journee, Integer premier, Integer dernier, Occupation occupation);

// For a course from the place `debut`, which is that one of its day, to the place `fin`. From -32767 to 32767.
inline Integer ValeurDeLaPlace(const Alentours& debut, const Alentours& fin, Integer horaire, Integer duree,
                               TypeGenreRessource genre, const TypePonderationsCalculateur& poids) {
  const auto carre = [](Integer n) { return n * n; };
  const Integer trou = genre == TypeGenreRessource::Professeur ? poids.TrouProf : poids.TrouClasse;
  Integer valeur = horaire % 2 != 0 && duree % 2 == 0 ? poids.DemiHeureStupide : 0;
  if (debut.CoursAvant && debut.CoursApres) {
    valeur -= duree * trou;
  } else {
    const bool tient = debut.TrouApres >= duree - 1;
    const Integer resteApres = carre(tient ? debut.TrouApres - duree + 1 : fin.TrouApres);
    const Integer resteAvant = carre(debut.TrouAvant);
    const Integer entames =
        carre(debut.TrouAvant + debut.TrouApres + 1) + (tient ? 0 : carre(fin.TrouAvant + fin.TrouApres + 1));
    const Integer restes = debut.CoursAvant   ? resteApres
                           : debut.CoursApres ? resteAvant
                                              : resteAvant + resteApres - 100;
    const Integer laisses = debut.CoursAvant ? debut.DistCours : debut.CoursApres ? debut.DistCours - duree + 1 : 0;
    valeur += (restes - entames) * poids.Regroupement / 100 + laisses * trou;
  }
  return valeur > 32767 ? 32766 : valeur < -32767 ? -32766 : valeur;
}

// The same for every week of the year, with places of the week. What lies beyond the week is ignored.
class TEvalRess {
 public:
  TEvalRess(const TBaseXiCX& base, TypeGenreRessource genre);

  void AjouterCousin(Cardinal place, Cardinal duree, TypeDomaine domaine) {
    if (duree != 0) Occuper(place, place + duree - 1, domaine, Occupation::Cousin);
  }
  void AjouterIndisponibilite(Cardinal premiere, Cardinal derniere, TypeDomaine domaine) {
    Occuper(premiere, derniere, domaine, Occupation::Indisponibilite);
  }
  Integer ValeurDeLaPlace(Cardinal place, Cardinal semaine, Cardinal duree,
                          const TypePonderationsCalculateur& poids) const;

 private:
  void Occuper(Cardinal premiere, Cardinal derniere, TypeDomaine domaine, Occupation occupation);

  TypeGenreRessource FGenreRessource;
  Cardinal FParJour, FParSemaine;
  std::vector<Alentours> FTable;  // week after week
};
