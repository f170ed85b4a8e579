#include "plateforme/aes_compteur.h"

#include <nettle/ctr.h>
#include <nettle/nettle-meta.h>

#include <array>
#include <cstdint>
#include <cstring>
#include <stdexcept>

AesCompteur::AesCompteur(std::string_view cle) {
  if (cle.size() != AES128_KEY_SIZE) throw std::invalid_argument("an AES-128 key has 16 bytes");
  aes128_set_encrypt_key(&FCle, reinterpret_cast<const std::uint8_t*>(cle.data()));
}

void AesCompteur::Appliquer(std::string_view depart, std::span<char> octets) const {
  std::array<std::uint8_t, AES_BLOCK_SIZE> compteur{};
  depart.copy(reinterpret_cast<char*>(compteur.data()), compteur.size());
  auto* const debut = reinterpret_cast<std::uint8_t*>(octets.data());
  ctr_crypt(&FCle, nettle_aes128.encrypt, AES_BLOCK_SIZE, compteur.data(), octets.size(), debut, debut);
}
