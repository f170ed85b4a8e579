#include "types/collections/buffer_dynamique.h"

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
  FSauvegarde.reset();
  if (FSrc < FOctets.size() / 2) return;  // moving the rest each time would cost more than the bytes it frees
  FOctets.erase(0, FSrc);
  FSrc = 0;
}
