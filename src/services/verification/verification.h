#pragma once

#include "regles/verification/verification.h"

class IProgression;
class TServiceCX;

// The consistency tests of the rules, with what they lead to: causes marked on courses and resources, and repairs. A
// repair that is refused leaves its cause marked.

enum class Reparation : bool { Sans, Avec };

// Whether a course and its family were consistent; true for one that does not exist, and while the whole base is being
// verified.
bool TesterCoursNumero(TServiceCX& c, Cardinal cours, Reparation reparation = Reparation::Sans);

struct BilanVerification {
  TypeCausesReparation Causes;
  Cardinal NombreCours = 0, NombreRessources = 0, NombreAutres = 0;  // of anomalies, by what bears them
  TCardinalDynArray CoursRepares;  // or to be repaired: those worth telling of, a father for his sons
};
BilanVerification VerifierCoherenceBase(TServiceCX& c, TypeGenreVerification genre,
                                        IProgression* progression = nullptr);

// False, and no change, when it is refused or what it names has gone.
bool AppliquerRemede(TServiceCX& c, const Remede& remede);
