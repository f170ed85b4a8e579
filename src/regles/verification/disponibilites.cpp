// The tests of availabilities, and the other small things that are put right in passing.

#include <algorithm>
#include <tuple>

#include "domaine/base_xi.h"
#include "domaine/cours/disponibilite_cours.h"
#include "domaine/cours/matiere.h"
#include "domaine/parametres/demi_pension.h"
#include "domaine/parametres/temps.h"
#include "domaine/referentiel/relation_famille.h"
#include "domaine/ressources/disponibilite_ressource.h"
#include "regles/verification/tests_base.h"

namespace {

const TXiDisponibilite& TableDe(const TBaseXiCX& base, remede::Disponibilites table) {
  if (table == remede::Disponibilites::DeCours) return base.DisponibiliteCours;
  return base.DisponibiliteRessource;
}

// The end is brought back first and the start is then held to it, so the result is never reversed.
// With places 0 to 49, a range 52..60 becomes 49..49, and 7..3 becomes 3..3.
TypeDisponibilite DansLaGrille(const TBaseXiCX& base, TypeDisponibilite plage) {
  plage.PlaceFin = std::min(plage.PlaceFin, base.ParametresTemps->PlacesParSemaineMoins1());
  plage.PlaceDebut = std::min(plage.PlaceDebut, plage.PlaceFin);
  plage.DomaineDisponibilite &= TypeDomaine::Complet();
  return plage;
}

void RetoucherDisponibilites(const TBaseXiCX& base, remede::Disponibilites table, std::vector<Remede>& retouches) {
  // DansLaGrille changes only these three values. The weeks are compared as raw bits, so that a
  // bit outside the year is enough for a rewrite.
  const auto bornes = [](const TypeDisponibilite& plage) {
    return std::tuple(plage.PlaceDebut, plage.PlaceFin, plage.DomaineDisponibilite.EnInt64());
  };
  for (const Cardinal numero : TableDe(base, table).Numeros()) {
    const TypeDisponibilite& plage = TableDe(base, table).Get(numero);
    const TypeDisponibilite corrigee = DansLaGrille(base, plage);
    if (bornes(corrigee) != bornes(plage)) retouches.push_back(remede::EcrireDisponibilite{table, numero, corrigee});
  }
}

bool EstDuGenreDeSaFamille(const TBaseXiCX& base, const TypeRelationFamille& relation) {
  const TypeFamille* famille = base.Famille.TryGet(relation.NumeroFamille);
  // A relation whose family does not exist fails at once. The element itself is looked up for
  // GF_Matieres alone; for the others a genre that the family accepts is enough.
  return famille && famille->Genres.Contient(relation.GenreFamille) &&
         (relation.GenreFamille != GF_Matieres || base.Matiere.Existe(relation.NumeroElement));
}

// What is left of an article before the first place that it shares, and after the last one.
std::vector<Remede> Rogner(remede::Disponibilites table, Cardinal numero, const TypeDisponibilite& plage,
                           Cardinal premiere, Cardinal derniere) {
  // With an article on 2..8 that shares 4..5, 2..3 stays under its number and 6..8 becomes a new
  // article. If it shares 2..5, nothing is left before, so 6..8 takes the number itself; if it
  // shares 2..8, it is deleted. Places between the first and the last shared one are given up even
  // when they are not shared.
  TypeDisponibilite avant = plage, apres = plage;
  avant.PlaceFin = premiere - 1;
  apres.PlaceDebut = derniere + 1;
  std::vector<Remede> remedes;
  // When premiere is 0 the end of avant has no meaning, but this test then leaves avant out.
  if (premiere > plage.PlaceDebut) remedes.push_back(remede::EcrireDisponibilite{table, numero, avant});
  if (derniere < plage.PlaceFin) {
    remedes.push_back(remede::EcrireDisponibilite{table, remedes.empty() ? numero : 0, apres});
  }
  if (remedes.empty()) remedes.push_back(remede::SupprimerDisponibilite{table, numero});
  return remedes;
}

}  // namespace

std::vector<Remede> RetouchesSansCause(const TBaseXiCX& base) {
  std::vector<Remede> retouches;
  const TypeParametresDemiPension& demiPension = *base.DemiPension;
  if (demiPension.Activation && demiPension.PlaceDemiJournee != demiPension.Debut) {
    retouches.push_back(remede::ModifierPlaceDemiJournee{demiPension.Debut});
  }
  for (const Cardinal numero : base.RelationFamille.Numeros()) {
    if (!EstDuGenreDeSaFamille(base, base.RelationFamille.Get(numero))) {
      retouches.push_back(remede::SupprimerRelationFamille{numero});
    }
  }
  RetoucherDisponibilites(base, remede::Disponibilites::DeRessources, retouches);
  RetoucherDisponibilites(base, remede::Disponibilites::DeCours, retouches);
  return retouches;
}

void TesterDisponibilites(const TBaseXiCX& base, remede::Disponibilites table, Anomalies& anomalies) {
  const TXiDisponibilite& plages = TableDe(base, table);
  const auto lot = [&](Cardinal numero) {
    return std::pair(plages.Get(numero).Genre, plages.Get(numero).NumeroArticle);
  };
  TCardinalDynArray numeros = plages.NumerosArticles();
  // Brings the articles of the same genre and number together, as the loop below clears prises
  // only when the lot changes. Being stable, the sort keeps the order of NumerosArticles within a
  // lot, and the earlier article keeps its places.
  std::ranges::stable_sort(numeros, {}, lot);

  std::vector<bool> prises;
  Cardinal precedent = 0;
  for (const Cardinal numero : numeros) {
    if (precedent == 0 || lot(precedent) != lot(numero)) prises.assign(base.ParametresTemps->PlacesParSemaine, false);
    precedent = numero;
    // Held to the grid, because its places index prises, which has one entry for each place of the
    // week. The remedies are cut from this corrected range as well.
    const TypeDisponibilite plage = DansLaGrille(base, plages.Get(numero));
    TCardinalDynArray partagees;
    for (Cardinal place = plage.PlaceDebut; place <= plage.PlaceFin; ++place) {
      if (prises[place]) partagees.push_back(place);
      prises[place] = true;
    }
    if (partagees.empty()) continue;
    anomalies.push_back({{TypeCauseReparation::IndisponibiliteInvalide},
                         Porteur::Autre,
                         numero,
                         "disponibilité sur les places d'une autre",
                         Rogner(table, numero, plage, partagees.front(), partagees.back())});
  }
}
