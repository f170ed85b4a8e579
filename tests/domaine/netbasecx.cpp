#include <gtest/gtest.h>

#include "base.h"

namespace {

TEST(NetBaseCX, ReadsWhatItWrote) {
  BaseCX base, copie;
  EXPECT_EQ(copie.Lire(base.Image()), nullptr);
  EXPECT_EQ(copie.Net.NetTables().size(), 76u);
  EXPECT_EQ(copie.Image(), base.Image());
}

}  // namespace
