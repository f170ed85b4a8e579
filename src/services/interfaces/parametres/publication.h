#pragma once

#include "domaine/base_xi.h"
#include "domaine/web/types_http.h"
#include "liaison/services/service.h"

class TServiceCX;

// The tree of settings of the published pages.
struct IServicePublicationSurInternet : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServicePublicationSurInternet",
                                             "{5E91DA43-F4A4-4B48-8489-7E046B56EB0C}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(Creer, Cardinal AIdentPere, const std::string& ANom, Cardinal AIndice, const std::string& AValeur,
            TypeHttpVariable ATypeVariable, Sortie<Numero<TXiPublicationSurInternet>> ANumeroCree, bool APublie,
            bool AModifie);
  OPERATION(ModifierValeur, Numero<TXiPublicationSurInternet> ANumeroPublicationSurInternet, const std::string& AValeur,
            bool AModifie);
  OPERATION(ModifierIndice, Numero<TXiPublicationSurInternet> ANumeroPublicationSurInternet, Cardinal AIndice);
  OPERATION(ModifierPublie, Numero<TXiPublicationSurInternet> ANumeroPublicationSurInternet, bool APublie,
            bool AModifie);
  OPERATION(Supprimer, Numero<TXiPublicationSurInternet> ANumeroPublicationSurInternet);
};
void Definir(IServicePublicationSurInternet& s, TServiceCX& c);
