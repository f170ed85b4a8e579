#pragma once

#include <cstdint>
#include <vector>

#include "moteur/tables/champ.h"

class TXi;

// How many articles of a table hold each value of a reference. Most searches by a reference find nothing, as those
// before a deletion do: this tells so without an index. It counts when first asked, and follows the table from then on.
class Occurrences {
 public:
  Occurrences(const TXi& table, const TInfoChamp& champ) : FTable(table), FChamp(champ) {}
  const TInfoChamp& Champ() const { return FChamp; }

  // True is certain. False is not: large values share their count, and one that has overflowed stays.
  bool Aucune(Cardinal valeur) const {
    if (!FPret) Compter();
    const Cardinal rang = valeur % kRangs;
    return rang >= FComptes.size() || FComptes[rang] == 0;
  }

  void Suivre(const void* ancien, const void* nouveau) {  // null stands for no article
    if (FPret) Remplacer(ancien, nouveau);
  }
  void Vider() { FComptes = {}, FPret = false; }

 private:
  static constexpr Cardinal kRangs = 1 << 20;
  static constexpr std::uint8_t kBeaucoup = 255;
  void Compter() const;
  void Remplacer(const void* ancien, const void* nouveau) const;

  const TXi& FTable;
  const TInfoChamp& FChamp;
  mutable std::vector<std::uint8_t> FComptes;
  mutable bool FPret = false;
};
