/*
 * Gathers the students of a course through its class-like resources, and decides whether a teacher
 * calls its roll.
 */
#include "regles/cours/appel.h"

#include "domaine/base_xi.h"
#include "domaine/cours/cours.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "regles/cours/cours.h"
#include "regles/cours/relations.h"

std::set<Cardinal> ElevesDuCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine semaine) {
  // A set, so a student reached through both a class and a group counts once.
  std::set<Cardinal> eleves;
  for (const Cardinal ressource : TRequetesCours::ListeRessourcesDeCoursNumero(base, cours, semaine, kPublics)) {
    const TCardinalDynArray siens = base.RelationRessourceEleve.NumerosElevesDeRessourceNumero(ressource);
    eleves.insert(siens.begin(), siens.end());
  }
  return eleves;
}

bool FaitLAppel(const TBaseXiCX& base, Cardinal professeur, Cardinal cours, Cardinal semaine) {
  const TypeCours* article = base.Cours.TryGet(cours);
  // The null test must come first. A father course is refused, and the teacher must be attached in
  // that very week.
  return article && article->EstPlace() && !article->EstPere() && article->DomaineCours.Contient(semaine) &&
         TRequetesCours::GetNumeroDemandeDeReservation(base, cours) == 0 &&
         RessourceDuCoursSurDomaine(base, professeur, cours, TypeDomaine::Semaine(semaine));
}
