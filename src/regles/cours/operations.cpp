#include "regles/cours/operations.h"

#include <array>

#include "application/langues/traductions.h"

namespace {

// In the order of the operations, from TO_OperationInconnu on.
constexpr std::array kIntitulesOperations = {
    Texte{"SupTraitementInconnu", "Opération inconnue"},
    Texte{"SupTraitementChangementVersion", "Changement de version"},
    Texte{"SupTraitementCreation", "Création"},
    Texte{"SupTraitementDuplication", "Duplication"},
    Texte{"SupTraitementModification", "Modification"},
    Texte{"SupTraitementModificationPonderation", "Modification de la pondération"},
    Texte{"SupTraitementModificationPonderationT2", "Modification de la pondération T2"},
    Texte{"SupTraitementModificationType", "Modification du type"},
    Texte{"SupTraitementFractionnement", "Fractionnement"},
    Texte{"SupTraitementModifDroitsAcces", "Modification des droits d'accès"},
    Texte{"SupTraitementModificationMemo", "Modification du mémo"},
    Texte{"SupTraitementModificationMatiere", "Modification de la matière"},
    Texte{"SupTraitementModificationDuree", "Modification de la durée"},
    Texte{"SupTraitementPlacement", "Placement"},
    Texte{"SupTraitementModificationMobilite", "Modification de la mobilité"},
    Texte{"SupTraitementModificationEffectif", "Modification de l'effectif"},
    Texte{"SupTraitementModificationNoGroupe", "Modification du numéro de groupe"},
    Texte{"SupTraitementGenerationNoGroupe", "Génération des numéros de groupe"},
    Texte{"SupTraitementModifStatutPlace", "Modification du statut de la place"},
    Texte{"SupTraitementModificationSite", "Modification du site"},
    Texte{"SupTraitementDepositionnement", "Dépositionnement"},
    Texte{"SupTraitementVerrouillage", "Verrouillage"},
    Texte{"SupTraitementDeverrouillage", "Déverrouillage"},
    Texte{"SupTraitementRenduPlacable", "Rendu plaçable"},
    Texte{"SupTraitementRenduNonPlacable", "Rendu non plaçable"},
    Texte{"SupTraitementVerrouillageSouple", "Verrouillage souple"},
    Texte{"SupTraitementSuppression", "Suppression"},
    Texte{"SupTraitementCompactage", "Compactage"},
    Texte{"SupTraitementAjoutRessources", "Ajout de ressources"},
    Texte{"SupTraitementRemplacementRessources", "Remplacement de ressources"},
    Texte{"SupTraitementRetraitRessources", "Retrait de ressources"},
    Texte{"SupTraitementModifPresenceRessources", "Modification des présences"},
    Texte{"SupTraitementPlacamentAutomatique", "Placement automatique"},
    Texte{"SupTraitementResolutionEchecs", "Résolution des échecs"},
    Texte{"SupTraitementModificationPeriode", "Modification de la période"},
    Texte{"SupTraitementModifVerificationBase", "Vérification de la base"},
    Texte{"SupTraitementModifIndispo", "Modification des indisponibilités"},
    Texte{"SupTraitementModificationPeriodeRessource", "Modification de la période d'une ressource"},
    Texte{"SupTraitementPermutationsPossibles", "Permutations possibles"},
    Texte{"SupTraitementModificationExportVespalis", "Modification de l'export Vespalis"},
    Texte{"SupTraitementPlacerAmenager", "Placement avec aménagement"},
    Texte{"SupTraitementRespecterPauses", "Respect des pauses"},
    Texte{"SupOperationUtilisateur_RS_TraitementAppelOblig", "Modification Prés. Oblig."},
    Texte{"SupOperationUtilisateur_RS_ModificationCursusAssocies", "Modification des cursus associés"},
    Texte{"SupTraitementGenererSalles", "Génération des salles"},
};
static_assert(kIntitulesOperations.size() == TO_CoursGenererSalles);

}  // namespace

std::string IntituleOperation(TypeOperationUtilisateur operation) {
  const bool connue = operation >= TO_OperationInconnu && operation <= TO_CoursGenererSalles;
  return kIntitulesOperations[connue ? operation - TO_OperationInconnu : 0]();
}
