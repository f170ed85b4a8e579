/*
 * Checks that free space counts as endless where it cannot be found out, and that a huge second
 * argument gives zero instead of wrapping around.
 */
#include "plateforme/fichiers/disque.h"

#include <gtest/gtest.h>

#include <limits>

#include "tests/application/dossier.h"

namespace {

TEST(Disque, HasRoomForAllWhereNobodyCanTell) {
  constexpr std::uint64_t kSansFin = std::numeric_limits<std::uint64_t>::max();
  const DossierDeTest dossier;
  EXPECT_EQ(PlaceLibre("/proc", 1), kSansFin);  // as some network disks: nothing of nothing is free
  EXPECT_EQ(PlaceLibre(dossier / "absent", 1), kSansFin);
  EXPECT_EQ(PlaceLibre(dossier / "", kSansFin), 0);
  EXPECT_GT(PlaceLibre(dossier / "", 0), 0);
}

}  // namespace
