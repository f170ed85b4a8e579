/*
 * Keeps a set of numbers as bits: number n is bit (n - 1) % 64 of word (n - 1) / 64, and each page
 * of 1024 has its own count. Rang and DuRang skip whole pages by these counts, and PlusPetitLibre
 * skips full ones through FPageLibre. Ajouter and Retirer must therefore change bits, counts and
 * FPageLibre together.
 */
#include "moteur/tables/numeros.h"

#include <bit>
#include <cassert>

Cardinal NumerosEnUsage::PlusPetitLibre() const {
  std::size_t mot = FPageLibre * kMotsParPage;
  while (mot < FMots.size() && FMots[mot] == ~std::uint64_t{0}) ++mot;
  // A word ending in binary 1011 has two low ones, so number 3 is free. When all pages are full,
  // the answer is the first number after them.
  const int bit = mot < FMots.size() ? std::countr_one(FMots[mot]) : 0;
  return static_cast<Cardinal>(mot * 64) + static_cast<Cardinal>(bit) + 1;
}

Cardinal NumerosEnUsage::Suivant(Cardinal numero) const {
  std::size_t mot = numero / 64;
  if (mot >= FMots.size()) return 0;
  // Number n is bit n - 1, so clearing the bits below numero % 64 leaves the numbers above it:
  // after 3, the search starts at bit 3, number 4.
  std::uint64_t bits = FMots[mot] & ~std::uint64_t{0} << (numero % 64);
  while (bits == 0) {
    if (++mot == FMots.size()) return 0;
    bits = FMots[mot];
  }
  return static_cast<Cardinal>(mot * 64) + static_cast<Cardinal>(std::countr_zero(bits)) + 1;
}

Cardinal NumerosEnUsage::Rang(Cardinal numero) const {
  if (!Contient(numero)) return 0;
  const std::size_t dernier = (numero - 1) / 64;
  Cardinal rang = 0;
  for (std::size_t page = 0; page < dernier / kMotsParPage; ++page) rang += FComptes[page];
  for (std::size_t mot = dernier / kMotsParPage * kMotsParPage; mot < dernier; ++mot) {
    rang += static_cast<Cardinal>(std::popcount(FMots[mot]));
  }
  // The shift drops the bits above the number: for 70 it is 58, which keeps bits 0 to 5, numbers
  // 65 to 70.
  return rang + static_cast<Cardinal>(std::popcount(FMots[dernier] << (63 - (numero - 1) % 64)));
}

Cardinal NumerosEnUsage::DuRang(Cardinal rang) const {
  if (rang == 0 || rang > FNombre) return 0;
  std::size_t page = 0;
  // Ends within the vector because the page counts add up to FNombre, and rang is not above it.
  for (; rang > FComptes[page]; ++page) rang -= FComptes[page];
  Cardinal numero = static_cast<Cardinal>(page) * kParPage;
  for (; rang > 0; --rang) numero = Suivant(numero);
  return numero;
}

void NumerosEnUsage::Ajouter(Cardinal numero) {
  assert(numero != 0 && !Contient(numero));
  const Cardinal i = numero - 1;
  if (i / kParPage >= FComptes.size()) {
    FComptes.resize(i / kParPage + 1);
    // Words grow by whole pages, so that each word has a page count.
    FMots.resize(FComptes.size() * kMotsParPage);
  }
  FMots[i / 64] |= std::uint64_t{1} << (i % 64);
  ++FComptes[i / kParPage];
  ++FNombre;
  while (FPageLibre < FComptes.size() && FComptes[FPageLibre] == kParPage) ++FPageLibre;
}

void NumerosEnUsage::Retirer(Cardinal numero) {
  assert(Contient(numero));
  const Cardinal i = numero - 1;
  FMots[i / 64] &= ~(std::uint64_t{1} << (i % 64));
  --FComptes[i / kParPage];
  --FNombre;
  // The page now has room. An earlier page may have some already, hence the minimum.
  FPageLibre = std::min<std::size_t>(FPageLibre, i / kParPage);
}
