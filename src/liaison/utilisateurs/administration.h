#pragma once

#include <functional>

#include "utilisateurs/base_xi_utilisateurs.h"

// What an administrator's screens do to the user base. Each operation calls the main server and waits; it changes
// nothing here, where the tables follow by orders. True: it was done.
class TAdministrationUtilisateurs {
 public:
  explicit TAdministrationUtilisateurs(const TBaseXiUtilisateurs& base) : FBase(base) {}

  bool CreerUtilisateur(const std::string& nom, std::string_view login, Cardinal& utilisateur);  // without a password
  bool SupprimerUtilisateur(Cardinal utilisateur);

  bool CreerGroupeUtilisateurs(const std::string& nom, TypeGenreAutorisation autorisations, const Octets& droits,
                               Cardinal& groupe);
  bool RenommerGroupeUtilisateurs(Cardinal groupe, const std::string& nom);
  bool ModifierDeconnexionAutomatiqueGroupe(Cardinal groupe, bool active, Cardinal secondes);
  // False, without a call, for a group of administrators and for a value that does not change.
  bool ModifierAutorisationsGroupe(Cardinal groupe, TypeGenreAutorisation autorisations);
  bool ModifierDroitsGroupe(Cardinal groupe, const Octets& droits);
  bool EnregistrerDroitsFonctionnelsGroupe(Cardinal groupe, const TypeDroitsFonctionnels& droits);
  // The supervisor and the guest always stay. When a call fails, those before it stand.
  enum class Membres { Gardes, Supprimes };
  bool SupprimerGroupeUtilisateurs(Cardinal groupe, Membres membres);

  bool CreerAffectationUtilisateur(const TypeAffectationUtilisateur& affectation);
  bool AffecterUtilisateur(Cardinal utilisateur, Cardinal groupe,
                           Cardinal profil);  // in place of the group he had there
  bool SupprimerAffectationUtilisateur(Cardinal affectation);

  bool CreerProfilServeur(const TypeProfilServeur& profil, Cardinal& numero);  // only its name and port count
  bool SupprimerProfilServeur(Cardinal profil);

  const IResultat& DerniereErreur() const { return FDerniereErreur; }  // why the last call failed

 private:
  bool Appeler(const std::function<IResultat()>& appel);
  const TypeGroupeUtilisateurs* GroupeModifiable(Cardinal groupe) const;

  const TBaseXiUtilisateurs& FBase;
  IResultat FDerniereErreur;
};
