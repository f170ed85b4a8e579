/*
 * Sets up accounts for tests through short calls that return the number of the new article, so
 * that one call feeds the next: a profile and a user first, then the assignment that ties them to
 * a group.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "utilisateurs/gestion_base_utilisateurs.h"

// A user base in memory, with its initial articles, and the verbs that fill it.
struct BaseDeComptes {
  explicit BaseDeComptes(TypeModeBaseUtilisateur mode = modeSrv) : Gestion(mode) {
    Gestion.GetNetBaseUTI().CreerBaseMemoire(nullptr, true);
  }

  Cardinal Profil(const std::string& nom, const std::string& port) {
    return Xi.ProfilServeur.Creer([&](TypeProfilServeur& profil) {
      profil.Nom = nom;
      profil.PortTcpEcoute = port;
    });
  }
  Cardinal Utilisateur(const std::string& login, std::string_view motDePasse = "") {
    return Xi.Utilisateur.Creer([&](TypeUtilisateur& utilisateur) {
      utilisateur.NomUtilisateur = "M. " + login;
      utilisateur.LoginUtilisateur = CrypterLogin(login);
      utilisateur.MotDePasse = CrypterMotDePasse(motDePasse);
    });
  }
  Cardinal Affecter(Cardinal utilisateur, std::string_view groupe, Cardinal profil) {
    return Xi.AffectationUtilisateur.Creer([&](TypeAffectationUtilisateur& affectation) {
      // The values follow the order of the fields, group before user; swapping the two numbers
      // would compile unnoticed.
      affectation = {0, profil, Xi.GroupeUtilisateurs.NumeroDeNom(groupe), utilisateur};
    });
  }

  TGestionBaseUtilisateurs Gestion;
  // Bound to the base inside Gestion, so it must stay declared after it.
  TBaseXiUtilisateurs& Xi = Gestion.GetBaseXiUTI();
};
