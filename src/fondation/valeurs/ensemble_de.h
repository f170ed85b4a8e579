#pragma once

#include <array>
#include <bit>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>

#include "fondation/valeurs/enumerations.h"
#include "plateforme/types.h"

// A set of values of an enumeration, or of the numbers 0 to 255: a bit for each, in the bytes that records and streams
// hold. for (const TypeProduit produit : produits) goes through it in increasing order.
template <typename T>
class EnsembleDe {
 public:
  static constexpr std::size_t kNombre = [] {
    if constexpr (Enumere<T>) return kNombreValeurs<T>;
    return std::size_t{256};
  }();

  // The lowest value; the bytes before its own are not stored.
  static constexpr std::size_t kPremier = [] {
    std::size_t rang = 0;
    if constexpr (Enumere<T>) {
      while (rang < kNombre && NomValeur(static_cast<T>(rang)).empty()) ++rang;
    }
    return rang;
  }();

  constexpr EnsembleDe() = default;
  constexpr EnsembleDe(std::initializer_list<T> valeurs) {
    for (const T valeur : valeurs) Ajouter(valeur);
  }
  // As a number, bit n for the value n; bits without a value are ignored.
  constexpr explicit EnsembleDe(Cardinal bits) requires(kNombre <= 32) {
    for (std::size_t i = kPremier; i < kNombre; ++i) {
      if ((bits >> i & 1) != 0) Ajouter(static_cast<T>(i));
    }
  }
  constexpr explicit operator Cardinal() const requires(kNombre <= 32) {
    Cardinal bits = 0;
    for (const T valeur : *this) bits |= Cardinal{1} << Rang(valeur);
    return bits;
  }
  // Nothing when the size is another or a bit stands for no value.
  static std::optional<EnsembleDe> DepuisOctets(std::string_view octets);
  std::string_view EnOctets() const { return {reinterpret_cast<const char*>(FOctets.data()), FOctets.size()}; }

  constexpr void Ajouter(T valeur) { Octet(valeur) |= Bit(valeur); }
  constexpr void Enlever(T valeur) { Octet(valeur) &= static_cast<std::uint8_t>(~Bit(valeur)); }
  constexpr bool Contient(T valeur) const {
    return Rang(valeur) >= kPremier && Rang(valeur) < kNombre &&
           (FOctets[Rang(valeur) / 8 - kPremier / 8] & Bit(valeur)) != 0;
  }
  constexpr bool EstVide() const { return *this == EnsembleDe(); }
  bool operator==(const EnsembleDe&) const = default;

  constexpr EnsembleDe& operator|=(const EnsembleDe& autre) {
    return Combiner(autre, [](int a, int b) { return a | b; });
  }
  constexpr EnsembleDe& operator&=(const EnsembleDe& autre) {
    return Combiner(autre, [](int a, int b) { return a & b; });
  }
  constexpr EnsembleDe& operator-=(const EnsembleDe& autre) {
    return Combiner(autre, [](int a, int b) { return a & ~b; });
  }
  friend constexpr EnsembleDe operator|(EnsembleDe a, const EnsembleDe& b) { return a |= b; }
  friend constexpr EnsembleDe operator&(EnsembleDe a, const EnsembleDe& b) { return a &= b; }
  friend constexpr EnsembleDe operator-(EnsembleDe a, const EnsembleDe& b) { return a -= b; }

  class Iterateur {
   public:
    constexpr Iterateur(const EnsembleDe& ensemble, std::size_t rang) : FEnsemble(&ensemble), FRang(rang) {
      Atteindre();
    }
    constexpr T operator*() const { return static_cast<T>(FRang); }
    constexpr Iterateur& operator++() {
      ++FRang;
      Atteindre();
      return *this;
    }
    constexpr bool operator!=(const Iterateur& autre) const { return FRang != autre.FRang; }

   private:
    constexpr void Atteindre() {
      while (FRang < kNombre && !FEnsemble->Contient(static_cast<T>(FRang))) ++FRang;
    }
    const EnsembleDe* FEnsemble;
    std::size_t FRang;
  };
  constexpr Iterateur begin() const { return {*this, 0}; }
  constexpr Iterateur end() const { return {*this, kNombre}; }

 private:
  static constexpr std::size_t Rang(T valeur) { return static_cast<std::uint8_t>(valeur); }
  static constexpr std::uint8_t Bit(T valeur) { return static_cast<std::uint8_t>(1 << Rang(valeur) % 8); }
  constexpr std::uint8_t& Octet(T valeur) { return FOctets.at(Rang(valeur) / 8 - kPremier / 8); }
  template <typename Operation>
  constexpr EnsembleDe& Combiner(const EnsembleDe& autre, Operation operation) {
    for (std::size_t i = 0; i < FOctets.size(); ++i) {
      FOctets[i] = static_cast<std::uint8_t>(operation(FOctets[i], autre.FOctets[i]));
    }
    return *this;
  }

  std::array<std::uint8_t, (kNombre + 7) / 8 - kPremier / 8> FOctets{};
};

template <typename T>
std::optional<EnsembleDe<T>> EnsembleDe<T>::DepuisOctets(std::string_view octets) {
  EnsembleDe ensemble;
  if (octets.size() != ensemble.FOctets.size()) return {};
  std::copy(octets.begin(), octets.end(), ensemble.FOctets.begin());
  if (kNombre % 8 != 0 && ensemble.FOctets.back() >> kNombre % 8 != 0) return {};
  if (ensemble.FOctets.front() % (1 << kPremier % 8) != 0) return {};
  return ensemble;
}

// "Rouge"; "[Rouge, Vert]" for a set. An enumeration whose texts are not its names overloads it.
template <Enumere E>
std::string ValeurEnumereeEnTexte(E valeur) {
  return std::string(NomValeur(valeur));
}
template <Enumere E>
std::string NomsValeurs(const EnsembleDe<E>& ensemble) {  // "Rouge, Vert"
  std::string texte;
  for (const E valeur : ensemble) texte.append(texte.empty() ? "" : ", ").append(ValeurEnumereeEnTexte(valeur));
  return texte;
}
template <Enumere E>
std::string ValeurEnumereeEnTexte(const EnsembleDe<E>& ensemble) {
  return '[' + NomsValeurs(ensemble) + ']';
}

// Whether every value has a name. Types that are neither enumerations nor sets of them hold no wrong value.
template <typename T>
bool ValeurEnumereeValide(const T& valeur) {
  if constexpr (Enumere<T>) return !NomValeur(valeur).empty();
  return true;
}
template <Enumere E>
bool ValeurEnumereeValide(const EnsembleDe<E>& ensemble) {
  for (const E valeur : ensemble) {
    if (NomValeur(valeur).empty()) return false;
  }
  return EnsembleDe<E>::DepuisOctets(ensemble.EnOctets()).has_value();
}
