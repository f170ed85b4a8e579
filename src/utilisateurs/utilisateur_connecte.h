#pragma once

#include "utilisateurs/droits.h"

class TBaseXiUtilisateurs;

// In whose name the work is done, and what he may do. Every answer is read from the user base as it is now.
class IUtilisateurConnecte {
 public:
  virtual ~IUtilisateurConnecte() = default;

  virtual bool ALeDroit(TypeDroit droit) const = 0;
  virtual TypeGenreAutorisation AutorisationsUtilisateurConnecte() const = 0;
  virtual bool EstAdministrateurDuProfil() const = 0;  // the main server alone can tell: false in its clients
  virtual bool EstSuperUtilisateur() const = 0;

  // 0 for nobody. Numbers are those of the user base.
  virtual Cardinal GetIdent() const = 0;
  virtual Cardinal GetNumero() const = 0;
  virtual Cardinal NumeroProfilServeurEnCours() const = 0;
  virtual const TBaseXiUtilisateurs& BaseUtilisateurs() const = 0;
};
