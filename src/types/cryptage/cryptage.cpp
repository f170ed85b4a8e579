/*
 * Scrambles texts into blocks that begin with a random salt, and reads them back. The salt seeds a
 * stream of 16-bit numbers that is XORed over what follows it, so `CrypterTampon` serves both
 * directions. Writing turns the text into UTF-16, puts the salt in front, brings the block to its
 * size and then mixes; reading mixes again, drops the salt and stops at the first zero character.
 * The hexadecimal checks and the random codes stand apart from this path.
 */
#include "types/cryptage/cryptage.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "fondation/langue/texte.h"
#include "plateforme/aleatoire.h"
#include "plateforme/chiffres.h"
#include "plateforme/textes.h"
#include "types/erreurs.h"

namespace {

constexpr Texte RS_TamponImpair{"Cryptage_RS_TamponImpair", "La mémoire tampon de cryptage doit être de taille paire"};
constexpr Texte RS_HexadecimalIncorrect{"Cryptage_RS_HexadecimalIncorrect", "Valeur héxadécimale incorrecte"};

constexpr std::size_t kTailleSel = sizeof(Cardinal);

// Works modulo 2^16. From 0x6A09, 0xE667 and 0 the sum is 0x5070, which turned 5 bits gives
// 0x0E0A; the three then hold 0xE667, 0x0E0A and 1.
std::uint16_t EtapeSuite(std::uint16_t& x, std::uint16_t& y, std::uint16_t& z) {
  const auto somme = static_cast<std::uint16_t>(x + y + z);
  x = y;
  y = std::rotl(somme, ConstantesCryptage::kRotation);
  ++z;
  return y;
}

}  // namespace

TSuitePseudoAleatoire::TSuitePseudoAleatoire(std::string_view germe) {
  for (const char c : germe) {
    const auto octet = static_cast<unsigned char>(c);
    // These steps feed one another through the fields they share, FK included: another order gives
    // another stream, and the stored blocks could not be read.
    FP1 = static_cast<std::uint16_t>(EtapeSuite(FP1, FP2, FK) + octet);
    FQ1 = static_cast<std::uint16_t>(EtapeSuite(FP1, FQ2, FK) + octet);
    FP2 = static_cast<std::uint16_t>(EtapeSuite(FQ1, FP2, FK) + octet);
    FQ2 = static_cast<std::uint16_t>(EtapeSuite(FQ1, FQ2, FK) + octet);
  }
  for (std::uint16_t& entree : FSeed) entree = EtapeSuite(FP1, FP2, FK);
}

std::uint16_t TSuitePseudoAleatoire::ValeurSuivante() {
  if (FK == ConstantesCryptage::kLimiteCompteur) FK = 0;
  // The Q pair picks an entry to give out, then the P pair puts a new number in its place.
  std::uint16_t& entree = FSeed[EtapeSuite(FQ1, FQ2, FM) % FSeed.size()];
  const std::uint16_t valeur = entree;
  entree = EtapeSuite(FP1, FP2, FK);
  return valeur;
}

// Four of them also start the cipher of the link: drawn from a clock or a counter, they could come again and give the
// texts away.
Cardinal GenererSelCryptage() {
  Cardinal sel;
  std::memcpy(&sel, OctetsAleatoires(sizeof(sel)).data(), sizeof(sel));
  return sel;
}

void CrypterTampon(Octets& tampon, std::size_t tailleSel, TypeTailleImpaire impaire) {
  if (tampon.size() <= tailleSel) return;
  if ((tampon.size() - tailleSel) % 2 != 0 && impaire == TypeTailleImpaire::Refusee) {
    throw ERangeError(RS_TamponImpair());
  }
  TSuitePseudoAleatoire suite(std::string_view(tampon).substr(0, tailleSel));
  // Low byte first, whatever the byte order of the machine. With a salt of 4 in a buffer of 9,
  // bytes 4 to 7 are mixed.
  for (std::size_t i = tailleSel; i + 1 < tampon.size(); i += 2) {
    const std::uint16_t valeur = suite.ValeurSuivante();
    tampon[i] ^= static_cast<char>(valeur);
    tampon[i + 1] ^= static_cast<char>(valeur >> 8);
  }
}

Octets CrypterAvecSel(std::string_view donnees, std::size_t tailleBloc, TypeTailleImpaire impaire) {
  const Cardinal sel = GenererSelCryptage();
  Octets bloc(reinterpret_cast<const char*>(&sel), sizeof(sel));
  bloc += donnees;
  // Done before the mixing, so that the zeros that fill the block are scrambled too.
  bloc.resize(tailleBloc);
  CrypterTampon(bloc, kTailleSel, impaire);
  return bloc;
}

Octets DecrypterAvecSel(std::string_view bloc, std::size_t tailleDonnees, TypeTailleImpaire impaire) {
  Octets donnees(bloc);
  CrypterTampon(donnees, kTailleSel, impaire);
  donnees.erase(0, kTailleSel);
  donnees.resize(tailleDonnees);
  return donnees;
}

Octets CrypterChaine(std::string_view texte, std::size_t tailleBloc) {
  const std::u16string unites = EnUtf16(texte);
  const std::string_view octets(reinterpret_cast<const char*>(unites.data()), unites.size() * sizeof(char16_t));
  return CrypterAvecSel(octets, tailleBloc, TypeTailleImpaire::Refusee);
}

std::string DecrypterChaine(std::string_view bloc) {
  // Mixing a block of zeros would give the bare stream, taken for text.
  if (bloc.find_first_not_of('\0') == std::string_view::npos) return {};
  // Asking for the size of the whole block adds 4 zero bytes in place of the salt, so a text that
  // fills its block still finds an end.
  const Octets octets = DecrypterAvecSel(bloc, bloc.size(), TypeTailleImpaire::Refusee);
  std::u16string unites(octets.size() / sizeof(char16_t), u'\0');
  std::memcpy(unites.data(), octets.data(), unites.size() * sizeof(char16_t));
  return DepuisUtf16(unites.substr(0, unites.find(u'\0')));
}

std::string DecrypterChaineAnsi(std::string_view bloc) {
  const Octets octets = DecrypterAvecSel(bloc, bloc.size(), TypeTailleImpaire::Acceptee);
  return DepuisCp1252(std::string_view(octets).substr(0, octets.find('\0')));
}

int ComparerChainesCryptees(std::string_view a, std::string_view b) {
  // Blocks that differ may hold the same text under two salts, so they must be read back.
  return a == b ? 0 : ComparerTextes(DecrypterChaine(a), DecrypterChaine(b));
}

bool HexaEnOctets(std::string_view texte, Octets& octets, std::size_t nombre) {
  constexpr std::string_view chiffres = "0123456789ABCDEF";
  return texte.size() == 2 * nombre && texte.find_first_not_of(chiffres) == std::string_view::npos &&
         DepuisHexa(texte, octets);
}

Octets HexaEnOctetsVerifie(std::string_view texte, std::size_t nombre) {
  Octets octets;
  if (!HexaEnOctets(texte, octets, nombre)) throw EConvertError(RS_HexadecimalIncorrect());
  return octets;
}

std::string TCustomCodage::GetRandomString(std::size_t nombreCaracteres, TypeOptionsCodage options) {
  std::string alphabet = "ABCDEFHJKMNPQRSTUVWXYZ";
  if (options.avecChiffres) alphabet += "2345789";
  if (options.melangerMinEtMaj) alphabet += "abcdefhjkmnpqrstuvwxyz";
  if (!options.sansRepetition || nombreCaracteres >= alphabet.size()) return TexteAleatoire(alphabet, nombreCaracteres);
  for (std::size_t i = 0; i < nombreCaracteres; ++i) {
    const Cardinal reste = static_cast<Cardinal>(alphabet.size() - i);
    // Position i takes one of the characters not chosen yet, itself included, so none comes twice;
    // "A" and "a" count as two.
    std::swap(alphabet[i], alphabet[i + NombreAleatoire(reste)]);
  }
  return alphabet.substr(0, nombreCaracteres);
}
