#pragma once

#include <array>
#include <string_view>

#include "plateforme/types.h"
#include "types/cryptage/constantes_cryptage.h"

// Scrambled texts: a salt of 4 bytes in the clear, then the text mixed with a stream that follows from the salt, in a
// block of fixed size. The same text gives another block each time, and every program reads them all: this hides a
// text from a glance, not from an attacker.

// The stream of 16-bit numbers that follows from a seed.
class TSuitePseudoAleatoire {
 public:
  explicit TSuitePseudoAleatoire(std::string_view germe);
  std::uint16_t ValeurSuivante();

 private:
  std::uint16_t FP1 = ConstantesCryptage::kP1;
  std::uint16_t FP2 = ConstantesCryptage::kP2;
  std::uint16_t FK = ConstantesCryptage::kK;
  std::uint16_t FQ1 = ConstantesCryptage::kQ1;
  std::uint16_t FQ2 = ConstantesCryptage::kQ2;
  std::uint16_t FM = ConstantesCryptage::kM;
  std::array<std::uint16_t, ConstantesCryptage::kTailleTable> FSeed;
};

Cardinal GenererSelCryptage();

// The text is mixed by pairs of bytes. A last byte alone is refused with ERangeError, or stays in the clear.
enum class TypeTailleImpaire { Refusee, Acceptee };

// Mixes what follows the salt, in place; a second call undoes the first.
void CrypterTampon(Octets& tampon, std::size_t tailleSel, TypeTailleImpaire impaire);
Octets CrypterAvecSel(std::string_view donnees, std::size_t tailleBloc, TypeTailleImpaire impaire);
// Exactly `tailleDonnees` bytes, cut or filled with zeros.
Octets DecrypterAvecSel(std::string_view bloc, std::size_t tailleDonnees, TypeTailleImpaire impaire);

Octets CrypterChaine(std::string_view texte, std::size_t tailleBloc);  // what does not fit is cut
std::string DecrypterChaine(std::string_view bloc);                    // empty for a block of zeros, never written
std::string DecrypterChaineAnsi(std::string_view bloc);                // of old files: code page 1252, any size
// French order of the texts, letter case ignored.
int ComparerChainesCryptees(std::string_view a, std::string_view b);

// Exactly `nombre` bytes as pairs of upper-case hexadecimal digits. `EnHexa` writes them.
bool HexaEnOctets(std::string_view texte, Octets& octets, std::size_t nombre);
Octets HexaEnOctetsVerifie(std::string_view texte, std::size_t nombre);  // throws EConvertError

struct TypeOptionsCodage {
  bool sansRepetition = false;  // as long as the alphabet holds more characters than asked for
  bool avecChiffres = false;
  bool melangerMinEtMaj = false;
};
// Codes that people copy by hand: without the characters that look like another one.
struct TCustomCodage {
  static std::string GetRandomString(std::size_t nombreCaracteres, TypeOptionsCodage options = {});
};
