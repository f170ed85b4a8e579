#pragma once

#include "fondation/resultats/resultat.h"

// What stops the work on a base or on its files. Each carries the result that tells why.

struct EExceptionLectureStream : EExceptionNet {
  using EExceptionNet::EExceptionNet;
  std::string_view NomClasse() const override { return "EExceptionLectureStream"; }
};
struct EExceptionFormatFichierInconnu : EExceptionNet {
  using EExceptionNet::EExceptionNet;
  std::string_view NomClasse() const override { return "EExceptionFormatFichierInconnu"; }
};
// The base is of an older version, and nobody is there who may convert it.
struct EExceptionConversionReservee : EExceptionNet {
  using EExceptionNet::EExceptionNet;
  std::string_view NomClasse() const override { return "EExceptionConversionReservee"; }
};
struct EExceptionEcritureFichier : EExceptionNet {
  using EExceptionNet::EExceptionNet;
  std::string_view NomClasse() const override { return "EExceptionEcritureFichier"; }
};
struct EExceptionEcritureDisqueNonPret : EExceptionNet {
  using EExceptionNet::EExceptionNet;
  std::string_view NomClasse() const override { return "EExceptionEcritureDisqueNonPret"; }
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

// A fault of the caller, who should have waited for the end of the transaction.
struct ETransactionOuverte : std::logic_error {
  using std::logic_error::logic_error;
};

enum TypeCauseAbandonLecture : std::uint8_t {
  PasDErreur = 0,
  VersionUlterieure = 3,
  VersionTropAncienne = 4,
  BaseNonConsultable = 5,
  ResterSilencieux = 8,  // the user knows already
  ErreurInconnue = 9
};
// What users read of that cause; empty for ResterSilencieux.
std::string DeterminerMessageChargementImpossible(TypeCauseAbandonLecture cause);
// A base is not read, for a reason that users understand: without a result, its message is that of the cause.
struct EExceptionAbandonLecture : EExceptionNet {
  explicit EExceptionAbandonLecture(TypeCauseAbandonLecture cause = ErreurInconnue, IResultat resultat = nullptr);
  std::string_view NomClasse() const override { return "EExceptionAbandonLecture"; }

  TypeCauseAbandonLecture FCause;
};

// Throws E with an error of this message.
template <typename E>
[[noreturn]] void Lever(std::string message) {
  throw E(std::make_shared<TErreur>(std::move(message)));
}
