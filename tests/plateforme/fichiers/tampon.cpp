/*
 * Fills and empties a growing buffer and compares it with a plain string.
 */
#include "plateforme/fichiers/tampon.h"

#include <gtest/gtest.h>

#include <cstring>
#include <string>

namespace {

TEST(Tampon, TheContentSurvivesEveryGrowth) {
  Tampon tampon(8);
  std::string attendu;
  const auto ajouter = [&](std::size_t nombre) {
    // Reserver must come first: it makes the room at Fin that memcpy writes to, and Ajouter then
    // counts those bytes as content.
    tampon.Reserver(attendu.size() + nombre);
    ASSERT_GE(tampon.Place(), nombre);
    const std::string octets(nombre, static_cast<char>('a' + attendu.size() % 26));
    std::memcpy(tampon.Fin(), octets.data(), nombre);
    tampon.Ajouter(nombre);
    attendu += octets;
  };
  for (const std::size_t nombre : {6, 5, 100, 3 << 20, 10}) {  // the last ones lie in a file
    ajouter(nombre);
    tampon.Retirer(3);
    attendu.erase(0, 3);
    EXPECT_TRUE(tampon.Contenu() == attendu) << nombre;
  }
  tampon.Retirer(attendu.size());
  // Once emptied, the buffer offers its whole capacity again.
  EXPECT_EQ(tampon.Place(), tampon.Capacite());
}

}  // namespace
