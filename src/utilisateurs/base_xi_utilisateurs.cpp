#include "utilisateurs/base_xi_utilisateurs.h"

TBaseXiUtilisateurs::TBaseXiUtilisateurs(Cardinal rangBase, TypeModeBaseUtilisateur mode)
    : TBaseXi(rangBase),
      Mode(mode),
      Utilisateur(AjouterTable<TXiUtilisateur>()),
      GroupeUtilisateurs(AjouterTable<TXiGroupeUtilisateurs>()),
      ProfilServeur(AjouterTable<TXiProfilServeur>()),
      AffectationUtilisateur(AjouterTable<TXiAffectationUtilisateur>(ProfilServeur, Utilisateur, GroupeUtilisateurs)) {
  DeclarerReferences();
}

void TBaseXiUtilisateurs::Desynchroniser() {
  Utilisateur.Desynchroniser();
  GroupeUtilisateurs.Desynchroniser();
  ProfilServeur.Desynchroniser();
  AffectationUtilisateur.Desynchroniser();
}

// Assignments come last: they name the articles of the three others.
bool TBaseXiUtilisateurs::FusionnerAvec(const TBaseXiUtilisateurs& autre) {
  bool toutPris = Utilisateur.FusionnerAvec(autre.Utilisateur);
  toutPris &= GroupeUtilisateurs.FusionnerAvec(autre.GroupeUtilisateurs);
  toutPris &= ProfilServeur.FusionnerAvec(autre.ProfilServeur);
  toutPris &= AffectationUtilisateur.FusionnerAvec(autre.AffectationUtilisateur);
  return toutPris;
}

void TBaseXiUtilisateurs::Synchroniser() {
  Utilisateur.Synchroniser();
  GroupeUtilisateurs.Synchroniser();
  ProfilServeur.Synchroniser();
  AffectationUtilisateur.Synchroniser();
}
