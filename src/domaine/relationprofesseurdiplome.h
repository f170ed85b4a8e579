/*
 * Defines a table whose records have an Ident, 0 by default, as sole field.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationProfesseurDiplome {
  Cardinal Ident = 0;
};

class TXiRelationProfesseurDiplome : public TXiCX<TypeRelationProfesseurDiplome> {
 public:
  explicit TXiRelationProfesseurDiplome(TBaseXiCX& base);
};
