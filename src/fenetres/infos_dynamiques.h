#pragma once

#include "application/reglages/registre_application.h"
#include "application/version.h"
#include "types/cryptage/login_crypte.h"

// The maker's news. This program fetches none: it only keeps what it would ask with.

struct TypeDemandeInfosDynamiques {
  std::string Produit, Composant, IDLangue, PaysDistribution;
  Integer Vs = 0;
  TypeVersion Version;
};
TypeDemandeInfosDynamiques InitDemandeInfosDynamiques();

struct TInfosDynamiques {
  static Integer LireStatut(TRegistreApplication& registre);  // 0 when none is stored
};

struct TGestionInfosDynamiques {
  static constexpr bool Actif = false;

  Integer Statut = 0;
  TypeDemandeInfosDynamiques Demande;
  std::uint8_t TypeUtilisateurs = 0;  // 1: somebody is connected
  TypeLoginCrypte Login;

  void NotifierUtilisateur(const TypeLoginCrypte& login) {
    TypeUtilisateurs = 1;
    Login = login;
  }
};
