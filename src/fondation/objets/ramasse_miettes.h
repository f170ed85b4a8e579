#pragma once

#include <memory>
#include <vector>

#include "fondation/objets/objet_interfacable.h"
#include "fondation/objets/stockage_par_thread.h"

// Keeps fresh objects alive until the program is idle, so that they can be lent without an owner. It holds one
// reference of each: what somebody else keeps lives on.
class TServiceRamasseMiettes {
 public:
  using Objet = std::shared_ptr<TObjetInterfacable>;

  bool Ajouter(Objet objet);         // false when it was there
  bool Enlever(const Objet& objet);  // true when it was there
  // Lets go of what this thread and those that have ended put here, the newest first, and of what comes in meanwhile.
  // Called when nothing waits to be served, never inside a wait.
  void Collecter();

 private:
  TStockageParThread<std::vector<Objet>> FObjets;
};
