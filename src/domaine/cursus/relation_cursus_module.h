/*
 * Defines the link between curricula and modules, many to many. Two indexes hold the same pair in
 * opposite orders, so that each end can be searched by its first part.
 */
#pragma once

#include "domaine/table.h"

// A module belongs to a curriculum.
struct TypeRelationCursusModule {
  Cardinal Ident = 0, NumeroCursus = 0, NumeroModule = 0;
};

class TXiRelationCursusModule : public TXiCX<TypeRelationCursusModule> {
 public:
  explicit TXiRelationCursusModule(TBaseXiCX& base);

  Cardinal NumeroArticleDeCursusEtModule(Cardinal cursus, Cardinal module) const {
    return FIndexParCursusEtModule.Trouver(cursus, module);
  }
  TCardinalDynArray NumerosArticlesDeCursusNumero(Cardinal cursus) const {
    return FIndexParCursusEtModule.Lister(cursus);
  }
  TCardinalDynArray NumerosArticlesDeModuleNumero(Cardinal module) const {
    return FIndexParModuleEtCursus.Lister(module);
  }
  TCardinalDynArray NumerosModulesDeCursusNumero(Cardinal cursus) const {
    return FIndexParCursusEtModule.Extraire(&R::NumeroModule, cursus);
  }
  TCardinalDynArray NumerosCursusDeModuleNumero(Cardinal module) const {
    return FIndexParModuleEtCursus.Extraire(&R::NumeroCursus, module);
  }

  // Forbids linking a module twice to one curriculum.
  IndexUnique<&R::NumeroCursus, &R::NumeroModule> FIndexParCursusEtModule{*this};
  // Need not be unique, since the index above already refuses a repeated pair.
  IndexMultiple<&R::NumeroModule, &R::NumeroCursus> FIndexParModuleEtCursus{*this};
};
