/*
 * Turns changes made in the owning program into commands. Table changes and settings changes both
 * end in GestionCommande, and both are dropped without a word while the base is not loaded or
 * changes are not authorised. Saving of changes is switched on from construction.
 */
#include "domaine/net_base_proprietaire.h"

#include "domaine/web/publication_sur_internet.h"
#include "moteur/modifications/commandes.h"

TNetBaseProprietaire::TNetBaseProprietaire(TBaseXiCX& baseXi, TypeEnvironnementNetBase environnement)
    : TNetBaseCX(baseXi, std::move(environnement)) {
  ControleBase().SetSauverModifications(true);
}

// The settings of the pages bear the name of the school, which commands behind the tables may have changed.
IResultat TNetBaseProprietaire::FaireApresChargementBase(IProgression* progression) {
  IResultat erreurs = TNetBaseCX::FaireApresChargementBase(progression);
  // This comes after the inherited step, so it works on data already converted, and its outcome is
  // not added to `erreurs`.
  GererArticlesInitiaux(BaseXiCX().PublicationSurInternet, false, false);
  return erreurs;
}

void TNetBaseProprietaire::NetModifier(const TNetXi& table, T_NetCommande commande, Cardinal numero) {
  if (EstChargee() && NetModifierAutorise()) GestionCommande(table.CreerCommande(commande, numero));
}

void TNetBaseProprietaire::NetModifierParametres(const TParametresBase& ensemble, Integer methode,
                                                 const TDictionnaireParametres& parametres) {
  if (!EstChargee() || !NetModifierAutorise()) return;
  GestionCommande(std::make_shared<TCommandeModificationParametreBase>(ensemble.Nom(), methode, parametres));
}
