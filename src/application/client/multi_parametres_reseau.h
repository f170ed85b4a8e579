// Only the product's other programs use it.
#pragma once

#include <map>

#include "application/client/parametres_reseau_client.h"

// Several ways to the main server, each under a name, and the one that is chosen.
class TMultiParametresReseau {
 public:
  // False, and nothing is added, for an empty name or one that is taken.
  bool AjouterJeuParametres(const std::string& nom, const TParametresReseauClientCx& jeu) {
    return !nom.empty() && FJeuxParametresReseau.try_emplace(nom, jeu).second;
  }
  void SetNomJeuCourant(const std::string& nom) {  // an unknown name changes nothing
    if (GetJeuParametres(nom)) FNomJeuCourant = nom;
  }
  // Null when there is none.
  TParametresReseauClientCx* GetJeuParametres(const std::string& nom) {
    const auto trouve = FJeuxParametresReseau.find(nom);
    return trouve == FJeuxParametresReseau.end() ? nullptr : &trouve->second;
  }
  TParametresReseauClientCx* GetCourants() { return GetJeuParametres(FNomJeuCourant); }
  bool Verifier() { return GetCourants() && GetCourants()->Verifier(); }

 private:
  std::map<std::string, TParametresReseauClientCx> FJeuxParametresReseau;
  std::string FNomJeuCourant;
};
