#include "regles/cours/appel.h"

#include "domaine/base_xi.h"
#include "domaine/eleves/relation_ressource_eleve.h"
#include "regles/cours/cours.h"

std::set<Cardinal> ElevesDuCours(const TBaseXiCX& base, Cardinal cours, TypeDomaine semaine) {
  std::set<Cardinal> eleves;
  for (const Cardinal ressource : TRequetesCours::ListeRessourcesDeCoursNumero(base, cours, semaine, kPublics)) {
    const TCardinalDynArray siens = base.RelationRessourceEleve.NumerosElevesDeRessourceNumero(ressource);
    eleves.insert(siens.begin(), siens.end());
  }
  return eleves;
}
