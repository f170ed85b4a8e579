#include <gtest/gtest.h>

#include "domaine/tables.h"

namespace {

// Files, commands and messages find them by these.
TEST(BaseXiCX, HoldsEveryTableAndEverySetUnderANameOfItsOwn) {
  const TBaseXiCX base(0);
  for (const auto& table : base.Tables()) {
    const auto memeNom = [&](const auto& autre) {
      return autre->NomTable() == table->NomTable() || autre->NomClasse() == table->NomClasse();
    };
    EXPECT_EQ(std::ranges::count_if(base.Tables(), memeNom), 1) << table->NomClasse();
  }
  for (const auto& ensemble : base.EnsemblesDeParametres()) {
    EXPECT_EQ(base.ParametresDeNom(ensemble->Nom()), ensemble.get()) << ensemble->Nom();
  }
  EXPECT_EQ(base.TableDeClasse<TXiLettreTypeCX>(), &base.LettreType);
}

}  // namespace
