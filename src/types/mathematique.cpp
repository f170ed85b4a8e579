/*
 * Gathers integer arithmetic, conversions between reals and integers, a primality test and
 * checksums. Products and quotients are computed in 64 bits, then brought back to Integer; what
 * does not fit is clamped to kInfiniEntier, refused by an exception or answered with -1, depending
 * on the function. kInfiniEntier and its opposite stand for the infinities, and PartieEntiere and
 * EntierEnReel translate them in each direction.
 */
#include "types/mathematique.h"

#include <array>
#include <bit>
#include <cmath>
#include <cstdlib>

#include "fondation/valeurs/comparateurs.h"
#include "plateforme/chiffres.h"
#include "types/erreurs.h"

namespace {

constexpr Integer kInfiniEntier = TMethodesMathematique::kInfini<Integer>;

Integer EnInteger(std::int64_t valeur) {
  // The cast loses the high bits of a value that does not fit, so the two sides then differ.
  if (valeur != static_cast<Integer>(valeur)) throw ERangeError();
  return static_cast<Integer>(valeur);
}

// Reflected polynomial of CRC-16/ARC.
constexpr std::array<std::uint16_t, 256> kTableCrc16 = [] {
  std::array<std::uint16_t, 256> table{};
  for (unsigned octet = 0; octet < table.size(); ++octet) {
    unsigned registre = octet;
    // Eight shifts worked out in advance for each byte, so that Crc16 needs one lookup per byte.
    for (int bit = 0; bit < 8; ++bit) registre = registre >> 1 ^ (registre & 1 ? 0xA001 : 0);
    table[octet] = static_cast<std::uint16_t>(registre);
  }
  return table;
}();

template <typename T>
T Retrecir(long double valeur) {
  const auto resultat = static_cast<T>(valeur);
  // A finite number too large for T becomes infinite and throws; an infinity given as such passes.
  if (std::isinf(resultat) && !std::isinf(valeur)) throw std::overflow_error("Débordement en virgule flottante");
  return resultat;
}

}  // namespace

Integer TMethodesMathematique::ProduitSansDebordement(Integer a, Integer b) {
  if (a == 0) return 0;
  // Dividing the limit avoids forming a product that overflows. Widening comes before abs, because
  // the least Integer has no opposite in 32 bits.
  if (std::abs(std::int64_t{b}) < kInfiniEntier / std::abs(std::int64_t{a})) return a * b;
  return (a < 0) == (b < 0) ? kInfiniEntier : -kInfiniEntier;
}

Integer TMethodesMathematique::PourcentageValeur(Integer valeur, Integer multiplicateur, Integer valeur100) {
  if (valeur100 == 0) throw EDivByZero();
  // The quotient is cut towards zero: 50 of 100 applied to 7 gives 3, and to -7 gives -3.
  return EnInteger(std::int64_t{valeur} * multiplicateur / valeur100);
}

TypeDivision TMethodesMathematique::DivModExact(Integer numerateur, Integer denominateur) {
  if (denominateur == 0) throw EDivByZero();
  const std::int64_t quotient = std::int64_t{numerateur} / denominateur;
  const std::int64_t reste = std::int64_t{numerateur} % denominateur;
  if (numerateur >= 0 || reste == 0) return {EnInteger(quotient), static_cast<Integer>(reste)};
  // C++ cuts towards zero, which leaves a negative remainder: -7 by 2 gives -3 and -1, corrected
  // here to -4 and 1.
  return {EnInteger(quotient - 1), EnInteger(reste + denominateur)};
}

bool TMethodesMathematique::EstNombrePremier(Cardinal nombre) {
  if (nombre % 2 == 0) return nombre == 2;
  // A composite number has a divisor no greater than its square root, included for squares such as
  // 49. In 32 bits the square would wrap round for the largest numbers, hence the 64.
  for (std::uint64_t diviseur = 3; diviseur * diviseur <= nombre; diviseur += 2) {
    if (nombre % diviseur == 0) return false;
  }
  return true;
}

Integer TMethodesMathematique::PartieEntiere(double reel) {
  // NaN fails both comparisons below and would reach a cast without a defined result.
  if (std::isnan(reel)) throw ERangeError();
  if (reel > kInfiniEntier) return kInfiniEntier;
  if (reel < -kInfiniEntier) return -kInfiniEntier;
  const double entier = std::floor(reel);
  // A real that ComparerReal finds equal to the next integer counts as that integer, not the one
  // below.
  return static_cast<Integer>(ComparerReal(reel, entier + 1) == 0 ? entier + 1 : entier);
}

Integer TMethodesMathematique::ReelEnEntier(double reel, TypeArrondi arrondi) {
  switch (arrondi) {
    case TypeArrondi::ArrondiAuPlusProche:
      // Halves go up, for negative numbers too: 2.5 gives 3 and -2.5 gives -2.
      return PartieEntiere(reel + 0.5);
    case TypeArrondi::ArrondiParExces:
      // Rounding up is rounding down the opposite: 2.1 becomes -2.1, then -3, then 3.
      return -PartieEntiere(-reel);
    case TypeArrondi::ArrondiParDefaut:
      break;
  }
  return PartieEntiere(reel);
}

double TMethodesMathematique::EntierEnReel(Integer entier) {
  if (std::abs(std::int64_t{entier}) != kInfiniEntier) return entier;
  return std::copysign(std::numeric_limits<double>::infinity(), entier);
}

std::uint16_t TMethodesMathematique::Crc16(std::string_view octets) {
  unsigned registre = 0;
  for (const char c : octets) registre = kTableCrc16[(registre ^ static_cast<unsigned char>(c)) & 0xFF] ^ registre >> 8;
  return static_cast<std::uint16_t>(registre);
}

Cardinal TMethodesMathematique::Crc32(std::string_view octets) { return ~::Crc32(octets, 0xFFFFFFFF); }

Cardinal TMethodesMathematique::Crc32(std::u16string_view texte) {
  // The checksum covers the bytes as they lie in memory, two for each char16_t, so it depends on
  // the byte order of the machine.
  return Crc32(std::string_view(reinterpret_cast<const char*>(texte.data()), texte.size() * sizeof(char16_t)));
}

Integer TMethodesMathematique::CompterElements(std::string_view octets) {
  Integer nombre = 0;
  // Counts the bits set to 1: bytes 3 and 1 give 3 in all. The cast is needed because
  // std::popcount takes unsigned types.
  for (const char c : octets) nombre += std::popcount(static_cast<unsigned char>(c));
  return nombre;
}

float ExtendedEnSingle(long double valeur) { return Retrecir<float>(valeur); }
double ExtendedEnDouble(long double valeur) { return Retrecir<double>(valeur); }

Integer MulDiv(Integer nombre, Integer numerateur, Integer denominateur) {
  if (denominateur == 0) return -1;
  const std::int64_t produit = std::int64_t{nombre} * numerateur, diviseur = std::abs(std::int64_t{denominateur});
  // Adding half the divisor to sizes without sign rounds halves away from zero: 5 * 1 / 2 gives 3,
  // and -5 * 1 / 2 gives -3. The sign comes back at the end. As -1 also marks a failure, a caller
  // cannot tell it from a true quotient of -1.
  const std::int64_t arrondi = (std::abs(produit) + diviseur / 2) / diviseur;
  if (arrondi > std::numeric_limits<Integer>::max()) return -1;
  return static_cast<Integer>((produit < 0) != (denominateur < 0) ? -arrondi : arrondi);
}
