#pragma once

#include "moteur/base_xi.h"
#include "utilisateurs/affectation_utilisateur.h"

// Who holds the user base: a program alone, the main server, which owns it, or a client, which has a copy.
enum TypeModeBaseUtilisateur : std::uint8_t { modeMono, modeSrv, modeCli };

// Who may work on which main server, and with which rights: a small base beside the timetable's.
class TBaseXiUtilisateurs : public TBaseXi {
 public:
  TBaseXiUtilisateurs(Cardinal rangBase, TypeModeBaseUtilisateur mode);

  // The steps of TXiFusionnable on all tables.
  void Desynchroniser();
  bool FusionnerAvec(const TBaseXiUtilisateurs& autre);
  void Synchroniser();

  const TypeModeBaseUtilisateur Mode;
  TXiUtilisateur& Utilisateur;
  TXiGroupeUtilisateurs& GroupeUtilisateurs;
  TXiProfilServeur& ProfilServeur;
  TXiAffectationUtilisateur& AffectationUtilisateur;
};
