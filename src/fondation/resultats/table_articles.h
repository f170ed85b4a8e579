#pragma once

#include <string>

#include "fondation/objets/objet_interfacable.h"
#include "plateforme/types.h"

// The table that article numbers belong to. Numbers are local to a process: articles travel by their Idents. An article
// that is gone, as one that the operation itself has deleted, is 0 both ways.
class ITableArticles : public TObjetInterfacable {
 public:
  virtual std::string NomTable() const = 0;  // by which a serialisation context knows it
  virtual Cardinal NumeroEnIdent(Cardinal numero) const = 0;
  virtual Cardinal IdentEnNumero(Cardinal ident) const = 0;
};
