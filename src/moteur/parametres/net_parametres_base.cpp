/*
 * Links the settings sets of a base to its TNetBase. The constructor makes this object the
 * persistence of each set, so a change of a set calls back here: CheckInitTransaction before the
 * values move, then GestionLocale, then NetModifier if the change is not local. Received commands
 * take the same path, through the set they name.
 */
#include "moteur/parametres/net_parametres_base.h"

#include "moteur/modifications/net_transaction.h"
#include "moteur/netbase/net_base.h"

TNetDonneeParametresBase::TNetDonneeParametresBase(TNetBase& netBase)
    : TCustomNetDonnee("PARAMBASE"), FNetBase(netBase) {
  for (const auto& ensemble : FNetBase.BaseXi().EnsemblesDeParametres()) ensemble->SetPersistance(this);
}

TNetDonneeParametresBase::~TNetDonneeParametresBase() {
  // The sets may outlive this object; with null they go on in memory alone.
  for (const auto& ensemble : FNetBase.BaseXi().EnsemblesDeParametres()) ensemble->SetPersistance(nullptr);
}

IResultat TNetDonneeParametresBase::TraiterCommandeModification(const TCommandeModification& commande) {
  // A command of another type throws std::bad_cast.
  const auto& changement = dynamic_cast<const TCommandeModificationParametreBase&>(commande);
  if (TParametresBase* ensemble = FNetBase.BaseXi().ParametresDeNom(changement.NomParametresBase())) {
    ensemble->TraiterCommandeModification(changement.IdentifiantMethode(), changement.Parametres());
  }
  return nullptr;
}

void TNetDonneeParametresBase::CheckInitTransaction(TParametresBase& ensemble) { FNetBase.SauverParametres(ensemble); }

void TNetDonneeParametresBase::NetModifier(TParametresBase& ensemble, Integer methode,
                                           const TDictionnaireParametres& parametres) {
  FNetBase.NetModifierParametres(ensemble, methode, parametres);
}

// More than a question: when it answers true for a loaded base, it also reports the change to the
// work session.
bool TNetDonneeParametresBase::GestionLocale() {
  if (FNetBase.ControleBase().SauverModifications()) return false;
  if (FNetBase.EstChargee()) FNetBase.SessionDeTravail().DeclencherSessionModifiee();
  return true;
}

Integer TNetDonneeParametresBase::GetRangBase() const { return FNetBase.GetRangBase(); }
std::string TNetDonneeParametresBase::GetNomFichier() const { return FNetBase.NomBase().string(); }
bool TNetDonneeParametresBase::NetBaseEstChargee() const { return FNetBase.EstChargee(); }
