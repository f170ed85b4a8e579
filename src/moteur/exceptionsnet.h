#pragma once

#include "fondation/resultat.h"

// What stops the work on a base or on its files. Each carries the result that tells why.

struct EExceptionLectureStream : EExceptionNet {
  using EExceptionNet::EExceptionNet;
  std::string_view NomClasse() const override { return "EExceptionLectureStream"; }
};
struct EExceptionFormatFichierInconnu : EExceptionNet {
  using EExceptionNet::EExceptionNet;
  std::string_view NomClasse() const override { return "EExceptionFormatFichierInconnu"; }
};
struct EExceptionEcritureFichier : EExceptionNet {
  using EExceptionNet::EExceptionNet;
  std::string_view NomClasse() const override { return "EExceptionEcritureFichier"; }
};
// The system could not keep what was written.
struct EExceptionEcritureFichierPhysique : EExceptionEcritureFichier {
  using EExceptionEcritureFichier::EExceptionEcritureFichier;
  std::string_view NomClasse() const override { return "EExceptionEcritureFichierPhysique"; }
};
// Memory and journal may differ from now on: whoever serves the base must stop.
struct EExceptionArretServeurNecessaire : EExceptionNet {
  using EExceptionNet::EExceptionNet;
  std::string_view NomClasse() const override { return "EExceptionArretServeurNecessaire"; }
};

// Throws E with an error of this message.
template <typename E>
[[noreturn]] void Lever(std::string message) {
  throw E(std::make_shared<TErreur>(std::move(message)));
}
