#pragma once

#include "domaine/net_base_proprietaire.h"

// The base of the main server. It tells of each change that will be written, while a transaction can still take that
// back.
class NetBaseEcoutee : public TNetBaseProprietaire {
 public:
  using TNetBaseProprietaire::TNetBaseProprietaire;

  TMulticastEvent<const TNetXi&, T_NetCommande, Cardinal> SurChangement;

 protected:
  void NetModifier(const TNetXi& table, T_NetCommande commande, Cardinal numero) override {
    TNetBaseProprietaire::NetModifier(table, commande, numero);
    SurChangement.Invoke(table, commande, numero);
  }
};
