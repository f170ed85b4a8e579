#pragma once

#include <span>
#include <vector>

#include "placement/contexte/ponderations.h"
#include "types/semaines/valeurs_par_semaine.h"

enum TypeGenreValPlace : std::uint8_t {
  GVP_VoeuxRessource,  // these four count the places that the course would share with them
  GVP_VoeuxCours,
  GVP_IndisposDuresRessource,
  GVP_IndisposDuresCours,
  GVP_NbTDMemeDuree,             // courses of the other TDs of the partition that begin there too
  GVP_RepulsionMatiere,          // the same subject on that day, or on one beside it
  GVP_AncienneValeurEvalRess,    // holes filled or left in the days of the resources
  GVP_EstimationAncienneValeur,  // the weighted sum of the others
};

constexpr Integer CoefValeurPlace(TypeGenreValPlace genre, const TypePonderationsCalculateur& ponderations) {
  switch (genre) {
    case GVP_VoeuxRessource:
      return ponderations.VoeuRessource;
    case GVP_VoeuxCours:
      return ponderations.VoeuCours;
    case GVP_NbTDMemeDuree:
      return 500;
    case GVP_RepulsionMatiere:
      return ponderations.RegroupementMatiere;
    case GVP_AncienneValeurEvalRess:
      return 1;
    default:
      return 0;
  }
}

// How good one start is, week by week and reason by reason.
class TValeurPlaceCours {
 public:
  explicit TValeurPlaceCours(const TypePonderationsCalculateur& ponderations = {}) : FPonderations(ponderations) {}

  void Clear() { FValeurs = {}; }
  // The estimate grows only by a positive product.
  void AjouterValeur(Integer valeur, TypeGenreValPlace genre, TypeDomaine domaine) {
    Cumuler(valeur, std::max(0, CoefValeurPlace(genre, FPonderations) * valeur), genre, domaine);
  }
  // The estimate follows only a positive coefficient.
  void AjouterValeurs(const TypeIntegerParSemaine& valeurs, TypeGenreValPlace genre, TypeDomaine domaine) {
    const Integer coef = std::max(0, CoefValeurPlace(genre, FPonderations));
    for (const Cardinal s : domaine) Cumuler(valeurs[s], coef * valeurs[s], genre, TypeDomaine::Semaine(s));
  }

  const TypeIntegerParSemaine& GetValeurs(TypeGenreValPlace genre) const { return FValeurs[genre]; }
  const TypeIntegerParSemaine& EstimerAncienneValeur() const { return FValeurs[GVP_EstimationAncienneValeur]; }
  // Positive when the second is better.
  static Integer Comparer(const TValeurPlaceCours& a, const TValeurPlaceCours& b, TypeDomaine domaine) {
    return b.EstimerAncienneValeur().Cumuler(domaine) - a.EstimerAncienneValeur().Cumuler(domaine);
  }

 private:
  void Cumuler(Integer valeur, Integer estimation, TypeGenreValPlace genre, TypeDomaine domaine) {
    for (const Cardinal semaine : domaine) {
      FValeurs[genre][semaine] += valeur;
      FValeurs[GVP_EstimationAncienneValeur][semaine] += estimation;
    }
  }

  TypePonderationsCalculateur FPonderations;
  std::array<TypeIntegerParSemaine, GVP_EstimationAncienneValeur + 1> FValeurs;
};

// One number for each week and place of the week. The places of a week stand together: they are written together.
class TIntegerParSemaineParPlace {
 public:
  explicit TIntegerParSemaineParPlace(Cardinal places)
      : FPlaces(places), FValeurs(std::size_t{places} * TypeDomaine::kDerniereSemaine) {}

  void Clear() { std::ranges::fill(FValeurs, 0); }
  std::span<Integer> operator[](Cardinal semaine) { return {FValeurs.data() + (semaine - 1) * FPlaces, FPlaces}; }
  TypeIntegerParSemaine GetValeurs(Cardinal place) const {  // zeros beyond the last place
    TypeIntegerParSemaine valeurs;
    for (Cardinal semaine = 1; place < FPlaces && semaine <= TypeDomaine::kDerniereSemaine; ++semaine) {
      valeurs[semaine] = FValeurs[(semaine - 1) * FPlaces + place];
    }
    return valeurs;
  }

 private:
  std::size_t FPlaces;
  std::vector<Integer> FValeurs;
};
