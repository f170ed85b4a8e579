/*
 * A table of attached documents whose rows hold just their Ident.
 */
#pragma once

#include "domaine/table.h"

struct TypeDocumentJoint {
  Cardinal Ident = 0;
};

class TXiDocumentJoint : public TXiCX<TypeDocumentJoint> {
 public:
  explicit TXiDocumentJoint(TBaseXiCX& base);
};
