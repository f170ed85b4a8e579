#include "plateforme/chiffres.h"

#include <nettle/base64.h>
#include <zlib.h>

#include <array>
#include <stdexcept>

namespace {

const std::uint8_t* EnOctets(std::string_view texte) { return reinterpret_cast<const std::uint8_t*>(texte.data()); }

void VerifierBlocs(std::string_view octets) {
  if (octets.size() % AES_BLOCK_SIZE != 0) throw std::invalid_argument("AES works on whole blocks of 16 bytes");
}

}  // namespace

Md5& Md5::Ajouter(std::string_view octets) {
  md5_update(&FEtat, octets.size(), EnOctets(octets));
  return *this;
}

Octets Md5::Empreinte() const {
  md5_ctx fin = FEtat;
  Octets empreinte(MD5_DIGEST_SIZE, '\0');
  md5_digest(&fin, empreinte.size(), reinterpret_cast<std::uint8_t*>(empreinte.data()));
  return empreinte;
}

std::string Md5::EnHexa() const { return ::EnHexa(Empreinte()); }

Aes128::Aes128(std::string_view cle) {
  if (cle.size() != AES128_KEY_SIZE) throw std::invalid_argument("an AES-128 key has 16 bytes");
  aes128_set_encrypt_key(&FChiffrement, EnOctets(cle));
  aes128_invert_key(&FDechiffrement, &FChiffrement);
}

Octets Aes128::Chiffrer(std::string_view octets) const {
  VerifierBlocs(octets);
  Octets resultat(octets.size(), '\0');
  aes128_encrypt(&FChiffrement, octets.size(), reinterpret_cast<std::uint8_t*>(resultat.data()), EnOctets(octets));
  return resultat;
}

Octets Aes128::Dechiffrer(std::string_view octets) const {
  VerifierBlocs(octets);
  Octets resultat(octets.size(), '\0');
  aes128_decrypt(&FDechiffrement, octets.size(), reinterpret_cast<std::uint8_t*>(resultat.data()), EnOctets(octets));
  return resultat;
}

Cardinal Crc32(std::string_view octets, Cardinal precedent) {
  return static_cast<Cardinal>(crc32_z(precedent, EnOctets(octets), octets.size()));
}

std::string EnHexa(std::string_view octets) {
  constexpr std::string_view chiffres = "0123456789ABCDEF";
  std::string texte(octets.size() * 2, '\0');
  char* suite = texte.data();
  for (const char c : octets) {
    const auto octet = static_cast<unsigned char>(c);
    *suite++ = chiffres[octet >> 4];
    *suite++ = chiffres[octet & 15];
  }
  return texte;
}

int ValeurHexa(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'A' && c <= 'F') return c - 'A' + 10;
  if (c >= 'a' && c <= 'f') return c - 'a' + 10;
  return -1;
}

bool DepuisHexa(std::string_view texte, Octets& octets) {
  octets.assign(texte.size() / 2, '\0');
  if (texte.size() % 2 != 0) return false;
  for (std::size_t i = 0; i < octets.size(); ++i) {
    const int haut = ValeurHexa(texte[2 * i]);
    const int bas = ValeurHexa(texte[2 * i + 1]);
    if (haut < 0 || bas < 0) return false;
    octets[i] = static_cast<char>(haut << 4 | bas);
  }
  return true;
}

std::string EnBase64(std::string_view octets) {
  std::string texte(BASE64_ENCODE_RAW_LENGTH(octets.size()), '\0');
  base64_encode_raw(texte.data(), octets.size(), EnOctets(octets));
  return texte;
}

std::optional<Octets> DepuisBase64(std::string_view texte) {
  Octets octets(BASE64_DECODE_LENGTH(texte.size()), '\0');
  std::size_t taille = octets.size();
  base64_decode_ctx etat;
  base64_decode_init(&etat);
  auto* destination = reinterpret_cast<std::uint8_t*>(octets.data());
  if (!base64_decode_update(&etat, &taille, destination, texte.size(), texte.data())) return {};
  if (!base64_decode_final(&etat)) return {};
  octets.resize(taille);
  return octets;
}

bool EgauxEnTempsConstant(std::string_view a, std::string_view b) {
  unsigned differences = a.size() != b.size();
  for (std::size_t i = 0; i < a.size(); ++i) {
    differences |= static_cast<unsigned char>(a[i]) ^ static_cast<unsigned char>(b.empty() ? 0 : b[i % b.size()]);
  }
  return differences == 0;
}
