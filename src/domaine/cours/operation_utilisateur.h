#pragma once

#include <cstdint>

#include "plateforme/types.h"

// What a user does to courses. Each course keeps the last one, and files hold it: the order binds.
enum TypeOperationUtilisateur : std::uint8_t {
  TO_OperationNulle,
  TO_OperationInconnu,
  TO_ChangementVersionBase,
  TO_CoursCreation,
  TO_CoursDuplication,
  TO_CoursModification,
  TO_CoursPonderation,
  TO_CoursPonderationT2,
  TO_CoursTypologie,
  TO_CoursFractionnement,
  TO_CoursDroitsAcces,
  TO_CoursMemo,
  TO_CoursMatiere,
  TO_CoursDuree,
  TO_CoursPlacement,
  TO_CoursMobilite,
  TO_CoursEffectif,
  TO_CoursNoGroupe,
  TO_CoursGenerationNoGroupe,
  TO_CoursStatutPlace,
  TO_CoursSite,
  TO_CoursDepositionnement,
  TO_CoursVerrouillage,
  TO_CoursDeverrouillage,
  TO_CoursRenduPlacable,
  TO_CoursRenduNonPlacable,
  TO_CoursVerrouillageSouple,
  TO_CoursSuppression,
  TO_CoursCompactage,
  To_CoursAjoutRessource,
  TO_CoursRemplacementRessources,
  TO_CoursRetraitRessources,
  TO_CoursPresenceRessource,
  TO_CoursPlacementAutomatique,
  TO_CoursResolutionEchecs,
  TO_CoursPeriode,
  TO_VerificationBase,
  TO_CoursIndispoSaisie,
  TO_CoursPeriodeRessource,
  TO_CoursPermutationsPossibles,
  TO_CoursStatusExportVespalis,
  TO_CoursPlacerAmenager,
  TO_CoursRespecterPauses,
  TO_CoursAppelOblig,
  TO_CoursCursusAssocies,
  TO_CoursGenererSalles,
};

struct TOperationUtilisateur {
  // Bases below 6.0.99 kept the code of the order that changed the course; TO_OperationInconnu for any other.
  static TypeOperationUtilisateur Convertir(Cardinal ancienOrdre);
};
