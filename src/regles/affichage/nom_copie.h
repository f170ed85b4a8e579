#pragma once

#include <string>

#include "plateforme/types.h"

// Names for the copy of something, to be tried until one is free:
//
//   for (TNomCopie noms(nom, 30, 100); !noms.EssaisEpuises();) essayer(noms.NomSuivant());
class TNomCopie {
 public:
  enum class ChaineCopie { Avec, Sans };  // "Nom - Copie de", "Nom - Copie de  (2)"...; or "Nom (1)", "Nom (2)"...
  TNomCopie(std::string nomOrigine, Integer tailleMaxi, Integer nombreMaxEssai, ChaineCopie chaine = ChaineCopie::Avec);

  // The original name gives way so that it has no more characters than allowed. Empty for an empty name, and when
  // there is no room for what is added.
  std::string NomSuivant();
  bool EssaisEpuises() const { return FEssai >= FNombreMaxEssai; }

 private:
  std::string FNomOrigine, FChaineCopie;
  Integer FTailleMaxi, FNombreMaxEssai;
  Integer FEssai = 0;
};
