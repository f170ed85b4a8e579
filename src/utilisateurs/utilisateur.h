#pragma once

#include "types/cryptage/login_crypte.h"
#include "utilisateurs/table_fusionnable.h"

// Stored: do not reorder. ENT is the digital workspace, SSO a single sign-on.
enum TypeGenreUtilisateur : std::uint8_t { GU_SuperUtilisateur, GU_Invite, GU_ENT, GU_SSO, GU_Standard };

inline constexpr std::string_view kLoginSuperviseur = "SPR", kLoginInvite = "INV";

// Somebody who may connect to a main server.
struct TypeUtilisateur {
  Cardinal Ident = 0;
  TypeGenreUtilisateur GenreUtilisateur = GU_Standard;
  std::string NomUtilisateur;
  TypeLoginCrypte LoginUtilisateur;
  TypeMotDePasseCrypte MotDePasse;
  bool MDPModifiable = false;
  bool AdminPotentiel = true;  // may be given a group of administrators
  std::string Email;
  std::string IdentifiantLDAP;
  bool Synchronise = true;
};

class TXiUtilisateur : public TXiFusionnable<TypeUtilisateur> {
 public:
  TXiUtilisateur();

  void InitialiserArticle(R& article) const override;
  void Vider() override;
  void Assign(const TXiUtilisateur& autre);

  static bool EstSuperUtilisateur(const R& utilisateur) { return utilisateur.GenreUtilisateur == GU_SuperUtilisateur; }
  bool EstAdminPotentiel(Cardinal numero) const { return Existe(numero) && Get(numero).AdminPotentiel; }
  bool AuMoinsUnUtilisateurHorsSPRAUnMotDePasse() const;
  bool LeMotDePasseDuSPREstNonVide() const { return AUnMotDePasse(FNumeroSuperviseur); }

  // 0, or an empty login, when there is no such user.
  Cardinal NumeroDeLogin(const TypeLoginCrypte& login) const;
  Cardinal NumeroDeLoginEnClair(std::string_view login) const { return NumeroDeLogin(CrypterLogin(login)); }
  Cardinal IdentUtilisateurDeLogin(const TypeLoginCrypte& login) const { return NumeroEnIdent(NumeroDeLogin(login)); }
  TypeLoginCrypte LoginUtilisateurDeNumero(Cardinal numero) const;
  TypeLoginCrypte LoginUtilisateurDIdent(Cardinal ident) const {
    return LoginUtilisateurDeNumero(IdentEnNumero(ident));
  }

  NombreSuivi FNumeroSuperviseur{*this}, FNumeroInvite{*this};
  IndexParMethode<R> FIndexParLogin{*this, true, [](const R& a, const R& b, int) {
                                      return ComparerLoginsCryptes(a.LoginUtilisateur, b.LoginUtilisateur);
                                    }};
  IndexUnique<&R::NomUtilisateur> FIndexParNom{*this};
  IndexMultiple<&R::GenreUtilisateur> FIndexParGenre{*this};

 private:
  bool AUnMotDePasse(Cardinal numero) const;
  void ApresLecture(R&, ContexteLecture& contexte) const override;
};
