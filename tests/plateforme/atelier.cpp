#include "plateforme/atelier.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

namespace {

TEST(Atelier, WorksRunInOrderElsewhereAndTheirErrorsComeBack) {
  Boucle boucle;
  Atelier atelier(boucle);
  const auto ici = std::this_thread::get_id();
  std::string ordre;
  const auto suite = [&](const std::exception_ptr& erreur) {
    EXPECT_EQ(std::this_thread::get_id(), ici);
    ordre += erreur ? 'e' : 's';
    if (ordre.size() == 3) boucle.Terminer();
  };
  atelier.Confier([&] { EXPECT_NE(std::this_thread::get_id(), ici); }, suite);
  atelier.Confier([] { throw std::runtime_error("disque plein"); }, suite);
  atelier.Confier([] {}, suite);
  boucle.Executer();
  EXPECT_EQ(ordre, "ses");
}

}  // namespace
