#include "regles/ressources/salles.h"

#include <algorithm>

#include "domaine/base_xi.h"
#include "domaine/referentiel/relation_famille.h"
#include "domaine/ressources/ressource.h"
#include "regles/numeros.h"
#include "regles/ressources/ressources.h"

TCardinalDynArray SallesAccessiblesALaReservation(const TBaseXiCX& base) {
  return Retenus(ListeRessourcesDuGenreParNom(base, TypeGenreRessource::Salle),
                 [&](Cardinal salle) { return base.Ressource.Get(salle).AccessibleALaReservation; });
}

bool TSalle::LaSalleEstConformeAuCritereSiteFamilleEffectif(const TBaseXiCX& base, Cardinal numero,
                                                            const TypeCriteres& criteres) {
  const TypeRessource* salle = base.Ressource.TryGet(numero);
  if (!salle || (criteres.Site != 0 && criteres.Site != salle->NumeroSite)) return false;
  if (salle->EffectifSaisi != 0 && salle->EffectifSaisi < criteres.Effectif) return false;
  if (criteres.SousFamilles.empty()) return true;
  const TCardinalDynArray siennes = base.RelationFamille.NumerosSousFamillesDElementNumeroEtGenre(numero, GF_Salles);
  return std::ranges::all_of(criteres.SousFamilles, [&](Cardinal voulue) { return FigureDans(siennes, voulue); });
}

bool TSalle::ListeSalleEstConformeSiteFamilleEffectif(const TBaseXiCX& base, const TCardinalDynArray& salles,
                                                      const TypeCriteres& criteres) {
  return std::ranges::all_of(
      salles, [&](Cardinal salle) { return LaSalleEstConformeAuCritereSiteFamilleEffectif(base, salle, criteres); });
}

TCardinalDynArray TSalle::ListeSalleDeSiteFamilleEffectif(const TBaseXiCX& base, const TypeCriteres& criteres) {
  return TriesSansDoublon(Retenus(ListeRessourcesDuGenreParNom(base, TypeGenreRessource::Salle), [&](Cardinal salle) {
    return LaSalleEstConformeAuCritereSiteFamilleEffectif(base, salle, criteres);
  }));
}
