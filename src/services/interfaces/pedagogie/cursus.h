#pragma once

#include "domaine/base_xi.h"
#include "liaison/services/service.h"

class TServiceCX;

// Courses of study, and their modules. No subject and no label of a choice stands twice in one.
struct IServiceCursus : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceCursus", "{97AA8C7A-A4E2-48E7-9FE9-8C117C86CCDF}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, const std::string& ALibelle, const std::string& ACode, Sortie<Numero<TXiCursus>> ANumeroCree);
  OPERATION(AjouterModule, Numero<TXiCursus> ANumeroCursus, Numero<TXiModule> ANumeroModule,
            Sortie<Numero<TXiRelationCursusModule>> ANumeroCree);
  OPERATION(AjouterModules, Numero<TXiCursus> ANumeroCursus, Numeros<TXiModule> ATableauModules,
            TypeOptionOperationTableau AOption);
  OPERATION(AjouterModulesAuxCursus, Numeros<TXiCursus> ATableauCursus, Numeros<TXiModule> ATableauModules,
            TypeOptionOperationTableau AOption);
  OPERATION(Dupliquer, Numero<TXiCursus> ANoCursusADupliquer, Sortie<Numero<TXiCursus>> ANumeroCree);
  OPERATION(DupliquerTableau, Numeros<TXiCursus> ATableauCursus, Sortie<Numeros<TXiCursus>> ACursusCrees,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierLibelle, Numero<TXiCursus> ANumeroCursus, const std::string& ALibelle);
  OPERATION(ModifierCode, Numero<TXiCursus> ANumeroCursus, const std::string& ACode);
  OPERATION(ModifierProprio, Numero<TXiCursus> ANumeroCursus, const Numero<TXiCopieUtilisateur>& ANoCopieUtilisateur);
  OPERATION(ModifierProprioTableau, const Numeros<TXiCursus>& ATableauCursus,
            const Numero<TXiCopieUtilisateur>& ANoCopieUtilisateur, TypeOptionOperationTableau AOption);
  OPERATION(Supprimer, Numero<TXiCursus> ANumeroCursus);
  OPERATION(SupprimerTableau, const Numeros<TXiCursus>& ATableauCursus, TypeOptionOperationTableau AOption);
  OPERATION(EnleverModule, Numero<TXiCursus> ANumeroCursus, Numero<TXiModule> ANumeroModule);
  OPERATION(EnleverTableauModule, Numero<TXiCursus> ANumeroCursus, const Numeros<TXiModule>& ATableauModule,
            TypeOptionOperationTableau AOption);
  OPERATION(Enlever, const Numeros<TXiCursus>& ATableauCursus, const Numeros<TXiModule>& ATableauModule,
            const Numeros<TXiMatiereCursus>& ATableauMatiereCursus,
            const Numeros<TXiLibelleMatiereCursus>& ATableauLibelles, TypeOptionOperationTableau AOption);
};
void Definir(IServiceCursus& s, TServiceCX& c);

// Blocks of subjects that curricula share.
struct IServiceModule : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceModule", "{F816C161-4206-45AA-9F49-C1C62EFB4BD5}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, const std::string& ALibelle, Sortie<Numero<TXiModule>> ANumeroCree);
  OPERATION(CreerAvecCode, const std::string& ALibelle, const std::string& ACode,
            Sortie<Numero<TXiModule>> ANumeroCree);
  OPERATION(Dupliquer, Numero<TXiModule> ANoModuleADupliquer, Sortie<Numero<TXiModule>> ANumeroCree);
  OPERATION(DupliquerTableau, Numeros<TXiModule> ATableauModules, Sortie<Numeros<TXiModule>> AModulesCrees,
            TypeOptionOperationTableau AOption);
  OPERATION(ModifierLibelle, Numero<TXiModule> ANumeroModule, const std::string& ALibelle);
  OPERATION(ModifierCode, Numero<TXiModule> ANumeroModule, const std::string& ACode);
  OPERATION(ModifierProprio, Numero<TXiModule> ANumeroModule, const Numero<TXiCopieUtilisateur>& ANoCopieUtilisateur);
  OPERATION(ModifierProprioTableau, const Numeros<TXiModule>& ATableauModules,
            const Numero<TXiCopieUtilisateur>& ANoCopieUtilisateur, TypeOptionOperationTableau AOption);
  OPERATION(Supprimer, Numero<TXiModule> ANumeroModule);
  OPERATION(SupprimerTableau, const Numeros<TXiModule>& ATableauModules, TypeOptionOperationTableau AOption);
};
void Definir(IServiceModule& s, TServiceCX& c);

// Which curriculum a class, a TD or an option follows, all year or by period, and which of its hours it takes up.
struct IServiceRessourceCursus : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceRessourceCursus", "{1BC92C1A-3174-41F4-9DBC-FF8425AB7DBC}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(AffecterUnCursusALaRessource, Numero<TXiRessource> ANumeroRessource, Numero<TXiCursus> ANumeroCursus,
            Numero<TXiCalendrier> ANumeroCalendrier, Cardinal APeriodeCalendrier,
            Sortie<Numero<TXiRessourceCursus>> ANumeroCree);
  OPERATION(AffecterUnCursusAuxRessources, const Numeros<TXiRessource>& ATableauRessources,
            Numero<TXiCursus> ANumeroCursus, Numero<TXiCalendrier> ANumeroCalendrier, Cardinal APeriodeCalendrier,
            TypeOptionOperationTableau AOption);
  OPERATION(AffecterLesCursusDeLaRessource, Numero<TXiRessource> ANumeroRessourceInit,
            Numero<TXiRessource> ANumeroRessourceDest, TypeOptionOperationTableau AOption);
  // One curriculum for each period, 0 for none.
  OPERATION(AffecterLesNumerosCursusParPeriode, Numero<TXiRessource> ANumeroRessource,
            Numero<TXiCalendrier> ANumeroCalendrier, Numeros<TXiCursus> ANumerosCursus);
  OPERATION(PersonnaliserLeCursus, Numero<TXiRessourceCursus> ANumeroRessourceCursus,
            Numero<TXiMatiereCursus> ANumeroMatiereCursus, Numero<TXiTypologieCours> ANumeroType, bool AEstCoche);
  OPERATION(PersonnaliserTableauCursus, Numeros<TXiRessourceCursus> ATableauRessourceCursus,
            Numero<TXiMatiereCursus> ANumeroMatiereCursus, Numero<TXiTypologieCours> ANumeroType, bool AEstCoche,
            TypeOptionOperationTableau AOption);
  OPERATION(PersonnaliserCursusDeRessourcesEtType, Numeros<TXiRessource> ATableauRessources,
            Numero<TXiTypologieCours> ANumeroType, bool AEstCoche, TypeOptionOperationTableau AOption);
  OPERATION(EnleverCursusAuxRessources, Numeros<TXiRessource> ATableauRessources, Numero<TXiCursus> ACursus,
            TypeOptionOperationTableau AOption);
  // All or none, whatever the option.
  OPERATION(EnleverTousLesCursusDeLaRessource, Numero<TXiRessource> ANumeroRessource,
            TypeOptionOperationTableau AOption);
  OPERATION(EnleverTousLesCursusAuxRessources, Numeros<TXiRessource> ATableauRessources,
            TypeOptionOperationTableau AOption);
  // All or none, whatever the option.
  OPERATION(EnleverToutesLesPersonnalisationsDApportCursus, Numero<TXiApportCursus> ANumeroApportCursus,
            TypeOptionOperationTableau AOption);
};
void Definir(IServiceRessourceCursus& s, TServiceCX& c);
