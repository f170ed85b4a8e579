#pragma once

#include "domaine/table.h"

struct TypePublicationSurInternet {
  Cardinal Ident = 0;
};

class TXiPublicationSurInternet : public TXiCX<TypePublicationSurInternet> {
 public:
  explicit TXiPublicationSurInternet(TBaseXiCX& base);
};
