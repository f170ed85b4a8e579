/*
 * Declares the table of user copies and turns the names and logins of older bases into copy
 * numbers. Both stored forms become text first, then take the same path through
 * TrouverOuCreerCopieUtilisateur, so a name met twice leads to one copy.
 */
#include "domaine/droits/copie_utilisateur.h"

#include "fondation/valeurs/chaine_courte.h"
#include "types/cryptage/login_crypte.h"

TXiCopieUtilisateur::TXiCopieUtilisateur(TBaseXiCX& base)
    : TXiCX(base, Declare<R>("TXiCopieUtilisateur", "COPIEUTILISATEUR")
                      .champ("Ident", &R::Ident)
                      .refAutreBase("NoOriginal", &R::NoOriginal, "TXiUtilisateur")
                      .champ("Nom", &R::Nom)
                      .ref("NoCopieGroupe", &R::NoCopieGroupe, "TXiCopieGroupeUtilisateur", Nul::NonDeclare, kMuette)
                      .fichier(".UTL")
                      .existeDepuis({8, 0, 0})) {}

Cardinal TXiCopieUtilisateur::TrouverOuCreerCopieUtilisateur(std::string_view nom) {
  if (nom.empty()) return 0;
  const Cardinal copie = GetCopieUtilisateurDeNom(nom);
  // Only the name is known here; the original and the group are left unset.
  return copie ? copie : Creer([&](auto& r) { r.Nom = std::string(nom); });
}

Cardinal TXiCopieUtilisateur::CopieUtilisateurDeNomStocke(std::string_view octets) {
  return TrouverOuCreerCopieUtilisateur(LireChaineCourteAnsi(octets));
}

Cardinal TXiCopieUtilisateur::CopieUtilisateurDeLoginCrypte(std::string_view octets) {
  // Bytes that are all zero, or no bytes, mean nobody: no decryption, no copy.
  if (octets.find_first_not_of('\0') == std::string_view::npos) return 0;
  return TrouverOuCreerCopieUtilisateur(DecrypterLogin(ConvertirAncienLoginCrypte(octets)));
}
