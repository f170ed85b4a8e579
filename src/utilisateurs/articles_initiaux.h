#pragma once

#include "application/langues/traductions.h"
#include "utilisateurs/base_xi_utilisateurs.h"

inline constexpr Texte RS_UtilisateurSuperviseur{"Const_BaseUtilisateurs_RS_UtilisateurSuperviseur", "Superviseur"};
inline constexpr Texte RS_UtilisateurInvite{"Const_BaseUtilisateurs_RS_UtilisateurInvite", "Invité"};
inline constexpr Texte RS_NomGroupeAdministration{"Const_BaseUtilisateurs_RS_NomGroupeAdministration",
                                                  "Administration"};
inline constexpr Texte RS_NomGroupeModification{"Const_BaseUtilisateurs_RS_NomGroupeModification", "Modification"};
inline constexpr Texte RS_NomGroupeConsultation{"Const_BaseUtilisateurs_RS_NomGroupeConsultation", "Consultation"};

// A copy only looks these articles up. The program that has the file creates those that are missing.

// The supervisor and the guest.
class TGestionnaireUtilisateursInitiaux : public TGestionnaireArticlesInitiaux {
 public:
  explicit TGestionnaireUtilisateursInitiaux(TXiUtilisateur& utilisateurs) : FUtilisateurs(utilisateurs) {}
  void GererArticlesPreExistants(bool chercherSeulement) override;

 private:
  Cardinal Gerer(TypeGenreUtilisateur genre, const Texte& nom, std::string_view login, bool chercherSeulement);

  TXiUtilisateur& FUtilisateurs;
};

// The administration group and, in a new base, one to modify and one to consult.
class TGestionnaireGroupesUtilisateursInitiauxCX : public TGestionnaireArticlesInitiaux {
 public:
  explicit TGestionnaireGroupesUtilisateursInitiauxCX(TXiGroupeUtilisateurs& groupes) : FGroupes(groupes) {}
  void GererArticlesPreExistants(bool chercherSeulement) override;
  void GererArticlesExemples(Cardinal nombreArticlesInitiaux) override;

 private:
  Cardinal Creer(const Texte& nom, TypeGenreAutorisation autorisations);

  TXiGroupeUtilisateurs& FGroupes;
};

Octets DroitsInitiauxGroupe(TypeGenreAutorisation autorisations);
