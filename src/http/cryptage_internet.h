#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "plateforme/chiffres.h"

// The coding in which documents leave for the browser client, piece by piece. A copy goes on from the same place.
class TCodageClientLeger {
 public:
  std::string Coder(std::string_view texte);       // the next piece
  std::string Entete(std::string_view cle) const;  // stands before the first one

 private:
  Md5 FEmpreinte;
  std::size_t FLongueur = 0;
};

// The codings that the browser client and the single sign-on connector speak.
//
// A framed text begins with 42 characters: the MD5 of the text and its key in hexadecimal, then the length of the text
// in UTF-16 units as ten digits. A decoder answers an empty text when anything does not fit.
// "ANSI" is code page 1252. The AES key is the MD5 of the key text.
class TCryptageInternet {
 public:
  // AES of the ANSI text; its last block is completed with "0".
  static std::string FluxCrypteString(std::string_view texte, std::string_view cle);
  static std::string FluxDecrypteString(std::string_view code, std::string_view cle);
  // AES of the UTF-8 text.
  static std::string FluxCrypteStringUtf8(std::string_view texte, std::string_view cle);
  static std::string FluxDecrypteStringUtf8(std::string_view code, std::string_view cle);
  // The ANSI text in hexadecimal, without a cipher.
  static std::string FluxStringToHexadecimal(std::string_view texte, std::string_view cle);
  static std::string FluxHexadecimalToString(std::string_view code, std::string_view cle);
  // The text with its characters shifted by one and two in turn. Towards the client, characters that the shift would
  // make unreadable (above U+FFFF) leave as XML character references: the text is an XML document.
  static std::string FluxServeurVersClientLeger(std::string_view texte, std::string_view cle);
  static std::string FluxClientLegerVersServeur(std::string_view code, std::string_view cle);
  // AES of the ANSI text in Base64; the digest leaves the key out.
  static std::string FluxCrypteStringWebService(std::string_view texte, std::string_view cle);
  static std::string FluxDecrypteStringWebService(std::string_view code, std::string_view cle);

  static Octets FluxByteCryptage(std::string_view octets, std::string_view cle);
  static Octets FluxByteDeCryptage(std::string_view octets, std::string_view cle);

  // The account of a service on its command line. `cle` comes from the configuration; who writes the command line and
  // who reads it need the same one. It hides the account from a glance, not from who has the key.
  static std::string CrypterStringService(std::string_view texte, std::string_view cle);
  static std::string DecrypterStringService(std::string_view code, std::string_view cle);

  static std::string CodageStringToHexadecimal(std::string_view texte);        // of the ANSI text
  static std::string CodageHexadecimalToString(std::string_view hexa);         // empty unless EstEnHexadecimal
  static std::string CodageHexadecimalToStringUnicode(std::string_view hexa);  // the same for UTF-8
  static bool EstEnHexadecimal(std::string_view texte);                        // pairs of digits, capitals only

  static std::string GenererAleas(std::size_t nombre);         // letters and digits
  static std::string GenererAleasUnicode(std::size_t nombre);  // U+0000 to U+00FE
  // A random character after each one.
  static std::string AjouterTexteAleatoire(std::string_view texte);
  // Keeps the second character of each pair: not the inverse of AjouterTexteAleatoire, the client puts its own first.
  static std::string EnleverTexteAleatoire(std::string_view texte);
  static std::string CompleterAvecTexteAleatoire(std::string_view texte);  // to a multiple of 16 characters

  static bool Autotest();  // whether a text with accents comes back from AES

  // MD5 in hexadecimal.
  static std::string HashageMd5Buffer(std::string_view octets);
  static std::string HashageMd5LowerCase(std::string_view octets);
  static std::string HashageMd5File(const std::filesystem::path& chemin);  // empty when it cannot be read
};
