/*
 * Handles bit sets as spans of 32-bit words that the caller owns and that may differ in length. A
 * missing word reads as 0 through MotBitSet. Operations that produce a set share CombinerBitSets,
 * and the yes-or-no tests share RienNeReste, which stops at the first word where a bit is left.
 */
#include "types/collections/long_set.h"

#include <algorithm>
#include <bit>
#include <functional>

#include "fondation/valeurs/intervalles.h"
#include "types/erreurs.h"

namespace {

using LuBitSet = TMethodesBitSet::Lu;

BitSet MotBitSet(LuBitSet a, std::size_t rang) { return rang < a.size() ? a[rang] : 0; }

template <typename Operation>
void CombinerBitSets(LuBitSet a, LuBitSet b, std::span<BitSet> resultat, Operation operation) {
  // The length of the result decides: further words of a or b are dropped. Word i is read before
  // it is written, so the result may be the same span as an operand.
  for (std::size_t i = 0; i < resultat.size(); ++i) resultat[i] = operation(MotBitSet(a, i), MotBitSet(b, i));
}

// Whether the operation leaves no bit.
template <typename Operation>
bool RienNeReste(LuBitSet a, LuBitSet b, Operation operation) {
  // Runs to the longer operand, so a bit in its extra words still counts.
  for (std::size_t i = 0; i < std::max(a.size(), b.size()); ++i) {
    if (operation(MotBitSet(a, i), MotBitSet(b, i)) != 0) return false;
  }
  return true;
}

constexpr auto kSansBitSet = [](BitSet a, BitSet b) { return a & ~b; };

}  // namespace

void TMethodesBitSet::IncludeBit(std::size_t bit, Ecrit a) {
  if (bit / 32 >= a.size()) throw ERangeError();
  // Bit 70 is bit 6 of word 2, which takes a span of at least three words.
  a[bit / 32] |= BitSet{1} << bit % 32;
}

void TMethodesBitSet::ExcludeBit(std::size_t bit, Ecrit a) {
  if (bit / 32 < a.size()) a[bit / 32] &= ~(BitSet{1} << bit % 32);
}

void TMethodesBitSet::IncludeOrExcludeBit(bool inclure, std::size_t bit, Ecrit a) {
  inclure ? IncludeBit(bit, a) : ExcludeBit(bit, a);
}

void TMethodesBitSet::Clear(Ecrit a) { std::ranges::fill(a, 0); }

void TMethodesBitSet::Fill(std::size_t premier, std::size_t dernier, Ecrit a) {
  // Clearing first removes bits outside the range; when premier is above dernier, the set ends up
  // empty.
  Clear(a);
  for (std::size_t bit = premier; bit <= dernier; ++bit) IncludeBit(bit, a);
}

void TMethodesBitSet::DoUnionWith(Lu a, Lu b, Ecrit resultat) { CombinerBitSets(a, b, resultat, std::bit_or()); }
void TMethodesBitSet::DoIntersectionWith(Lu a, Lu b, Ecrit resultat) {
  CombinerBitSets(a, b, resultat, std::bit_and());
}
void TMethodesBitSet::SubstractWith(Lu a, Lu b, Ecrit resultat) { CombinerBitSets(a, b, resultat, kSansBitSet); }
void TMethodesBitSet::DoXORWith(Lu a, Lu b, Ecrit resultat) { CombinerBitSets(a, b, resultat, std::bit_xor()); }

bool TMethodesBitSet::IsEmpty(Lu a) { return RienNeReste(a, a, std::bit_or()); }
bool TMethodesBitSet::IntersectWith(Lu a, Lu b) { return !RienNeReste(a, b, std::bit_and()); }
bool TMethodesBitSet::IsEqualTo(Lu a, Lu b) { return RienNeReste(a, b, std::bit_xor()); }
bool TMethodesBitSet::IsSubsetOf(Lu a, Lu b) { return RienNeReste(a, b, kSansBitSet); }

Integer TMethodesBitSet::FirstBit(Lu a) {
  const auto mot = std::ranges::find_if(a, [](BitSet m) { return m != 0; });
  // Lowest bit 3 in word 1 gives 1 * 32 + 3 = 35. A set holding bit 0 also answers 0, so only
  // IsEmpty tells it from an empty one.
  return mot == a.end() ? 0 : static_cast<Integer>(mot - a.begin()) * 32 + std::countr_zero(*mot);
}

Integer TMethodesBitSet::LastBit(Lu a) {
  for (std::size_t i = a.size(); i > 0; --i) {
    // For bit 3 in word 1, i is 2 and 28 zeros lead: 64 - 1 - 28 = 35.
    if (a[i - 1] != 0) return static_cast<Integer>(i) * 32 - 1 - std::countl_zero(a[i - 1]);
  }
  return 0;
}

Integer TMethodesBitSet::BitCount(Lu a) {
  Integer nombre = 0;
  for (const BitSet mot : a) nombre += std::popcount(mot);
  return nombre;
}

std::string TMethodesBitSet::TraceDebug(BitSet a) {
  // Ranks start at 1 and bits at 0, hence rang - 1 in both the test and the text.
  return IntervallesEnChaine(
      32, [a](Cardinal rang) { return (a >> (rang - 1) & 1) != 0; },
      [](Cardinal rang) { return std::to_string(rang - 1); });
}
