/*
 * Declares two sets of calls, one for the programmes of a teacher and one for the ordered items
 * inside them. A programme is created first, and its number is then passed to
 * IServiceProgrammeContenu::Creer or CreerXNouveaux to fill it. The items have numbers of their
 * own, which the later calls use to rename, describe, move or delete them without naming the
 * programme again.
 */
#pragma once

#include "domaine/base_xi.h"
#include "liaison/services/service.h"

class TServiceCX;

// What teachers plan to teach, and to whom.
struct IServiceProgramme : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceProgramme", "{37AC7B7E-5814-48FB-9FA4-05690717C132}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, Numero<TXiRessource> ANumeroRessource, const std::string& ANom,
            Sortie<Numero<TXiProgramme>> ANumeroCree);
  OPERATION(ModifierNom, Numero<TXiProgramme> ANumeroProgramme, const std::string& ANomProgramme);
  OPERATION(ModifierDeploiement, Numero<TXiProgramme> ANumeroProgramme, const bool& AEstDeploye);
  // There is no form for a single programme: pass a list of one.
  OPERATION(SupprimerTableau, const Numeros<TXiProgramme>& ATableauProgrammes, TypeOptionOperationTableau AOption);
  // ATableauRessource and ATableauProf have the same type, so the compiler does not notice if they
  // are swapped. One subject covers the whole call.
  OPERATION(AssocierUnService, Numero<TXiProgramme> ANumeroProgramme, const Numeros<TXiRessource>& ATableauRessource,
            const Numeros<TXiRessource>& ATableauProf, Numero<TXiMatiere> ANumeroMatiere);
  // All of them.
  OPERATION(EnleverLeServiceAssocie, Numero<TXiProgramme> ANumeroProgramme);
  // One, whatever its programme: the argument is its IdentRPR.
  OPERATION(EnleverLeServiceAssocieI, Cardinal ANumeroProgramme);
};
void Definir(IServiceProgramme& s, TServiceCX& c);

// The items of a programme, ranked from 1.
struct IServiceProgrammeContenu : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceProgrammeContenu", "{8F0611F7-7E3C-44F9-9874-52713F1D2D4E}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, Numero<TXiProgramme> ANumeroProgramme, const std::string& ANom,
            Sortie<Numero<TXiProgrammeContenu>> ANumeroCree);
  // The same ATexte serves for all ANombre items, and their numbers come back as a list where
  // Creer returns one.
  OPERATION(CreerXNouveaux, Numero<TXiProgramme> ANumeroProgramme, const Cardinal& ANombre, const std::string& ATexte,
            Sortie<Numeros<TXiProgrammeContenu>> ANumerosCrees);
  OPERATION(ModifierNom, Numero<TXiProgrammeContenu> ANumeroProgrammeContenu, const std::string& ANomProgrammeContenu);
  OPERATION(ModifierDescription, Numero<TXiProgrammeContenu> ANumeroProgrammeContenu,
            const std::string& ADescriptionProgrammeContenu);
  // With `AAvecInversion` it changes places with the item of that rank, if there is one.
  OPERATION(ModifierNoOrdre, Numero<TXiProgrammeContenu> ANumeroProgrammeContenu, Integer ANoOrdreProgrammeContenu,
            bool AAvecInversion);
  OPERATION(ModifierNbSeance, Numero<TXiProgrammeContenu> ANumeroProgrammeContenu, Integer ANbSeanceProgrammeContenu);
  OPERATION(SupprimerTableau, const Numeros<TXiProgrammeContenu>& ATableauProgrammeContenus,
            TypeOptionOperationTableau AOption);
};
// An overload of the Definir above: the type of the service passed selects which of the two is
// called.
void Definir(IServiceProgrammeContenu& s, TServiceCX& c);
