#pragma once

#include "domaine/base_xi.h"
#include "domaine/droits/administre.h"
#include "domaine/ressources/disponibilite.h"
#include "liaison/services/service.h"
#include "regles/cours/mobilite.h"
#include "regles/cours/parente.h"
#include "services/interfaces/resultat_disponibilite.h"

class TServiceCX;

enum TypeOptionOrdreCours : std::uint8_t { OOC_AutoriserCoursSansRessource };
using TypeOptionsOrdreCours = EnsembleDe<TypeOptionOrdreCours>;

// Every change of a course. One that holds for some of its weeks splits it, and sons that have become alike are merged
// again: the numbers that come out name the courses that carry the change.
struct IServiceCours : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceCours", "{0B325C63-CA36-42AB-A33F-60A3514733AC}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, Numero<TXiMatiere> ANumeroMatiere, Cardinal ADuree, const Numeros<TXiRessource>& AListeRessource,
            const std::vector<TypeDomaine>& AListeDomaine, bool AEstVariable, const TypeDomaine& ADomaineCours,
            const TypeDomaine& ADomainePotentiel, Integer ANombreSemaine, bool AEstMobile, bool AEstCumulable,
            TypeOptionsOrdreCours AOptionOrdre, Sortie<Numero<TXiCours>> ANumeroCree);
  OPERATION(DupliquerTableau, const Numeros<TXiCours>& ATableauCours, const TypeDomaine& ADomaineDeReference,
            Sortie<Numeros<TXiCours>> ATableauCoursDupliques, TypeOptionOperationTableau AOption);
  OPERATION(AffecterCursus, Numero<TXiCours> ANumeroCours, Numero<TXiCursus> ANumeroCursus);
  OPERATION(AppliquerModeleCours, Numero<TXiCours> ANumeroCours, Numero<TXiModeleCours> ANumeroModeleCours,
            const TypeDomaine& ADomaine, bool AAppliquerType, bool AAppliquerProprietesPlacement);
  OPERATION(ModifierCursus, Numero<TXiCours> ANumeroCours, Numeros<TXiCursus> ACursusAjoutes,
            Numeros<TXiCursus> ACursusEnleves);
  OPERATION(ModifierCursusTableau, const Numeros<TXiCours>& ATableauCours, Numeros<TXiCursus> ACursusAjoutes,
            Numeros<TXiCursus> ACursusEnleves, TypeOptionOperationTableau AOption);
  OPERATION(ModifierPonderationTableau, const Numeros<TXiCours>& ATableauCours,
            Numero<TXiPonderation> ANumeroPonderation, const TypeDomaine& ADomaineTraitement,
            Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION(ModifierPonderationT2Tableau, const Numeros<TXiCours>& ATableauCours,
            Numero<TXiPonderation> ANumeroPonderation, const TypeDomaine& ADomaineTraitement,
            Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION(ModifierTypologieTableau, const Numeros<TXiCours>& ATableauCours,
            Numero<TXiTypologieCours> ANumeroTypologie, const TypeDomaine& ADomaineTraitement,
            Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION(ModifierSiteTableau, const Numeros<TXiCours>& ATableauCours, Numero<TXiSite> ANumeroSite,
            const TypeDomaine& ADomaineTraitement, Sortie<Numeros<TXiCours>> ATableauCoursDest,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierProtection, Numero<TXiCours> ANumeroCours, TypeProtectionAcces AProtection,
            const Numero<TXiCopieUtilisateur>& ANoCopieUtilisateur);
  OPERATION(CreerProtection, const Numero<TXiCours>& ANumeroCours, const TypeGenreAdministre& AGenreAdministre,
            const NumeroSelon<1, TXiCopieGroupeUtilisateur, TXiCopieUtilisateur>& ANumeroAdministre);
  OPERATION(SupprimerProtectionNumero, const Numero<TXiProtectionCours>& ANumeroProtectionCours);
  OPERATION(SupprimerProtections, const Numero<TXiCours>& ANumeroCours);
  OPERATION(ModifierMemoTableau, const Numeros<TXiCours>& ATableauCours, const std::string& AMemo,
            const TypeDomaine& ADomaine, Sortie<Numeros<TXiCours>> ATableauCoursDest,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierMatiereTableauPere, const Numeros<TXiCours>& ATableauCours, Numero<TXiMatiere> ANumeroMatiere,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierMatiere, Numero<TXiCours> ANumeroCours, Numero<TXiMatiere> ANumeroMatiere,
            const TypeDomaine& ADomaineTraitement, Sortie<Numero<TXiCours>> ANumeroCoursDest);
  OPERATION(ModifierDureeTableau, const Numeros<TXiCours>& ATableauCours, Cardinal ADuree, bool AParLeHaut,
            bool AAutoriseSurIndisp, const TypeDomaine& ADomaineTraitement, Sortie<Numeros<TXiCours>> ATableauCoursDest,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierPlaceSurDomaine, Numero<TXiCours> ANumeroCours, Sortie<Numero<TXiCours>> ANumeroCoursDest,
            Cardinal APlace, TypeEtatCours AEtat, const TypeDomaine& ADomaine, bool AForcerSurBleu,
            bool AForcerSurRouge, bool APlacementSurJourFerie, TypeEnsembleEtatCours AEtatsouLeVerrouillageEstActif,
            const TypeDomaine& ADomaineTraitement);
  OPERATION(DepositionnerTableau, const Numeros<TXiCours>& ATableauCours,
            TypeEnsembleEtatCours AEtatsouLeVerrouillageEstActif, const TypeDomaine& ADomaineTraitement,
            Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION(RendreNonPlacableTableau, const Numeros<TXiCours>& ATableauCours,
            Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION(RendrePlacableTableau, const Numeros<TXiCours>& ATableauCours, Sortie<Numeros<TXiCours>> ATableauCoursDest,
            TypeOptionOperationTableau AOption);
  OPERATION(VerrouillerTableau, const Numeros<TXiCours>& ATableauCours, TypeOptionOperationTableau AOption);
  OPERATION(DeverrouillerTableau, const Numeros<TXiCours>& ATableauCours, TypeOptionOperationTableau AOption);
  OPERATION(RemplacerRessourcesPourTableau, const Numeros<TXiCours>& ATableauCoursSource,
            Sortie<Numeros<TXiCours>> ATableauCoursDest, Numero<TXiRessource> ANumeroAncienneRessource,
            Numeros<TXiRessource> ATableauNouvellesRessources, const TypeDomaine& ADomaineTraitement,
            bool AAffectationPartielle, TypeOptionOperationTableau AOption);
  OPERATION(AjouterRessourceNumero, Numero<TXiCours> ANumeroCours, Numero<TXiRessource> ANumeroRessource,
            const TypeDomaine& ADomaineAAjouter, bool AffectationPartielle);
  OPERATION(SoustraireRessourceNumero, Numero<TXiCours> ANumeroCours, Numero<TXiRessource> ANumeroRessource,
            const TypeDomaine& ADomaineASoustraire, const TypeDomaine& ADomaineTraitement,
            Numero<TXiRelationCours> ANumeroRelationCours, bool ARemplacementRess);
  OPERATION(ModifierEffectifTableau, const Numeros<TXiCours>& ATableauCours, Cardinal AEffectif,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierStatusExportVespalisTableau, const Numeros<TXiCours>& ATableauCours,
            TypeStatusExportationVespalis AStatusExportVespalis, TypeOptionOperationTableau AOption);
  OPERATION(ModifierRegroupementDuTableau, const Numeros<TXiCours>& ATableauCours,
            Numero<TXiRegroupementCours> ANumeroRegroupementCours, TypeOptionOperationTableau AOption);
  OPERATION(ModifierRespecterPausesTableau, const Numeros<TXiCours>& ATableauCours, bool ARespecterPauses,
            TypeOptionOperationTableau AOption);
  OPERATION(AjouterUneDisponibilite, const Numero<TXiCours>& ANumeroCours, const TypeGenreDisponibilite& AGenreDispo,
            const TypeDomaine& ADomaine, const Cardinal& APremierJour, const Cardinal& ADernierJour,
            const Cardinal& APlaceJourDebut, const Cardinal& APlaceJourFin,
            Sortie<TypeResultatModificationDisponibilite> AResultat);
  OPERATION(AjouterUneDisponibiliteDuTableau, const Numeros<TXiCours>& ATableauCours,
            const TypeGenreDisponibilite& AGenreDispo, const TypeDomaine& ADomaine, const Cardinal& APremierJour,
            const Cardinal& ADernierJour, const Cardinal& APlaceJourDebut, const Cardinal& APlaceJourFin,
            Sortie<Cardinal> ANbTotalementTraites, Sortie<Cardinal> ANbTraitesPartiellement,
            Sortie<Cardinal> ANbProteges, const TypeOptionOperationTableau& AOption);
  OPERATION(AjouterDisponibilite, const Numero<TXiCours>& ANumeroCours, const Cardinal& ADebut, const Cardinal& AFin,
            const TypeDomaine& ADomaine, const TypeGenreDisponibilite& AGenre);
  OPERATION(EnleverUneDisponibilite, const Numero<TXiCours>& ANumeroCours, const TypeGenreDisponibilite& AGenreDispo,
            const TypeDomaine& ADomaine, const Cardinal& APremierJour, const Cardinal& ADernierJour,
            const Cardinal& APlaceJourDebut, const Cardinal& APlaceJourFin,
            Sortie<TypeResultatModificationDisponibilite> AResultat);
  OPERATION(EnleverUneDisponibiliteDuTableau, const Numeros<TXiCours>& ATableauCours,
            const TypeGenreDisponibilite& AGenreDispo, const TypeDomaine& ADomaine, const Cardinal& APremierJour,
            const Cardinal& ADernierJour, const Cardinal& APlaceJourDebut, const Cardinal& APlaceJourFin,
            Sortie<Cardinal> ANbTotalementTraites, Sortie<Cardinal> ANbTraitesPartiellement,
            Sortie<Cardinal> ANbProteges, TypeOptionOperationTableau AOption);
  OPERATION(EnleverDisponibilite, const Numero<TXiCours>& ANumeroCours, const Cardinal& ADebut, const Cardinal& AFin,
            const TypeDomaine& ADomaine, const TypeGenreDisponibilite& AGenre);
  OPERATION(SupprimerDisponibilitesDuGenre, const Numero<TXiCours>& ANumeroCours, const TypeGenreDisponibilite& AGenre);
  OPERATION(SupprimerTableau, const Numeros<TXiCours>& ATableauCours, const TypeDomaine& ADomaineTraitement,
            bool AForcerLesDroits, TypeEnsembleEtatCours AEtatsouLeVerrouillageEstActifEnMono,
            TypeOptionOperationTableau AOption);
  OPERATION(MAJRelationsCoursPourPereNumero, const Numero<TXiCours>& ANumeroCours);
  OPERATION(CompacterTableau, const Numeros<TXiCours>& ATableauCours, Sortie<Numeros<TXiCours>> ATableauCoursDest,
            TypeOptionOperationTableau AOption);
  OPERATION(Fractionner, const Numero<TXiCours>& ANumeroCours, const TypeDomaine& ADomaineScission,
            const Cardinal& ANbSemainesScission, Sortie<Numero<TXiCours>> ANoCoursDansFraction,
            Sortie<Numero<TXiCours>> ANoCoursHorsFraction);
  OPERATION(AjouterGroupeDeSalles, const Numero<TXiCours>& ANumero, const Numero<TXiRessource>& ANumeroGroupeDeSalles,
            const TypeDomaine& ADomaine);
  OPERATION(ModifierProprietesPlacementTableau, const Numeros<TXiCours>& ATableauCours, const bool& AFractionnable,
            const TypeMobiliteCours& AMobilite, TypeOptionOperationTableau AOption);
  OPERATION(ModifierMobiliteTableau, const Numeros<TXiCours>& ATableauCours, const bool& AMobile,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierDomainesTableau, const Numeros<TXiCours>& ATableauCours, const TypeDomaine& ADPAAjouter,
            const TypeDomaine& ADPAEnlever, const TypeDomaine& ADCAAjouter, const TypeDomaine& ADCAEnlever,
            const bool& ARemplacementPeriode, const Integer& ANouvNbSeances, const bool& AOnForce,
            const TypeEnsembleEtatCours& AEtatsOuLeVerrouillageEstActifEnMono, const bool& APlacementSurJourFerie,
            const Cardinal& APlaceFutur, const bool& AOnForcePlacementCours,
            const bool& ADeplacementDomaineAEnleverVersDomaineAJouter, const TypeDomaine& APeriodeAffichage,
            Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION(ModifierDomaineRessourceNumeroTableau, const Numero<TXiRessource>& ANumeroRessource,
            const Numeros<TXiCours>& ATableauCours, const TypeDomaine& ADRCAAjouter, const TypeDomaine& ADRCAEnlever,
            const bool& ACreerSiInexistante, const bool& AAffecterPartiellement, const bool& ARemplacementRessource,
            Sortie<Cardinal> ANbCoursTraites, TypeOptionOperationTableau AOption);
  OPERATION(CreerRelationCours, const Numero<TXiCours>& ANumeroCours, const Numero<TXiRessource>& ANumeroRessource,
            const TypeDomaine& ADomaine, const bool& ATesterSiRessourceProtegee,
            Sortie<Numero<TXiRelationCours>> ANumeroCree);
  OPERATION(ModifierRelationCours, const Numero<TXiRelationCours>& ANumeroRelationCours, const TypeDomaine& ADomaine);
  OPERATION(SupprimerRelationCours, const Numero<TXiRelationCours>& ANumeroRelationCours, const bool& AAussiLesFils);
  OPERATION(SupprimerRelationCoursCoursEtRessource, const Numero<TXiCours>& ANumeroCours,
            const Numero<TXiRessource>& ANumeroRessource);
  OPERATION(RegrouperCoursSimpleDansCoursPere, const Numeros<TXiCours>& ATableauCours, const bool& AEstVariable,
            const bool& AEstMobile, const bool& AEstCumulable, Sortie<Numero<TXiCours>> ANumeroCree);
  OPERATION(ModifierAppelOblig, Numero<TXiCours> ANumeroCours, bool AAppelOblig);
  OPERATION(ModifierAppelObligTableau, const Numeros<TXiCours>& ATableauCours, bool AAppelOblig,
            TypeOptionOperationTableau AOption);
};
void Definir(IServiceCours& s, TServiceCX& c);
