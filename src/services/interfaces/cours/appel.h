#pragma once

#include "domaine/base_xi.h"
#include "domaine/cours/appel.h"
#include "liaison/services/service.h"

class TServiceCX;

// That the roll of a course was called in a week.
struct IServiceAppel : TServiceInvocable {
  static constexpr IdentiteService kIdentite{"IServiceAppel", "{D6BCE6A2-716C-4943-A2BA-90752AF622E5}"_guid};
  using TServiceInvocable::TServiceInvocable;

  OPERATION(CreerSurModele, Article<TXiAppel, TypeAppel>& AAppel, Sortie<Numero<TXiAppel>> ANumeroCree);
  OPERATION(Creer, Numero<TXiCours> ANumeroCours, Cardinal ASemaine, Sortie<Numero<TXiAppel>> ANumeroCree);
  OPERATION(Supprimer, Numero<TXiAppel> ANumeroAppel);
  OPERATION(SupprimerTableau, Numeros<TXiAppel> ATableauAppels, TypeOptionOperationTableau AOption);
};
void Definir(IServiceAppel& s, TServiceCX& c);
