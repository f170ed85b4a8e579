#include "moteur/index/recherche.h"

Cardinal TypeXiSearch::RangSuivant() const {
  if (FEtat == Etat::Debut) return FRang;
  if (FEtat == Etat::Fini) return 0;
  const Cardinal rang = FIndex.NumeroDuRang(FRang) == FNumero ? FRang : FIndex.RangDuNumero(FNumero);
  return rang < FRang ? 0 : rang + 1;
}

bool TypeXiSearch::MoveNext() {
  FRang = RangSuivant();
  FNumero = FIndex.NumeroDuRang(FRang);
  FEtat = FNumero == 0 ? Etat::Fini : Etat::EnCours;
  return FNumero != 0;
}
