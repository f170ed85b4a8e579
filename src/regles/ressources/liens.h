#pragma once

#include "domaine/ressources/genre_ressource.h"
#include "regles/ressources/ressources.h"
#include "types/collections/collection.h"

class TBaseXiCX;

// How resources are tied: one holds another (a relation), or two parts share students (a link, without direction).

// --- Links between parts

enum class Extremites { Toutes, ClassesOuParties };
Cardinal LienPartieEntreRessources(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2,
                                   Extremites extremites = Extremites::ClassesOuParties);
bool ExisteLienPartie(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2);
bool ExisteLienPartieAvecObligation(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2, bool& obligatoire);
bool LienPartieDansClasse(const TBaseXiCX& base, Cardinal lien, Cardinal classe);
bool LienPartieEntreClassesDifferentes(const TBaseXiCX& base, Cardinal lien);
// Those that begin with the resource, then those that end with it.
TCardinalDynArray ListeLiensPartieDeRessource(const TBaseXiCX& base, Cardinal ressource, Meres meres = Meres::Toutes);
TCardinalDynArray ListeLiensPartieDeClasse(const TBaseXiCX& base, Cardinal classe);  // with both ends in it
TCardinalDynArray ListeLiensPartieEntreClassesDifferentes(const TBaseXiCX& base);

// --- Relations

struct TypeRelationsEntreRessources {
  Cardinal Relation12 = 0, Relation21 = 0;  // the first one holds the second one; the reverse
  explicit operator bool() const { return Relation12 != 0 || Relation21 != 0; }
};
TypeRelationsEntreRessources RelationsRessourcesEntre(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2);
bool RessourcesSontLiees(const TBaseXiCX& base, Cardinal ressource1, Cardinal ressource2);  // by a relation or a link
bool EstComposanteDeGroupe(const TBaseXiCX& base, Cardinal ressource, Cardinal groupe);
// The other resource of its kind that holds it, when there is just one: the group of a room.
Cardinal ConteneurUniqueDeMemeGenre(const TBaseXiCX& base, Cardinal ressource, TypeGenreRessource genre);
TCardinalDynArray ListeGroupesDeLaRessource(const TBaseXiCX& base, Cardinal ressource);
// What a class, or a resource of that kind, holds of that kind.
TCardinalDynArray ListeComposantesDeGenre(const TBaseXiCX& base, Cardinal ressource, TypeGenreRessource genre,
                                          Cardinal saufPartition = 0);
// The same, but a TD or an option that is asked for its own kind answers itself, then what is linked with it.
TCardinalDynArray ParcourirComposantesDeGenreDeRessource(const TBaseXiCX& base, Cardinal ressource,
                                                         TypeGenreRessource genre, Cardinal saufPartition = 0);
// The classes of a group, then its TDs, then its options.
TCardinalDynArray ListeComposantesDuGroupe(const TBaseXiCX& base, Cardinal groupe);
Cardinal NombrePartiesDeRessource(const TBaseXiCX& base, Cardinal ressource);

// --- The resources whose courses concern one. The order is that of the walk, and one may stand there twice.

// A class and its parts; for a part its class, itself and those linked with it.
TCardinalDynArray ClassesEtPartiesDeRessource(const TBaseXiCX& base, Cardinal ressource,
                                              TRequetesRessources::Parties parties);
struct TypeOptionsRessourcesLiees {
  bool AvecParties = false;      // a group brings what it holds, a part those linked with it
  bool Elargies = false;         // to linked parts of other classes
  bool GroupeDeLaSalle = false;  // a room of a group stands for the group and all its rooms
  bool SallesDuGroupe = false;   // a group of rooms brings its rooms
};
TCardinalDynArray ListeRessourcesLieesSelonOptions(const TBaseXiCX& base, Cardinal ressource,
                                                   TypeOptionsRessourcesLiees options);
TCardinalDynArray ListeRessourcesLiees(const TBaseXiCX& base, Cardinal ressource, bool avecParties, bool elargir);
// As ListeRessourcesLiees, each one once.
TCardinalDynArray ParcourirRessourceEtRessourcesTiees(const TBaseXiCX& base, Cardinal ressource, bool avecLiees,
                                                      bool avecAutres);

namespace TRessource {

TypeListeGenreRessource Genres(const TBaseXiCX& base, const TCardinalDynArray& ressources);  // 0 is passed over

struct TypeAjouts {
  bool PartiesDesClasses = false, ClassesDesParties = false, ComposantesDesGroupes = false;
};
// Without any addition the list comes back as it is.
TCardinalDynArray AjouterRessourcesLiees(const TBaseXiCX& base, const TCardinalDynArray& ressources, TypeAjouts ajouts);

struct TypeAssociations {
  bool LieesAuxClasses = false, LieesAuxGroupes = false;
  bool ClassesDesParties = false, LieesAuxParties = false;
  bool SallesDesGroupes = false;
  bool GroupesDesSalles = false;  // only without the former
};
TCardinalDynArray GetRessourceAssociee(const TBaseXiCX& base, const TCardinalDynArray& ressources,
                                       TypeAssociations associations);

}  // namespace TRessource
