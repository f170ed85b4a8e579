/*
 * Declares three separate services of much the same shape: Creer answers the number of a new
 * article, and later calls use it to change or delete that article. Each service has its own
 * identity and its own overload of Definir, and they share no state here. The numbers are typed by
 * table, so one from a service does not pass for one from another.
 */
#pragma once

#include "domaine/base_xi.h"
#include "domaine/cours/typologie_cours.h"
#include "liaison/services/service.h"

class TServiceCX;

// The small tables that courses refer to. An article that is in use cannot be deleted.

struct IServicePonderation : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServicePonderation", "{0BB5485B-A836-4E73-84C1-B1557F5E9B0A}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, Cardinal AValeur, Sortie<Numero<TXiPonderation>> ANumeroCree);
  OPERATION(ModifierValeur, Numero<TXiPonderation> ANumeroPonderation, Cardinal AValeur);
  OPERATION(Supprimer, Numero<TXiPonderation> ANumeroPonderation);
  OPERATION(SupprimerTableau, Numeros<TXiPonderation> ATableauPonderation, TypeOptionOperationTableau AOption);
};
void Definir(IServicePonderation& s, TServiceCX& c);

struct IServiceTypologieCours : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceTypologieCours", "{BDC05169-87FA-41E2-A393-8EBDA4D5FF31}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // A new article has just its name from the caller. Duration, colour and the roll call rule each
  // take a call of their own, with the number answered here.
  OPERATION(Creer, const std::string& ANom, Sortie<Numero<TXiTypologieCours>> ANumeroCree);
  OPERATION(ModifierNom, Numero<TXiTypologieCours> ANumeroTypologieCours, const std::string& ANom);
  OPERATION(ModifierDuree, Numero<TXiTypologieCours> ANumeroTypologieCours, Integer ADuree);
  OPERATION(ModifierCouleur, Numero<TXiTypologieCours> ANumeroTypologieCours, TColor ACouleur);
  OPERATION(ModifierAppelObligatoire, Numero<TXiTypologieCours> ANumeroTypologieCours,
            TypeAppelObligTypologieCours AAppelObligatoire);
  OPERATION(Supprimer, Numero<TXiTypologieCours> ANumeroTypologieCours);
  OPERATION(SupprimerTableau, Numeros<TXiTypologieCours> ATableauTypologieCours, TypeOptionOperationTableau AOption);
};
void Definir(IServiceTypologieCours& s, TServiceCX& c);

struct IServiceRegroupementCours : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceRegroupementCours",
                                             "{A9AA6288-26C4-43BF-BE7E-E79E042BC4C3}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // No operation here changes the name afterwards. Another name therefore means another article
  // with another number, and the old one can go only once no course refers to it.
  OPERATION(Creer, const std::string& ANom, Sortie<Numero<TXiRegroupementCours>> ANumeroCree);
  OPERATION(Supprimer, Numero<TXiRegroupementCours> ANumeroRegroupementCours);
};
void Definir(IServiceRegroupementCours& s, TServiceCX& c);
