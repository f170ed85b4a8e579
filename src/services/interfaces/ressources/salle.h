/*
 * Adds to the common operations on resources those that concern rooms and groups of rooms. Both
 * are the same kind of resource and go through the same service; the number of rooms tells them
 * apart. Rooms can be put in a group, taken out of it again, or generated from it.
 */
#pragma once

#include "services/interfaces/ressources/ressource.h"

// Rooms, and groups of rooms: those whose number of rooms is above 1.
struct IServiceSalle : IServiceRessource {
  static constexpr IdentiteService kIdentite{"IServiceSalle", "{035F3226-642E-4B20-B07A-2A31A895EEFF}"_guid};
  using IServiceRessource::IServiceRessource;

  // Has no parameter for the number of rooms: ModifierNombreSalles sets it afterwards.
  OPERATION(Creer, const std::string& ACode, const std::string& ANom, Cardinal AEffectif,
            Sortie<Numero<TXiRessource>> ANumeroCree);
  OPERATION(ModifierNBSalleDuTableau, const Numeros<TXiRessource>& ATableauRessources, Cardinal ANbSalle,
            TypeOptionOperationTableau AOption);
  // Passing from 1 to 3 turns a room into a group, and going back to 1 makes it a room again.
  OPERATION(ModifierNombreSalles, Numero<TXiRessource> ANumeroRessource, Cardinal ANombreSalles);
  OPERATION(ModifierSite, Numero<TXiRessource> ANumeroRessource, Numero<TXiSite> ANumeroSite);
  OPERATION(ModifierSiteDuTableau, const Numeros<TXiRessource>& ATableauRessources, Numero<TXiSite> ANumeroSite,
            TypeOptionOperationTableau AOption);
  OPERATION(AjouterLibelleSalle, Numero<TXiRessource> ANumeroRessource, const std::string& ALibelle, bool APourCreation,
            Sortie<Numero<TXiLibelleSalle>> ANumeroCree);
  // All or none, whatever the option.
  OPERATION(ModifierGroupeDeSalleDuTableau, const Numeros<TXiRessource>& ATableauSalles,
            Numero<TXiRessource> ANumeroGroupe, TypeOptionOperationTableau AOption);
  // Takes the number of the group, not of its rooms, and concerns them together.
  OPERATION(DissocierLesSallesDuGroupe, Numero<TXiRessource> ANumeroGroupeDeSalles);
  OPERATION(EffacerLibelleSalle, Numero<TXiRessource> ANumeroRessource);
  // Takes no option and returns no numbers or count, though it is given an array.
  OPERATION(GenererSallesDuGroupe, Numero<TXiRessource> ANumeroGroupeDeSalles,
            const Numeros<TXiRessource>& ASallesChoisies, const TypeDomaine& ADomaine);
  OPERATION(ModifierEmailResponsable, Numero<TXiRessource> ANumeroRessource, const std::string& AEmail);
  OPERATION(ModifierAccessibleALaReservationTableau, const Numeros<TXiRessource>& ATableauRessources, bool AAccessible,
            TypeOptionOperationTableau AOption);
};
void Definir(IServiceSalle& s, TServiceCX& c);
