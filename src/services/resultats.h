/*
 * Defines the refusals that services answer with, each as a class of its own made from a name, a
 * text and a cancellation flag. RESULTAT turns one line into a constant DescriptionResultat and an
 * alias of ResultatDecrit, which overrides its parent's virtual methods to answer from that
 * constant. A service ends its work with Refuser, which builds the result and throws it, or calls
 * VerifierContexte to do so when a condition fails. DeclarerClassesServices must have run before a
 * result can be created again from its name.
 */
#pragma once

#include "application/langues/traductions.h"
#include "application/resultat_debug.h"
#include "fondation/resultats/resultat_operation_tableau.h"
#include "moteur/netbase/net_resultat.h"

// Why a service refused. The class says it all: the other end of a link creates it again by that name.

struct DescriptionResultat {
  // Points at the literal that the macro makes from the class name, so it stays valid for the
  // whole run.
  std::string_view Classe;
  // A reference, so the Texte must have static storage; the inline constants below do. A temporary
  // here would not compile in a constexpr description.
  const Texte& Message;
  // False unless RESULTAT receives a further argument, since the macro passes what follows the
  // parent straight into this initialiser.
  bool Annulation = false;
};
// Gives the last argument of RESULTAT a name, where a bare true would say nothing to the reader.
inline constexpr bool kAnnulation = true;

// The description is a template argument by reference, so two descriptions give two distinct types
// even with the same parent and text. As the constants are inline, each source file that includes
// them sees the same object, hence the same type. The parent's constructors are inherited, so a
// result is built with whatever arguments its parent takes.
template <const DescriptionResultat& D, typename Parent>
class ResultatDecrit : public Parent {
 public:
  using Parent::Parent;
  // Overridden at each level: a result derived from another described one answers its own name,
  // not its parent's.
  std::string_view NomClasse() const override { return D.Classe; }
  // The text is asked for at each call, not stored when the result is built.
  std::string GetMessage() const override { return D.Message(); }
  // The flag can be added on the way down but not taken away: if a parent is a cancellation, its
  // children are too, even with Annulation false.
  bool GetEstAnnulation() const override { return D.Annulation || Parent::GetEstAnnulation(); }
};

// A new one is also named in resultats.cpp.
#define RESULTAT(classe, parent, ...)                                   \
  inline constexpr DescriptionResultat k##classe{#classe, __VA_ARGS__}; \
  using classe = ResultatDecrit<k##classe, parent>

// Of any base.
inline constexpr Texte RS_ErreurAnnulationTraitementAvecErreur{"ResultatBase_RS_ErreurAnnulationTraitementAvecErreur",
                                                               "Erreur sur traitement comptabilisée dans les Echecs"};
// Also serves as a parent below, so what derives from it counts as a cancellation.
RESULTAT(TResultatBaseAnnulationTraitementAvecErreur, TResultatBase, RS_ErreurAnnulationTraitementAvecErreur,
         kAnnulation);
inline constexpr Texte RS_ErreurAnnulationTraitementSansErreur{"ResultatBase_RS_ErreurAnnulationTraitementSansErreur",
                                                               "Erreur sur traitement comptabilisée dans les Succes"};
// Built on TResultat rather than TResultatBase, so it takes the constructor arguments of
// TResultat. Both this one and the one above are cancellations; class and text tell them apart.
RESULTAT(TResultatBaseAnnulationTraitementSansErreur, TResultat, RS_ErreurAnnulationTraitementSansErreur, kAnnulation);
inline constexpr Texte RS_ErreurSuppressionPartielle{"ResultatBase_RS_ErreurSuppressionPartielle",
                                                     "Erreur(s) lors de la suppression d'un tableau d'articles"};
// The three results for tables share TResultatOperationTableau as parent. The deletion of a class
// names this one when it removes the partitions.
RESULTAT(TResultatBaseSuppressionTableauPartielle, TResultatOperationTableau, RS_ErreurSuppressionPartielle);
inline constexpr Texte RS_ErreurModificationPartielle{"ResultatBase_RS_ErreurModificationPartielle",
                                                      "Erreur(s) lors de la modification d'un tableau d'articles"};
RESULTAT(TResultatBaseModificationTableauPartielle, TResultatOperationTableau, RS_ErreurModificationPartielle);
inline constexpr Texte RS_ErreurCreationPartielle{"ResultatBase_RS_ErreurCreationPartielle",
                                                  "Erreur(s) lors de la création d'un tableau d'articles"};
RESULTAT(TResultatBaseCreationTableauPartielle, TResultatOperationTableau, RS_ErreurCreationPartielle);
inline constexpr Texte RS_ErreurDroitsInsuffisants{"ResultatBase_RS_ErreurDroitsInsuffisants", "Droits insuffisants"};
// The parent is already a cancellation, so GetEstAnnulation would be true without the last
// argument. A handler for the parent type receives this refusal as well.
RESULTAT(TResultatBaseDroitsInsuffisants, TResultatBaseAnnulationTraitementAvecErreur, RS_ErreurDroitsInsuffisants,
         kAnnulation);
inline constexpr Texte RS_ErreurSuppressionElementImpossible{"ResultatBase_RS_ErreurSuppressionElementImpossible",
                                                             "Erreur(s) lors de la suppression d'un article"};
// Without a flag, GetEstAnnulation gives whatever TResultatBase answers.
RESULTAT(TResultatBaseSuppressionElementImpossible, TResultatBase, RS_ErreurSuppressionElementImpossible);
inline constexpr Texte RS_ErreurModificationElementImpossible{"ResultatBase_RS_ErreurModificationElementImpossible",
                                                              "Modification impossible"};
RESULTAT(TResultatBaseModificationElementImpossible, TResultatBase, RS_ErreurModificationElementImpossible);
inline constexpr Texte RS_ErreurModificationElementParDefautImpossible{
    "ResultatBase_RS_ErreurModificationElementParDefautImpossible", "C'est un article par défaut !!"};
RESULTAT(TResultatBaseModificationElementParDefautImpossible, TResultatBase,
         RS_ErreurModificationElementParDefautImpossible);

// Of the timetable.
inline constexpr Texte RS_ErreurArticleProtege{"ResultatBaseCX_RS_ErreurArticleProtege", "Article protégé"};
// Like its neighbours it adds no data of its own: what a caller can learn beyond class and text
// comes from the parent.
RESULTAT(TResultatBaseArticleProtege, TResultatBase, RS_ErreurArticleProtege);
inline constexpr Texte RS_IdentifiantDejaAffecte{"ResultatBaseCX_RS_IdentifiantDejaAffecte",
                                                 "Cet identifiant est déjà affecté à un autre élément"};
RESULTAT(TResultatBaseIdentifiantDejaAffecte, TResultatBase, RS_IdentifiantDejaAffecte);
inline constexpr Texte RS_ErreurCreationTDOuOptionSansPartition{
    "ResultatBaseCX_RS_ErreurCreationTDOuOptionSansPartition",
    "Impossible de créer un TD ou une option sans partition"};
RESULTAT(TResultatBaseCreationTDOuOptionSansPartition, TResultatBase, RS_ErreurCreationTDOuOptionSansPartition);
inline constexpr Texte RS_RessourceDansGroupe{"ResultatBaseCX_RS_RessourceDansGroupe",
                                              "La ressource est déjà dans un groupe"};
RESULTAT(TResultatBaseRessourceDansGroupe, TResultatBase, RS_RessourceDansGroupe);
inline constexpr Texte RS_RessourceErronnee{"ResultatBaseCX_RS_RessourceErronnee", "La ressource est érronée"};
// The spelling is part of what NomClasse returns. A change here changes the name that the other
// end looks up, so both ends must change together.
RESULTAT(TResultatBaseRessourceErronnee, TResultatBase, RS_RessourceErronnee);
inline constexpr Texte RS_NombreSallesTropFaible{"ResultatBaseCX_RS_NombreSallesTropFaible",
                                                 "Le nombre de salles est trop faible"};
RESULTAT(TResultatBaseNombreSallesTropFaible, TResultatBase, RS_NombreSallesTropFaible);
inline constexpr Texte RS_PlusDUneSalleUtilisee{"ResultatBaseCX_RS_PlusDUneSalleUtilisee",
                                                "Plus d'une salle est utilisée"};
RESULTAT(TResultatBasePlusDUneSalleUtilisee, TResultatBase, RS_PlusDUneSalleUtilisee);
inline constexpr Texte RS_PlusDUneSalleSimultanee{"ResultatBaseCX_RS_PlusDUneSalleSimultanee",
                                                  "Plus d'une salle simultanée"};
RESULTAT(TResultatBasePlusDUneSalleSimultanee, TResultatBase, RS_PlusDUneSalleSimultanee);
inline constexpr Texte RS_GroupeDeSalleNonVide{"ResultatBaseCX_RS_GroupeDeSalleNonVide",
                                               "Le groupe de salles est non vide"};
RESULTAT(TResultatBaseGroupeDeSalleNonVide, TResultatBase, RS_GroupeDeSalleNonVide);
inline constexpr Texte RS_MatiereExisteDansCursus{"ResultatBaseCX_RS_MatiereExisteDansCursus",
                                                  "Le cursus contient déjà au moins une matière de ce module"};
RESULTAT(TResultatBaseMatiereExisteDansCursus, TResultatBase, RS_MatiereExisteDansCursus);
inline constexpr Texte RS_LibelleMatiereExisteDansCursus{"ResultatBaseCX_RS_LibelleMatiereExisteDansCursus",
                                                         "Le libellé existe déjà dans les cursus liés"};
RESULTAT(TResultatBaseLibelleMatiereExisteDansCursus, TResultatBase, RS_LibelleMatiereExisteDansCursus);
inline constexpr Texte RS_LienPartieEntreClasseEtTDOption{
    "ResultatBaseCX_RS_LienPartieEntreClasseEtTDOption",
    "On ne peut pas créer de PointeurLiensPartie entre une classe et un de ses TD/options"};
// The text constant says Lien and the class Liens. Nothing requires the two names to agree: the
// macro joins them by its arguments, and the name that travels is the class's.
RESULTAT(TResultatBaseLiensPartieEntreClasseEtTDOption, TResultatBase, RS_LienPartieEntreClasseEtTDOption);
inline constexpr Texte RS_IncompatibiliteAffiliationLiensPartie{
    "ResultatBaseCX_RS_IncompatibiliteAffiliationLiensPartie", "Incompatibilité d'affiliation"};
RESULTAT(TResultatBaseIncompatibiliteAffiliationLiensPartie, TResultatBase, RS_IncompatibiliteAffiliationLiensPartie);
inline constexpr Texte RS_IncompatibiliteKrtLiensPartie{"ResultatBaseCX_RS_IncompatibiliteKrtLiensPartie",
                                                        "Les ressources ont un emploi du temps incompatible"};
RESULTAT(TResultatBaseIncompatibiliteKrtLiensPartie, TResultatBase, RS_IncompatibiliteKrtLiensPartie);
inline constexpr Texte RS_ElementAffecteAAutreElement{"ResultatBaseCX_RS_ElementAffecteAAutreElement",
                                                      "L'élement est déjà affecté"};
// This class and the next share one text, so a user reads the same sentence for both. Only the
// class name and the flag differ: code that must tell them apart cannot go by the message.
RESULTAT(TResultatBaseElementAffecteAAutreElement, TResultatBase, RS_ElementAffecteAAutreElement);
RESULTAT(TResultatBaseAnnulationElementAffecteAAutreElement, TResultatBase, RS_ElementAffecteAAutreElement,
         kAnnulation);
inline constexpr Texte RS_ModificationHorsDomaine{"ResultatBaseCX_RS_ModificationHorsDomaine",
                                                  "La modification demandée est inefficace sur le domaine"};
RESULTAT(TResultatBaseModificationHorsDomaine, TResultatBase, RS_ModificationHorsDomaine);
inline constexpr Texte RS_CompactageImpossible{"ResultatBaseCX_RS_CompactageImpossible",
                                               "Les cours fils ne sont pas compactables"};
RESULTAT(TResultatBaseCompactageImpossible, TResultatBase, RS_CompactageImpossible);
inline constexpr Texte RS_FractionnementImpossible{"ResultatBaseCX_RS_FractionnementImpossible",
                                                   "Le cours n'est pas fractionnable avec les paramètres passés"};
RESULTAT(TResultatBaseFractionnementImpossible, TResultatBase, RS_FractionnementImpossible);
inline constexpr Texte RS_DepassementNbMaxProfesseurs{"ResultatBaseCX_RS_DepassementNbMaxProfesseurs",
                                                      "Le nombre maximal d'enseignants est déjà atteint."};
// Flagged as a cancellation, so it answers true to GetEstAnnulation although its parent is the
// plain TResultatBase.
RESULTAT(TResultatBaseDepassementNbMaxProfesseurs, TResultatBase, RS_DepassementNbMaxProfesseurs, kAnnulation);
inline constexpr Texte ModificationGenreFamilleArticleParDefautInterdit{
    "ModificationGenreFamilleArticleParDefautInterdit", "Le genre d'une famille par défaut ne peut pas être modifié."};
// Derives from TResultatBaseArticleParDefaut, so code that handles that parent handles this one
// too. Its constructor arguments are those of that parent.
RESULTAT(TResultatBaseModifArticleParDefautFamilles, TResultatBaseArticleParDefaut,
         ModificationGenreFamilleArticleParDefautInterdit);
inline constexpr Texte RS_SMSInterditSansNumeroTelephone{
    "ResultatBaseCX_RS_SMSInterditSansNumeroTelephone",
    "Il est impossible d'autoriser une personne sans numéro de téléphone portable à recevoir des SMS."};
// Shares the parent of the result above, and so its handlers, although the text speaks of a
// telephone number.
RESULTAT(TResultatBaseSMSimpossibleSansNoTelephone, TResultatBaseArticleParDefaut, RS_SMSInterditSansNumeroTelephone);
inline constexpr Texte RS_ErreurModificationCalendrierParDefaut{
    "ImplServiceCX_Calendrier_RS_ErreurModificationCalendrierParDefaut",
    "Pour modifier le calendrier par défaut, vous devez désigner le nouveau."};
// The class and its text have different names here too; look for the class by the first argument
// of RESULTAT.
RESULTAT(TResultatBaseAffectationCalendrierParDefaut, TResultatBase, RS_ErreurModificationCalendrierParDefaut);

// Ends the operation with that result: Refuser<TResultatBaseArticleProtege>().
template <typename Resultat, typename... A>
[[noreturn]] void Refuser(A... arguments) {
  // The arguments are taken by value and go to the constructor of the result, so a table is passed
  // by its address, as in Refuser<TResultatBaseSuppressionImpossible>(&base.Ressource). As the
  // function is [[noreturn]], a caller needs no return after it.
  DeclencherException(std::make_shared<Resultat>(arguments...));
}
// Arguments that contradict each other or the base give "Contexte d'appel incorrect".
void VerifierContexte(bool correct);

// The results that services answer.
void DeclarerClassesServices();
