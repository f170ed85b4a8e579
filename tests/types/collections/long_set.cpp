/*
 * Exercises bit sets spread over 32-bit words, a byte buffer with undo, and the lock that allows
 * one running program per folder. The set tests work on plain word arrays passed to static
 * functions, with the result array as the last argument. The buffer tests follow one read position
 * through saves, restores and failed reads, then send a large block through a real socket pair.
 */
#include "types/collections/long_set.h"

#include <gtest/gtest.h>
#include <sys/socket.h>

#include <array>

#include "plateforme/aleatoire.h"
#include "tests/application/dossier.h"
#include "types/collections/buffer_dynamique.h"
#include "types/erreurs.h"
#include "types/instance.h"

namespace {

using Bits = TMethodesBitSet;
using DeuxMots = std::array<BitSet, 2>;

// Bits 3 to 40 cover the upper 29 bits of the first word and the lower 9 of the second, 38 in all.
// FirstBit and LastBit answer 0 for an empty set as well as for a set holding bit 0, so IsEmpty is
// needed to tell them apart. Past the last word, reading gives false but writing throws.
TEST(LongSet, BitsAcrossWords) {
  DeuxMots a{};
  EXPECT_EQ(Bits::FirstBit(a), 0);
  EXPECT_EQ(Bits::LastBit(a), 0);
  Bits::Fill(3, 40, a);
  EXPECT_EQ(a, (DeuxMots{0xFFFFFFF8, 0x1FF}));
  EXPECT_EQ(Bits::BitCount(a), 38);
  Bits::ExcludeBit(3, a);
  Bits::IncludeOrExcludeBit(true, 63, a);
  EXPECT_EQ(Bits::FirstBit(a), 4);
  EXPECT_EQ(Bits::LastBit(a), 63);
  EXPECT_FALSE(Bits::BitIsIncluded(64, a));
  EXPECT_THROW(Bits::IncludeBit(64, a), ERangeError);
  // Fill replaces the whole content, so a reversed range leaves the set empty.
  Bits::Fill(5, 4, a);
  EXPECT_TRUE(Bits::IsEmpty(a));
}

TEST(LongSet, SetAlgebra) {
  const DeuxMots a = {0b1100, 1}, b = {0b1010, 1};
  DeuxMots r{};
  Bits::DoUnionWith(a, b, r);
  EXPECT_EQ(r, (DeuxMots{0b1110, 1}));
  EXPECT_TRUE(Bits::IsSubsetOf(a, r));
  EXPECT_FALSE(Bits::IsSubsetOf(r, a));
  Bits::DoIntersectionWith(a, b, r);
  EXPECT_EQ(r, (DeuxMots{0b1000, 1}));
  Bits::SubstractWith(a, b, r);
  EXPECT_EQ(r, (DeuxMots{0b0100, 0}));
  // Despite the similar name, IntersectWith only tells whether a bit is shared; DoIntersectionWith
  // computes the set.
  EXPECT_FALSE(Bits::IntersectWith(r, b));
  EXPECT_TRUE(Bits::IntersectWith(a, b));
  Bits::DoXORWith(a, b, r);
  EXPECT_TRUE(Bits::IsEqualTo(r, DeuxMots{0b0110, 0}));

  // Operands may have fewer words than the result: missing words count as zero, and an empty span
  // is the empty set.
  const std::array<BitSet, 1> court = {0b0110};
  EXPECT_TRUE(Bits::IsEqualTo(r, court));
  EXPECT_FALSE(Bits::IntersectWith({}, r));
  Bits::DoUnionWith(court, {}, r);
  EXPECT_EQ(r, (DeuxMots{0b0110, 0}));
}

// Consecutive bits are joined into a range even when there are two, as with 7..8; bit 5 stands
// alone.
TEST(LongSet, TraceText) {
  EXPECT_EQ(Bits::TraceDebug(0b110100111), "[0..2,5,7..8]");
  EXPECT_EQ(Bits::TraceDebug(0), "[]");
  EXPECT_EQ(Bits::TraceDebug(0xC0000000), "[30..31]");
}

// The string must have its final size beforehand, as its length tells Get how many bytes to fetch.
// An empty result means that fewer were available.
std::string Lus(TBufferDynamique& tampon, std::size_t nombre) {
  std::string octets(nombre, '?');
  return tampon.Get(octets) ? octets : "";
}

// A read may cross the boundary between two Put calls. Asking for 5 bytes when 4 are left fails
// without consuming any, as the next read still starts at "ef". ReInitSauvegarde forgets the saved
// position, so the following Restaurer stays at "gh". Advancing by 9 with 2 left stops at the end.
TEST(BufferDynamique, ReadingsCanBeUndone) {
  TBufferDynamique tampon;
  tampon.Restaurer();
  tampon.Put("abc");
  tampon.Put("defgh");
  EXPECT_EQ(Lus(tampon, 4), "abcd");
  tampon.Restaurer();  // nothing was saved
  EXPECT_EQ(tampon.Size(), 4u);
  EXPECT_EQ(Lus(tampon, 5), "");
  tampon.Sauver();
  EXPECT_EQ(Lus(tampon, 2), "ef");
  tampon.Restaurer();
  EXPECT_EQ(Lus(tampon, 2), "ef");
  tampon.ReInitSauvegarde();
  tampon.Restaurer();
  EXPECT_EQ(tampon.NonLus(), "gh");
  tampon.Avancer(9);
  tampon.ReInitSauvegarde();
  EXPECT_TRUE(tampon.EstVide());
}

// The descriptor passed in holds the claim on the folder, so it must live as long as the program
// runs. Assigning an empty one to premiere releases it, and seconde can then succeed.
TEST(Instance, OneProgramAFolder) {
  Descripteur premiere, seconde;
  const DossierDeTest provisoire;
  const std::filesystem::path dossier = provisoire / "instance";
  std::filesystem::create_directories(dossier);
  EXPECT_FALSE(InstanceDejaLancee(dossier, premiere));
  EXPECT_TRUE(InstanceDejaLancee(dossier, seconde));
  premiere = Descripteur();
  EXPECT_FALSE(InstanceDejaLancee(dossier, seconde));
}

TEST(BufferDynamique, KeepsWhatASocketDoesNotTake) {
  int bouts[2];
  // One thread plays both ends, so a blocking read or write could wait forever for the other side.
  ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK, 0, bouts), 0);
  const Descripteur ici(bouts[0]), la(bouts[1]);
  // 4 << 20 is 4,194,304 bytes, more than the socket takes in one go, which leaves a remainder in
  // sortant. The loop below drains one end and refills the other until a read brings nothing.
  const Octets octets = OctetsAleatoires(4 << 20);
  TBufferDynamique sortant, entrant;
  EXPECT_FALSE(entrant.LireSocket(la));
  sortant.Put(octets);
  sortant.EcrireSocket(ici);
  EXPECT_FALSE(sortant.EstVide());
  while (entrant.LireSocket(la)) sortant.EcrireSocket(ici);
  // Comparing inside EXPECT_TRUE keeps megabytes of random bytes out of a failure message.
  EXPECT_TRUE(entrant.NonLus() == octets);
}

}  // namespace
