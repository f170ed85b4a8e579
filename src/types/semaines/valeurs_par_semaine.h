/*
 * Keeps a fixed array of integers addressed by week or month rank, and lets a set of ranks say
 * which entries an operation touches. The sets drive the loops: additions, subtractions and sums
 * walk the filter, and the threshold search builds a new set from it. Ranks start at 1 and the
 * array at 0, a shift made in the index operators alone, so the other methods reach single entries
 * through these.
 */
#pragma once

#include <algorithm>
#include <array>
#include <numeric>

#include "types/semaines/domaine.h"
#include "types/semaines/domaine_mensuel.h"

// One integer for each week or month of the school year, counted from 1. `Element` makes the set that holds one.
template <typename Domaine, Domaine (*Element)(Cardinal), Cardinal Nombre>
class ValeursParRang {
 public:
  // No bounds check: the rank must lie between 1 and `Nombre`.
  Integer& operator[](Cardinal rang) { return FValeurs[rang - 1]; }
  Integer operator[](Cardinal rang) const { return FValeurs[rang - 1]; }
  bool operator==(const ValeursParRang&) const = default;
  auto begin() const { return FValeurs.begin(); }
  auto end() const { return FValeurs.end(); }

  void Vider() { FValeurs.fill(0); }
  // Entries outside the filter keep their value.
  void Ajouter(const ValeursParRang& valeurs, Domaine filtre) {
    for (const Cardinal rang : filtre) (*this)[rang] += valeurs[rang];
  }
  void Soustraire(const ValeursParRang& valeurs, Domaine filtre) {
    for (const Cardinal rang : filtre) (*this)[rang] -= valeurs[rang];
  }
  Integer Cumuler(Domaine filtre) const {
    // An empty filter gives 0.
    return std::accumulate(filtre.begin(), filtre.end(), 0,
                           [this](Integer s, Cardinal rang) { return s + (*this)[rang]; });
  }
  Domaine DomaineDepassantSeuil(Integer seuil, Domaine filtre) const {
    Domaine domaine;
    for (const Cardinal rang : filtre) {
      // Strictly above: with a threshold of 2, the values 1, 2, 3 keep only the third rank.
      if ((*this)[rang] > seuil) domaine |= Element(rang);
    }
    return domaine;
  }
  Domaine DomaineValeursPositives(Domaine filtre) const { return DomaineDepassantSeuil(0, filtre); }

 private:
  std::array<Integer, Nombre> FValeurs{};
};

// Adds to the weekly array what needs every week at once: a fill that also clears, and the
// extremes.
class TFixedArrayOfValeurHebdomadaire
    : public ValeursParRang<TypeDomaine, TypeDomaine::Semaine, TypeDomaine::kDerniereSemaine> {
 public:
  // The value in the weeks of the filter, 0 in the others.
  void Remplir(Integer valeur, TypeDomaine filtre) {
    // Clears first, because the loop writes only the weeks of the filter.
    Vider();
    for (const Cardinal semaine : filtre) (*this)[semaine] = valeur;
  }
  // Taken over every week, so one left at 0 by `Remplir` counts too.
  Integer ValeurMinimale() const { return *std::min_element(begin(), end()); }
  Integer ValeurMaximale() const { return std::max(0, *std::max_element(begin(), end())); }  // never negative
};
using TypeIntegerParSemaine = TFixedArrayOfValeurHebdomadaire;

using TFixedArrayOfValeurMensuelle =
    ValeursParRang<TypeDomaineMensuel, TypeDomaineMensuel::Mois, TypeDomaineMensuel::kDernierMois>;
