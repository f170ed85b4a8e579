#pragma once

#include "domaine/droits/profil_serveur.h"
#include "utilisateurs/base_xi_utilisateurs.h"
#include "utilisateurs/connexion.h"
#include "utilisateurs/utilisateur_connecte.h"

// The account under which a program works. A client sets it when it logs in, the main server for each call (AuNomDe).
// Nobody, as at the start, has every right to modify.
class TGestionUtilisateurConnecte : public IUtilisateurConnecte {
 public:
  // While the timetable is in a trial, groups have every right. Both bases are lent.
  TGestionUtilisateurConnecte(const TBaseXiUtilisateurs& utilisateurs, const TBaseXi& emploiDuTemps)
      : FBase(utilisateurs), FEmploiDuTemps(emploiDuTemps) {}

  // The login may come before the users do: its Ident is looked for until it is found.
  void SetLogin(const TypeLoginCrypte& login);
  void SetValeurLogin(std::string_view login) { SetLogin(CrypterLogin(login)); }
  void SetIdentSiNecessaire() { GetIdent(); }
  void Reset() { SetValeurLogin(""); }
  const TypeLoginCrypte& GetLogin() const { return FLogin; }
  void TestSynchroLoginIdent() const;           // throws std::logic_error when they name different users
  static std::uint8_t GetGenre() { return 0; }  // in the names of his files; this product has one kind
  TypeStatutConnection GetGenreConnexion() const { return FGenreConnexion; }
  void SetGenreConnexion(TypeStatutConnection genre) { FGenreConnexion = genre; }

  struct TypeVerification {
    TypeResultatReponseLogin Resultat;
    Cardinal NumeroUtilisateur;
  };
  TypeVerification VerifierUtilisateurPourConnexion(const TypeLoginCrypte& login,
                                                    const TypeMotDePasseCrypte& motDePasse) const;

  // These throw EExceptionArticleInexistant for a group that is gone.
  TypeDroitsFonctionnels DroitsFonctionnelsGroupe(Cardinal groupe) const;
  TypeDroitsFonctionnels DroitsFonctionnelsUtilisateur(const TypeUtilisateur& utilisateur) const;
  TypeDroitsFonctionnels DroitsFonctionnelsUtilisateurConnecte() const;

  bool ALeDroit(TypeDroit droit) const override;
  TypeGenreAutorisation AutorisationsUtilisateurConnecte() const override;
  bool EstAdministrateurDuProfil() const override;
  bool EstSuperUtilisateur() const override;
  Cardinal GetIdent() const override;
  Cardinal GetNumero() const override { return FBase.Utilisateur.IdentEnNumero(GetIdent()); }
  Cardinal NumeroProfilServeurEnCours() const override {
    return Profil.NumeroProfilServeurEnCours(&FBase.ProfilServeur);
  }
  const TBaseXiUtilisateurs& BaseUtilisateurs() const override { return FBase; }

  TProfilServeurEnCours Profil;  // on which his group is looked for

 private:
  friend class AuNomDe;
  TypeGenreAutorisation AutorisationsSansGroupe() const;

  const TBaseXiUtilisateurs& FBase;
  const TBaseXi& FEmploiDuTemps;
  mutable Cardinal FIdent = 0;
  TypeLoginCrypte FLogin;
  bool FAUnLogin = false;
  TypeStatutConnection FGenreConnexion = AutoriseModif;
};

// Makes the user of this Ident the connected one, until the end of the block. One who was deleted may only consult.
class AuNomDe {
 public:
  AuNomDe(TGestionUtilisateurConnecte& connecte, Cardinal ident);
  ~AuNomDe();
  AuNomDe(const AuNomDe&) = delete;

 private:
  TGestionUtilisateurConnecte& FConnecte;
  Cardinal FIdentAvant;
  TypeLoginCrypte FLoginAvant;
};
