#pragma once

#include "fondation/objets/multicast_event.h"

class TBaseXiCX;
class TBaseXiUtilisateurs;

// Has the timetable's copies of users and groups name their originals, as long as it lives. Both bases are lent; the
// users must be there before the timetable is read.
class TLienCopiesUtilisateurs {
 public:
  TLienCopiesUtilisateurs(TBaseXiCX& emploiDuTemps, TBaseXiUtilisateurs& utilisateurs);
  ~TLienCopiesUtilisateurs();
  TLienCopiesUtilisateurs(const TLienCopiesUtilisateurs&) = delete;

 private:
  TBaseXiCX& FEmploiDuTemps;
  AbonnementEvenement FUtilisateurs, FGroupes;
};
