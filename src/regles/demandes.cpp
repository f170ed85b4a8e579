/*
 * Gathers the resources attached to a booking request that are of the wanted kinds, and tells
 * whether a request has a time slot.
 */
#include "regles/demandes.h"

#include "domaine/basexicx.h"
#include "domaine/demandereservation.h"
#include "domaine/demandereservationressource.h"
#include "domaine/ressource.h"
#include "types/ensemble.h"

TCardinalDynArray TRequetesDemandeReservation::ListeRessource(const TBaseXiCX& base, Cardinal demande,
                                                              const TypeListeGenreRessource& genres) {
  // A set, so a resource named by several lines of the request comes out once.
  EnsembleCardinal ressources;
  for (const Cardinal numero : base.DemandeReservationRessource.NumerosArticlesDeDemandeReservationNumero(demande)) {
    const Cardinal ressource = base.DemandeReservationRessource.Get(numero).NumeroRessource;
    // The kind is read from the resource, not from the request's line.
    if (base.Ressource.ArticleNumeroEstDeGenre(ressource, genres)) ressources.Add(ressource);
  }
  return {ressources.begin(), ressources.end()};
}

bool TDemandeReservation::EstUnCreneauValide(const TBaseXiCX& base, Cardinal demande) {
  const TypeDemandeReservation* article = base.DemandeReservation.TryGet(demande);
  // A request that does not exist gives false, just like one whose place is kSansCreneau.
  return article && article->Place != TypeDemandeReservation::kSansCreneau;
}
