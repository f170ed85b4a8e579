/*
 * Passes bytes between a socket and one string, where reading only advances an offset, so a marked
 * offset can bring bytes back until ReInitSauvegarde drops them.
 */
#include "types/collections/buffer_dynamique.h"

#include <array>

#include "plateforme/reseau/prises.h"

bool TBufferDynamique::Get(std::span<char> destination) {
  if (destination.size() > Size()) return false;
  Avancer(NonLus().copy(destination.data(), destination.size()));
  return true;
}

void TBufferDynamique::Restaurer() {
  FSrc = FSauvegarde.value_or(FSrc);
  FSauvegarde.reset();
}

void TBufferDynamique::ReInitSauvegarde() {
  // The mark goes first, since erasing the front would shift the offset it holds.
  FSauvegarde.reset();
  // With 10 bytes, 4 read move nothing; 5 read erase 5.
  if (FSrc < FOctets.size() / 2) return;  // moving the rest each time would cost more than the bytes it frees
  FOctets.erase(0, FSrc);
  FSrc = 0;
}

bool TBufferDynamique::LireSocket(const Descripteur& prise) {
  std::array<char, 1 << 16> morceau;
  const std::ptrdiff_t lus = Recevoir(prise, morceau.data(), morceau.size());
  if (lus > 0) Put({morceau.data(), static_cast<std::size_t>(lus)});
  return lus > 0;
}

void TBufferDynamique::EcrireSocket(const Descripteur& prise) {
  if (EstVide()) return;
  if (const std::ptrdiff_t envoyes = Envoyer(prise, NonLus()); envoyes > 0) Avancer(static_cast<std::size_t>(envoyes));
  ReInitSauvegarde();
}
