/*
 * Translates the order codes of old bases into today's operations by a binary search over a table
 * of ranges. The ranges must stay ascending and must not overlap, because Convertir examines just
 * one of them: the last that starts at or below the code.
 */
#include "domaine/cours/operation_utilisateur.h"

#include <algorithm>
#include <iterator>

namespace {

// Both ends belong to the range; a single code has premier equal to dernier.
struct PlageOrdres {
  Cardinal premier, dernier;
  TypeOperationUtilisateur operation;
};
// Neighbouring ranges with the same operation are not merged when codes lie between them:
// 0x80190000 and 0x80190100 both mean creation, yet 0x80190001 is unknown. A new range goes to its
// sorted place, or the search may miss it and others.
constexpr PlageOrdres kAnciensOrdres[] = {
    // ascending
    {0x800100FF, 0x800100FF, TO_ChangementVersionBase},
    {0x80190000, 0x80190000, TO_CoursCreation},
    {0x80190100, 0x80190100, TO_CoursCreation},
    {0x80190101, 0x80190102, TO_CoursDuplication},
    {0x80190200, 0x80190200, TO_CoursModification},
    {0x80190201, 0x80190202, TO_CoursPonderation},
    {0x80190203, 0x80190204, TO_CoursPonderationT2},
    {0x80190205, 0x80190206, TO_CoursTypologie},
    {0x80190207, 0x80190208, TO_CoursFractionnement},
    {0x80190209, 0x8019020A, TO_CoursDroitsAcces},
    {0x8019020B, 0x8019020C, TO_CoursMemo},
    {0x8019020D, 0x80190210, TO_CoursMatiere},
    {0x80190211, 0x80190212, TO_CoursDuree},
    {0x80190213, 0x80190213, TO_CoursPlacement},
    {0x80190214, 0x80190215, TO_CoursMobilite},
    {0x80190216, 0x80190217, TO_CoursEffectif},
    {0x80190218, 0x80190219, TO_CoursNoGroupe},
    {0x8019021A, 0x8019021A, TO_CoursGenerationNoGroupe},
    {0x8019021B, 0x8019021C, TO_CoursStatutPlace},
    {0x8019021D, 0x8019021E, TO_CoursSite},
    {0x80190280, 0x80190281, TO_CoursDepositionnement},
    {0x80190282, 0x80190283, TO_CoursVerrouillage},
    {0x80190284, 0x80190285, TO_CoursDeverrouillage},
    {0x80190286, 0x80190287, TO_CoursRenduPlacable},
    {0x80190288, 0x80190289, TO_CoursRenduNonPlacable},
    {0x8019028A, 0x8019028B, TO_CoursVerrouillageSouple},
    {0x80190300, 0x80190302, TO_CoursSuppression},
    {0x80190400, 0x80190401, TO_CoursCompactage},
    {0x80190402, 0x80190402, TO_CoursFractionnement},
    {0x80190501, 0x80190501, To_CoursAjoutRessource},
    {0x80190502, 0x80190502, TO_CoursRemplacementRessources},
    {0x80190503, 0x80190503, TO_CoursRetraitRessources},
    {0x80191000, 0x80191000, TO_CoursPlacementAutomatique},
    {0x80191001, 0x80191001, TO_CoursResolutionEchecs},
    {0x801A0000, 0x801A0000, To_CoursAjoutRessource},
    {0x801A0100, 0x801A0100, To_CoursAjoutRessource},
    {0x801A0102, 0x801A0102, TO_CoursDuplication},
    {0x801A0200, 0x801A0200, TO_CoursPresenceRessource},
    {0x801A0300, 0x801A0302, TO_CoursRetraitRessources},
    {0x801A0400, 0x801A0400, To_CoursAjoutRessource},
    {0x801A0500, 0x801A0500, TO_CoursRetraitRessources},
    {0x801B0000, 0x801B0000, TO_CoursFractionnement},
    {0x801B0100, 0x801B0100, TO_CoursFractionnement},
    {0x801B0300, 0x801B0301, TO_CoursCompactage},
    {0x801B0303, 0x801B0303, TO_CoursCompactage},
    {0x801C0200, 0x801C0202, TO_CoursPeriode},
    {0x801D0000, 0x801D0004, TO_CoursIndispoSaisie},
    {0x801E0000, 0x801E0004, TO_CoursIndispoSaisie},
    {0x801F0100, 0x801F0101, TO_CoursIndispoSaisie},
    {0x801F0300, 0x801F0303, TO_CoursIndispoSaisie},
    {0x80260000, 0x80260000, TO_VerificationBase},
    {0x80260400, 0x80260400, TO_VerificationBase},
    {0x80270000, 0x80270003, TO_CoursMemo},
};

}  // namespace

TypeOperationUtilisateur TOperationUtilisateur::Convertir(Cardinal ancienOrdre) {
  // Finds the first range that starts after the code, so the one before it is the only candidate.
  // For 0x8019020E that is the range from 0x80190211, and the one before, 0x8019020D to
  // 0x80190210, gives TO_CoursMatiere.
  const auto* suivante = std::ranges::upper_bound(kAnciensOrdres, ancienOrdre, {}, &PlageOrdres::premier);
  // The test for the beginning must come first, since nothing precedes the first range. The second
  // test catches gaps: 0x801B0302 falls back on the range that ends at 0x801B0301 and is unknown.
  // It also catches codes beyond 0x80270003, for which the search returns the end of the table.
  if (suivante == std::begin(kAnciensOrdres) || ancienOrdre > std::prev(suivante)->dernier) return TO_OperationInconnu;
  return std::prev(suivante)->operation;
}
