/*
 * Declares the calls that maintain countries, provinces and towns. A town refers to its country by
 * number, so the country is created first and its number passed to IServiceLieu::Creer. Provinces
 * stand apart: no call here ties one to a country or a town.
 */
#pragma once

#include "domaine/base_xi.h"
#include "liaison/services/service.h"

class TServiceCX;

// Countries, provinces and towns. One that an address, a birth or a town names cannot be deleted.

struct IServicePays : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServicePays", "{15B164AB-976E-43F3-A412-CD2221F87899}"_guid};
  using TServiceInvocable::TServiceInvocable;

  // Name, nationality and code are three strings in a row, so the compiler does not notice if they
  // are swapped.
  OPERATION(Creer, std::string ANom, std::string ANationalite, std::string ACode, Sortie<Numero<TXiPays>> ANumeroCree);
  OPERATION(ModifierNom, Numero<TXiPays> ANumeroPays, std::string ANomPays);
  OPERATION(ModifierNationalite, Numero<TXiPays> ANumeroPays, std::string ANationalitePays);
  OPERATION(ModifierCode, Numero<TXiPays> ANumeroPays, std::string ACodePays);
  OPERATION(Supprimer, Numero<TXiPays> ANumeroPays);
};
void Definir(IServicePays& s, TServiceCX& c);

struct IServiceProvince : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceProvince", "{718E1DA2-3071-4B38-BEEA-DC3E90ADA3CF}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, std::string ANom, Sortie<Numero<TXiProvince>> ANumeroCree);
  OPERATION(Modifier, Numero<TXiProvince> ANumeroProvince, std::string ANomProvince);
  OPERATION(Supprimer, Numero<TXiProvince> ANumeroProvince);
};
void Definir(IServiceProvince& s, TServiceCX& c);

// A country named by a town cannot be deleted. To remove one, first move its towns with
// ModifierPays or ModifierPaysTableau, then call IServicePays::Supprimer.
struct IServiceLieu : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceLieu", "{0563B111-8A78-4063-97FD-7126BEBDF7D4}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, std::string ALibelle, Numero<TXiPays> ANumeroPays, Sortie<Numero<TXiLieu>> ANumeroCree);
  OPERATION(Supprimer, Numero<TXiLieu> ANumeroLieu);
  OPERATION(ModifierLibelle, Numero<TXiLieu> ANumeroLieu, std::string ALibelle);
  OPERATION(ModifierPays, Numero<TXiLieu> ANumeroLieu, Numero<TXiPays> ANumeroPays);
  // Gives one country to the whole list; towns bound for different countries need a call for each
  // country.
  OPERATION(ModifierPaysTableau, Numeros<TXiLieu> ATableauLieux, Numero<TXiPays> ANumeroPays,
            TypeOptionOperationTableau AOption);
};
void Definir(IServiceLieu& s, TServiceCX& c);
