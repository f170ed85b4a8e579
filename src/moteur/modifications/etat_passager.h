#pragma once

#include "moteur/netbase/net_base.h"

// Keeps a base in a state for the time of a block.
class EtatPassager {
 public:
  EtatPassager(TNetBase& base, TypeEtatBase etat) : FBase(base), FEtat(etat) { FBase.ActiverEtatBase(etat); }
  ~EtatPassager() { FBase.DesactiverEtatBase(FEtat); }
  EtatPassager(const EtatPassager&) = delete;
  EtatPassager& operator=(const EtatPassager&) = delete;

 private:
  TNetBase& FBase;
  TypeEtatBase FEtat;
};
