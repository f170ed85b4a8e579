#pragma once

#include "domaine/net_base.h"

// The base of the program that owns it: each change made here becomes a command, which goes to the end of its file and
// then to its notifier once the outermost transaction has ended.
class TNetBaseProprietaire : public TNetBaseCX {
 public:
  TNetBaseProprietaire(TBaseXiCX& baseXi, TypeEnvironnementNetBase environnement);

 protected:
  IResultat FaireApresChargementBase(IProgression* progression) override;
  void NetModifier(const TNetXi& table, T_NetCommande commande, Cardinal numero) override;
  void NetModifierParametres(const TParametresBase& ensemble, Integer methode,
                             const TDictionnaireParametres& parametres) override;
};
