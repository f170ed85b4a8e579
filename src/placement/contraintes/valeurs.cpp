// What only makes a place better or worse: the shape of the days, and TDs that begin together.

#include "domaine/base_xi.h"
#include "domaine/ressources/relation_ressource_partition.h"
#include "placement/contraintes/contraintes.h"
#include "placement/contraintes/eval_ress.h"

namespace {

// Takes out of `semaines` the first one and all that have the same places taken.
TypeDomaine ExtraireSemainesSemblables(TypeDomaine& semaines, std::span<const TypeDomaine> prises) {
  // `semaines` must not be empty. Each place keeps only the weeks that agree with the first one:
  // with weeks 1 to 4 and a place taken in 1 and 3, the first call returns 1 and 3, the next 2 and
  // 4. The first week is always in the result, so the caller's loop comes to an end.
  const TypeDomaine premiere = TypeDomaine::Semaine(semaines.PremiereSemaine());
  TypeDomaine semblables = semaines;
  for (const TypeDomaine place : prises) semblables &= place.Contient(premiere) ? place : ~place;
  semaines -= semblables;
  return semblables;
}

// Needs weeks that are alike, as ExtraireSemainesSemblables returns them, so that a place is taken
// in all of them or in none. Each run of taken places becomes one occupation.
void OccuperJournee(std::span<Alentours> journee, std::span<const TypeDomaine> prises, TypeDomaine semaines) {
  for (TypeHoraire h = 0; h < std::ssize(prises); ++h) {
    const TypeHoraire premier = h;
    while (h < std::ssize(prises) && prises[h].Contient(semaines)) ++h;
    if (h > premier) AjouterOccupation(journee, premier, h - 1, Occupation::Cousin);
  }
}

}  // namespace

void ValeurEsthetique(const TContexteEval& c, Ponderateur& valeurs) {
  if (!c.Master.EvaluerValeursPlaces()) return;
  const std::vector<Alentours> libre = JourneeLibre(c.Base());
  std::vector<Alentours> journee;
  std::vector<TypeDomaine> prises;
  for (const TRessourceEvaluee& ressource : c.RessourcesEvaluees) {
    if (ressource.EstSalle()) continue;
    // `journee` is captured by reference: each call reads the day as last built, so it has to be
    // rebuilt before valeurs.Ajouter.
    const auto valeur = [&, genre = ressource.Genre(), duree = c.Duree,
                         poids = c.Master.Ponderations()](TypeHoraire h) {
      return ValeurDeLaPlace(journee[h], journee[h + duree - 1], h, duree, genre, poids);
    };
    for (const Integer jour : c.Jours()) {
      prises.assign(libre.size(), {});
      for (const TCousinage& cousin : ressource.Fixes[jour]) {
        // Cut at the end of the day, as `prises` holds the places of one day only.
        const TypeHoraire fin = std::min(cousin.Fin(), c.Master.NbHoraires());
        for (TypeHoraire h = cousin.Coord.Horaire; h < fin; ++h) prises[h] |= cousin.Domaine;
      }
      // The value depends on what surrounds the start, which can change from week to week; weeks
      // with the same places taken share one computation.
      for (TypeDomaine restantes = c.Domaine(); !restantes.EstVide();) {
        const TypeDomaine semaines = ExtraireSemainesSemblables(restantes, prises);
        // Back to the free day, or the occupations of the previous group of weeks would remain.
        journee = libre;
        OccuperJournee(journee, prises, semaines);
        valeurs.Ajouter(GVP_AncienneValeurEvalRess, c.DebutsDuJour(jour), semaines, valeur);
      }
    }
  }
}

void ValeurSuperposerTD(const TContexteEval& c, Ponderateur& valeurs) {
  if (!c.Master.EvaluerValeursPlaces()) return;
  const TXiRelationRessourcePartition& partitions = c.Base().RelationRessourcePartition;
  Visites visites;
  std::vector<TCousinage> attracteurs;
  for (const TRessourceEvaluee& td : c.RessourcesEvaluees) {
    if (td.Genre() != TypeGenreRessource::TD) continue;
    for (const Cardinal autre :
         partitions.ListeRessourcesDePartitionNumero(partitions.NumeroPartitionDeRessourceNumero(td.Numero))) {
      if (autre == td.Numero) continue;
      for (const Visite& visite :
           CoursDeRessource(c.Base(), autre, td.DomainePresence & c.Domaine(), Liens::Separes, visites)) {
        const TypeCours& cours = c.Base().Cours.Get(visite.Cours);
        // Only courses of equal length that begin together also end together. The course itself is
        // left out so that its present place does not attract it.
        if (visite.Cours == c.Cours.Numero || cours.EstPere() || cours.Duree != static_cast<Cardinal>(c.Duree))
          continue;
        c.AjouterPlacements(visite, cours, attracteurs);
      }
    }
  }
  for (const TCousinage& attracteur : attracteurs) {
    // The grid is a single cell, so only the very start of the other TD's course gains, in the
    // weeks of that placement.
    valeurs.Ajouter(GVP_NbTDMemeDuree, {attracteur.Coord, attracteur.Coord}, attracteur.Domaine,
                    [](TypeHoraire) { return 1; });
  }
}
