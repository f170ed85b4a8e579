/*
 * Gives modules the same article and searches as curricula.
 */
#pragma once

#include "domaine/cursus/cursus.h"

using TypeModule = TypeCursus;

class TXiModule : public TXiCursusOuModule {
 public:
  explicit TXiModule(TBaseXiCX& base);
};
