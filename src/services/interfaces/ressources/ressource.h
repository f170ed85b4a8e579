/*
 * Declares the operations that the kinds of resource have in common, and those on the rows that
 * relate two resources. A service is a struct of operations without bodies: Definir assigns them
 * in a list that runs here, while a list meant for the main server leaves them unassigned. Numero
 * says in its type which table a number belongs to, and results come back through Sortie
 * parameters. Many operations exist for one number and for an array, where AOption says how to go
 * on when an element fails.
 */
#pragma once

#include "domaine/base_xi.h"
#include "domaine/ressources/disponibilite.h"
#include "domaine/ressources/ressource.h"
#include "liaison/services/service.h"
#include "services/interfaces/resultat_disponibilite.h"

// A declaration is enough, as Definir takes the context by reference. It spares the users of the
// interfaces the header of the context.
class TServiceCX;

// What can be done to a resource of any kind. The service of each kind begins with these operations.
struct IServiceRessource : TServiceInvocable {
  // Services derived from this one declare their own identity, which hides this one.
  static constexpr IdentiteService kIdentite{"IServiceRessource", "{32B01E50-A3AD-4153-90CA-120E403F01B4}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // Carries the parameters of every kind at once, and AGenre says which kind is wanted. The Creer
  // of a derived service has a shorter list.
  OPERATION(CreerRessource, TypeGenreRessource AGenre, const std::string& ACode, const std::string& ANom,
            const std::string& APrenom, Numero<TXiPartition> ANumeroPartition, bool ACreerRelationsTDs,
            Cardinal AEffectif, bool AEstArticleVide, Integer AApportAnnuel, Sortie<Numero<TXiRessource>> ANumeroCree);
  // The copy is given its partition here, next to the number of the source.
  OPERATION(Dupliquer, Numero<TXiRessource> ANumeroRessource, Numero<TXiPartition> ANumeroPartition,
            Sortie<Numero<TXiRessource>> ANumeroCree);
  // Four flags stand side by side, so two of them swapped still compile. ACreerTD comes later,
  // after the partitions, and the numbers made come back together in ATableauResultat.
  OPERATION(CreationAutomatiqueTDOptions, bool AAvecCodePromo, bool AAvecNomPromo, bool AAvecNomPartition,
            bool AHorsDecomptesHoraires, std::string AModeleCode, std::string AModeleNom, Cardinal ANombreACreer,
            Numeros<TXiPartition> ATableauPartitions, bool ACreerTD, Integer ATailleMaxDiplEtPart,
            TypeOptionOperationTableau AOption, Sortie<Numeros<TXiRessource>> ATableauResultat);
  // The number comes back before AObligatoire here, while AjouterLien has the flag first and the
  // number last. Copying an argument list from one to the other does not work.
  OPERATION(CreerRelationRessources, Numero<TXiRessource> ANumeroRessource1, Numero<TXiRessource> ANumeroRessource2,
            Sortie<Numero<TXiRelationRessources>> ANumeroCree, bool AObligatoire);

  // Returns the number of a TXiLiensPartie, which is another table than the TXiRelationRessources
  // of CreerRelationRessources. The two numbers cannot stand in for each other.
  OPERATION(AjouterLien, Numero<TXiRessource> ANumeroRessource1, Numero<TXiRessource> ANumeroRessource2,
            bool AObligatoire, Sortie<Numero<TXiLiensPartie>> ANumeroCree);
  // One resource against many. What comes back is how many links were made, not their numbers, so
  // that a caller who needs these has to look them up.
  OPERATION(AjouterLiensAvecTableauRessources, Numero<TXiRessource> ANumeroRessource,
            const Numeros<TXiRessource>& ATableauRessources, Sortie<Cardinal> ANbLiensCrees,
            TypeOptionOperationTableau AOption, bool AObligatoire);
  OPERATION(AjouterLibelleClasse, Numero<TXiRessource> ANumeroRessource, const std::string& ALibelle,
            bool APourCreation, Sortie<Numero<TXiLibelleClasse>> ANumeroCree);
  // The subject comes before the kind of resource here, and after it in EnleverMatiere.
  OPERATION(AjouterMatiere, Numero<TXiRessource> ANumeroRessource, Numero<TXiMatiere> ANumeroMatiere,
            TypeGenreRessource AGenreRessource, Sortie<Numero<TXiRelationRessourceMatiere>> ANumeroCree,
            Numero<TXiMatiere> ANumeroMatierePerso);
  // The option is not last: ANumeroMatierePerso follows it. No numbers of the rows made come back,
  // unlike in AjouterMatiere.
  OPERATION(AjouterMatiereAuxRessources, const Numeros<TXiRessource>& ATableauRessources,
            Numero<TXiMatiere> ANumeroMatiere, TypeGenreRessource AGenreRessource, TypeOptionOperationTableau AOption,
            Numero<TXiMatiere> ANumeroMatierePerso);
  OPERATION(AjouterProtectionsAuTableau, const Numeros<TXiRessource>& ATableauRessources,
            const Numeros<TXiCopieGroupeUtilisateur>& ATableauGroupes,
            const Numeros<TXiCopieUtilisateur>& ATableauUsers, TypeOptionOperationTableau AOption);
  // Four Cardinal values follow each other: the first and last day, then the first and last place
  // in the day. The compiler accepts them in any order. The outcome is one of the RMI values, so a
  // change that was partial or met a protection is told to the caller.
  OPERATION(AjouterUneDisponibilite, Numero<TXiRessource> ANumeroRessource, TypeGenreDisponibilite AGenreDispo,
            const TypeDomaine& ADomaine, Cardinal APremierJour, Cardinal ADernierJour, Cardinal APlaceJourDebut,
            Cardinal APlaceJourFin, Sortie<TypeResultatModificationDisponibilite> AResultat);
  // Counts replace the single result: resources treated in full, in part, and protected. They
  // match RMI_OK, RMI_Partielle and RMI_Protege; RMI_Erreur has no count of its own.
  OPERATION(AjouterUneDisponibiliteDuTableau, const Numeros<TXiRessource>& ATableauRessources,
            TypeGenreDisponibilite AGenreDispo, const TypeDomaine& ADomaine, Cardinal APremierJour,
            Cardinal ADernierJour, Cardinal APlaceJourDebut, Cardinal APlaceJourFin,
            Sortie<Cardinal> ANbTotalementTraites, Sortie<Cardinal> ANbTraitesPartiellement,
            Sortie<Cardinal> ANbProteges, TypeOptionOperationTableau AOption);
  // A plainer form than AjouterUneDisponibilite: a start and an end instead of days and places,
  // the kind last, and no result that would tell a partial change.
  OPERATION(AjouterDisponibilite, Numero<TXiRessource> ANumeroRessource, Cardinal ADebut, Cardinal AFin,
            const TypeDomaine& ADomaine, TypeGenreDisponibilite AGenre);
  // All or none.
  OPERATION(AjouterPartitionsAuxRessources, const Numeros<TXiRessource>& ATableauRessources,
            const Numeros<TXiPartition>& ATableauPartition, TypeOptionOperationTableau AOption);

  // The article is passed by a reference that is not const and is no Sortie, so a caller should
  // not count on finding it unchanged.
  OPERATION(Modifier, Numero<TXiRessource> ANumeroRessource, Article<TXiRessource, TypeRessource>& ARessource);
  OPERATION(ModifierNom, Numero<TXiRessource> ANumeroRessource, const std::string& ANom);
  // All or none.
  OPERATION(ModifierNomTableau, const Numeros<TXiRessource>& ATableauRessources, const std::string& ANom,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierCode, Numero<TXiRessource> ANumeroRessource, const std::string& ACode);
  // All or none.
  OPERATION(ModifierCodeTableau, const Numeros<TXiRessource>& ATableauRessources, const std::string& ACode,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierMaxHeuresJour, Numero<TXiRessource> ANumeroRessource, Cardinal AMaxHeuresJour);
  // The array form of ModifierMaxHeuresJour. The next one sets the weekly maximum and differs by
  // one letter in its name, with the same types, so a mix-up compiles.
  OPERATION(ModifierMHJDuTableau, const Numeros<TXiRessource>& ATableauRessources, Cardinal AMaxHeuresJour,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierMHHDuTableau, const Numeros<TXiRessource>& ATableauRessources, Cardinal AMaxHeuresHebdo,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierMaxHeuresHebdo, Numero<TXiRessource> ANumeroRessource, Cardinal AMaxHeuresHebdo);
  OPERATION(ModifierEffectifDuTableau, const Numeros<TXiRessource>& ATableauRessources, Cardinal AEffectif,
            TypeOptionOperationTableau AOption);
  // Sets the headcount that was typed in. It is kept apart from the computed one, which has its
  // own operation.
  OPERATION(ModifierEffectifSaisi, Numero<TXiRessource> ANumeroRessource, Cardinal AEffectif);
  // Takes no value: the headcount is worked out by the body, not given by the caller.
  OPERATION(MettreAJourEffectifCalcule, Numero<TXiRessource> ANumeroRessource);
  OPERATION(ModifierCalendrier, Numero<TXiRessource> ANumeroRessource, Numero<TXiCalendrier> ANumeroCalendrier);
  OPERATION(ModifierCalendrierDuTableau, const Numeros<TXiRessource>& ATableauRessources,
            Numero<TXiCalendrier> ANumeroCalendrier, TypeOptionOperationTableau AOption);
  OPERATION(ModifierPublication, Numero<TXiRessource> ANumeroRessource, bool AEstPublie);
  OPERATION(ModifierPublicationTableau, const Numeros<TXiRessource>& ATableauRessources, bool AEstPublie,
            TypeOptionOperationTableau AOption);
  // The kind of protection and the user's number go together in one call, so that they change at
  // the same time.
  OPERATION(ModifierAccesLimite, Numero<TXiRessource> ANumeroRessource, TypeProtectionAcces AProtection,
            Numero<TXiCopieUtilisateur> ANoCopieUtilisateur);
  OPERATION(ModifierAccesLimiteTableau, const Numeros<TXiRessource>& ATableauRessources,
            TypeProtectionAcces AProtection, Numero<TXiCopieUtilisateur> ANoCopieUtilisateur,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierProprio, Numero<TXiRessource> ANumeroRessource, Numero<TXiCopieUtilisateur> ANoCopieUtilisateur);
  OPERATION(ModifierProprioTableau, const Numeros<TXiRessource>& ATableauRessources,
            Numero<TXiCopieUtilisateur> ANoCopieUtilisateur, TypeOptionOperationTableau AOption);
  OPERATION(ModifierIdentifiant, Numero<TXiRessource> ANumeroRessource, const std::string& AIdentifiant);
  // AAjout gives the direction: ADomaine is either added to the modified domain or taken out of
  // it.
  OPERATION(MettreAJourDomaineModifie, Numero<TXiRessource> ANumeroRessource, bool AAjout, const TypeDomaine& ADomaine);
  // Takes two subjects of the same type: the one that the resource has comes first, the personal
  // one second.
  OPERATION(ModifierMatierePerso, Numero<TXiRessource> ANumeroRessource, Numero<TXiMatiere> ANumeroMatiere,
            Numero<TXiMatiere> ANumeroMatierePerso, bool AUniquement);
  OPERATION(ModifierMatierePersoDuTableau, const Numeros<TXiRessource>& ATableauRessources,
            Numero<TXiMatiere> ANumeroMatiere, Numero<TXiMatiere> ANumeroMatierePerso, bool AUniquement,
            TypeOptionOperationTableau AOption);
  // Changes the flag of links that exist between the two resources; AjouterLien is what makes one.
  OPERATION(ModifierObligatoireLiensEntreLesRessources, Numero<TXiRessource> ANumeroRessource1,
            Numero<TXiRessource> ANumeroRessource2, bool AObligatoire);
  // Neither this nor the next takes a number: they concern the links of the whole base. They are
  // no exact inverse, as this one is limited to parts with students in common.
  OPERATION(TransformerLiensFacultatifsEnObligatoirePourPartiesAvecElevesCommuns);
  OPERATION(TransformerLiensObligatoiresEnFacultatifs);

  OPERATION(Supprimer, Numero<TXiRessource> ANumeroRessource);
  // The array goes by const reference here, while some operations further down take theirs by
  // value.
  OPERATION(SupprimerTableau, const Numeros<TXiRessource>& ATableauRessources, TypeOptionOperationTableau AOption);
  // Clears in bulk. Setting goes through ModifierIdentifiant, one resource at a time, as one value
  // for a whole array would give several resources the same identifier.
  OPERATION(EffacerIdentifiantTableau, const Numeros<TXiRessource>& ATableauRessources,
            TypeOptionOperationTableau AOption);
  // Has no flag about obligatory rows, which SupprimerLien does have.
  OPERATION(SupprimerRelationsEntreLesRessources, Numero<TXiRessource> ANumeroRessource1,
            Numero<TXiRessource> ANumeroRessource2);
  // AMemeObligatoire set to false spares a link that is obligatory; true removes it as well.
  OPERATION(SupprimerLien, Numero<TXiRessource> ANumeroRessource1, Numero<TXiRessource> ANumeroRessource2,
            bool AMemeObligatoire);
  OPERATION(SupprimerLiensTableau, Numero<TXiRessource> ANumeroRessource1,
            const Numeros<TXiRessource>& ATableauRessources, bool AMemeObligatoire, TypeOptionOperationTableau AOption);
  // Needs an option although it names one resource, since that resource may have several links to
  // remove.
  OPERATION(SupprimerTousLesLiens, Numero<TXiRessource> ANumeroRessource, bool AMemeObligatoire,
            TypeOptionOperationTableau AOption);
  OPERATION(EffacerLibelleClasse, Numero<TXiRessource> ANumeroRessource);
  OPERATION(EnleverMatiere, Numero<TXiRessource> ANumeroRessource, TypeGenreRessource AGenreRessource,
            Numero<TXiMatiere> ANumeroMatiere);
  // The option is there for the same reason: one resource, several subjects.
  OPERATION(EnleverToutesLesMatieres, Numero<TXiRessource> ANumeroRessource, TypeOptionOperationTableau AOption);
  // Subjects come first and resources second, the reverse of AjouterMatiereAuxRessources.
  OPERATION(EnleverMatieresDesRessources, const Numeros<TXiMatiere>& ATabMatieres,
            const Numeros<TXiRessource>& ATabRessources, TypeOptionOperationTableau AOption);
  // All or none, whatever the option.
  OPERATION(EnleverProtections, Numero<TXiRessource> ANumeroRessource,
            Numeros<TXiCopieGroupeUtilisateur> ATableauGroupes, Numeros<TXiCopieUtilisateur> ATableauUsers,
            TypeOptionOperationTableau AOption);
  // The resources go by const reference, but both lists of those who lose their protection go by
  // value.
  OPERATION(EnleverProtectionsAuTableau, const Numeros<TXiRessource>& ATableauRessources,
            Numeros<TXiCopieGroupeUtilisateur> ATableauGroupes, Numeros<TXiCopieUtilisateur> ATableauUsers,
            TypeOptionOperationTableau AOption);
  // All or none, whatever the option.
  OPERATION(EnleverToutesLesProtections, Numero<TXiRessource> ANumeroRessource, TypeOptionOperationTableau AOption);
  // Takes the same parameters in the same order as AjouterUneDisponibilite. Only the name tells
  // adding from removing.
  OPERATION(EnleverUneDisponibilite, Numero<TXiRessource> ANumeroRessource, TypeGenreDisponibilite AGenreDispo,
            const TypeDomaine& ADomaine, Cardinal APremierJour, Cardinal ADernierJour, Cardinal APlaceJourDebut,
            Cardinal APlaceJourFin, Sortie<TypeResultatModificationDisponibilite> AResultat);
  // Gives the same three counts as the array form that adds.
  OPERATION(EnleverUneDisponibiliteDuTableau, const Numeros<TXiRessource>& ATableauRessources,
            TypeGenreDisponibilite AGenreDispo, const TypeDomaine& ADomaine, Cardinal APremierJour,
            Cardinal ADernierJour, Cardinal APlaceJourDebut, Cardinal APlaceJourFin,
            Sortie<Cardinal> ANbTotalementTraites, Sortie<Cardinal> ANbTraitesPartiellement,
            Sortie<Cardinal> ANbProteges, TypeOptionOperationTableau AOption);
  OPERATION(SupprimerDisponibilites, Numero<TXiRessource> ANumeroRessource);
  // Has no option, unlike the other operations here on an array of resources, so a caller cannot
  // choose what happens after a failure.
  OPERATION(SuppressionDisponibiliteTableau, const Numeros<TXiRessource>& ATableauRessources);

  OPERATION(ModifierIdentifiantCAS, Numero<TXiRessource> ANumeroRessource, std::string AIdentifiantCAS);
  OPERATION(EffacerIdentifiantCASTableau, const Numeros<TXiRessource>& ATableauRessources,
            TypeOptionOperationTableau AOption);
  // Takes the number of the protection row itself, not that of the resource it protects.
  OPERATION(SupprimerProtectionNumero, Numero<TXiProtectionRessource> ANumeroProtection);
};
// Also accepts each derived service, by conversion to its base. A new kind of resource therefore
// needs its own overload, or this one is chosen without a warning.
void Definir(IServiceRessource& s, TServiceCX& c);

// The rows that say that a resource holds another. `Creer` makes the one that each has with itself.
struct IServiceRelationRessources : TServiceInvocable {
  // The two numbers of a row are not needed after its creation: the operations below work on the
  // number of the row.
  static constexpr IdentiteService kIdentite{"IServiceRelationRessources",
                                             "{02F56159-9C95-4150-B226-807ADAD89A82}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // One resource is enough, as it stands on both sides of the row. For two different ones, use
  // CreerRelationRessources of IServiceRessource.
  OPERATION(Creer, Numero<TXiRessource> ANumeroRessource, Sortie<Numero<TXiRelationRessources>> ANumeroCree,
            bool AObligatoire);
  OPERATION(Supprimer, Numero<TXiRelationRessources> ANumeroRelationRessources);
  OPERATION(SupprimerTableau, const Numeros<TXiRelationRessources>& ATableauRelationsRessources,
            TypeOptionOperationTableau AOption);
};
void Definir(IServiceRelationRessources& s, TServiceCX& c);
