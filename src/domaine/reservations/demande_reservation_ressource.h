#pragma once

#include "domaine/reservations/demande_reservation.h"

enum TypeEtatRessourceDemande : std::uint8_t { erd_InitialLibre, erd_InitialProblemes, erd_Affectes };
using TypeEnsembleEtatRessourceReservation = EnsembleDe<TypeEtatRessourceDemande>;

// A resource that a booking request asks for.
struct TypeDemandeReservationRessource {
  Cardinal Ident = 0, NumeroDemandeReservation = 0, NumeroRessource = 0;
  TypeDomaine DomaineRessource;
  TypeEtatRessourceDemande EtatRessourceDemande = erd_InitialLibre;
};

class TXiDemandeReservationRessource : public TXiCX<TypeDemandeReservationRessource> {
 public:
  explicit TXiDemandeReservationRessource(TBaseXiCX& base);

  TCardinalDynArray NumerosArticlesDeDemandeReservationNumero(Cardinal demande) const { return Lister(2, demande); }
  TCardinalDynArray NumerosArticlesDeRessourceNumero(Cardinal ressource) const { return Lister(3, ressource); }
  // In some of these weeks, for requests in that state.
  TCardinalDynArray NumerosArticlesDeRessourceNumeroEtDomaine(Cardinal ressource, TypeDomaine domaine,
                                                              TypeEtatDemandeReservation etat) const;
  bool IlExisteAuMoinsUneRelationRessource(Cardinal ressource) const { return Trouver(3, ressource) != 0; }

 protected:
  void ApresLecture(R& relation, ContexteLecture& contexte) const override;
};
