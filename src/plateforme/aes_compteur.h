#pragma once

#include <nettle/aes.h>

#include <span>
#include <string_view>

// AES with a key of 128 bits in counter mode (NIST SP 800-38A); the counter is one big-endian number of 16 bytes.
class AesCompteur {
 public:
  explicit AesCompteur(std::string_view cle);  // 16 bytes
  // Enciphers and deciphers alike, in place. `depart`: the 16 bytes of the first counter.
  void Appliquer(std::string_view depart, std::span<char> octets) const;

 private:
  aes128_ctx FCle;
};
