#include "utilisateurs/utilisateur.h"

TXiUtilisateur::TXiUtilisateur()
    : TXiFusionnable(Declare<R>("TXiUtilisateur", "Utilisateur")
                         .champ("Ident", &R::Ident)
                         .champ("GenreUtilisateur", &R::GenreUtilisateur)
                         .champ("NomUtilisateur", &R::NomUtilisateur)
                         .champ("LoginUtilisateur", &R::LoginUtilisateur, kEnHexadecimal)
                         .champ("MotDePasse", &R::MotDePasse, kEnHexadecimal)
                         .champ("MDPModifiable", &R::MDPModifiable)
                         .champ("AdminPotentiel", &R::AdminPotentiel)
                         .champ("Email", &R::Email)
                         .champ("IdentifiantLDAP", &R::IdentifiantLDAP)) {}

void TXiUtilisateur::InitialiserArticle(R& article) const {
  article = {.LoginUtilisateur = CrypterLogin(""), .MotDePasse = CrypterMotDePasse("")};
}

void TXiUtilisateur::Vider() {
  TXiFusionnable::Vider();
  OublierPreExistants();
}

void TXiUtilisateur::Assign(const TXiUtilisateur& autre) {
  TXiFusionnable::Assign(autre);
  const auto ici = [&](Cardinal numero) { return IdentEnNumero(autre.NumeroEnIdent(numero)); };
  FNumeroSuperviseur = ici(autre.FNumeroSuperviseur);
  FNumeroInvite = ici(autre.FNumeroInvite);
  for (const Cardinal numero : autre.Numeros()) {
    if (!autre.EstSupprimable(numero)) AjouterPreExistant(ici(numero));
  }
}

// A kind that nobody knows must not pass for the usual one.
void TXiUtilisateur::ApresLecture(R&, ContexteLecture& contexte) const {
  if (contexte.erreurs) throw EReadError();
}

bool TXiUtilisateur::AUnMotDePasse(Cardinal numero) const {
  return Existe(numero) && !DecrypterMotDePasse(Get(numero).MotDePasse).empty();
}

bool TXiUtilisateur::AuMoinsUnUtilisateurHorsSPRAUnMotDePasse() const {
  return std::ranges::any_of(NumerosArticles(),
                             [this](Cardinal numero) { return numero != FNumeroSuperviseur && AUnMotDePasse(numero); });
}

Cardinal TXiUtilisateur::NumeroDeLogin(const TypeLoginCrypte& login) const {
  return FIndexParLogin.Trouver({.LoginUtilisateur = login});
}

TypeLoginCrypte TXiUtilisateur::LoginUtilisateurDeNumero(Cardinal numero) const {
  return Existe(numero) ? Get(numero).LoginUtilisateur : CrypterLogin("");
}
