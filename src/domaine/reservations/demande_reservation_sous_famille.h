/*
 * Links booking requests to sub-families, one article for each pair. The index on the pair answers
 * questions about a request, the other one those about a sub-family. Callers can get the article
 * numbers, or directly the numbers found at the other end of the links.
 */
#pragma once

#include "domaine/table.h"

// A sub-family that the rooms of a booking request are to belong to: rooms with a screen, for instance.
struct TypeDemandeReservationSousFamille {
  Cardinal Ident = 0, NumeroDemandeReservation = 0, NumeroSousFamille = 0;
};

class TXiDemandeReservationSousFamille : public TXiCX<TypeDemandeReservationSousFamille> {
 public:
  explicit TXiDemandeReservationSousFamille(TBaseXiCX& base);

  Cardinal NumeroArticleDeNumeroDemandeEtSousFamille(Cardinal demande, Cardinal sousFamille) const {
    return FIndexParNumeroDemandeEtSousFamille.Trouver(demande, sousFamille);
  }
  TCardinalDynArray NumerosArticlesDeDemandeReservationNumero(Cardinal demande) const {
    return FIndexParNumeroDemandeEtSousFamille.Lister(demande);
  }
  TCardinalDynArray NumerosArticlesDeSousFamilleNumero(Cardinal sousFamille) const {
    return FIndexParSousFamille.Lister(sousFamille);
  }
  // Takes the sub-families out of the matching articles, so the caller gets sub-family numbers and
  // not article numbers.
  TCardinalDynArray NumerosSousFamillesDeDemandeReservationNumero(Cardinal demande) const {
    return FIndexParNumeroDemandeEtSousFamille.Extraire(&R::NumeroSousFamille, demande);
  }
  TCardinalDynArray NumerosDemandesReservationDeSousFamilleNumero(Cardinal sousFamille) const {
    return FIndexParSousFamille.Extraire(&R::NumeroDemandeReservation, sousFamille);
  }
  // One match is enough here, so no list is built; 0 means that no request uses the sub-family.
  bool IlExisteAuMoinsUneRelationFamille(Cardinal sousFamille) const {
    return FIndexParSousFamille.Trouver(sousFamille) != 0;
  }

  // The request must stay the first field, as Lister and Extraire are called with it alone:
  // request 5 with sub-families 2 and 9 has the keys (5, 2) and (5, 9), both found by 5.
  IndexUnique<&R::NumeroDemandeReservation, &R::NumeroSousFamille> FIndexParNumeroDemandeEtSousFamille{*this};
  IndexMultiple<&R::NumeroSousFamille> FIndexParSousFamille{*this};
};
