#pragma once

#include <map>
#include <string>
#include <string_view>

#include "fondation/objets/objet_interfacable.h"
#include "fondation/serialisation/formatter.h"

struct EListError : EReadError {
  EListError() : EReadError("Elément introuvable") {}
};

// What the objects of one serialisation find again by name where they arrive: a table that numbers belong to, a data
// item. Names are compared exactly.
class TContexteSerialisation : public TObjetInterfacable {
 public:
  // An absent name throws EListError.
  virtual TObjetInterfacable& GetObjetConnu(std::string_view nom) const;
  // Lent: it must outlive the context. Null takes the name out.
  virtual void SetObjetConnu(std::string_view nom, TObjetInterfacable* objet);

 private:
  std::map<std::string, TObjetInterfacable*, std::less<>> FObjetsConnus;
};
