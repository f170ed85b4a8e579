// Only the product's other programs use it.
#pragma once

#include <algorithm>
#include <optional>
#include <span>
#include <string_view>

#include "plateforme/types.h"

class Descripteur;

// Bytes waiting to be read in the order in which they came. A reading can be tried and undone: `Sauver`, `Get` what
// should be a whole message, then `Restaurer` when it is not, or `ReInitSauvegarde` once it is handled.
class TBufferDynamique {
 public:
  std::size_t Size() const { return FOctets.size() - FSrc; }
  bool EstVide() const { return Size() == 0; }

  void Put(std::string_view octets) { FOctets += octets; }
  bool Get(std::span<char> destination);  // false, and nothing read, when fewer bytes wait

  // Without copying: what waits, valid until the next change, then how much of it was used.
  std::string_view NonLus() const { return std::string_view(FOctets).substr(FSrc); }
  void Avancer(std::size_t nombre) { FSrc += std::min(nombre, Size()); }

  void Sauver() { FSauvegarde = FSrc; }
  void Restaurer();         // nothing without `Sauver`
  void ReInitSauvegarde();  // forgets what was read
  void Clear() { *this = {}; }

  // With a socket that does not block.
  bool LireSocket(const Descripteur& prise);    // adds what waits there; false when nothing did
  void EcrireSocket(const Descripteur& prise);  // what the socket does not take stays unread

 private:
  Octets FOctets;
  std::size_t FSrc = 0;  // what stands before it was read
  std::optional<std::size_t> FSauvegarde;
};
