/*
 * Supplies the context check that services share, and declares their result classes so that a
 * result received by name can be created again.
 */
#include "services/resultats.h"

#include "fondation/fondation.h"
#include "liaison/liaison.h"

// Returns in silence when the condition holds; otherwise Refuser throws, so code after a call may
// rely on the condition.
void VerifierContexte(bool correct) {
  if (!correct) Refuser<TResultatBaseContexteIncorrect>();
}

void DeclarerClassesServices() {
  DeclarerClassesLiaison();
  // Holds every class that RESULTAT makes in the header, and TResultatBaseContexteIncorrect, which
  // the header does not define. The entries are types: a misspelt one fails to compile, but a
  // forgotten one gives no error here.
  DeclarerClasses<
      TResultatBaseContexteIncorrect, TResultatBaseAnnulationTraitementAvecErreur,
      TResultatBaseAnnulationTraitementSansErreur, TResultatBaseSuppressionTableauPartielle,
      TResultatBaseModificationTableauPartielle, TResultatBaseCreationTableauPartielle, TResultatBaseDroitsInsuffisants,
      TResultatBaseSuppressionElementImpossible, TResultatBaseModificationElementImpossible,
      TResultatBaseModificationElementParDefautImpossible, TResultatBaseArticleProtege,
      TResultatBaseIdentifiantDejaAffecte, TResultatBaseCreationTDOuOptionSansPartition,
      TResultatBaseRessourceDansGroupe, TResultatBaseRessourceErronnee, TResultatBaseNombreSallesTropFaible,
      TResultatBasePlusDUneSalleUtilisee, TResultatBasePlusDUneSalleSimultanee, TResultatBaseGroupeDeSalleNonVide,
      TResultatBaseMatiereExisteDansCursus, TResultatBaseLibelleMatiereExisteDansCursus,
      TResultatBaseLiensPartieEntreClasseEtTDOption, TResultatBaseIncompatibiliteAffiliationLiensPartie,
      TResultatBaseIncompatibiliteKrtLiensPartie, TResultatBaseElementAffecteAAutreElement,
      TResultatBaseAnnulationElementAffecteAAutreElement, TResultatBaseModificationHorsDomaine,
      TResultatBaseCompactageImpossible, TResultatBaseFractionnementImpossible,
      TResultatBaseDepassementNbMaxProfesseurs, TResultatBaseModifArticleParDefautFamilles,
      TResultatBaseAffectationCalendrierParDefaut, TResultatBaseSMSimpossibleSansNoTelephone>();
}
