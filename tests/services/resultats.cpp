/*
 * Creates service results from their class names alone and checks that each carries the right
 * message and the right two flags. The classes have to be declared first; the loop then builds
 * every listed name with its common prefix, casts it to TResultat and compares it with its row of
 * the table. A last check covers the exception that a refusal throws.
 */
#include "services/resultats.h"

#include <gtest/gtest.h>

#include <tuple>

namespace {

// A client has only the name of the class, and from it must tell what happened.
TEST(ResultatsDesServices, EachComesBackByItsNameWithItsMeaning) {
  // Error and cancellation are separate flags: Succes sets neither, Erreur the first, Annulation
  // the second. An operation on a table that is done in part therefore counts as a success here,
  // even though its message speaks of errors.
  enum Sens { Succes, Erreur, Annulation, Echec };  // the last is both
  // Messages are compared character by character, accents and final stops included, so a new
  // wording must be changed here too. The message does not identify a result:
  // ElementAffecteAAutreElement and its Annulation counterpart share one text and differ in the
  // cancellation flag.
  const std::tuple<std::string, Sens, std::string> cas[] = {
      {"AnnulationTraitementAvecErreur", Echec, "Erreur sur traitement comptabilisée dans les Echecs"},
      {"AnnulationTraitementSansErreur", Annulation, "Erreur sur traitement comptabilisée dans les Succes"},
      {"SuppressionTableauPartielle", Succes, "Erreur(s) lors de la suppression d'un tableau d'articles"},
      {"ModificationTableauPartielle", Succes, "Erreur(s) lors de la modification d'un tableau d'articles"},
      {"CreationTableauPartielle", Succes, "Erreur(s) lors de la création d'un tableau d'articles"},
      {"DroitsInsuffisants", Echec, "Droits insuffisants"},
      {"SuppressionElementImpossible", Erreur, "Erreur(s) lors de la suppression d'un article"},
      {"ModificationElementImpossible", Erreur, "Modification impossible"},
      {"ModificationElementParDefautImpossible", Erreur, "C'est un article par défaut !!"},
      {"ArticleProtege", Erreur, "Article protégé"},
      {"IdentifiantDejaAffecte", Erreur, "Cet identifiant est déjà affecté à un autre élément"},
      {"CreationTDOuOptionSansPartition", Erreur, "Impossible de créer un TD ou une option sans partition"},
      {"RessourceDansGroupe", Erreur, "La ressource est déjà dans un groupe"},
      {"RessourceErronnee", Erreur, "La ressource est érronée"},
      {"NombreSallesTropFaible", Erreur, "Le nombre de salles est trop faible"},
      {"PlusDUneSalleUtilisee", Erreur, "Plus d'une salle est utilisée"},
      {"PlusDUneSalleSimultanee", Erreur, "Plus d'une salle simultanée"},
      {"GroupeDeSalleNonVide", Erreur, "Le groupe de salles est non vide"},
      {"MatiereExisteDansCursus", Erreur, "Le cursus contient déjà au moins une matière de ce module"},
      {"LibelleMatiereExisteDansCursus", Erreur, "Le libellé existe déjà dans les cursus liés"},
      {"LiensPartieEntreClasseEtTDOption", Erreur,
       "On ne peut pas créer de PointeurLiensPartie entre une classe et un de ses TD/options"},
      {"IncompatibiliteAffiliationLiensPartie", Erreur, "Incompatibilité d'affiliation"},
      {"IncompatibiliteKrtLiensPartie", Erreur, "Les ressources ont un emploi du temps incompatible"},
      {"ElementAffecteAAutreElement", Erreur, "L'élement est déjà affecté"},
      {"AnnulationElementAffecteAAutreElement", Echec, "L'élement est déjà affecté"},
      {"ModificationHorsDomaine", Erreur, "La modification demandée est inefficace sur le domaine"},
      {"CompactageImpossible", Erreur, "Les cours fils ne sont pas compactables"},
      {"FractionnementImpossible", Erreur, "Le cours n'est pas fractionnable avec les paramètres passés"},
      {"DepassementNbMaxProfesseurs", Echec, "Le nombre maximal d'enseignants est déjà atteint."},
      {"ModifArticleParDefautFamilles", Erreur, "Le genre d'une famille par défaut ne peut pas être modifié."},
      {"SMSimpossibleSansNoTelephone", Erreur,
       "Il est impossible d'autoriser une personne sans numéro de téléphone portable à recevoir des SMS."},
  };
  // The creation by name below relies on this declaration, so it has to come before the loop.
  DeclarerClassesServices();
  for (const auto& [classe, sens, message] : cas) {
    // The cast gives null for an object of another type as well as for an empty pointer. The
    // assertion stops the test there, because the following lines dereference the result.
    const auto resultat =
        std::dynamic_pointer_cast<TResultat>(TSingletonMetaInfo::CreerInstance("TResultatBase" + classe));
    ASSERT_NE(resultat, nullptr) << classe;
    EXPECT_EQ(resultat->GetMessage(), message) << classe;
    // DroitsInsuffisants, an Echec, wants true here and on the next line;
    // AnnulationTraitementSansErreur wants false, then true.
    EXPECT_EQ(resultat->GetEstUneErreur(), sens == Erreur || sens == Echec) << classe;
    EXPECT_EQ(resultat->GetEstAnnulation(), sens == Annulation || sens == Echec) << classe;
  }
  // This result has its cancellation flag set, and the refusal reaches the caller as the exception
  // type for cancellations.
  EXPECT_THROW(Refuser<TResultatBaseDroitsInsuffisants>(), EResultatAnnulation);
}

}  // namespace
