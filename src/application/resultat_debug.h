#pragma once

#include "application/langues/traductions.h"
#include "fondation/resultats/resultat.h"

inline constexpr Texte RS_ContexteIncorrect{"ResultatDebug_RS_ContexteIncorrect", "Contexte d'appel incorrect"};

// A service was called with arguments that contradict each other or the data.
class TResultatBaseContexteIncorrect : public TResultat {
 public:
  std::string_view NomClasse() const override { return "TResultatBaseContexteIncorrect"; }
  std::string GetMessage() const override { return RS_ContexteIncorrect(); }
  bool GetEstUneErreur() const override { return true; }
};
