#pragma once

#include <concepts>
#include <limits>
#include <string_view>

#include "plateforme/types.h"

enum class TypeArrondi { ArrondiParDefaut, ArrondiAuPlusProche, ArrondiParExces };

struct TypeDivision {
  Integer Quotient;
  Integer Reste;
};

// nombre * numerateur / denominateur on 64 bits, halves rounded away from 0. -1 for a divisor of 0 and for a result
// that does not fit.
Integer MulDiv(Integer nombre, Integer numerateur, Integer denominateur);

// Numbers with infinities: the greatest value of the type and its opposite.
struct TMethodesMathematique {
  template <std::signed_integral T>
  static constexpr T kInfini = std::numeric_limits<T>::max();

  // Adds without going beyond the infinities; an infinite value stays. True when the result is minus infinity, or was
  // held just above it.
  template <std::signed_integral T>
  static constexpr bool IncrementerSansDebordement(T& resultat, std::type_identity_t<T> increment) {
    constexpr std::int64_t infini = kInfini<T>;
    if (resultat == infini) return false;
    if (resultat == -infini) return true;
    return AjouterAuFini(resultat, increment);
  }
  // The same, but an infinite increment replaces an infinite value.
  static constexpr bool DebordeSurAjout(std::int16_t& resultat, std::int16_t increment) {
    const bool infini = increment == kInfini<std::int16_t> || increment == -kInfini<std::int16_t>;
    return infini ? AjouterAuFini(resultat, increment) : IncrementerSansDebordement(resultat, increment);
  }
  // Infinite from the products that reach the greatest value, and from a few just below.
  static Integer ProduitSansDebordement(Integer a, Integer b);

  // valeur * multiplicateur / valeur100, cut towards zero.
  static Integer PourcentageValeur(Integer valeur, Integer multiplicateur, Integer valeur100);
  // Towards minus infinity when the divisor is positive.
  static TypeDivision DivModExact(Integer numerateur, Integer denominateur);
  static Integer DivExact(Integer numerateur, Integer denominateur) {
    return DivModExact(numerateur, denominateur).Quotient;
  }
  static bool EstNombrePremier(Cardinal nombre);  // 1 counts as one

  // A number that equals the next integer for ComparerReal is that integer.
  static Integer PartieEntiere(double reel);
  static Integer ReelEnEntier(double reel, TypeArrondi arrondi);
  static double EntierEnReel(Integer entier);

  static std::uint16_t Crc16(std::string_view octets);
  // Not the usual CRC-32: it starts from 0 and is not inverted at the end.
  static Cardinal Crc32(std::string_view octets);
  static Cardinal Crc32(std::u16string_view texte);

  static Integer CompterElements(std::string_view octets);  // bits set

 private:
  template <std::signed_integral T>
  static constexpr bool AjouterAuFini(T& resultat, T increment) {
    constexpr std::int64_t infini = kInfini<T>;
    if (increment == infini || increment == -infini) {
      resultat = increment;
      return increment < 0;
    }
    const std::int64_t somme = std::int64_t{resultat} + increment;
    const bool tropBas = resultat < 0 && increment < 0 && somme <= -infini;
    resultat = static_cast<T>(tropBas ? 1 - infini : somme > infini ? infini : somme);
    return tropBas;
  }
};

// A number too great for the narrower type throws std::overflow_error in place of becoming infinite.
float ExtendedEnSingle(long double valeur);
double ExtendedEnDouble(long double valeur);
