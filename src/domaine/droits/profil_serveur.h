#pragma once

#include "moteur/tables/client_serveur.h"

// The server profile under which this program is logged in to the main server: rights depend on it. The program has one
// of these; the connection keeps it up to date.
class TProfilServeurEnCours {
 public:
  Cardinal GetIdentProfilServeurEnCours() const { return FIdent; }  // 0 when not connected
  void SetIdentProfilServeurEnCours(Cardinal ident) { FIdent = ident; }
  // Its article in the user base's table of profiles; 0 when there is none, or no table.
  Cardinal NumeroProfilServeurEnCours(const TXiClientServeur_* profils) const {
    return profils ? profils->IdentEnNumero(FIdent) : 0;
  }

 private:
  Cardinal FIdent = 0;
};
