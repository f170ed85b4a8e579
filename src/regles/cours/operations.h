#pragma once

#include <string>

#include "domaine/cours/cours.h"

std::string IntituleOperation(TypeOperationUtilisateur operation);

// As long as it lives, the table knows what the user is doing to courses. Of several, the outermost one tells.
class [[nodiscard]] TNotifieurDebutFinOperationCours {
 public:
  TNotifieurDebutFinOperationCours(TypeOperationUtilisateur operation, TXiCours& cours)
      : FXiCours(cours), FPrimaire(cours.NotifierDebutOperation(operation)) {}
  ~TNotifieurDebutFinOperationCours() { FXiCours.NotifierFinOperation(FPrimaire); }
  TNotifieurDebutFinOperationCours(const TNotifieurDebutFinOperationCours&) = delete;
  TNotifieurDebutFinOperationCours& operator=(const TNotifieurDebutFinOperationCours&) = delete;

 private:
  TXiCours& FXiCours;
  bool FPrimaire;
};
