/*
 * Each row pairs one booking request with one resource. It carries its own domain and state, so
 * resources of the same request can differ in both, apart from the state of the request itself.
 */
#pragma once

#include "domaine/table.h"

enum TypeEtatRessourceDemande : std::uint8_t { erd_InitialLibre, erd_InitialProblemes, erd_Affectes };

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
};
