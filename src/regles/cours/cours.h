#pragma once

#include <optional>
#include <vector>

#include "domaine/ressources/genre_ressource.h"
#include "types/collections/collection.h"
#include "types/semaines/domaine.h"

class TBaseXiCX;

// The rules ask a base questions and change nothing. They take and answer article numbers, 0 for none; for a number
// without article they answer 0, nothing or an empty text. Lists of numbers are ascending and hold each one once,
// unless another order is told.

// A resource takes part in a course.
struct Visite {
  Cardinal Relation = 0;  // of several that stand together, the first one
  Cardinal Cours = 0, Ressource = 0;
  TypeGenreRessource Genre = TypeGenreRessource::Professeur;
  TypeDomaine Domaine;  // when, within the weeks that were asked for
};
using Visites = std::vector<Visite>;

// The weeks that count. Without a value: every relation, even one that has no week.
using Filtre = std::optional<TypeDomaine>;
inline constexpr TypeListeGenreRessource kToutesRessources(~Cardinal{0});
inline constexpr TypeListeGenreRessource kPublics = {TypeGenreRessource::Groupe, TypeGenreRessource::Classe,
                                                     TypeGenreRessource::TD, TypeGenreRessource::Option};
// Several relations may join the same course and resource, as many rooms of one group: together or each on its own.
enum class Liens { Reunis, Separes };

// Those that take place, or could, in some of the weeks. Fathers stand there beside their sons.
Visites CoursDeRessource(const TBaseXiCX& base, Cardinal ressource, const Filtre& filtre, Liens liens = Liens::Reunis);
// By kind, then by number.
Visites RessourcesDuCours(const TBaseXiCX& base, Cardinal cours, const TypeListeGenreRessource& genres,
                          const Filtre& filtre, Liens liens = Liens::Reunis);
// The same for those who ask again and again: `visites` is filled anew, and answered.
const Visites& CoursDeRessource(const TBaseXiCX& base, Cardinal ressource, const Filtre& filtre, Liens liens,
                                Visites& visites);
const Visites& RessourcesDuCours(const TBaseXiCX& base, Cardinal cours, const TypeListeGenreRessource& genres,
                                 const Filtre& filtre, Liens liens, Visites& visites);

// The weeks of all the relations between the two, whatever those of the course.
TypeDomaine DomaineDesRelations(const TBaseXiCX& base, Cardinal ressource, Cardinal cours);

struct PresenceDansCours {
  bool AvecDomaineCours = true;  // within the weeks of the course; else within its potential ones
  bool AvecStructure = false;    // or through what it holds; a TD or an option, through its class
  bool AvecLiensPartie = false;  // or through the parts of the same class that are linked with it
};
// The weeks in which a resource attends a course.
TypeDomaine DomaineRessourceDansCours(const TBaseXiCX& base, Cardinal ressource, Cardinal cours,
                                      const PresenceDansCours& presence = {});

namespace TRequetesCours {

TCardinalDynArray ListeRessourcesDeCoursNumero(const TBaseXiCX& base, Cardinal cours, const Filtre& filtre = {},
                                               const TypeListeGenreRessource& genres = kToutesRessources);
TCardinalDynArray NumerosCoursDeRessourceNumero(const TBaseXiCX& base, Cardinal ressource);

// The father of a son, 0 when it has lost him; any other course itself.
Cardinal NumeroPere(const TBaseXiCX& base, Cardinal cours);
// The booking request from which a course was made; a son without one of his own has that of his father. 0 for the
// other courses.
Cardinal GetNumeroDemandeDeReservation(const TBaseXiCX& base, Cardinal cours);

}  // namespace TRequetesCours
