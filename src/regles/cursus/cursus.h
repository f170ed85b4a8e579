#pragma once

#include <string_view>

#include "domaine/cursus/matiere_cursus.h"
#include "types/collections/collection.h"

class TBaseXiCX;

// What curricula and modules teach. An element is one or the other, as its TypeGenreApport says. A "matière cursus" is
// a subject within an element; an "apport" gives it hours of one typology.
namespace TRequetesCursus {

enum class Modules { Exclus, Inclus };  // whether a curriculum counts with what its modules hold

// --- Hours

Integer DureeTotaleMatiereCursus(const TBaseXiCX& base, Cardinal matiereCursus);
Integer DureeTotaleModule(const TBaseXiCX& base, Cardinal module);
Integer DureeTotaleCursus(const TBaseXiCX& base, Cardinal cursus);
// In seconds, where the others are in hundredths of an hour.
Integer DureeMatiereDeTypeDansCursusDeRessource(const TBaseXiCX& base, Cardinal ressource, Cardinal matiere,
                                                Cardinal type);

// --- What a resource follows

TCardinalDynArray NumerosApportsCursusDeRessource(const TBaseXiCX& base, Cardinal ressource);
TCardinalDynArray NumerosMatieresDesCursusDeLaRessource(const TBaseXiCX& base, Cardinal ressource);
Cardinal NumeroMatiereDeLApportCursus(const TBaseXiCX& base, Cardinal apport);
TCardinalDynArray NumerosMatiereCursusDeRessourceCursus(const TBaseXiCX& base, Cardinal ressourceCursus);

// --- Subjects and modules. What is asked of all elements of a list holds for an empty one, but it has nothing in
// common. `libelle` names a choice among subjects.

TCardinalDynArray NumerosMatieresDeLElementDuGenre(const TBaseXiCX& base, Cardinal element, TypeGenreApport genre,
                                                   Modules modules);
TCardinalDynArray NumerosMatieresObligatoiresDeLElementDuGenre(const TBaseXiCX& base, Cardinal element,
                                                               TypeGenreApport genre, Modules modules);
TCardinalDynArray NoMatieresDeLElementDuGenreDeNatureEtLibelle(const TBaseXiCX& base, Cardinal element,
                                                               TypeGenreApport genre, TypeNatureApport nature,
                                                               std::string_view libelle, Modules modules);
TCardinalDynArray MatieresCommunesAuxElementsDuGenre(const TBaseXiCX& base, const TCardinalDynArray& elements,
                                                     TypeGenreApport genre);
bool LaMatiereEstDansTousLesElementsDuGenre(const TBaseXiCX& base, Cardinal matiere, TypeGenreApport genre,
                                            TypeNatureApport nature, std::string_view libelle,
                                            const TCardinalDynArray& elements, Modules modules);
TCardinalDynArray ModulesCommunsAuxCursus(const TBaseXiCX& base, const TCardinalDynArray& cursus);
bool LeModuleEstDansTousLesCursus(const TBaseXiCX& base, Cardinal module, const TCardinalDynArray& cursus);
bool LaMatiereCursusEstDansLeCursus(const TBaseXiCX& base, Cardinal cursus, Cardinal matiereCursus);
bool VerificationMatiereExisteDansLesCursus(const TBaseXiCX& base, Cardinal matiere, const TCardinalDynArray& cursus);

// --- The names of choices, whatever their letter case

bool LeLibelleMatCursusEstDansTsLesElements(const TBaseXiCX& base, std::string_view libelle,
                                            const TCardinalDynArray& elements, TypeGenreApport genre, Modules modules);
Cardinal NumeroLibelleMatiereAuChoixDeNomPourLElementDuGenre(const TBaseXiCX& base, Cardinal element,
                                                             TypeGenreApport genre, std::string_view libelle);
// Of the first subject that bears it; without any, 0 and ApportModule.
Cardinal NumeroElementDeLibelleMatiereCursus(const TBaseXiCX& base, Cardinal libelle);
TypeGenreApport GenreApportDeLibelleMatiereCursus(const TBaseXiCX& base, Cardinal libelle);
bool VerificationLibelleExisteDansLesCursus(const TBaseXiCX& base, std::string_view libelle,
                                            const TCardinalDynArray& cursus);
bool VerificationLibelleExisteDansLeModule(const TBaseXiCX& base, std::string_view libelle, Cardinal module);

}  // namespace TRequetesCursus
