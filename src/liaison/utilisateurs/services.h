#pragma once

#include "liaison/services/service.h"
#include "utilisateurs/base_xi_utilisateurs.h"

// The services of the user base. The main server runs them, for administrators of its profile only. The places named
// Reserve belong to operations that other programs of the product use, and keep the numbers of those after them.

struct IServiceUtilisateur : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceUtilisateur", "{962FC43B-DBEB-4C81-901F-C9CC16B65FCD}"_guid,
                                             kClientBaseUtilisateurs};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, std::string ANom, const TypeLoginCrypte& ALogin, TypeGenreUtilisateur AGenre,
            Sortie<Numero<TXiUtilisateur>> ANumeroCree);
  PROCEDURE(Reserve4);
  PROCEDURE(Reserve5);
  PROCEDURE(Reserve6);
  PROCEDURE(Reserve7);
  PROCEDURE(Reserve8);
  PROCEDURE(Reserve9);
  PROCEDURE(Reserve10);
  OPERATION(Supprimer, Numero<TXiUtilisateur> ANumeroUtilisateur);  // with his assignments
};

struct IServiceGroupeUtilisateurs : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceGroupeUtilisateurs",
                                             "{CB0D3342-BFD7-4E40-BF10-0431D89D0CD8}"_guid, kClientBaseUtilisateurs};
  using TServiceInvocable::TServiceInvocable;
  using Groupe = Numero<TXiGroupeUtilisateurs>;
  using Droits = std::vector<std::uint8_t>;

  OPERATION(Creer, TypeGenreAutorisation AAutorisations, std::string ANom, Droits ADroits, Sortie<Groupe> ANumeroCree);
  OPERATION(Renommer, Groupe ANumeroGroupe, std::string ANom);
  OPERATION(ModifierDroits, Groupe ANumeroGroupe, Droits ADroits);
  OPERATION(ModifierAutorisations, Groupe ANumeroGroupe, TypeGenreAutorisation AAutorisations);
  OPERATION(ModifierDeconnexionAutomatique, Groupe ANumeroGroupe, bool ADeconnexionAuto, Cardinal ADelai);
  OPERATION(Supprimer, Groupe ANumeroGroupe);  // with its assignments
};

struct IServiceAffectationUtilisateur : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceAffectationUtilisateur",
                                             "{C6BA8A4C-97B3-4F82-9057-4BC9C5B9449B}"_guid, kClientBaseUtilisateurs};
  using TServiceInvocable::TServiceInvocable;
  using Affectation = Numero<TXiAffectationUtilisateur>;

  OPERATION(Creer, Numero<TXiProfilServeur> ANumeroProfil, Numero<TXiUtilisateur> ANumeroUtilisateur,
            Numero<TXiGroupeUtilisateurs> ANumeroGroupe, Sortie<Affectation> ANumeroCree);
  OPERATION(ModifierGroupe, Affectation ANumeroAffectation, Numero<TXiGroupeUtilisateurs> ANumeroGroupe);
  OPERATION(Supprimer, Affectation ANumeroAffectation);
};

struct IServiceProfilServeur : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceProfilServeur", "{3EFE287E-A0DB-49B0-AC54-F5AD6AF3D4C0}"_guid,
                                             kClientBaseUtilisateurs};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, std::string ANom, std::string APortTcp, Sortie<Numero<TXiProfilServeur>> ANumeroCree);
  PROCEDURE(Reserve4);
  PROCEDURE(Reserve5);
  PROCEDURE(Reserve6);
  PROCEDURE(Reserve7);
  PROCEDURE(Reserve8);
  PROCEDURE(Reserve9);
  PROCEDURE(Reserve10);
  PROCEDURE(Reserve11);
  OPERATION(Supprimer, Numero<TXiProfilServeur> ANumeroProfil);  // with its assignments; never the server's own
};

// A list of the four, without bodies.
std::unique_ptr<TListeProxiesServicesInvocables> DeclarerServicesBaseUtilisateurs(TBaseXiUtilisateurs& base);
