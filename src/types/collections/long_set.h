#pragma once

#include <span>
#include <string>

#include "plateforme/types.h"

using BitSet = Cardinal;  // bit n stands for element n

// Sets of any length: bit n lies in word n / 32. A bit beyond the words is never in the set; adding it throws
// ERangeError.
struct TMethodesBitSet {
  using Lu = std::span<const BitSet>;
  using Ecrit = std::span<BitSet>;

  static void IncludeBit(std::size_t bit, Ecrit a);
  static void ExcludeBit(std::size_t bit, Ecrit a);
  static void IncludeOrExcludeBit(bool inclure, std::size_t bit, Ecrit a);
  static bool BitIsIncluded(std::size_t bit, Lu a) {
    return bit / 32 < a.size() && (a[bit / 32] & BitSet{1} << bit % 32) != 0;
  }
  static void Clear(Ecrit a);
  static void Fill(std::size_t premier, std::size_t dernier, Ecrit a);  // exactly these bits

  static void DoUnionWith(Lu a, Lu b, Ecrit resultat);
  static void DoIntersectionWith(Lu a, Lu b, Ecrit resultat);
  static void SubstractWith(Lu a, Lu b, Ecrit resultat);
  static void DoXORWith(Lu a, Lu b, Ecrit resultat);

  static bool IsEmpty(Lu a);
  static bool IntersectWith(Lu a, Lu b);  // whether they share a bit
  static bool IsEqualTo(Lu a, Lu b);
  static bool IsSubsetOf(Lu a, Lu b);
  static Integer FirstBit(Lu a);  // 0 when empty
  static Integer LastBit(Lu a);   // 0 when empty
  static Integer BitCount(Lu a);

  static std::string TraceDebug(BitSet a);  // "[0..2,5]"
};
