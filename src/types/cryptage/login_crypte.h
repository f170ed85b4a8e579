#pragma once

#include <array>
#include <compare>
#include <string_view>

#include "fondation/serialisation/formatter.h"
#include "types/cryptage/cryptage.h"

// A scrambled text as it stands in records, files and orders. Two blocks are equal when their texts are, whatever the
// letter case; their bytes nearly always differ. A block of zeros is an empty text.
template <std::size_t Taille>
struct TBlocCrypte {
  std::array<char, Taille> FValeurCryptee{};

  TBlocCrypte() = default;
  explicit TBlocCrypte(std::string_view octets) { octets.copy(FValeurCryptee.data(), Taille); }
  std::string_view EnOctets() const { return {FValeurCryptee.data(), Taille}; }

  friend int ComparerValeurs(const TBlocCrypte& a, const TBlocCrypte& b) {
    return ComparerChainesCryptees(a.EnOctets(), b.EnOctets());
  }
  friend bool operator==(const TBlocCrypte& a, const TBlocCrypte& b) { return ComparerValeurs(a, b) == 0; }
  friend std::weak_ordering operator<=>(const TBlocCrypte& a, const TBlocCrypte& b) {
    return ComparerValeurs(a, b) <=> 0;
  }
};
template <std::size_t Taille>
inline constexpr bool kStockeTelQuel<TBlocCrypte<Taille>> = true;

using TypeLoginCrypte = TBlocCrypte<68>;       // 32 characters
using TypeMotDePasseCrypte = TBlocCrypte<28>;  // 12 characters
static_assert(sizeof(TypeLoginCrypte) == 68 && sizeof(TypeMotDePasseCrypte) == 28);

// What is too long is cut. The texts come back in upper case; a login without the blanks around it.
TypeLoginCrypte CrypterLogin(std::string_view login);
TypeMotDePasseCrypte CrypterMotDePasse(std::string_view motDePasse);
TypeMotDePasseCrypte CrypterMotDePasseTelQuel(std::string_view motDePasse);  // keeps the letter case
inline std::string DecrypterLogin(const TypeLoginCrypte& login) { return DecrypterChaine(login.EnOctets()); }
inline std::string DecrypterMotDePasse(const TypeMotDePasseCrypte& motDePasse) {
  return DecrypterChaine(motDePasse.EnOctets());
}

inline int ComparerLoginsCryptes(const TypeLoginCrypte& a, const TypeLoginCrypte& b) { return ComparerValeurs(a, b); }
inline int ComparerMotDePasseCryptes(const TypeMotDePasseCrypte& a, const TypeMotDePasseCrypte& b) {
  return ComparerValeurs(a, b);
}

// Upper-case digits; reading anything else throws EConvertError.
std::string LoginCrypteEnHexadecimal(const TypeLoginCrypte& login);
std::string MotDePasseCrypteEnHexadecimal(const TypeMotDePasseCrypte& motDePasse);
TypeLoginCrypte HexadecimalEnLoginCrypte(std::string_view texte);
TypeMotDePasseCrypte HexadecimalEnMotDePasseCrypte(std::string_view texte);

// From the blocks of old bases: other sizes, texts in code page 1252.
enum class TypeCasse { Majuscules, TelleQuelle };
TypeLoginCrypte ConvertirAncienLoginCrypte(std::string_view bloc);
TypeMotDePasseCrypte ConvertirAncienMotDePasseCrypte(std::string_view bloc, TypeCasse casse);
