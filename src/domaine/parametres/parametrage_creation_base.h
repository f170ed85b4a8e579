// Only the product's other programs use it.
#pragma once

#include "domaine/net_base.h"

// The choices that shape a new base:
//
//   netBase.CreerBaseAvecFichiers(nom, TSupParametrageCreationBase{.PlacesParHeure = 4, .NomBaseComplet = nom});
struct TSupParametrageCreationBase {
  TJoursOuvres JoursOuvres = {};
  Integer PlacesParHeure = 2;
  Integer HeuresParJour = 10;
  std::filesystem::path NomBaseComplet = {};  // its backups will stand beside it

  void Parametrer(TNetBaseCX& netBase) const;
  void operator()(TNetBase& netBase) const { Parametrer(dynamic_cast<TNetBaseCX&>(netBase)); }
  void Assign(const TSupParametrageCreationBase& source);  // but for the name
};
