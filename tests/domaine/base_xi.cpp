#include "domaine/tables.h"

#include <gtest/gtest.h>

namespace {

TEST(BaseXiCX, HoldsEveryTableOnce) {
  const TBaseXiCX base(0);
  EXPECT_EQ(base.Tables().size(), 76u);
  EXPECT_EQ(base.EnsemblesDeParametres().size(), 8u);
  EXPECT_EQ(base.TableDeClasse<TXiLettreTypeCX>(), &base.LettreType);
}

}  // namespace
