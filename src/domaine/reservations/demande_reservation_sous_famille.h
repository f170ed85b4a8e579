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
    return Trouver(2, demande, sousFamille);
  }
  TCardinalDynArray NumerosArticlesDeDemandeReservationNumero(Cardinal demande) const { return Lister(2, demande); }
  TCardinalDynArray NumerosArticlesDeSousFamilleNumero(Cardinal sousFamille) const { return Lister(3, sousFamille); }
  TCardinalDynArray NumerosSousFamillesDeDemandeReservationNumero(Cardinal demande) const {
    return Extraire(&R::NumeroSousFamille, 2, demande);
  }
  TCardinalDynArray NumerosDemandesReservationDeSousFamilleNumero(Cardinal sousFamille) const {
    return Extraire(&R::NumeroDemandeReservation, 3, sousFamille);
  }
  bool IlExisteAuMoinsUneRelationFamille(Cardinal sousFamille) const { return Trouver(3, sousFamille) != 0; }
};
