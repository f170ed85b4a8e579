/*
 * Fills the service operations for resources of the kinds Option and TD: creating one in a
 * partition, creating one in each partition of a list, and changing HorsEnseignement on a TD. Both
 * Definir first fill the common resource operations through the base interface, then add their
 * own. The operations are lambdas that hold a reference to c, so c must live as long as s is used.
 */
#include "domaine/ressources/partition.h"
#include "services/interfaces/ressources/publics.h"
#include "services/ressources/ressources.h"

using enum TypeGenreRessource;

namespace {

// The parameter partie is a copy used as a template: only its Partition changes from one turn to
// the next. Its Code and Nom are views on the caller's strings, so it must not be kept after the
// call.
IResultat CreerDansChaquePartition(TServiceCX& c, TypeRessourceACreer partie, const TCardinalDynArray& partitions,
                                   TypeOptionOperationTableau option, TCardinalDynArray& creees) {
  return ToutOuRienSiAnnulation(c, option, [&] {
    return c.Tableau(c.Base.Partition, partitions, option, [&](Cardinal partition) {
      partie.Partition = partition;
      // A partition whose creation throws adds no number here.
      creees.push_back(CreerRessource(c, partie));
    });
  });
}

}  // namespace

// A part has no headcount of its own at first, whatever is asked.

void Definir(IServiceOption& s, TServiceCX& c) {
  Definir(static_cast<IServiceRessource&>(s), c);

  s.Creer = [&c](const std::string& code, const std::string& nom, Cardinal partition, Cardinal, Cardinal& cree) {
    cree = CreerRessource(c, {.Genre = Option, .Code = code, .Nom = nom, .Partition = partition});
  };
  s.CreerPourTableauPartition = [&c](const std::string& code, const std::string& nom,
                                     const TCardinalDynArray& partitions, Cardinal, TypeOptionOperationTableau option,
                                     TCardinalDynArray& creees) {
    return CreerDansChaquePartition(c, {Option, code, nom}, partitions, option, creees);
  };
}

void Definir(IServiceTD& s, TServiceCX& c) {
  Definir(static_cast<IServiceRessource&>(s), c);

  s.Creer = [&c](const std::string& code, const std::string& nom, Cardinal partition, bool lier, Cardinal,
                 Cardinal& cree) {
    cree = CreerRessource(c, {.Genre = TD, .Code = code, .Nom = nom, .Partition = partition, .LierAuxAutresTD = lier});
  };
  s.CreerPourTableauPartition = [&c](const std::string& code, const std::string& nom,
                                     const TCardinalDynArray& partitions, bool lier, Cardinal,
                                     TypeOptionOperationTableau option, TCardinalDynArray& creees) {
    return CreerDansChaquePartition(c, {.Genre = TD, .Code = code, .Nom = nom, .LierAuxAutresTD = lier}, partitions,
                                    option, creees);
  };
  s.ModifierHorsEnseignement = [&c](Cardinal td, bool horsEnseignement) {
    // The right comes first, then the kind: a number that is not a TD is refused even to a user
    // who has the right.
    c.Exiger(TypeDroit::ModificationDeTD);
    VerifierModifiableDuGenre(c.Base.Ressource, td, {TD});
    c.Base.Ressource.Modifier(td, [&](TypeRessource& ressource) { ressource.HorsEnseignement = horsEnseignement; });
  };
  s.ModifierHorsEnseignementTableau = c.EnTableau(s.ModifierHorsEnseignement);
}
