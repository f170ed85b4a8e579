#pragma once

#include <vector>

#include "domaine/ressources/ressource_ex.h"
#include "regles/cours/cours.h"

// Who takes part in which courses, with the weeks. A pair stands there once for each different set of weeks.

// By resource, then by course.
Visites CoursDesRessources(const TBaseXiCX& base, const TCardinalDynArray& ressources, const Filtre& filtre,
                           Liens liens = Liens::Reunis);
// Of the group itself and of its rooms, by their names.
Visites CoursDuGroupeDeSalles(const TBaseXiCX& base, Cardinal groupe, const Filtre& filtre,
                              Liens liens = Liens::Reunis);
// A course stands there once for each visit.
TCardinalDynArray ListeCoursDeRessourceSurDomaine(const TBaseXiCX& base, Cardinal ressource, const Filtre& filtre,
                                                  bool seulementAvecPlace, Liens liens = Liens::Reunis);

namespace TRequetesCours {

// The relations that meet the filter, each with all of its weeks.
EnsembleRessourceExDomaine ListeRessourcesEtDomaineDeCoursNumero(
    const TBaseXiCX& base, Cardinal cours, TypeDomaine filtre = TypeDomaine::Complet(),
    const TypeListeGenreRessource& genres = kToutesRessources);
// A class or a part leaves to the groups of the course the weeks in which they stand for it: it then comes last, or
// not at all when it has the very weeks of such a group.
std::vector<TypeRessourceExDomaine> ListeRessourcesEtDomaineDeCoursNumeroSansComposanteDeRegroupement(
    const TBaseXiCX& base, Cardinal cours, TypeDomaine filtre, const TypeListeGenreRessource& genres);

// Of a placed course, only the weeks in which it takes place. None without a week.
EnsembleCardinalDomaine ListeCoursEtDomaineDeRessourceNumero(const TBaseXiCX& base, Cardinal ressource);
// The teachers whom a resource meets in these weeks.
TCardinalDynArray NumerosIntervenantsDePublic(const TBaseXiCX& base, Cardinal ressource, TypeDomaine domaine);

// Resource after resource: a student who belongs to two of them stands there twice.
TCardinalDynArray NumerosElevesDeCoursNumeroEtGenreRessource(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine,
                                                             TypeGenreRessource genre);
TCardinalDynArray NumerosElevesDeCoursNumero(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine);

}  // namespace TRequetesCours
