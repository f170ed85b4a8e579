/*
 * Declares the calls that manage sites and the rules for moving between them. The operations act
 * on one numbered record, a site or a journey, while the procedures take no record number and
 * change settings shared by all sites.
 */
#pragma once

#include "domaine/base_xi.h"
#include "domaine/parametres/site.h"
#include "liaison/services/service.h"
#include "types/graphisme/couleurs.h"

class TServiceCX;

// The premises of the school, the journeys between them, and when people may make these.
struct IServiceSite : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceSite", "{F8DB0E44-8DD3-4447-A494-87C2F3E0A4D6}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, std::string ANom, TColor ACouleur, Sortie<Numero<TXiSite>> ANumeroCree);
  OPERATION(ModifierNom, Numero<TXiSite> ANumeroSite, std::string ANom);
  OPERATION(ModifierCouleur, Numero<TXiSite> ANumeroSite, TColor ACouleur);
  // The duration belongs to the journey, which has its own number type; a site number does not
  // identify it.
  OPERATION(ModifierDureeTrajet, Numero<TXiTrajetSite> ANumeroTrajetSite, Integer ADureeTrajet);
  OPERATION(Supprimer, Numero<TXiSite> ANumeroSite);
  PROCEDURE(ModifierActivation, TypeGenreActivation AGenreActivation);
  // Whether a pause is active and where it stands are set by separate calls that use the same
  // pause number.
  PROCEDURE(ModifierActivationPause, Cardinal ANumeroPause, bool AActivation);
  PROCEDURE(ModifierPositionPause, Cardinal ANumeroPause, Cardinal APosition);
  PROCEDURE(ModifierMaxChangementsProf, Integer AMaxChangement);
  PROCEDURE(ModifierMaxChangementsEleves, Integer AMaxChangement);
};
void Definir(IServiceSite& s, TServiceCX& c);
