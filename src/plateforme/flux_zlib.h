#pragma once

#include <memory>
#include <string_view>

#include "plateforme/types.h"

// zlib streams (RFC 1950).

enum class EffortZlib { Aucun, Rapide };  // without any, the bytes are only wrapped
void AjouterFluxZlib(Octets& destination, std::string_view octets, EffortZlib effort);

// Reads one stream after the other, each in as many pieces as it comes.
class DecompresseurZlib {
 public:
  DecompresseurZlib();
  ~DecompresseurZlib();

  enum class Etat { EnCours, Fini, Invalide };
  void Recommencer();
  // Appends what the piece holds. A stream that would make `sortie` longer than `tailleMax` is invalid.
  Etat Ajouter(std::string_view morceau, Octets& sortie, std::size_t tailleMax);

 private:
  std::unique_ptr<struct z_stream_s> FFlux;
};
