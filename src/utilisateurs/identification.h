#pragma once

#include "application/client/etat_client.h"
#include "utilisateurs/gestion_utilisateur_connecte.h"

// With what a client logs in to the main server: always as the guest, with the real account as the extended login.
struct TypeCompteSaisi {
  TypeLoginCrypte Login, LoginEtendu;
  TypeMotDePasseCrypte MotDePasse, MotDePasseEtendu;
  TypeStatutConnection StatutDemande = DemandeInvite;
};

// What becomes of an account that the operator has typed, in a window or elsewhere.
class TSaisieIdentification {
 public:
  explicit TSaisieIdentification(TGestionUtilisateurConnecte& connecte) : FConnecte(connecte) {}

  void Retenir(std::string_view login, std::string_view motDePasse);  // for the link
  // The same, and asks the machine to send it to the controller.
  void Valider(std::string_view login, std::string_view motDePasse, IMachineEtatClient& machine);
  const TypeCompteSaisi& Identification() const { return FIdentification; }
  // What to tell of a user who has no group on the current profile; empty for all others. It stops nothing.
  std::string AvertissementSansGroupe(std::string_view login) const;

  TypeLoginCrypte NetUserDernierLogin = CrypterLogin(kLoginSuperviseur);  // the one to propose

 private:
  TGestionUtilisateurConnecte& FConnecte;
  TypeCompteSaisi FIdentification;
};
