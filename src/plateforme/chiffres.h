#pragma once

#include <nettle/aes.h>
#include <nettle/md5.h>

#include <optional>
#include <string_view>

#include "plateforme/types.h"

// MD5 of what was added so far. A copy goes on from the same state.
class Md5 {
 public:
  Md5() { md5_init(&FEtat); }
  Md5& Ajouter(std::string_view octets);
  Octets Empreinte() const;    // 16 bytes
  std::string EnHexa() const;  // upper case

 private:
  md5_ctx FEtat;
};

// AES with a key of 128 bits, block by block (ECB). The bytes must fill whole blocks of 16, or it throws.
class Aes128 {
 public:
  explicit Aes128(std::string_view cle);  // 16 bytes
  Octets Chiffrer(std::string_view octets) const;
  Octets Dechiffrer(std::string_view octets) const;

 private:
  aes128_ctx FChiffrement;
  aes128_ctx FDechiffrement;
};

Cardinal Crc32(std::string_view octets, Cardinal precedent = 0);  // goes on from what came before

int ValeurHexa(char c);                                   // of a digit in either letter case; -1 for another character
std::string EnHexa(std::string_view octets);              // upper case
bool DepuisHexa(std::string_view texte, Octets& octets);  // false when the text is not pairs of hexadecimal digits

std::string EnBase64(std::string_view octets);
std::optional<Octets> DepuisBase64(std::string_view texte);  // nothing when the text is not whole Base64

// Takes as long for different texts as for equal ones: for what an attacker may try again and again.
bool EgauxEnTempsConstant(std::string_view a, std::string_view b);
