#pragma once

#include <span>
#include <string_view>

#include "domaine/ressources/genre_ressource.h"
#include "domaine/ressources/ressource_ex.h"
#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// Rooms, classes and groups: what holds what. Whether a room stands for several, base.Ressource.EstUnGroupeDeSalles
// tells; the diplomas of a teacher, base.RelationProfesseurDiplome.

inline constexpr TypeListeGenreRessource kParties = {TypeGenreRessource::TD, TypeGenreRessource::Option};
inline constexpr TypeListeGenreRessource kClassesEtParties = {TypeGenreRessource::Classe, TypeGenreRessource::TD,
                                                              TypeGenreRessource::Option};

namespace TRequetesSalles {
Cardinal NumeroGroupeDeSalles(const TBaseXiCX& base, Cardinal salle);  // the group that holds a room
TCardinalDynArray ListeSallesDuGroupeDeSalles(const TBaseXiCX& base, Cardinal groupe);
TCardinalDynArray ListeRelationsSallesDuGroupeDeSalles(const TBaseXiCX& base, Cardinal groupe);
// Those of the list that are groups of rooms.
TCardinalDynArray GroupesDeSalles(const TBaseXiCX& base, std::span<const TypeRessourceEx> ressources);
}  // namespace TRequetesSalles

namespace TSalle {
Cardinal NombreOccurrences(const TBaseXiCX& base, Cardinal salle);  // how many rooms it stands for
}  // namespace TSalle

namespace TGroupe {
TCardinalDynArray ListeComposantesDeGroupeNumero(const TBaseXiCX& base, Cardinal groupe);  // classes, TDs and options
TypeRessourceExDynArray ListeComposantesExDeGroupeEx(const TBaseXiCX& base, TypeRessourceEx groupe);
}  // namespace TGroupe

namespace TRequetesRessources {

// The class of a TD or an option, the group of a room; any other resource itself.
Cardinal NumeroMere(const TBaseXiCX& base, Cardinal ressource);

enum class Parties { DuDiplome, Elargies };
// What a resource holds, in the order of its relations: the classes and parts of a group, the parts of a class, the
// rooms of a group. For a TD or an option itself, then the parts of its class that are linked with it, twice when they
// are linked both ways. Elargies: those of other classes too.
TCardinalDynArray ListePartiesDeRessourceNumero(const TBaseXiCX& base, Cardinal ressource, Parties parties);

// Of a group, a class or a group of rooms: all that it holds, itself left out; the relations that say so.
TCardinalDynArray ListeComposantesDuGroupe(const TBaseXiCX& base, Cardinal groupe);
TCardinalDynArray ListeRelationsDesComposantesDuGroupe(const TBaseXiCX& base, Cardinal groupe);
// The relations in which it holds another one or is held.
TCardinalDynArray ListeRelationsRessourcesDeRessourceNumero(const TBaseXiCX& base, Cardinal ressource);
TCardinalDynArray RelationsEnRessources(const TBaseXiCX& base, const TCardinalDynArray& relations);  // those held
// Both numbers must exist.
Cardinal NumeroRelationRessources(const TBaseXiCX& base, Cardinal contenant, Cardinal contenu);
bool LaRessourceNumeroEstDansLeGroupeNumero(const TBaseXiCX& base, Cardinal ressource, Cardinal groupe);

}  // namespace TRequetesRessources

// The highest limits that a teacher can be given: days in the year, days and half-days in a week.
inline constexpr Integer BorneJoursParAnMaximum = 364;
Integer NombreJoursOuvres(const TBaseXiCX& base);
Integer NombreDemiJoursOuvres(const TBaseXiCX& base);

namespace TRequetesDisponibilite {
// The weeks in which it refuses every place.
TypeDomaine DomaineRessourceTotalementIndisponible(const TBaseXiCX& base, Cardinal ressource);
}  // namespace TRequetesDisponibilite

// The class of a TD or an option, a class itself; 0 for the other kinds.
Cardinal NumeroClasseDeRessource(const TBaseXiCX& base, Cardinal ressource);
// Those of that kind that hold the resource, as the class of a TD.
TCardinalDynArray ListeRessourcesDeGenreContenantRessource(const TBaseXiCX& base, Cardinal ressource,
                                                           TypeGenreRessource genre);
enum class Meres { Toutes, LaMeme, UneAutre };
// The other ends of the links between parts: of those that begin with the resource, then of those that end with it.
TCardinalDynArray ListeRessourcesLieesParLiensPartie(const TBaseXiCX& base, Cardinal ressource,
                                                     Meres meres = Meres::Toutes);

// By name, then by code, without the one that stands for none.
TCardinalDynArray ListeRessourcesDuGenreParNom(const TBaseXiCX& base, TypeGenreRessource genre);
TCardinalDynArray ListeRessourcesDuGenreParCode(const TBaseXiCX& base, TypeGenreRessource genre);  // then by name
// With the one that stands for none, which comes first.
TCardinalDynArray ParcourirRessourcesDuGenre(const TBaseXiCX& base, TypeGenreRessource genre);
Cardinal PremiereRessourceDuGenre(const TBaseXiCX& base, TypeGenreRessource genre);
Cardinal NombreRessourcesDuGenre(const TBaseXiCX& base, TypeGenreRessource genre);

TCardinalDynArray MatieresDesCoursDeRessource(const TBaseXiCX& base, Cardinal ressource);

// Logins, letter for letter; an empty one is nobody's.
Cardinal RessourceDuGenreParIdentifiant(const TBaseXiCX& base, TypeGenreRessource genre, std::string_view identifiant);
Cardinal ProfesseurParIdentifiantCAS(const TBaseXiCX& base, std::string_view identifiant);
