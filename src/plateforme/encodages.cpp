#include "plateforme/encodages.h"

#include <array>

#include "plateforme/textes.h"

namespace {

Octets EnOctetsUtf16(std::string_view texte, bool hautDAbord) {
  Octets octets;
  for (const char16_t unite : EnUtf16(texte)) {
    const char bas = static_cast<char>(unite);
    const char haut = static_cast<char>(unite >> 8);
    octets += hautDAbord ? haut : bas;
    octets += hautDAbord ? bas : haut;
  }
  return octets;
}

std::string DepuisOctetsUtf16(std::string_view octets, bool hautDAbord) {
  std::u16string unites(octets.size() / 2, u'\0');
  for (std::size_t i = 0; i < unites.size(); ++i) {
    const auto premier = static_cast<unsigned char>(octets[2 * i]);
    const auto second = static_cast<unsigned char>(octets[2 * i + 1]);
    unites[i] = static_cast<char16_t>(hautDAbord ? premier << 8 | second : second << 8 | premier);
  }
  return DepuisUtf16(unites);
}

Octets EnAscii(std::string_view texte) {
  Octets octets;
  for (const char c : texte) {
    const auto octet = static_cast<unsigned char>(c);
    if (octet < 0x80) octets += c;
    if (octet >= 0xC0) octets += '?';  // the bytes 0x80 to 0xBF go on with the same character
  }
  return octets;
}

}  // namespace

Octets EncoderTexte(std::string_view texte, TypeEncodage encodage) {
  switch (encodage) {
    case TypeEncodage::Utf16:
      return EnOctetsUtf16(texte, false);
    case TypeEncodage::Utf16Inverse:
      return EnOctetsUtf16(texte, true);
    case TypeEncodage::Cp1252:
      return EnCp1252(texte);
    case TypeEncodage::Ascii:
      return EnAscii(texte);
    case TypeEncodage::Utf8:
      break;
  }
  return Octets(texte);
}

std::string DecoderTexte(std::string_view octets, TypeEncodage encodage) {
  switch (encodage) {
    case TypeEncodage::Utf16:
      return DepuisOctetsUtf16(octets, false);
    case TypeEncodage::Utf16Inverse:
      return DepuisOctetsUtf16(octets, true);
    case TypeEncodage::Cp1252:
      return DepuisCp1252(octets);
    case TypeEncodage::Ascii:
    case TypeEncodage::Utf8:
      break;
  }
  return std::string(octets);
}

std::string_view SignatureEncodage(TypeEncodage encodage) {
  switch (encodage) {
    case TypeEncodage::Utf8:
      return "\xEF\xBB\xBF";
    case TypeEncodage::Utf16:
      return "\xFF\xFE";
    case TypeEncodage::Utf16Inverse:
      return "\xFE\xFF";
    case TypeEncodage::Cp1252:
    case TypeEncodage::Ascii:
      break;
  }
  return {};
}

std::size_t DetecterEncodage(std::string_view octets, TypeEncodage& encodage, TypeEncodage parDefaut) {
  encodage = parDefaut;
  for (const TypeEncodage essai : {TypeEncodage::Utf8, TypeEncodage::Utf16, TypeEncodage::Utf16Inverse}) {
    const std::string_view signature = SignatureEncodage(essai);
    if (!octets.starts_with(signature)) continue;
    encodage = essai;
    return signature.size();
  }
  return 0;
}
