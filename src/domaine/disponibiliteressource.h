/*
 * A table for availabilities of resources whose rows hold just their Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeDisponibiliteRessource {
  Cardinal Ident = 0;
};

class TXiDisponibiliteRessource : public TXiCX<TypeDisponibiliteRessource> {
 public:
  explicit TXiDisponibiliteRessource(TBaseXiCX& base);
};
