/*
 * Keeps course notes in a table whose text index allows several equal texts.
 */
#pragma once

#include "domaine/table.h"

// A note that courses carry.
struct TypeMemoCours {
  Cardinal Ident = 0;
  std::string Texte;
};

class TXiMemoCours : public TXiCX<TypeMemoCours> {
 public:
  explicit TXiMemoCours(TBaseXiCX& base);

  IndexMultiple<&R::Texte> FIndexParTexte{*this};
};
