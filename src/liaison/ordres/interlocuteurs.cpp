/*
 * Carries an order to where it runs: in this program through TraiterLocalement, or over a link as
 * an EnvoiOrdre that borrows the order. A closed link and an asynchronous local order give a
 * TErreur instead of an exception, so the caller must look at the result.
 */
#include "liaison/ordres/interlocuteurs.h"

namespace {

IResultat ErreurConnexionClose() { return std::make_shared<TErreur>("Tentative d'envoi sur connexion close"); }

}  // namespace

IResultat TInterlocuteurLocal::TraiterSynchrone(TOrdreReseau& ordre, Integer autorisations) {
  return ordre.TraiterLocalement({Programme, autorisations});
}

IResultat TInterlocuteurLocal::TraiterAsynchrone(TOrdreReseau&, Integer) {
  return std::make_shared<TErreur>(
      "Le comportement client serveur TComportementAsynchrone n'est pas implémenté par la classe TInterlocuteurLocal");
}

IResultat TInterlocuteurReseau::TraiterSynchrone(TOrdreReseau& ordre, Integer autorisations) {
  if (!Actif()) return ErreurConnexionClose();
  return FCommuniquantReseau.EnvoyerOrdreReseauSynchrone({FEchange, ordre, autorisations, ContexteSerialisation});
}

IResultat TInterlocuteurReseau::TraiterAsynchrone(TOrdreReseau& ordre, Integer autorisations) {
  if (!Actif()) return ErreurConnexionClose();
  return FCommuniquantReseau.EnvoyerOrdreReseauAsynchrone({FEchange, ordre, autorisations, ContexteSerialisation});
}

TInterlocuteur& TGestionnaireInterlocuteurs::GetInterlocuteurServeurActif() {
  if (FServeur) return *FServeur;
  return FLocal;
}

TInterlocuteur& TGestionnaireInterlocuteurs::GetInterlocuteurParDefaut() {
  // The null test must come first, as exclusive mode is asked of the server; without a server the
  // call falls through to FLocal.
  return FServeur && FServeur->ModeExclusif() ? FLocal : GetInterlocuteurServeurActif();
}
