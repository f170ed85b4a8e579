/*
 * Declares the rows that tie booking requests to resources, and finds those of one resource whose
 * request is in a given state. The state lies in the request, so the search joins each row with
 * the request table of the same base.
 */
#include "domaine/demandereservationressource.h"

#include "domaine/basexicx.h"

TXiDemandeReservationRessource::TXiDemandeReservationRessource(TBaseXiCX& base)
    : TXiCX(base,
            Declare<R>("TXiDemandeReservationRessource", "DEMRESERVATIONRESSOURCE")
                .champ("Ident", &R::Ident)
                .ref("NumeroDemandeReservation", &R::NumeroDemandeReservation, "TXiDemandeReservation", Nul::Interdit)
                .ref("NumeroRessource", &R::NumeroRessource, "TXiRessource", Nul::Interdit)
                .champ("DomaineRessource", &R::DomaineRessource)
                .champ("EtatRessourceDemande", &R::EtatRessourceDemande)
                .multiple({"NumeroDemandeReservation"})
                .multiple({"NumeroRessource"})
                .fichier(".RSR")
                .existeDepuis({7, 0, 0})) {}

TCardinalDynArray TXiDemandeReservationRessource::NumerosArticlesDeRessourceNumeroEtDomaine(
    Cardinal ressource, TypeDomaine domaine, TypeEtatDemandeReservation etat) const {
  TCardinalDynArray relations = NumerosArticlesDeRessourceNumero(ressource);
  std::erase_if(relations, [&](Cardinal numero) {
    const R& relation = Get(numero);
    // The null test must come first, as the next one reads the request. A row also goes when its
    // own domain, not that of the request, shares nothing with the domain asked for.
    const TypeDemandeReservation* demande = FBase.DemandeReservation.TryGet(relation.NumeroDemandeReservation);
    return !demande || demande->EtatDemande != etat || (relation.DomaineRessource & domaine).EstVide();
  });
  return relations;
}
