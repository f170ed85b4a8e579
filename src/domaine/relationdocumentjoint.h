/*
 * Defines a table whose records hold an Ident and no other field.
 */
#pragma once

#include "domaine/table.h"

struct TypeRelationDocumentJoint {
  Cardinal Ident = 0;
};

class TXiRelationDocumentJoint : public TXiCX<TypeRelationDocumentJoint> {
 public:
  explicit TXiRelationDocumentJoint(TBaseXiCX& base);
};
