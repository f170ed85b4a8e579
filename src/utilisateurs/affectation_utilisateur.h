#pragma once

#include "utilisateurs/groupe_utilisateurs.h"
#include "utilisateurs/profil_serveur.h"
#include "utilisateurs/utilisateur.h"

// Gives a user his one group on a profile. The supervisor needs none: his is the administration group.
struct TypeAffectationUtilisateur {
  Cardinal Ident = 0;
  Cardinal NumeroProfilServeur = 0, NumeroGroupeUtilisateurs = 0, NumeroUtilisateur = 0;
  bool Synchronise = true;
};

class TXiAffectationUtilisateur : public TXiFusionnable<TypeAffectationUtilisateur> {
 public:
  TXiAffectationUtilisateur(const TXiProfilServeur& profils, const TXiUtilisateur& utilisateurs,
                            const TXiGroupeUtilisateurs& groupes);

  TCardinalDynArray NumerosArticlesDUtilisateurNumero(Cardinal utilisateur) const;
  TCardinalDynArray NumerosArticlesDeGroupeUtilisateurNumero(Cardinal groupe) const;
  TCardinalDynArray NumerosArticlesDeProfilServeurNumero(Cardinal profil) const;  // by user
  TCardinalDynArray NumerosUtilisateursDeGroupeEtDeProfilNumero(Cardinal groupe, Cardinal profil) const;
  bool GroupeUtilisateurEstLibre(Cardinal groupe) const;

  // 0, null or GA_Consult when he has none. The last two throw when his assignment names a group that is gone.
  Cardinal TrouverAffectationDeLUtilisateurPourLeProfil(Cardinal utilisateur, Cardinal profil) const;
  Cardinal NumeroGroupeDeLUtilisateurPourLeProfil(Cardinal utilisateur, Cardinal profil) const;
  const TypeGroupeUtilisateurs* GroupeDeLUtilisateurPourLeProfil(Cardinal utilisateur, Cardinal profil) const;
  TypeGenreAutorisation AutorisationsDeLUtilisateurPourLeProfil(Cardinal utilisateur, Cardinal profil) const;

  bool UtilisateurEstAdministrateurDAuMoinsUnServeur(Cardinal utilisateur) const;
  bool LUtilisateurEstAdministrateurDuProfilServeur(Cardinal utilisateur, Cardinal profil) const;  // the guest never
  bool LUtilisateurEstModifiantDuProfilServeur(Cardinal utilisateur, Cardinal profil) const;
  bool LUtilisateurEstConnuDuProfilServeur(Cardinal utilisateur, Cardinal profil) const;  // the guest always
  bool LUtilisateurEstAffecte(Cardinal utilisateur) const;

  IndexUnique<&R::NumeroProfilServeur, &R::NumeroUtilisateur> FIndexParProfilEtUtilisateur{*this};
  IndexMultiple<&R::NumeroGroupeUtilisateurs> FIndexParGroupe{*this};
  IndexMultiple<&R::NumeroUtilisateur> FIndexParUtilisateur{*this};

 private:
  R Traduire(const R& article, const TXiFusionnable& autre) const override;
  bool EstSuperviseur(Cardinal utilisateur) const;
  bool EstInvite(Cardinal utilisateur) const;

  const TXiProfilServeur& FTableProfilServeur;
  const TXiUtilisateur& FTableUtilisateur;
  const TXiGroupeUtilisateurs& FTableGroupeUtilisateurs;
};
