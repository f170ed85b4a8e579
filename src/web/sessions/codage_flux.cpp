/*
 * Applies one of the codings to a text or undoes it, leaving the ciphers themselves to
 * TCryptageInternet. In AES the text is closed by a marker and padded with random characters,
 * which decoding cuts off again.
 */
#include "web/sessions/codage_flux.h"

#include "http/cryptage_internet.h"
#include "plateforme/textes.h"

namespace {

constexpr std::string_view kFin = "##";
constexpr std::size_t kTailleEnTete = 42;
constexpr std::size_t kTailleBloc = 16;

// A header of 42 characters, then at least one whole block: 58 and 74 characters pass, 42 and 60
// do not.
bool EstEnAES(std::string_view code) {
  return code.size() > kTailleEnTete && (code.size() - kTailleEnTete) % kTailleBloc == 0;
}

}  // namespace

std::string CoderFlux(std::string_view texte, std::string_view cle, TypeCodageFlux codage) {
  switch (codage) {
    case TypeCodageFlux::AES:
      return TCryptageInternet::FluxCrypteStringUtf8(
          TCryptageInternet::CompleterAvecTexteAleatoire(std::string(texte).append(kFin)), cle);
    case TypeCodageFlux::Hexadecimal:
      return TCryptageInternet::FluxStringToHexadecimal(texte, cle);
    case TypeCodageFlux::ClientLeger:
      return TCryptageInternet::FluxServeurVersClientLeger(texte, cle).append(kFin);
    case TypeCodageFlux::Aucun:
      break;
  }
  return std::string(texte);
}

std::string DecoderFlux(std::string_view code, std::string_view cle, TypeCodageFlux codage) {
  switch (codage) {
    case TypeCodageFlux::AES:
      // A code of another length leaves the switch and is returned unchanged, whereas
      // DechiffrerFlux gives an empty text for it.
      if (EstEnAES(code)) return std::string(AvantRemplissage(DechiffrerFlux(code, cle)));
      break;
    case TypeCodageFlux::Hexadecimal:
      return TCryptageInternet::FluxHexadecimalToString(code, cle);
    case TypeCodageFlux::ClientLeger:
      return TCryptageInternet::FluxClientLegerVersServeur(code, cle);
    case TypeCodageFlux::Aucun:
      break;
  }
  return std::string(code);
}

std::string DechiffrerFlux(std::string_view code, std::string_view cle) {
  return EstEnAES(code) ? TCryptageInternet::FluxDecrypteStringUtf8(code, cle) : std::string();
}

// Cuts at the first marker: "12##x7" gives "12". A text must therefore not contain "##" itself.
// Without a marker, find gives npos and the whole text is kept.
std::string_view AvantRemplissage(std::string_view dechiffre) { return dechiffre.substr(0, dechiffre.find(kFin)); }

Cardinal LireNombre(std::string_view texte) { return EnNombre<Cardinal>(texte).value_or(0); }
