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

// Asked once, of whoever calls an operation on courses, another service too; a trial has every right. An array
// operation refuses each element.
enum class DroitDAppel : std::uint8_t {
  Aucun,
  Creation,
  Modification,
  ModificationDesSemaines,  // the same, but refused as "Modification impossible"
  Suppression,              // unless AForcerLesDroits: the operation sees to it itself
};

// Every change of a course. One that holds for some of its weeks splits it, and sons that have become alike are merged
// again: the numbers that come out name the courses that carry the change.
struct IServiceCours : TServiceADroits {
  static constexpr IdentiteService kIdentite{"IServiceCours", "{0B325C63-CA36-42AB-A33F-60A3514733AC}"_guid};
  using TServiceADroits::TServiceADroits;
  using enum DroitDAppel;

  OPERATION_AVEC_DROIT(Creation, Creer, Numero<TXiMatiere> ANumeroMatiere, Cardinal ADuree,
                       const Numeros<TXiRessource>& AListeRessource, const std::vector<TypeDomaine>& AListeDomaine,
                       bool AEstVariable, const TypeDomaine& ADomaineCours, const TypeDomaine& ADomainePotentiel,
                       Integer ANombreSemaine, bool AEstMobile, bool AEstCumulable, TypeOptionsOrdreCours AOptionOrdre,
                       Sortie<Numero<TXiCours>> ANumeroCree);
  OPERATION_AVEC_DROIT(Creation, DupliquerTableau, const Numeros<TXiCours>& ATableauCours,
                       const TypeDomaine& ADomaineDeReference, Sortie<Numeros<TXiCours>> ATableauCoursDupliques,
                       TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Aucun, AffecterCursus, Numero<TXiCours> ANumeroCours, Numero<TXiCursus> ANumeroCursus);
  OPERATION_AVEC_DROIT(Modification, AppliquerModeleCours, Numero<TXiCours> ANumeroCours,
                       Numero<TXiModeleCours> ANumeroModeleCours, const TypeDomaine& ADomaine, bool AAppliquerType,
                       bool AAppliquerProprietesPlacement);
  OPERATION_AVEC_DROIT(Aucun, ModifierCursus, Numero<TXiCours> ANumeroCours, Numeros<TXiCursus> ACursusAjoutes,
                       Numeros<TXiCursus> ACursusEnleves);
  OPERATION_AVEC_DROIT(Aucun, ModifierCursusTableau, const Numeros<TXiCours>& ATableauCours,
                       Numeros<TXiCursus> ACursusAjoutes, Numeros<TXiCursus> ACursusEnleves,
                       TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierPonderationTableau, const Numeros<TXiCours>& ATableauCours,
                       Numero<TXiPonderation> ANumeroPonderation, const TypeDomaine& ADomaineTraitement,
                       Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierPonderationT2Tableau, const Numeros<TXiCours>& ATableauCours,
                       Numero<TXiPonderation> ANumeroPonderation, const TypeDomaine& ADomaineTraitement,
                       Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierTypologieTableau, const Numeros<TXiCours>& ATableauCours,
                       Numero<TXiTypologieCours> ANumeroTypologie, const TypeDomaine& ADomaineTraitement,
                       Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierSiteTableau, const Numeros<TXiCours>& ATableauCours,
                       Numero<TXiSite> ANumeroSite, const TypeDomaine& ADomaineTraitement,
                       Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierProtection, Numero<TXiCours> ANumeroCours, TypeProtectionAcces AProtection,
                       const Numero<TXiCopieUtilisateur>& ANoCopieUtilisateur);
  OPERATION_AVEC_DROIT(Aucun, CreerProtection, const Numero<TXiCours>& ANumeroCours,
                       const TypeGenreAdministre& AGenreAdministre,
                       const NumeroSelon<1, TXiCopieGroupeUtilisateur, TXiCopieUtilisateur>& ANumeroAdministre);
  OPERATION_AVEC_DROIT(Aucun, SupprimerProtectionNumero, const Numero<TXiProtectionCours>& ANumeroProtectionCours);
  OPERATION_AVEC_DROIT(Aucun, SupprimerProtections, const Numero<TXiCours>& ANumeroCours);
  OPERATION_AVEC_DROIT(Modification, ModifierMemoTableau, const Numeros<TXiCours>& ATableauCours,
                       const std::string& AMemo, const TypeDomaine& ADomaine,
                       Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierMatiereTableauPere, const Numeros<TXiCours>& ATableauCours,
                       Numero<TXiMatiere> ANumeroMatiere, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierMatiere, Numero<TXiCours> ANumeroCours, Numero<TXiMatiere> ANumeroMatiere,
                       const TypeDomaine& ADomaineTraitement, Sortie<Numero<TXiCours>> ANumeroCoursDest);
  OPERATION_AVEC_DROIT(Modification, ModifierDureeTableau, const Numeros<TXiCours>& ATableauCours, Cardinal ADuree,
                       bool AParLeHaut, bool AAutoriseSurIndisp, const TypeDomaine& ADomaineTraitement,
                       Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierPlaceSurDomaine, Numero<TXiCours> ANumeroCours,
                       Sortie<Numero<TXiCours>> ANumeroCoursDest, Cardinal APlace, TypeEtatCours AEtat,
                       const TypeDomaine& ADomaine, bool AForcerSurBleu, bool AForcerSurRouge,
                       bool APlacementSurJourFerie, TypeEnsembleEtatCours AEtatsouLeVerrouillageEstActif,
                       const TypeDomaine& ADomaineTraitement);
  OPERATION_AVEC_DROIT(Modification, DepositionnerTableau, const Numeros<TXiCours>& ATableauCours,
                       TypeEnsembleEtatCours AEtatsouLeVerrouillageEstActif, const TypeDomaine& ADomaineTraitement,
                       Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, RendreNonPlacableTableau, const Numeros<TXiCours>& ATableauCours,
                       Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, RendrePlacableTableau, const Numeros<TXiCours>& ATableauCours,
                       Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, VerrouillerTableau, const Numeros<TXiCours>& ATableauCours,
                       TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, DeverrouillerTableau, const Numeros<TXiCours>& ATableauCours,
                       TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Aucun, RemplacerRessourcesPourTableau, const Numeros<TXiCours>& ATableauCoursSource,
                       Sortie<Numeros<TXiCours>> ATableauCoursDest, Numero<TXiRessource> ANumeroAncienneRessource,
                       Numeros<TXiRessource> ATableauNouvellesRessources, const TypeDomaine& ADomaineTraitement,
                       bool AAffectationPartielle, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Aucun, AjouterRessourceNumero, Numero<TXiCours> ANumeroCours,
                       Numero<TXiRessource> ANumeroRessource, const TypeDomaine& ADomaineAAjouter,
                       bool AffectationPartielle);
  OPERATION_AVEC_DROIT(Aucun, SoustraireRessourceNumero, Numero<TXiCours> ANumeroCours,
                       Numero<TXiRessource> ANumeroRessource, const TypeDomaine& ADomaineASoustraire,
                       const TypeDomaine& ADomaineTraitement, Numero<TXiRelationCours> ANumeroRelationCours,
                       bool ARemplacementRess);
  OPERATION_AVEC_DROIT(Modification, ModifierEffectifTableau, const Numeros<TXiCours>& ATableauCours,
                       Cardinal AEffectif, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierStatusExportVespalisTableau, const Numeros<TXiCours>& ATableauCours,
                       TypeStatusExportationVespalis AStatusExportVespalis, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierRegroupementDuTableau, const Numeros<TXiCours>& ATableauCours,
                       Numero<TXiRegroupementCours> ANumeroRegroupementCours, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Aucun, ModifierRespecterPausesTableau, const Numeros<TXiCours>& ATableauCours,
                       bool ARespecterPauses, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, AjouterUneDisponibilite, const Numero<TXiCours>& ANumeroCours,
                       const TypeGenreDisponibilite& AGenreDispo, const TypeDomaine& ADomaine,
                       const Cardinal& APremierJour, const Cardinal& ADernierJour, const Cardinal& APlaceJourDebut,
                       const Cardinal& APlaceJourFin, Sortie<TypeResultatModificationDisponibilite> AResultat);
  OPERATION_AVEC_DROIT(Modification, AjouterUneDisponibiliteDuTableau, const Numeros<TXiCours>& ATableauCours,
                       const TypeGenreDisponibilite& AGenreDispo, const TypeDomaine& ADomaine,
                       const Cardinal& APremierJour, const Cardinal& ADernierJour, const Cardinal& APlaceJourDebut,
                       const Cardinal& APlaceJourFin, Sortie<Cardinal> ANbTotalementTraites,
                       Sortie<Cardinal> ANbTraitesPartiellement, Sortie<Cardinal> ANbProteges,
                       const TypeOptionOperationTableau& AOption);
  OPERATION_AVEC_DROIT(Aucun, AjouterDisponibilite, const Numero<TXiCours>& ANumeroCours, const Cardinal& ADebut,
                       const Cardinal& AFin, const TypeDomaine& ADomaine, const TypeGenreDisponibilite& AGenre);
  OPERATION_AVEC_DROIT(Modification, EnleverUneDisponibilite, const Numero<TXiCours>& ANumeroCours,
                       const TypeGenreDisponibilite& AGenreDispo, const TypeDomaine& ADomaine,
                       const Cardinal& APremierJour, const Cardinal& ADernierJour, const Cardinal& APlaceJourDebut,
                       const Cardinal& APlaceJourFin, Sortie<TypeResultatModificationDisponibilite> AResultat);
  OPERATION_AVEC_DROIT(Modification, EnleverUneDisponibiliteDuTableau, const Numeros<TXiCours>& ATableauCours,
                       const TypeGenreDisponibilite& AGenreDispo, const TypeDomaine& ADomaine,
                       const Cardinal& APremierJour, const Cardinal& ADernierJour, const Cardinal& APlaceJourDebut,
                       const Cardinal& APlaceJourFin, Sortie<Cardinal> ANbTotalementTraites,
                       Sortie<Cardinal> ANbTraitesPartiellement, Sortie<Cardinal> ANbProteges,
                       TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Aucun, EnleverDisponibilite, const Numero<TXiCours>& ANumeroCours, const Cardinal& ADebut,
                       const Cardinal& AFin, const TypeDomaine& ADomaine, const TypeGenreDisponibilite& AGenre);
  OPERATION_AVEC_DROIT(Aucun, SupprimerDisponibilitesDuGenre, const Numero<TXiCours>& ANumeroCours,
                       const TypeGenreDisponibilite& AGenre);
  OPERATION_AVEC_DROIT(Suppression, SupprimerTableau, const Numeros<TXiCours>& ATableauCours,
                       const TypeDomaine& ADomaineTraitement, bool AForcerLesDroits,
                       TypeEnsembleEtatCours AEtatsouLeVerrouillageEstActifEnMono, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Aucun, MAJRelationsCoursPourPereNumero, const Numero<TXiCours>& ANumeroCours);
  OPERATION_AVEC_DROIT(Aucun, CompacterTableau, const Numeros<TXiCours>& ATableauCours,
                       Sortie<Numeros<TXiCours>> ATableauCoursDest, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, Fractionner, const Numero<TXiCours>& ANumeroCours,
                       const TypeDomaine& ADomaineScission, const Cardinal& ANbSemainesScission,
                       Sortie<Numero<TXiCours>> ANoCoursDansFraction, Sortie<Numero<TXiCours>> ANoCoursHorsFraction);
  OPERATION_AVEC_DROIT(Aucun, AjouterGroupeDeSalles, const Numero<TXiCours>& ANumero,
                       const Numero<TXiRessource>& ANumeroGroupeDeSalles, const TypeDomaine& ADomaine);
  OPERATION_AVEC_DROIT(Modification, ModifierProprietesPlacementTableau, const Numeros<TXiCours>& ATableauCours,
                       const bool& AFractionnable, const TypeMobiliteCours& AMobilite,
                       TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierMobiliteTableau, const Numeros<TXiCours>& ATableauCours,
                       const bool& AMobile, TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(ModificationDesSemaines, ModifierDomainesTableau, const Numeros<TXiCours>& ATableauCours,
                       const TypeDomaine& ADPAAjouter, const TypeDomaine& ADPAEnlever, const TypeDomaine& ADCAAjouter,
                       const TypeDomaine& ADCAEnlever, const bool& ARemplacementPeriode, const Integer& ANouvNbSeances,
                       const bool& AOnForce, const TypeEnsembleEtatCours& AEtatsOuLeVerrouillageEstActifEnMono,
                       const bool& APlacementSurJourFerie, const Cardinal& APlaceFutur,
                       const bool& AOnForcePlacementCours, const bool& ADeplacementDomaineAEnleverVersDomaineAJouter,
                       const TypeDomaine& APeriodeAffichage, Sortie<Numeros<TXiCours>> ATableauCoursDest,
                       TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Modification, ModifierDomaineRessourceNumeroTableau,
                       const Numero<TXiRessource>& ANumeroRessource, const Numeros<TXiCours>& ATableauCours,
                       const TypeDomaine& ADRCAAjouter, const TypeDomaine& ADRCAEnlever,
                       const bool& ACreerSiInexistante, const bool& AAffecterPartiellement,
                       const bool& ARemplacementRessource, Sortie<Cardinal> ANbCoursTraites,
                       TypeOptionOperationTableau AOption);
  OPERATION_AVEC_DROIT(Aucun, CreerRelationCours, const Numero<TXiCours>& ANumeroCours,
                       const Numero<TXiRessource>& ANumeroRessource, const TypeDomaine& ADomaine,
                       const bool& ATesterSiRessourceProtegee, Sortie<Numero<TXiRelationCours>> ANumeroCree);
  OPERATION_AVEC_DROIT(Modification, ModifierRelationCours, const Numero<TXiRelationCours>& ANumeroRelationCours,
                       const TypeDomaine& ADomaine);
  OPERATION_AVEC_DROIT(Aucun, SupprimerRelationCours, const Numero<TXiRelationCours>& ANumeroRelationCours,
                       const bool& AAussiLesFils);
  OPERATION_AVEC_DROIT(Aucun, SupprimerRelationCoursCoursEtRessource, const Numero<TXiCours>& ANumeroCours,
                       const Numero<TXiRessource>& ANumeroRessource);
  OPERATION_AVEC_DROIT(Creation, RegrouperCoursSimpleDansCoursPere, const Numeros<TXiCours>& ATableauCours,
                       const bool& AEstVariable, const bool& AEstMobile, const bool& AEstCumulable,
                       Sortie<Numero<TXiCours>> ANumeroCree);
  OPERATION_AVEC_DROIT(Aucun, ModifierAppelOblig, Numero<TXiCours> ANumeroCours, bool AAppelOblig);
  OPERATION_AVEC_DROIT(Aucun, ModifierAppelObligTableau, const Numeros<TXiCours>& ATableauCours, bool AAppelOblig,
                       TypeOptionOperationTableau AOption);
};
void Definir(IServiceCours& s, TServiceCX& c);
