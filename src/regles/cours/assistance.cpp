/*
 * Records the weeks of each attending resource in one list sorted by number, which both queries
 * then walk through.
 */
#include "regles/cours/assistance.h"

#include <algorithm>

#include "regles/cours/cours.h"
#include "regles/ressources/ressources.h"

Assistance::Assistance(const TBaseXiCX& base, Cardinal cours, const TypeListeGenreRessource& genres) {
  for (const Visite& visite : RessourcesDuCours(base, cours, genres, {})) {
    if (visite.Genre != TypeGenreRessource::Groupe) {
      Ajouter(visite.Ressource, visite.Domaine);
      continue;
    }
    // The group itself is not recorded; its components take over its weeks.
    for (const Cardinal composante : TGroupe::ListeComposantesDeGroupeNumero(base, visite.Ressource)) {
      Ajouter(composante, visite.Domaine);
    }
  }
}

void Assistance::Ajouter(Cardinal ressource, TypeDomaine domaine) {
  // The insertion point keeps the list sorted and unique, as `SemainesDe` needs.
  const auto place = std::ranges::lower_bound(FPresences, ressource, {}, &std::pair<Cardinal, TypeDomaine>::first);
  if (place != FPresences.end() && place->first == ressource) {
    place->second |= domaine;
  } else {
    FPresences.insert(place, {ressource, domaine});
  }
}

TCardinalDynArray Assistance::Presents(TypeDomaine domaine) const {
  TCardinalDynArray presents;
  for (const auto& [ressource, semaines] : FPresences) {
    if (!(semaines & domaine).EstVide()) presents.push_back(ressource);
  }
  return presents;
}

TypeDomaine Assistance::SemainesDe(const TCardinalDynArray& presents) const {
  TypeDomaine communes = TypeDomaine::Complet();
  auto attendu = presents.begin();
  // Both lists ascend, so one pass pairs them. With 4 present in weeks 1 to 10 and 7 in 6 to 10,
  // asking for 4 alone leaves 1 to 5.
  for (const auto& [ressource, semaines] : FPresences) {
    if (attendu != presents.end() && *attendu == ressource) {
      communes &= semaines;
      ++attendu;
    } else {
      communes -= semaines;
    }
  }
  // Someone left unmatched never attends, so no week fits.
  return attendu == presents.end() ? communes : TypeDomaine();
}
