#pragma once

#include "plateforme/reseau/adresses.h"
#include "utilisateurs/connexion.h"
#include "utilisateurs/gestion_base_utilisateurs.h"

// Who a client may be, with the texts from which the keys of its login are made: in clear, upper case as stored.
struct TypeCandidat {
  TypeGenreUtilisateur Genre = GU_Standard;
  Cardinal Ident = 0;
  std::string Login, MotDePasse;
  // Behind the guest, the real account; 0 and empty otherwise.
  Cardinal IdentEtendu = 0;
  std::string LoginEtendu, MotDePasseEtendu;

  Cardinal IdentCompte() const { return IdentEtendu != 0 ? IdentEtendu : Ident; }  // whose rights count
};

struct TypeAcces {
  TypeStatutConnection Statut;
  TypeResultatReponseLogin Resultat;
};

// The accounts of a main server: its user base, and who gets in. What cannot be done throws an EResultat, whose text is
// for the administrator.
class TComptesServeur {
 public:
  // Opens the file, which stays as it is when it has a profile for us, or creates it. Its profile is the one of that
  // name; in a file with a single profile, that one, so that a school keeps its accounts when its files are renamed;
  // else a new one.
  TComptesServeur(const std::filesystem::path& fichierProfils, std::string_view nomProfil);

  TGestionBaseUtilisateurs& Gestion() { return FGestion; }
  bool SontNouveaux() const { return FSontNouveaux; }  // there was no file: nobody has a password
  Cardinal IdentProfil() const { return FIdentProfil; }
  const TypeProfilServeur& Profil() const { return FBase.ProfilServeur.Get(NumeroProfil()); }
  // What clients are told of the profile from now on.
  void MettreEnService(std::string_view nomBase, std::uint16_t port);

  // A client does not say who it is: `essayer` is asked for each login alone, then for each behind the guest's.
  using Essai = std::function<bool(std::string_view login, std::string_view loginEtendu)>;
  std::optional<TypeCandidat> Identifier(const Essai& essayer) const;
  // For a candidate who has proved that he knows the passwords. Refused: the guest alone, an account without a group on
  // this profile, another profile, an empty password from another machine.
  TypeAcces Accorder(const TypeCandidat& candidat, Cardinal identProfil, TIPAddress pair) const;
  bool EstAdmis(Cardinal identCompte) const;  // it exists, and the profile knows it

  // Creates the account, or changes its password, and makes it an administrator of the profile. True: it is new.
  bool DefinirAdministrateur(std::string_view login, std::string_view motDePasse);

 private:
  Cardinal NumeroProfil() const { return FBase.ProfilServeur.IdentEnNumero(FIdentProfil); }
  Cardinal CreerCompte(const TypeLoginCrypte& login);
  void AffecterALAdministration(Cardinal utilisateur);

  const bool FSontNouveaux;
  TGestionBaseUtilisateurs FGestion;
  TBaseXiUtilisateurs& FBase = FGestion.GetBaseXiUTI();
  Cardinal FIdentProfil = 0;
};
