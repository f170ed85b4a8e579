#include "moteur/index/occurrences.h"

#include <bit>
#include <cassert>

#include "moteur/tables/xi.h"

void Occurrences::Compter() const {
  for (const Cardinal numero : FTable.Numeros()) Remplacer(nullptr, FTable.Contenu(numero));
  FPret = true;
}

void Occurrences::Remplacer(const void* ancien, const void* nouveau) const {
  if (ancien && nouveau && FChamp.De<Cardinal>(ancien) == FChamp.De<Cardinal>(nouveau)) return;
  if (nouveau) {
    const Cardinal rang = FChamp.De<Cardinal>(nouveau) % kRangs;
    if (rang >= FComptes.size()) FComptes.resize(std::bit_ceil(rang + 1));
    if (FComptes[rang] != kBeaucoup) ++FComptes[rang];
  }
  if (ancien) {
    std::uint8_t& compte = FComptes[FChamp.De<Cardinal>(ancien) % kRangs];
    assert(compte != 0);  // else Aucune would say what is not so
    if (compte != kBeaucoup) --compte;
  }
}
