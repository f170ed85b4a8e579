/*
 * Declares the table that links booking requests to the resources they want, each with its own
 * weeks, and finds the links of a resource whose request is in a given state. The state is held by
 * the request, so the search has to look into that other table.
 */
#include "domaine/reservations/demande_reservation_ressource.h"

#include "domaine/base_xi.h"

TXiDemandeReservationRessource::TXiDemandeReservationRessource(TBaseXiCX& base)
    : TXiCX(
          base,
          Declare<R>("TXiDemandeReservationRessource", "DEMRESERVATIONRESSOURCE")
              .champ("Ident", &R::Ident)
              .ref("NumeroDemandeReservation", &R::NumeroDemandeReservation, "TXiDemandeReservation", Nul::Interdit)
              .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
              .champ("DomaineRessource", &R::DomaineRessource)
              .champ("EtatRessourceDemande", &R::EtatRessourceDemande)
              .fichier(".RSR")
              .existeDepuis({7, 0, 0})
              .avant({7, 0, 99}, {4, "Ident", "NumeroDemandeReservation", "NumeroRessource", "EtatRessourceDemande"})) {
}

TCardinalDynArray TXiDemandeReservationRessource::NumerosArticlesDeRessourceNumeroEtDomaine(
    Cardinal ressource, TypeDomaine domaine, TypeEtatDemandeReservation etat) const {
  TCardinalDynArray relations = NumerosArticlesDeRessourceNumero(ressource);
  std::erase_if(relations, [&](Cardinal numero) {
    const R& relation = Get(numero);
    const TypeDemandeReservation* demande = FBase.DemandeReservation.TryGet(relation.NumeroDemandeReservation);
    // A link whose request cannot be found is dropped, as is one in another state or without a
    // common week.
    return !demande || demande->EtatDemande != etat || (relation.DomaineRessource & domaine).EstVide();
  });
  return relations;
}

// There, a request wants all its resources for the same weeks.
void TXiDemandeReservationRessource::ApresLecture(R& relation, ContexteLecture& contexte) const {
  // From 7.0.99 on, the file carries DomaineRessource itself, and copying would overwrite it:
  // 7.0.98 is filled in, 7.0.99 is left alone.
  if (contexte.version >= NumeroVersion{7, 0, 99}) return;
  // Needs the request to be loaded before its links.
  relation.DomaineRessource = FBase.DemandeReservation.Get(relation.NumeroDemandeReservation).DomaineDemande;
}
