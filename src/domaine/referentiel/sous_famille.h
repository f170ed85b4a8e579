#pragma once

#include "domaine/table.h"
#include "types/collections/ensemble.h"

struct TypeSousFamille {
  Cardinal Ident = 0, NumeroFamille = 0;
  std::string Nom;
};

class TXiSousFamille : public TXiCX<TypeSousFamille> {
 public:
  explicit TXiSousFamille(TBaseXiCX& base);

  Cardinal NumeroArticleDeFamilleEtNom(Cardinal famille, std::string_view nom) const {
    return FIndexParFamilleEtNom.Trouver(famille, nom);
  }
  TCardinalDynArray NumerosArticlesDeFamilleNumero(Cardinal famille) const {
    return FIndexParFamilleEtNom.Lister(famille);
  }  // by name

  // Those that training needs in the family "CFA" stay as they are while it is on.
  void AjouterSousFamilleCFA(Cardinal numero) { FArticlesCFA.Add(numero); }
  bool EstSupprimable(Cardinal numero) const override;
  bool EstModifiable(Cardinal numero) const override { return EstSupprimable(numero); }
  void Vider() override;

  IndexUnique<&R::NumeroFamille, &R::Nom> FIndexParFamilleEtNom{*this};

 private:
  EnsembleCardinal FArticlesCFA;
};
