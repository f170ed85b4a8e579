/*
 * Links booking requests to the resources they ask for: an article names one request and one
 * resource, with the weeks concerned and a state. The table is searched from either side, through
 * one index by request and another by resource. Look-ups return article numbers, which the caller
 * then uses to reach the articles themselves.
 */
#pragma once

#include "domaine/reservations/demande_reservation.h"

enum TypeEtatRessourceDemande : std::uint8_t { erd_InitialLibre, erd_InitialProblemes, erd_Affectes };
using TypeEnsembleEtatRessourceReservation = EnsembleDe<TypeEtatRessourceDemande>;

// A resource that a booking request asks for.
struct TypeDemandeReservationRessource {
  Cardinal Ident = 0, NumeroDemandeReservation = 0, NumeroRessource = 0;
  TypeDomaine DomaineRessource;
  // An article that nobody has touched counts as erd_InitialLibre, so code that finds a problem or
  // assigns the resource has to change it.
  TypeEtatRessourceDemande EtatRessourceDemande = erd_InitialLibre;
};

class TXiDemandeReservationRessource : public TXiCX<TypeDemandeReservationRessource> {
 public:
  explicit TXiDemandeReservationRessource(TBaseXiCX& base);

  TCardinalDynArray NumerosArticlesDeDemandeReservationNumero(Cardinal demande) const {
    return FIndexParNumeroDemande.Lister(demande);
  }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const {
    return FIndexParNumeroRessource.Lister(ressource);
  }
  // In some of these weeks, for requests in that state.
  TCardinalDynArray NumerosArticlesDeRessourceNumeroEtDomaine(Cardinal ressource, TypeDomaine domaine,
                                                              TypeEtatDemandeReservation etat) const;
  // Trouver gives 0 when nothing matches, which is why 0 can't serve as the number of a real
  // article.
  bool IlExisteAuMoinsUneRelationRessource(Cardinal ressource) const {
    return FIndexParNumeroRessource.Trouver(ressource) != 0;
  }

  // Neither index is unique: a request may have several resources and a resource several requests,
  // and the indexes alone don't rule out the same pair twice.
  IndexMultiple<&R::NumeroDemandeReservation> FIndexParNumeroDemande{*this};
  IndexMultiple<&R::NumeroRessource> FIndexParNumeroRessource{*this};

 protected:
  void ApresLecture(R& relation, ContexteLecture& contexte) const override;
};
