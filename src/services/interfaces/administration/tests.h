#pragma once

#include "domaine/base_xi.h"
#include "liaison/services/service.h"
#include "regles/verification/verification.h"

class TServiceCX;

// Whether the base holds together, and its repair.
struct IServiceTests : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceTests", "{3C4B55D5-83D4-4CD4-953D-C3B6F196EA89}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // AResult: something was wrong.
  OPERATION(VerifierBase, const TypeGenreVerification& AGenreVerification,
            Sortie<Numeros<TXiCours>> ATableauCoursRepares, Sortie<bool> AResult);
  // What the last verification found, in a file beside the base.
  OPERATION(EcrireInfosVerificationsBase);
};
void Definir(IServiceTests& s, TServiceCX& c);
