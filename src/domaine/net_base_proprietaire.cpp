#include "domaine/net_base_proprietaire.h"

#include "moteur/modifications/commandes.h"

TNetBaseProprietaire::TNetBaseProprietaire(TBaseXiCX& baseXi, TypeEnvironnementNetBase environnement)
    : TNetBaseCX(baseXi, std::move(environnement)) {
  ControleBase().SetSauverModifications(true);
}

void TNetBaseProprietaire::NetModifier(const TNetXi& table, T_NetCommande commande, Cardinal numero) {
  if (EstChargee() && NetModifierAutorise()) GestionCommande(table.CreerCommande(commande, numero));
}

void TNetBaseProprietaire::NetModifierParametres(const TParametresBase& ensemble, Integer methode,
                                                 const TDictionnaireParametres& parametres) {
  if (!EstChargee() || !NetModifierAutorise()) return;
  GestionCommande(std::make_shared<TCommandeModificationParametreBase>(ensemble.Nom(), methode, parametres));
}
