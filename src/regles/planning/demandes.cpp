#include "regles/planning/demandes.h"

#include "domaine/base_xi.h"
#include "domaine/reservations/demande_reservation.h"
#include "domaine/reservations/demande_reservation_ressource.h"
#include "domaine/ressources/ressource.h"
#include "types/collections/ensemble.h"

TCardinalDynArray TRequetesDemandeReservation::ListeRessource(const TBaseXiCX& base, Cardinal demande,
                                                              const TypeListeGenreRessource& genres) {
  EnsembleCardinal ressources;
  for (const Cardinal numero : base.DemandeReservationRessource.NumerosArticlesDeDemandeReservationNumero(demande)) {
    const Cardinal ressource = base.DemandeReservationRessource.Get(numero).NumeroRessource;
    if (base.Ressource.ArticleNumeroEstDeGenre(ressource, genres)) ressources.Add(ressource);
  }
  return {ressources.begin(), ressources.end()};
}

bool TDemandeReservation::EstUnCreneauValide(const TBaseXiCX& base, Cardinal demande) {
  const TypeDemandeReservation* article = base.DemandeReservation.TryGet(demande);
  return article && article->Place != TypeDemandeReservation::kSansCreneau;
}
