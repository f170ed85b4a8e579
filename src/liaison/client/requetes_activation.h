#pragma once

#include <functional>

// Who may object before a client opens a link, or closes one by choice: false leaves things as they are. Nobody is
// asked when the other end is gone, or when the program ends.
struct RequetesActivation {
  std::function<bool()> SurRequeteActivation, SurRequeteDesactivation;

 protected:
  static bool Accordee(const std::function<bool()>& requete) { return !requete || requete(); }
};

enum class Desactivation { Demandee, Forcee };
