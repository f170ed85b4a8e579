#pragma once

#include <string_view>

#include "domaine/ressources/ressource_ex.h"
#include "regles/cours/cours.h"

// What one course is: its weeks, its length, its subject, how it is shown.

// The weeks of a placed course, be it a father; the potential ones of another.
TypeDomaine DomaineEffectifCoursNumero(const TBaseXiCX& base, Cardinal cours);
bool CoursEstImpose(const TBaseXiCX& base, Cardinal cours);  // never a father

namespace TRequetesCours {
std::string_view NomRegroupementDeCoursNumero(const TBaseXiCX& base, Cardinal cours);
// In half places; for a father, those of its sons.
Cardinal DureePlaceeDuCoursNumeroSurDomaine(const TBaseXiCX& base, Cardinal cours, TypeDomaine domaine);
Cardinal DureeAnnuelleDuCoursNumero(const TBaseXiCX& base, Cardinal cours);
bool AuMoinsUnCoursAvecAppelOblig(const TBaseXiCX& base);
}  // namespace TRequetesCours

enum TypeGenreAffichageCouleurCours : std::uint8_t { ACP_Matiere, ACP_Typologie, ACP_Site };

namespace TCours {

// White where there is none to show.
TColor GetCouleur(const TBaseXiCX& base, Cardinal cours, TypeGenreAffichageCouleurCours affichage, TypeDomaine domaine);
// With the subject as that resource or that student knows it.
TColor GetCouleurPersonnalisee(const TBaseXiCX& base, Cardinal cours, const TypeRessourceEx& ressource,
                               TypeGenreAffichageCouleurCours affichage, TypeDomaine domaine);

// `parNom`: by kind, name, first name and code instead of by number.
TCardinalDynArray ListeRessourcesDeCoursNumeroPourAffichage(const TBaseXiCX& base, Cardinal cours,
                                                            const TypeListeGenreRessource& genres, TypeDomaine domaine,
                                                            bool parNom);
// Where they stand among all resources in that order.
TCardinalDynArray ListeRangRessourcesDeCoursNumero(const TBaseXiCX& base, Cardinal cours,
                                                   const TypeListeGenreRessource& genres, TypeDomaine domaine);
// Those that have sessions: placed, and no fathers.
TCardinalDynArray GetTableauCoursDeMatiere(const TBaseXiCX& base, Cardinal matiere);

}  // namespace TCours

// A father whose sons may differ has the subject only when all of them have it.
bool CoursEstDeLaMatiere(const TBaseXiCX& base, Cardinal cours, Cardinal matiere);
Cardinal NombreCoursDeMatiereEtRessource(const TBaseXiCX& base, Cardinal matiere, Cardinal ressource);
// Whether the second is kept apart from the first. A subject whose hours of a day are limited never is from itself.
bool MatieresIncompatibles(const TBaseXiCX& base, Cardinal matiere1, Cardinal matiere2);
bool CursusUtiliseParRessources(const TBaseXiCX& base, Cardinal cursus);
bool ModuleUtiliseDansCursus(const TBaseXiCX& base, Cardinal module);
