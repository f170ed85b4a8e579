#include <span>

#include "moteur/index/index.h"

CleIndex::CleIndex(std::vector<Critere> criteres) : FCriteres(std::move(criteres)) {
  FMasques.push_back({0, false});
  int bits = 0;
  bool suffit = true;
  for (const auto& [champ, inverse] : FCriteres) {
    bits += champ->Bits();
    suffit = suffit && bits <= 64 && champ->genre != GenreChamp::Texte;
    FMasques.push_back({bits >= 64 ? ~std::uint64_t{0} : ~(~std::uint64_t{0} >> bits), suffit});
  }
}

std::size_t CleIndex::Profondeur(int niveau) const {
  return niveau <= 0 || niveau > static_cast<int>(FCriteres.size()) ? FCriteres.size()
                                                                    : static_cast<std::size_t>(niveau);
}

int CleIndex::Comparer(const void* a, const void* b, int niveau) const {
  if (FComparaison) return a == b ? 0 : FComparaison(a, b, niveau);
  const std::size_t profondeur = Profondeur(niveau);
  for (std::size_t i = 0; i < profondeur; ++i) {
    if (const int ordre = FCriteres[i].champ->Comparer(a, b)) return FCriteres[i].inverse ? -ordre : ordre;
  }
  return 0;
}

std::uint64_t CleIndex::Prefixe(const void* article, int niveau) const {
  std::uint64_t prefixe = 0;
  int place = 64;
  for (const auto& [champ, inverse] : std::span(FCriteres).first(Profondeur(niveau))) {
    const int bits = champ->Bits();
    std::uint64_t ordre = champ->Ordre(article);
    if (inverse) ordre = ~ordre & ~std::uint64_t{0} >> (64 - bits);
    place -= bits;
    prefixe |= place >= 0 ? ordre << place : ordre >> -place;
    if (place <= 0) break;
  }
  return prefixe;
}
