/*
 * Turns logins and passwords into blocks of fixed size, and those blocks into hexadecimal digits
 * and back. Normalising comes before scrambling, because a block can no longer be changed without
 * reading it back. Blocks of old bases take the same way: they are read as text first, then
 * scrambled anew with a fresh salt.
 */
#include "types/cryptage/login_crypte.h"

#include "plateforme/chiffres.h"
#include "plateforme/textes.h"
#include "types/textes/chaine.h"

TypeLoginCrypte CrypterLogin(std::string_view login) {
  return TypeLoginCrypte(CrypterChaine(Majuscules(SansBlancsAutour(login)), sizeof(TypeLoginCrypte)));
}

TypeMotDePasseCrypte CrypterMotDePasse(std::string_view motDePasse) {
  // Blanks around a password are kept, unlike those of a login.
  return CrypterMotDePasseTelQuel(Majuscules(motDePasse));
}

TypeMotDePasseCrypte CrypterMotDePasseTelQuel(std::string_view motDePasse) {
  return TypeMotDePasseCrypte(CrypterChaine(motDePasse, sizeof(TypeMotDePasseCrypte)));
}

std::string LoginCrypteEnHexadecimal(const TypeLoginCrypte& login) { return EnHexa(login.EnOctets()); }

std::string MotDePasseCrypteEnHexadecimal(const TypeMotDePasseCrypte& motDePasse) {
  return EnHexa(motDePasse.EnOctets());
}

TypeLoginCrypte HexadecimalEnLoginCrypte(std::string_view texte) {
  // The check demands 136 digits, so the block is filled to its last byte.
  return TypeLoginCrypte(HexaEnOctetsVerifie(texte, sizeof(TypeLoginCrypte)));
}

TypeMotDePasseCrypte HexadecimalEnMotDePasseCrypte(std::string_view texte) {
  return TypeMotDePasseCrypte(HexaEnOctetsVerifie(texte, sizeof(TypeMotDePasseCrypte)));
}

TypeLoginCrypte ConvertirAncienLoginCrypte(std::string_view bloc) { return CrypterLogin(DecrypterChaineAnsi(bloc)); }

TypeMotDePasseCrypte ConvertirAncienMotDePasseCrypte(std::string_view bloc, TypeCasse casse) {
  std::string motDePasse = DecrypterChaineAnsi(bloc);
  // Compared before any change to upper case, which would hide the match.
  if (motDePasse == ConstantesCryptage::kAncienMotDePasseVide) motDePasse.clear();
  return casse == TypeCasse::Majuscules ? CrypterMotDePasse(motDePasse) : CrypterMotDePasseTelQuel(motDePasse);
}
