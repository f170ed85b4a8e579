#pragma once

#include <vector>

#include "plateforme/types.h"

using TCardinalDynArray = std::vector<Cardinal>;

// The article numbers in use, from 1. Ranks count them in ascending order, from 1.
class NumerosEnUsage {
 public:
  static constexpr Cardinal kParPage = 1024;

  bool Contient(Cardinal numero) const {
    const Cardinal i = numero - 1;  // 0 wraps beyond every page
    return i / 64 < FMots.size() && (FMots[i / 64] >> (i % 64) & 1) != 0;
  }
  Cardinal Nombre() const { return FNombre; }
  Cardinal PlusPetitLibre() const;          // the number of the next article
  Cardinal Suivant(Cardinal numero) const;  // the first one above `numero`, 0 when none
  Cardinal Rang(Cardinal numero) const;     // 0 when not in use
  Cardinal DuRang(Cardinal rang) const;     // 0 when out of range

  void Ajouter(Cardinal numero);
  void Retirer(Cardinal numero);
  void Vider() { *this = {}; }

  // for (const Cardinal numero : numeros): the set must not change meanwhile.
  class Iterateur {
   public:
    Iterateur(const NumerosEnUsage& numeros, Cardinal numero) : FNumeros(&numeros), FNumero(numero) {}
    Cardinal operator*() const { return FNumero; }
    Iterateur& operator++() {
      FNumero = FNumeros->Suivant(FNumero);
      return *this;
    }
    bool operator==(const Iterateur& autre) const { return FNumero == autre.FNumero; }

   private:
    const NumerosEnUsage* FNumeros;
    Cardinal FNumero;
  };
  Iterateur begin() const { return {*this, Suivant(0)}; }
  Iterateur end() const { return {*this, 0}; }

 private:
  static constexpr Cardinal kMotsParPage = kParPage / 64;

  std::vector<std::uint64_t> FMots;
  std::vector<std::uint16_t> FComptes;  // numbers in use, page by page
  Cardinal FNombre = 0;
  std::size_t FPageLibre = 0;  // every page before it is full
};
