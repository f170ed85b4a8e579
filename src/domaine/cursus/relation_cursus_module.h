#pragma once

#include "domaine/table.h"

// A module belongs to a curriculum.
struct TypeRelationCursusModule {
  Cardinal Ident = 0, NumeroCursus = 0, NumeroModule = 0;
};

class TXiRelationCursusModule : public TXiCX<TypeRelationCursusModule> {
 public:
  explicit TXiRelationCursusModule(TBaseXiCX& base);

  Cardinal NumeroArticleDeCursusEtModule(Cardinal cursus, Cardinal module) const { return Trouver(2, cursus, module); }
  TCardinalDynArray NumerosArticlesDeCursusNumero(Cardinal cursus) const { return Lister(2, cursus); }
  TCardinalDynArray NumerosArticlesDeModuleNumero(Cardinal module) const { return Lister(3, module); }
  TCardinalDynArray NumerosModulesDeCursusNumero(Cardinal cursus) const {
    return Extraire(&R::NumeroModule, 2, cursus);
  }
  TCardinalDynArray NumerosCursusDeModuleNumero(Cardinal module) const { return Extraire(&R::NumeroCursus, 3, module); }
};
