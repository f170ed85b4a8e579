#pragma once

// As long as one lives, nobody on this thread waits for another program. Held by whoever could not bear the tables to
// change under him, as they may in a nested turn of the loop: a request, an open transaction, a command being applied.
class InterditAttente {
 public:
  InterditAttente() { ++FNombre; }
  ~InterditAttente() { --FNombre; }
  InterditAttente(const InterditAttente&) = delete;
  InterditAttente& operator=(const InterditAttente&) = delete;

  static bool EnVigueur() { return FNombre > 0; }

 private:
  static inline thread_local int FNombre = 0;
};
