#pragma once

#include "moteur/netbase/net_donnee.h"
#include "moteur/parametres/parametres_base.h"

class TNetBase;

// "PARAMBASE": all settings sets of a base. Their values stand in the settings block of the control file, none here.
class TNetDonneeParametresBase : public TCustomNetDonnee, public IPersistanceParametresBase {
 public:
  explicit TNetDonneeParametresBase(TNetBase& netBase);
  ~TNetDonneeParametresBase() override;

  std::string_view NomClasse() const override { return "TNetDonneeParametresBase"; }
  IResultat Ecrire(IFormatter&) override { return nullptr; }
  IResultat Lire(Lecteur&) override { return nullptr; }
  // A change of a set that the base does not have is none.
  IResultat TraiterCommandeModification(const TCommandeModification& commande) override;

  void CheckInitTransaction(TParametresBase& ensemble) override;
  void NetModifier(TParametresBase& ensemble, Integer methode, const TDictionnaireParametres& parametres) override;
  bool GestionLocale() override;
  Integer GetRangBase() const override;
  std::string GetNomFichier() const override;
  bool NetBaseEstChargee() const override;

 private:
  TNetBase& FNetBase;
};
