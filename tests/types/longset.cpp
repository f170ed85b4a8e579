/*
 * Checks sets of bits stored in 32-bit words, their text form, a byte buffer whose reads can be
 * undone and the lock that allows one program per folder. The set operations write to a result
 * given by the caller and accept sets of different lengths. The buffer and lock tests depend on
 * the order of their calls, since each step starts from the state left by the one before.
 */
#include "types/longset.h"

#include <gtest/gtest.h>

#include <array>

#include "types/bufferdynamique.h"
#include "types/erreurs.h"
#include "types/instance.h"

namespace {

using M = TMethodesBitSet;
using Ensemble = std::array<BitSet, 2>;

TEST(LongSet, BitsAcrossWords) {
  Ensemble a{};
  // An empty set answers 0, just as a set holding bit 0 would; only IsEmpty tells them apart.
  EXPECT_EQ(M::FirstBit(a), 0);
  EXPECT_EQ(M::LastBit(a), 0);
  M::Fill(3, 40, a);
  // Bits 3 to 31 fill 29 places of the first word and bits 32 to 40 fill 9 of the second: 38 in
  // all.
  EXPECT_EQ(a, (Ensemble{0xFFFFFFF8, 0x1FF}));
  EXPECT_EQ(M::BitCount(a), 38);
  M::ExcludeBit(3, a);
  M::IncludeOrExcludeBit(true, 63, a);
  EXPECT_EQ(M::FirstBit(a), 4);
  EXPECT_EQ(M::LastBit(a), 63);
  // Two words hold bits 0 to 63. Asking about bit 64 is harmless, but including it throws.
  EXPECT_FALSE(M::BitIsIncluded(64, a));
  EXPECT_THROW(M::IncludeBit(64, a), ERangeError);
  // Fill replaces the whole content, so reversed bounds empty the set.
  M::Fill(5, 4, a);
  EXPECT_TRUE(M::IsEmpty(a));
}

TEST(LongSet, SetAlgebra) {
  const Ensemble a = {0b1100, 1}, b = {0b1010, 1};
  Ensemble r{};
  M::DoUnionWith(a, b, r);
  EXPECT_EQ(r, (Ensemble{0b1110, 1}));
  EXPECT_TRUE(M::IsSubsetOf(a, r));
  EXPECT_FALSE(M::IsSubsetOf(r, a));
  M::DoIntersectionWith(a, b, r);
  EXPECT_EQ(r, (Ensemble{0b1000, 1}));
  M::SubstractWith(a, b, r);
  EXPECT_EQ(r, (Ensemble{0b0100, 0}));
  EXPECT_FALSE(M::IntersectWith(r, b));
  EXPECT_TRUE(M::IntersectWith(a, b));
  M::DoXORWith(a, b, r);
  EXPECT_TRUE(M::IsEqualTo(r, Ensemble{0b0110, 0}));

  // The words a shorter set lacks count as zeros.
  const std::array<BitSet, 1> court = {0b0110};
  EXPECT_TRUE(M::IsEqualTo(r, court));
  EXPECT_FALSE(M::IntersectWith({}, r));
  M::DoUnionWith(court, {}, r);
  EXPECT_EQ(r, (Ensemble{0b0110, 0}));
}

TEST(LongSet, TraceText) {
  EXPECT_EQ(M::TraceDebug(0b110100111), "[0..2,5,7..8]");
  EXPECT_EQ(M::TraceDebug(0), "[]");
  EXPECT_EQ(M::TraceDebug(0xC0000000), "[30..31]");
}

std::string Lus(TBufferDynamique& tampon, std::size_t nombre) {
  std::string octets(nombre, '?');
  // Get reads the whole length or fails, and a failure is turned into an empty text.
  return tampon.Get(octets) ? octets : "";
}

TEST(BufferDynamique, ReadingsCanBeUndone) {
  TBufferDynamique tampon;
  tampon.Restaurer();
  tampon.Put("abc");
  tampon.Put("defgh");
  EXPECT_EQ(Lus(tampon, 4), "abcd");
  tampon.Restaurer();  // nothing was saved
  EXPECT_EQ(tampon.Size(), 4u);
  // Four bytes are left, so asking for five fails and consumes nothing: the next read still begins
  // with "ef".
  EXPECT_EQ(Lus(tampon, 5), "");
  tampon.Sauver();
  EXPECT_EQ(Lus(tampon, 2), "ef");
  tampon.Restaurer();
  EXPECT_EQ(Lus(tampon, 2), "ef");
  tampon.ReInitSauvegarde();
  // The saved position has just been dropped, so this moves nothing and "gh" remains.
  tampon.Restaurer();
  EXPECT_EQ(tampon.NonLus(), "gh");
  // Going further than the two bytes left simply empties the buffer.
  tampon.Avancer(9);
  tampon.ReInitSauvegarde();
  EXPECT_TRUE(tampon.EstVide());
}

TEST(Instance, OneProgramAFolder) {
  Descripteur premiere, seconde;
  const std::filesystem::path dossier = std::filesystem::path(testing::TempDir()) / "instance";
  std::filesystem::create_directories(dossier);
  EXPECT_FALSE(InstanceDejaLancee(dossier, premiere));
  EXPECT_TRUE(InstanceDejaLancee(dossier, seconde));
  // Replacing the descriptor gives up its hold on the folder, which the second one can then take.
  premiere = Descripteur();
  EXPECT_FALSE(InstanceDejaLancee(dossier, seconde));
}

}  // namespace
